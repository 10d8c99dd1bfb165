/*
 * Turns the state of the boss on the same object into signs, worked out anew each frame from him
 * and from the stage's players. AfterFrame gives up while the boss, the arc, the lane or the stage
 * is missing, so the signs then stay as they were; otherwise ShowArc and ShowArrows place their
 * signs or hide them.
 */
#include "bosses/cybervelmo/CyberVelmoSigns.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "stage/StageController.h"

DESCRIBE(CyberVelmoSigns, Component, FIELDS(arc, lane, arrows), METHODS())

void CyberVelmoSigns::AfterFrame() {
    const auto* boss = Get<CyberVelmoController>();
    if (!boss || !arc || !lane || !StageController::Instance) return;
    ShowArc(*boss);
    lane->SetActive(boss->IsIn(CyberVelmoState::CHARGE) || boss->Does(CyberVelmoAction::ATTACK_CHARGE));
    lane->SetTurned(!boss->b_right);
    ShowArrows();
}

void CyberVelmoSigns::ShowArc(const CyberVelmoController& boss) {
    constexpr float DRAWN_LENGTH = 80;
    Vector2 plug;
    const bool drains = boss.energyPoint_currentPoint && boss.boxes.FindPoint("P_PLUG", plug);
    SceneObject& object = arc->Host();
    object.SetActive(drains);
    if (!drains) return;
    const Vector2 way = boss.energyPoint_currentPoint->GetTransformPosition() - plug;
    object.SetPosition(plug);
    object.SetRotation(way.Degrees());
    // The drawing is 80 long, so a lamp 200 away from the plug stretches it to 2.5 times.
    arc->scale.x = way.Length() / DRAWN_LENGTH;
}

void CyberVelmoSigns::ShowArrows() {
    const auto& players = StageController::Instance->players;
    for (size_t i = 0; i < arrows.size(); ++i) {
        // Arrows beyond the number of players find nobody here and are hidden.
        const auto* player =
            i < players.size() ? dynamic_cast<const NormalPlayerController*>(players[i].Get()) : nullptr;
        const bool isTurned =
            player && player->input_playerInput && player->input_playerInput->b_invertControls;
        arrows[i]->SetActive(isTurned);
        if (isTurned) arrows[i]->SetPosition(player->Position());
    }
}
