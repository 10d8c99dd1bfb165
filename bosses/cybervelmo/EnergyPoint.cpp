/*
 * Runs a lamp through four states. SetState draws the random times, or shows the lit or dark parts
 * at once, and starts the clip; Frame then counts the times down and hands over to Flicker. While
 * the world stands still, both the clip and the times wait.
 */
#include "bosses/cybervelmo/EnergyPoint.h"

#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(EnergyPoint, DynamicObject,
         FIELDS(list_energyPoint, list_shadowPoint, f_lagTimeMin, f_lagTimeMax, f_lagTimeOffOnMin,
                f_lagTimeOffOnMax, sprAnim_animator, str_on, str_off, str_lag, f_offOnTimeMin,
                f_offOnTimeMax),
         METHODS())

void EnergyPoint::CheckContent(Reading& reading) const {
    if (!sprAnim_animator) return;
    for (const std::string& clip : {str_on, str_off, str_lag}) sprAnim_animator->CheckClip(reading, clip);
}

void EnergyPoint::SetState(CURRENT_STATE state) {
    enum_myState = state;
    if (state == LAG_ON_OFF) {
        f_currentLagTime = Random::Range(f_lagTimeMin, f_lagTimeMax);
    } else if (state == LAG_OFF_ON) {
        // Only the first flicker takes its time from these bounds; Flicker draws the later ones
        // from the usual pair.
        f_currentLagTime = Random::Range(f_lagTimeOffOnMin, f_lagTimeOffOnMax);
        f_currentLagOffTime = Random::Range(f_offOnTimeMin, f_offOnTimeMax);
    } else {
        Show(state == ON);
    }
    const std::string& clip = state == ON ? str_on : state == OFF ? str_off : str_lag;
    AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), clip, /*lockedAnimation=*/true);
}

// Can be called again and again: SetState would draw new times on each call, and the lamp might
// never come on.
void EnergyPoint::Switch(CURRENT_STATE state) {
    if (state != enum_myState) SetState(state);
}

void EnergyPoint::Show(bool lit) {
    showsLit_ = lit;
    for (const Ref<SceneObject>& part : list_energyPoint)
        if (part) part->SetActive(lit);
    for (const Ref<SceneObject>& part : list_shadowPoint)
        if (part) part->SetActive(!lit);
}

void EnergyPoint::Frame() {
    const bool rests = StageController::IsWorldStill();
    if (sprAnim_animator) sprAnim_animator->paused = rests;
    if (rests || enum_myState == ON || enum_myState == OFF) return;
    if (enum_myState == LAG_OFF_ON) {
        f_currentLagOffTime -= GetFrameTime();
        // Returns before Flicker, which could turn the lamp dark again in the same frame.
        if (f_currentLagOffTime <= 0) return SetState(ON);
    }
    Flicker();
}

void EnergyPoint::Flicker() {
    f_currentLagTime -= GetFrameTime();
    if (f_currentLagTime > 0) return;
    f_currentLagTime = Random::Range(f_lagTimeMin, f_lagTimeMax);
    Show(!showsLit_);
}
