// How Mister Tilt comes on: a thug is thrown into his window, he comes out, shakes the thug, has words with
// the players and transforms. Without dialogs only he comes, past a window that is broken already.
#pragma once

#include "audio/AudioSFX.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/cutscene/ComplexEvent.h"

class AudioPlayer;
class DialogBox;
class NormalPlayerController;
class PlayerControllerContainer;
class Shadow;

class BossStartEvent : public ComplexEvent {
public:
    using Clip = std::shared_ptr<SoundClip>;

    // Content. The thug is a fighter who is switched off until he flies.
    Ref<PlayerControllerContainer> m_character;
    std::string TrucHitAnimation, SlideDownAnimation, SlideDownEndAnimation, RecoverAnimationName,
        RunAnimationName;
    Ref<SceneObject> m_targetPosIni, m_targetPos;            // where his flight bends, and where it ends
    Ref<SceneObject> m_targetPosFloor, m_targetPosFloorEnd;  // the foot of the window, and where he lies
    Ref<SceneObject> m_targetPosWalkEnd;
    float StartFlySpeed = 0, EndFlySpeed = 0;
    Ref<::Shadow> Shadow;  // none: his own

    Ref<SpriteAnimator> GlassAnimation;
    std::string GlassAnimationName;
    Ref<SceneObject> FrontGlassWall;
    float leftMotor = 0, rightMotor = 0, vibrationDuration = 0;

    Ref<SceneObject> FakeSrWilmaro;
    Ref<SpriteAnimator> SrWilmaroAnimatior;
    Ref<SceneObject> SrWilmaroIni, SrWilmaroGrab, SrWilmaroDialog;
    float SrWilmaroWalkSpeed = 0;
    std::string SrWilmaroIdleName, SrWilmaroWalkName, SrWilmarGrabName, SrWilmarTransformName;
    Ref<ComplexEvent> BossShowEvent;

    Ref<DialogBox> dialogObject;  // none: the scene's
    int _dialogId = 0, _dialogId2 = 0, _dialogId3 = 0;
    float lowered = 0;  // the box, as in a Dialog

    Ref<AudioSFX> audioSFX, kezAudioSFX;  // Mister Tilt's, the thug's
    Clip kezAirFall, wallHit, glassSmash, kezShake;
    Clip warning, standoff;  // music: as he comes, and below the talk
    Clip srWilmaroWalk, srWilmaroGrab, srWilmaroRipShirt, srWilmaroSacode, srWilmaroTransform;

    Routine Run() override;

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    Routine TakeThug();
    Routine Fly();
    Routine HitWindow();
    Routine SlideDown();
    Routine KezExit();
    Routine Vibrate();
    void PlaceThug(Vector2 place);
    void ShowThug(const std::string& clip);

    void ComeOut();
    Routine PlayMusic(AudioPlayer& music);
    Routine WalkTo(Vector3 place);
    Routine Grab();
    Routine Act(std::string clip);
    Routine Talk(int scene);

    void SrWilmaroAnimationTrigger(SpriteAnimator&, const SheetClip& clip, int step);
    void OnGlassAnimationEvent(SpriteAnimator&, const SheetClip&, int);

    Ref<NormalPlayerController> thug_;
    float groundY_ = 0;  // of his shadow
};
