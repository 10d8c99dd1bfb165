// Shakes the picture for a while, on top of whatever else moves the camera, and leaves it where it was. One
// shake runs at a time; it holds while the game is paused.
#pragma once

#include "engine/object/Event.h"
#include "engine/render/Camera.h"

enum class CameraShakeMode { SINE, COSINE, CHAOTIC };
// How the strength changes: from nothing up, or down to nothing.
enum class CameraEaseMode { CONSTANT, IN, IN_QUAD, IN_CUBIC, OUT, OUT_QUAD, OUT_CUBIC, IN_OUT };
NAMED_VALUES(CameraShakeMode, SINE, COSINE, CHAOTIC)
NAMED_VALUES(CameraEaseMode, CONSTANT, IN, IN_QUAD, IN_CUBIC, OUT, OUT_QUAD, OUT_CUBIC, IN_OUT)

class AdjustShakeableObject;

class CameraShake : public Component {
public:
    static constexpr int ORDER = 910;  // when the stage's camera has moved

    Event<> OnShakeStart, OnShakeEnd;  // the end, also when it is stopped

    // What a call without arguments uses.
    bool _shakeInX = true, _shakeInY = true;
    CameraShakeMode _shakeInXMode = CameraShakeMode::CHAOTIC, _shakeInYMode = CameraShakeMode::CHAOTIC;
    CameraEaseMode _easeInXMode = CameraEaseMode::CONSTANT, _easeInYMode = CameraEaseMode::CONSTANT;
    float _shakeStrengthInX = 1, _shakeStrengthInY = 1;  // world units
    float _shakeTime = 0.5f;
    bool _useUnscaledTime = false;

    // The one of the game, made when somebody asks for it. None once the game has ended.
    static CameraShake* Instance();
    static void GameStarts() { _isDestroying = false; }

    void Shake();
    void Shake(bool shakeInX, CameraShakeMode shakeInXMode, CameraEaseMode easeInXMode,
               float shakeStrengthInX, bool shakeInY, CameraShakeMode shakeInYMode,
               CameraEaseMode easeInYMode, float shakeStrengthInY, float shakeTime, bool useUnscaledTime);
    void ShakeInX(CameraShakeMode shakeInXMode, CameraEaseMode easeInXMode, float shakeStrengthInX,
                  float shakeTime, bool useUnscaledTime);
    void ShakeInY(CameraShakeMode shakeInYMode, CameraEaseMode easeInYMode, float shakeStrengthInY,
                  float shakeTime, bool useUnscaledTime);
    void PauseShake(bool pause) { _isPaused = pause; }
    void StopShake();
    bool IsShaking() const { return _isShaking; }
    bool IsPaused() const { return _isPaused; }

    void Created() override;
    void AfterFrame() override;
    void Disabled() override;
    void AppQuits() override { _isDestroying = true; }
    DESCRIBED

private:
    void SceneLoaded();
    void MoveTo(Vector2 offset);

    static inline Ref<CameraShake> _instance;
    static inline bool _isDestroying = false;

    Ref<Camera> _attachedCamera;
    std::vector<Ref<AdjustShakeableObject>> _sceneAdjustedObjects;
    bool _isShaking = false, _isPaused = false;
    float _time = 0;
    Vector2 offset_;  // of the camera from its place, now
};

// Keeps still while the picture shakes, or shakes only a little.
class AdjustShakeableObject : public Component {
public:
    float ShakeFactor = 0;  // 1: shakes with everything, 0: not at all

    Vector3 StartingPosition() const { return m_startingPosition; }
    void Follow(Vector2 cameraOffset);

    void Created() override { m_startingPosition = Host().LocalPosition(); }
    DESCRIBED

private:
    Vector3 m_startingPosition;
};
