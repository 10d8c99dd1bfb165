/*
 * Shifts the camera by an offset each frame while a shake runs, and takes it off again at the end.
 * The calls with arguments store their settings and pass on to the plain Shake(), which checks
 * them and starts the time at 0. AfterFrame makes a wave times an easing out of the time gone by,
 * and MoveTo applies it to the camera and to the objects that are to make up for the shake.
 */
#include "stage/camera/CameraShake.h"

#include <numbers>

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "stage/StageController.h"

DESCRIBE(CameraShake, Component,
         FIELDS(_shakeInX, _shakeInY, _shakeInXMode, _shakeInYMode, _easeInXMode, _easeInYMode,
                _shakeStrengthInX, _shakeStrengthInY, _shakeTime, _useUnscaledTime),
         METHODS())
DESCRIBE(AdjustShakeableObject, Component, FIELDS(ShakeFactor), METHODS())

CameraShake* CameraShake::Instance() {
    if (_isDestroying) return nullptr;
    if (!_instance) _instance = World::FindFirst<CameraShake>();
    if (!_instance) {
        SceneObject& object = World::Create("_CameraShake");
        World::KeepAcrossScenes(object);
        _instance = &object.Add<CameraShake>();
    }
    return _instance.Get();
}

void CameraShake::Created() {
    SceneLoaded();
    Scenes::LOADED.Add(*this, [this](const std::string&) { SceneLoaded(); });
}

// A shake ends with its scene, and nobody there is left to hear of it.
void CameraShake::SceneLoaded() {
    _isShaking = _isPaused = false;
    // The offset comes off while the old camera is still attached; later it would shift one that
    // was not shaken.
    MoveTo({});
    _attachedCamera = Camera::Main();
    _sceneAdjustedObjects.clear();
    for (AdjustShakeableObject* object : World::FindAll<AdjustShakeableObject>(true))
        _sceneAdjustedObjects.push_back(object);
}

void CameraShake::Disabled() { MoveTo({}); }

// ---- Starting and stopping

static bool IsValid(const std::string& what, float value) {
    // Also refuses NaN, which fails the comparison. A time of 0 would have AfterFrame divide by
    // it.
    if (value > 0 && std::isfinite(value)) return true;
    Log::Error("[CameraShake] Tried to set Shake " + what + " to an invalid value (" + Log::Number(value) +
               ")");
    return false;
}

void CameraShake::Shake(bool shakeInX, CameraShakeMode shakeInXMode, CameraEaseMode easeInXMode,
                        float shakeStrengthInX, bool shakeInY, CameraShakeMode shakeInYMode,
                        CameraEaseMode easeInYMode, float shakeStrengthInY, float shakeTime,
                        bool useUnscaledTime) {
    if (_isShaking) return;
    _shakeInX = shakeInX;
    _shakeInXMode = shakeInXMode;
    _easeInXMode = easeInXMode;
    if (shakeInX && !IsValid("Strenght In X", shakeStrengthInX)) return;
    _shakeStrengthInX = shakeStrengthInX;
    _shakeInY = shakeInY;
    _shakeInYMode = shakeInYMode;
    _easeInYMode = easeInYMode;
    if (shakeInY && !IsValid("Strenght In Y", shakeStrengthInY)) return;
    _shakeStrengthInY = shakeStrengthInY;
    if ((shakeInX || shakeInY) && !IsValid("Time", shakeTime)) return;
    _shakeTime = shakeTime;
    _useUnscaledTime = useUnscaledTime;
    Shake();
}

void CameraShake::ShakeInX(CameraShakeMode shakeInXMode, CameraEaseMode easeInXMode, float shakeStrengthInX,
                           float shakeTime, bool useUnscaledTime) {
    // Y is switched off in the stored settings too, so a later Shake() without arguments moves X
    // alone. Its strength of 0 passes, as only an axis in use is checked.
    Shake(/*shakeInX=*/true, shakeInXMode, easeInXMode, shakeStrengthInX, /*shakeInY=*/false,
          CameraShakeMode::CHAOTIC, CameraEaseMode::CONSTANT, 0, shakeTime, useUnscaledTime);
}

void CameraShake::ShakeInY(CameraShakeMode shakeInYMode, CameraEaseMode easeInYMode, float shakeStrengthInY,
                           float shakeTime, bool useUnscaledTime) {
    Shake(/*shakeInX=*/false, CameraShakeMode::CHAOTIC, CameraEaseMode::CONSTANT, 0, /*shakeInY=*/true,
          shakeInYMode, easeInYMode, shakeStrengthInY, shakeTime, useUnscaledTime);
}

void CameraShake::Shake() {
    // A paused shake stays paused here, since the flag is cleared only after this.
    if (_isShaking) return;
    _isPaused = false;
    if (!_shakeInX && !_shakeInY) return Log::Warning("[CameraShake] Shake direction not set!");
    // A call that was refused has left some of its settings.
    if ((_shakeInX && !IsValid("Strenght In X", _shakeStrengthInX)) ||
        (_shakeInY && !IsValid("Strenght In Y", _shakeStrengthInY)) || !IsValid("Time", _shakeTime))
        return;
    if (!_attachedCamera) _attachedCamera = Get<Camera>();
    if (!_attachedCamera) _attachedCamera = Camera::Main();
    if (!_attachedCamera) return Log::Error("[CameraShake] No Camera Found!");
    _time = 0;
    // Set before the event, so that a listener finds the shake running and can't start another on
    // top.
    _isShaking = true;
    OnShakeStart();
}

void CameraShake::StopShake() {
    // Cleared before the event, so that a listener may start the next shake at once. The event
    // comes even when no shake was running.
    _isShaking = _isPaused = false;
    MoveTo({});
    OnShakeEnd();
}

// ---- Shaking

static float Wave(CameraShakeMode mode, float progress) {  // one full turn in a shake
    // SINE starts and ends at the camera's place; COSINE starts at full strength. CHAOTIC draws a
    // new value each frame, whatever the progress.
    float angle = 2 * std::numbers::pi_v<float> * progress;
    return mode == CameraShakeMode::SINE     ? std::sin(angle)
           : mode == CameraShakeMode::COSINE ? std::cos(angle)
                                             : Random::Range(-1.f, 1.f);
}

static float Ease(CameraEaseMode mode, float progress) {
    using enum CameraEaseMode;
    float p = progress;
    switch (mode) {
        case CONSTANT:
            return 1;
        case IN:
            return p;
        case IN_QUAD:
            return p * p;
        case IN_CUBIC:
            return p * p * p;
        case OUT:
            return 1 - p;
        case OUT_QUAD:
            return 1 - p * p;
        case OUT_CUBIC:
            return 1 - p * p * p;
        // Reaches half the strength at most: 0.25 after a quarter of the time, 0.5 in the middle,
        // 0.25 after three quarters.
        case IN_OUT:
            return p < 0.5f ? p : 1 - p;
    }
    return 1;
}

void CameraShake::AfterFrame() {
    // While it is held, neither time nor offset changes, so the camera stays off its place until
    // the shake goes on.
    if (!_isShaking || _isPaused || !_attachedCamera || StageController::IsWorldStill()) return;
    _time += _useUnscaledTime ? Clock::RealDelta() : Clock::Delta();
    float progress = _time / _shakeTime;
    if (progress >= 1) return StopShake();
    Vector2 offset;
    if (_shakeInX)
        offset.x = _shakeStrengthInX * Wave(_shakeInXMode, progress) * Ease(_easeInXMode, progress);
    if (_shakeInY)
        offset.y = _shakeStrengthInY * Wave(_shakeInYMode, progress) * Ease(_easeInYMode, progress);
    MoveTo(offset);
}

void CameraShake::MoveTo(Vector2 offset) {
    // From an offset of 3 to one of -2 the camera moves by -5, wherever something else has put it
    // since.
    Vector2 step = offset - offset_;
    offset_ = offset;
    if (!_attachedCamera || step == Vector2{}) return;
    SceneObject& camera = _attachedCamera->Host();
    camera.SetLocalPosition(camera.LocalPosition() + step);
    for (const Ref<AdjustShakeableObject>& object : _sceneAdjustedObjects)
        if (object) object->Follow(offset);
}

void AdjustShakeableObject::Follow(Vector2 cameraOffset) {
    // Counted from the starting place, so nothing adds up. With the camera off by 2, a factor of 0
    // moves the object by 2 and it keeps still in the picture; 0.25 moves it by 1.5 and it shakes
    // by 0.5.
    Host().SetLocalPosition(m_startingPosition + cameraOffset * (1 - ShakeFactor));
}
