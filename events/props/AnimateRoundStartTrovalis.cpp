/*
 * Shows a round's title and then the sign, one after the other. Run calls Move, which turns real
 * time into a progress from 0 to 1, and Place sets height and opacity from that.
 */
#include "events/props/AnimateRoundStartTrovalis.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

constexpr int FINAL_ROUND = 6;

DESCRIBE(AnimateRoundStartTrovalis, ComplexEvent,
         FIELDS(m_roundTxt, m_bora, m_startingY, m_targetY, m_showSpeed, m_hideSpeed, m_waitSecondsInScreen,
                m_waitSecondsBoraInScreen, m_currentRound),
         METHODS(SetRound))

void AnimateRoundStartTrovalis::Created() {
    m_roundTxt->Host().SetActive(false);
    m_bora->SetActive(false);
    SetRound(m_currentRound);
}

// Rounds from 6 on get the final text; m_currentRound stays as it is.
void AnimateRoundStartTrovalis::SetRound(int round) {
    m_roundTxt->text = round < FINAL_ROUND ? LocalizationTool::Format(IDS_HUD_ROUND, {std::to_string(round)})
                                           : LocalizationTool::GetText(IDS_HUD_ROUND_FINAL);
}

void AnimateRoundStartTrovalis::Place(float shown) {
    SceneObject& title = m_roundTxt->Host();
    const Vector3 place = title.LocalPosition();
    // Half shown, between -25 and -50, the title is at -37.5 and half opaque.
    title.SetLocalPosition({place.x, m_startingY + (m_targetY - m_startingY) * shown, place.z});
    m_roundTxt->color.a = shown;
}

Routine AnimateRoundStartTrovalis::Move(float speed, bool in) {
    for (float progress = 0; progress < 1;) {
        co_await NextFrame{};
        // Capped so that the last step lands exactly on the end. Speed 25 takes 1 / 25 = 0.04
        // seconds; it has to be above 0.
        progress = std::min(progress + Clock::RealDelta() * speed, 1.f);
        Place(in ? progress : 1 - progress);
    }
}

Routine AnimateRoundStartTrovalis::Run() {
    // Done before the title is switched on, so that it isn't seen at its old place.
    Place(0);
    m_roundTxt->Host().SetActive(true);
    m_bora->SetActive(false);
    co_await Move(m_showSpeed, /*in=*/true);
    co_await WaitSeconds{m_waitSecondsInScreen};
    co_await Move(m_hideSpeed, /*in=*/false);
    m_roundTxt->Host().SetActive(false);

    m_bora->SetActive(true);
    co_await WaitSeconds{m_waitSecondsBoraInScreen};
    m_bora->SetActive(false);
}
