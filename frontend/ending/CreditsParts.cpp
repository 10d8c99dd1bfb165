#include "frontend/ending/CreditsParts.h"

#include <nlohmann/json.hpp>

#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "frontend/ending/CreditsController.h"
#include "localization/LocalizationTool.h"

DESCRIBE(CreditsMask, Component, FIELDS(m_increaseAndDecreaseAlpha), METHODS(Activate))
DESCRIBE(CreditsName, Component, FIELDS(file, entry), METHODS())
DESCRIBE(CreditsTextGenerator, Component,
         FIELDS(m_creditsCenter, m_creditsLeft, m_creditsRight, m_prefabLineNormal, m_prefabLineTitle,
                m_creditsController),
         METHODS())

void CreditsMask::Activate() {
    StopRoutines();
    StartRoutine(Cycle());
}

Routine CreditsMask::Cycle() {
    constexpr float WAIT_TIME = 4;
    co_await FadeTo(1 - RestingAlpha());
    co_await WaitSeconds{WAIT_TIME};
    co_await FadeTo(RestingAlpha());
}

Routine CreditsMask::FadeTo(float alpha) {
    constexpr float SPEED = 2;
    for (float& now = Get<Sprite>()->color.a; now != alpha;) {
        now = MoveTowards(now, alpha, SPEED * Clock::Delta());
        co_await NextFrame{};
    }
}

void CreditsName::Created() {
    const nlohmann::json& figure = entry.empty() ? Content::Data(file) : Content::Data(file).at(entry);
    const bool isPortuguese = LocalizationTool::CurrentLanguage() == Language::Portuguese;
    Get<TextMesh>()->text = figure.at(isPortuguese ? "namePortuguese" : "name");
}
