// The car that brings the players, and dies on arrival. The camera is led along.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/cutscene/ComplexEvent.h"
#include "events/staging/Motion.h"

class CameraTargetController;
class EscortAudio;

class Escort : public ComplexEvent {
public:
    // Content: the car.
    Ref<SceneObject> m_escort, m_escortFinalPosition;
    Ref<SceneObject> m_porta;  // its door, shown when it stands
    float m_escortStartSpeed = 0, m_escortEndSpeed = 0;
    EaseType ease = EaseType::Linear;
    Ref<SpriteAnimator> m_escortAnimation, m_sombraEscortAnimation;  // the second is its shadow
    std::string m_stoppedAnimation;
    float m_initialAnimFPS = 30, m_endAnimFPS = 0;
    Ref<ParticleSystem> m_particlesEngine, m_particlesPneu;  // from the arrival on; of the tyres
    float m_waitTime = 0.5f;                                 // from the arrival until it stands
    Ref<EscortAudio> m_escortAudio;

    // The camera.
    Ref<CameraTargetController> m_cameraTarget;  // none: the stage's
    Ref<SceneObject> m_cameraFinalPosition;      // of the picture's left edge
    float m_cameraStartSpeed = 0, m_cameraEndSpeed = 0;
    EaseType easeCam = EaseType::Linear;

    Routine Run() override;
    void ReducePerticles();

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    float WayLeft() const { return std::abs(m_escortFinalPosition->Position().x - m_escort->Position().x); }
    Routine LeadCamera();
    Routine Drive();
    void Bang() const;
    void Stand();
};

void RegisterEscort();
