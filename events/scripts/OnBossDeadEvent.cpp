#include "events/scripts/OnBossDeadEvent.h"

#include "core/animation/PlayerAnimation.h"
#include "core/animation/Shadow.h"
#include "core/fighter/PlayerController.h"
#include "engine/object/Read.h"
#include "events/staging/CameraTakeover.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

DESCRIBE(OnBossDeadEvent, Component,
         FIELDS(Boss, StartDeadEventReceiver, eventReceiver, waitTimeDeadStart, waitTimeDeadEnd), METHODS())

void OnBossDeadEvent::Started() {
    if (!Boss) return;
    Boss->DEAD.Add<&OnBossDeadEvent::OnDead>(*this);
    Boss->DEAD_START.Add<&OnBossDeadEvent::OnDeadStart>(*this);
}

void OnBossDeadEvent::OnDeadStart(PlayerController& boss, Vector2) {
    boss.DEAD_START.Remove<&OnBossDeadEvent::OnDeadStart>(*this);
    CameraTakeover::KeepInPicture(boss);
    StartRoutine(DeadStartEvent());
}

// The boss may be gone when the wait is over, so its kind is noted now.
void OnBossDeadEvent::OnDead(PlayerController& boss, Vector2) {
    boss.DEAD.Remove<&OnBossDeadEvent::OnDead>(*this);
    CameraTakeover::KeepInPicture(boss);  // who has fallen lies elsewhere
    StartRoutine(DeadEndEvent(boss.GetType()));
}

Routine OnBossDeadEvent::DeadStartEvent() {
    co_await StageController::WaitInPlay(waitTimeDeadStart);
    if (StartDeadEventReceiver) StartDeadEventReceiver->Send("Interact");
}

static bool IsA(const TypeInfo* kind, std::string_view name) {
    return kind && (kind->name == name || IsA(kind->base, name));
}

static void RewardPlayers(const TypeInfo& kind) {
    using enum GameAchievement;
    static constexpr std::pair<std::string_view, GameAchievement> REWARDS[] = {
        {"SrWilmaroController", BeatSrWilmaro},   {"HardOkkoController", BeatHardko},
        {"EspirroController", BeatEspirro},       {"TatalmiroController", BeatTatalmiro},
        {"CyberVelmoController", BeatCyberVelmo}, {"BossController", BeatFinalBoss},
        {"BigBossController", BeatBigFinalBoss},
    };
    for (const auto& [name, achievement] : REWARDS)
        if (IsA(&kind, name)) return UnlockForAllPlayers(achievement);
}

// Captain Suds is so large that at the front of the floor he lies before the scenery.
static void BringToFront(PlayerController& boss) {
    constexpr float FRONT = 15;
    if (boss.Position().y > FRONT || !boss.animation_playerAnimation) return;
    const auto* shadow = boss.Host().GetBelow<Shadow>();
    for (Sprite* sprite :
         {boss.animation_playerAnimation->spr_base.Get(), shadow ? shadow->spr_shadow.Get() : nullptr})
        if (sprite) sprite->sortingLayer = "Cenario_Foreground";
}

Routine OnBossDeadEvent::DeadEndEvent(const TypeInfo& kind) {
    co_await StageController::WaitInPlay(waitTimeDeadEnd);
    if (eventReceiver) eventReceiver->Send("Interact");
    // The boss has done this already, but for those who were still on their way.
    if (StageController::Instance) StageController::Instance->EndFight();
    RewardPlayers(kind);
    if (Boss && IsA(&kind, "HardOkkoController")) BringToFront(*Boss);
}
