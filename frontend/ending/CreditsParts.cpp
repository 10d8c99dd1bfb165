/*
 * Fades sprites in or out for a while and fills in names from content. The mask derives both ends
 * of its fade from one resting alpha, while a name is looked up once, on creation.
 */
#include "frontend/ending/CreditsParts.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "frontend/ending/CreditsController.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"

DESCRIBE(CreditsMask, Component, FIELDS(m_increaseAndDecreaseAlpha), METHODS(Activate))
DESCRIBE(CreditsName, Component, FIELDS(file, entry), METHODS())
DESCRIBE(CreditsTextGenerator, Component,
         FIELDS(m_creditsCenter, m_creditsLeft, m_creditsRight, m_prefabLineNormal, m_prefabLineTitle,
                m_creditsController),
         METHODS())

void CreditsMask::Activate() {
    // Ends a cycle that is still under way, so that two of them don't pull at the same alpha.
    StopRoutines();
    StartRoutine(Cycle());
}

Routine CreditsMask::Cycle() {
    constexpr float SPEED = 2, WAIT_TIME = 4;
    // With a resting alpha of 0 it goes to 1, waits 4 seconds and returns to 0; with 1 it is the
    // other way round.
    co_await GUIState::FadeTo(*Get<Sprite>(), 1 - RestingAlpha(), SPEED);
    co_await WaitSeconds{WAIT_TIME};
    co_await GUIState::FadeTo(*Get<Sprite>(), RestingAlpha(), SPEED);
}

void CreditsName::Created() {
    // A missing key makes at() throw, so a wrong entry shows up at once.
    const nlohmann::json& figure = entry.empty() ? Content::Data(file) : Content::Data(file).at(entry);
    Get<TextMesh>()->text = LocalizationTool::GetName(figure.at("name"), figure.at("namePortuguese"));
}
