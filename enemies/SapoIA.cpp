#include "enemies/SapoIA.h"

#include "core/animation/FrameCommands.h"
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"

DESCRIBE(SapoIA, EnemyIA,
         FIELDS(f_punchMinDistance, f_punchMaxDistance, f_timeToPunchAttack, i_punchChance, f_distanceToJump,
                f_distaceToKick, i_airKickChance, i_changeSideChance, f_blockTime, f_blockDistance,
                i_blockChance),
         METHODS())

using enum PLAYER_STATE;

void SapoIA::Enabled() {
    constexpr float JUMP_DELAY = 0.2f;
    EnemyIA::Enabled();
    if (!playerController_controller) return;
    playerController_controller->movement.f_minTimeToExecuteJumpAction = JUMP_DELAY;
    playerController_controller->RECEIVE_HIT.Add<&SapoIA::ReceiveHit>(*this);
}

void SapoIA::Disabled() {
    EnemyIA::Disabled();
    if (!playerController_controller) return;
    playerController_controller->RECEIVE_HIT.Remove<&SapoIA::ReceiveHit>(*this);
    StandStill(false);
}

void SapoIA::Frame() {
    NormalPlayerController* fighter = playerController_controller.Get();
    if (fighter && !StageController::IsWorldStill()) {
        if (!fighter->IsIn(WALK)) StandStill(false);
        f_currentTimeToCancelBlock -= Clock::Delta();
        if (fighter->IsIn(BLOCK) && fighter->GetPlayerIsOwner() && f_currentTimeToCancelBlock <= 0)
            fighter->attacks.CancelBlock();
    }
    EnemyIA::Frame();
}

// Between two guards it leaves an opening, or whoever kept striking at it could hold it so for ever.
void SapoIA::AnswerThreat() {
    constexpr float OPENING = 0.3f;
    if (!IsThreatened() || playerController_controller->IsIn(BLOCK)) return;
    if (f_currentTimeToCancelBlock <= -OPENING && RandomTest(i_blockChance) &&
        std::abs(Offset().x) <= f_blockDistance) {
        f_currentTimeToCancelBlock = f_blockTime;
        playerController_controller->attacks.MakeBlock();
        f_currentStayTime = 0;
        enum_attack = ATTACK_TYPE::PUNCH;
    } else {
        EnemyIA::AnswerThreat();
    }
}

void SapoIA::StandStill(bool still) { playerController_controller->movement.b_dontApplySpeed = still; }

void SapoIA::ReceiveHit(PlayerController&, PlayerController*) { StandStill(false); }

void SapoIA::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    ForEachCommand(clip.steps[size_t(step)].event, [this](std::string_view command) {
        if (command == "SapoRemoveSpeed") StandStill(true);
        if (command != "SapoAddSpeed") return;
        StandStill(false);
        playerController_controller->sounds.PlayAudio(PLAYERS_SFX::JUMP, 0);
    });
}
