// The commands that frames of a fighter's clips give while they play.
#include "core/animation/FrameCommands.h"
#include "core/animation/PlayerAnimation.h"
#include "core/attack/FighterAttacks.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/projectile/EnergyBall.h"

static void CreateEnergyBall(NormalPlayerController& fighter, const SheetClip::Step& step) {
    const FighterAttacks::Attack& attack = fighter.attackInfo_currentAttack;
    const int index = attack ? attack->GetAttackConfigurations()->i_energyBallIndex : -1;
    EnergyBall* ball = fighter.GetEnergyBall(index);
    if (!ball) return;
    fighter.boxes.ForEachPoint("P_BULLET", [&](Vector2 place) {
        const bool toBack = step.eventInt < 0;
        fighter.LaunchEnergyBall(*ball, place, toBack, /*recycle=*/true);
        ball->costOfHit = fighter.attacks.costOfHit;
        if (fighter.GetPlayerIsOwner())
            fighter.calls->RPCSendPlayerCreateEnergyBall(place, index, toBack, fighter.b_right);
    });
}

static void ChangeCapturedState(NormalPlayerController& fighter, const SheetClip::Step& step) {
    PlayerController* held = fighter.controller_playerCapturedByMe.Get();
    if (!held) return;
    if (step.eventFloat != 0) held->b_right = !held->b_right;
    if (step.eventInt >= int(CAPTURED_STATE::NORMAL) && step.eventInt <= int(CAPTURED_STATE::BY_HAND))
        held->SetCapturedState(CAPTURED_STATE(step.eventInt), /*breakGrab=*/false);
}

static void ShowShadow(NormalPlayerController& fighter, bool show) {
    if (fighter.animation_playerAnimation) fighter.animation_playerAnimation->ShowShadow(show);
}

using Step = SheetClip::Step;
static const struct {
    std::string_view name;
    void (*run)(NormalPlayerController& fighter, const Step& step);
} COMMANDS[] = {
    {"AttackLevelUp",
     [](NormalPlayerController& fighter, const Step&) {
         if (fighter.attackInfo_currentAttack) fighter.attackInfo_currentAttack->LevelUp();
     }},
    {"ForceMovimentationXSpeed",
     [](NormalPlayerController& fighter, const Step& step) {
         // Who is struck just then would fly off with the speed of his own blow.
         if (fighter.b_attackInAction) fighter.movement.ForceMovimentationXSpeed(step.eventFloat);
     }},
    {"CreateEnergyBall", CreateEnergyBall},
    {"ChangeCapturedState", ChangeCapturedState},
    {"CapturedPlayerBonusLayer",
     [](NormalPlayerController& fighter, const Step& step) {
         fighter.grabs.i_capturedPlayerLayerBonus = step.eventInt;
     }},
    {"ChangeWalkHorizontalSpeed",
     [](NormalPlayerController& fighter, const Step& step) {
         fighter.movement.info_movimentation.v2_walkingSpeed.x = step.eventFloat;
     }},
    {"ChangeWalkVerticalSpeed",
     [](NormalPlayerController& fighter, const Step& step) {
         fighter.movement.info_movimentation.v2_walkingSpeed.y = step.eventFloat;
     }},
    {"MissAttack", [](NormalPlayerController& fighter, const Step&) { fighter.attacks.PlayMissSound(); }},
    {"PlayVoice",
     [](NormalPlayerController& fighter, const Step& step) { fighter.attacks.PlayVoice(step.eventInt > 0); }},
    {"PlayReceiveHit", [](NormalPlayerController& fighter, const Step&) { fighter.PlayReceiveHitSound(); }},
    {"Shake", [](NormalPlayerController& fighter, const Step&) { fighter.SHAKE_CAM(); }},
    {"DropItem", [](NormalPlayerController& fighter, const Step&) { fighter.items.DropItem(); }},
    {"ThrowItem", [](NormalPlayerController& fighter, const Step&) { fighter.items.ThrowItem(); }},
    {"RemoveShadow", [](NormalPlayerController& fighter, const Step&) { ShowShadow(fighter, false); }},
    {"ShowShadow", [](NormalPlayerController& fighter, const Step&) { ShowShadow(fighter, true); }},
};

void FighterAttacks::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int step) {
    const Step& now = clip.steps[size_t(step)];
    ForEachCommand(now.event, [&](std::string_view name) {
        for (const auto& command : COMMANDS)
            if (command.name == name) command.run(fighter, now);
    });
}
