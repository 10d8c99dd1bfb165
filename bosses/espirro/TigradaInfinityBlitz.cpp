/*
 * Runs a tiger across the pier once for each MakeRun, which sets start, goal and locks. AfterFrame
 * then moves it, places the warning and, when the locks are gone, switches its boxes off. Between
 * runs it does nothing but keep its animation in step with the world.
 */
#include "bosses/espirro/TigradaInfinityBlitz.h"

#include "bosses/espirro/EspirroController.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(TigradaInfinityBlitz, EspirroCompanion, FIELDS(f_speed, go_warning), METHODS())

void TigradaInfinityBlitz::MakeRun(Vector2 target, float center, float leftLimit, float rightLimit) {
    // With the center at 0 and limits of -100 and 100, a target at 30 makes it start at 100 and
    // run to -100. A target right on the center makes it come from the left.
    const bool comesFromRight = target.x > center;
    v2_groundReference = {comesFromRight ? rightLimit : leftLimit, target.y};
    v2_target = {comesFromRight ? leftLimit : rightLimit, target.y};
    SetTransformPosition(v2_groundReference);
    locks_ = RunLocks::For(v2_target - v2_groundReference);
    b_right = locks_.b_lockedRight;
    b_inRun = true;
    if (attackInfo_attack) attackInfo_attack->ResetLevel();
}

void TigradaInfinityBlitz::AfterFrame() {
    PauseAnimation(StageController::IsWorldStill());
    if (!b_inRun || StageController::IsWorldStill()) return;
    MovimentationProcessor();
    Show();
    Warn();
    // Has to happen in the frame that ends the run, as later ones return early.
    if (!b_inRun) SwitchBoxesOff();
}

void TigradaInfinityBlitz::MovimentationProcessor() {
    const Vector2 way = v2_target - GetTransformPosition();
    v2_groundReference = GetTransformPosition() + RunLocks::SpeedAlong(way, f_speed) * GetFrameTime();
    SetTransformPosition(v2_groundReference);
    // This is the way from before the step, so the run ends one frame after the goal is reached or
    // passed.
    locks_.Release(way);
    b_inRun = !locks_.IsOver();
}

void TigradaInfinityBlitz::Warn() {
    constexpr float FROM_THE_EDGE = 20;
    const StageReferences* view = StageReferences::Main();
    if (!go_warning || !view) return;
    const float x =
        b_right ? view->minimumPosition.x + FROM_THE_EDGE : view->maximumPosition.x - FROM_THE_EDGE;
    // In a view from 0 to 400 the sign stands at 20 for a run to the right, until the tiger has
    // reached it, and at 380 for one to the left, until the tiger is past it.
    go_warning->SetActive(b_inRun && b_right == (v2_groundReference.x < x));
    go_warning->SetTurned(b_right);
    go_warning->SetPosition({x, v2_groundReference.y});
}

void TigradaInfinityBlitz::ConfirmHit(TriggerBox*, TriggerBox*, PlayerController* other, bool /*playSound*/) {
    CONFIRM_HIT(*this, other);
    if (attackInfo_currentAttack)
        PlaySound(attackInfo_currentAttack->GetAttackConfigurations()->audioS_voice);
}
