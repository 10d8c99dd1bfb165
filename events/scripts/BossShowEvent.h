// A boss's entrance: the camera closes in, a puppet of the boss moves to its place between two bars, its name
// is shown, and the fighter takes the puppet's place. The fight begins with "Startbattle".
#pragma once

#include "audio/AudioSFX.h"
#include "core/object/DynamicLevelObject.h"
#include "events/scripts/ZoomEvent.h"
#include "gui/hud/BossHUD.h"

class SpriteAnimator;

class BossShowEvent : public ZoomEvent {
public:
    enum class Bosses { SrWilmaro, HardOkko, Espirro, Tatalmiro, CyberVelmo, Boss };

    // Content: the boss.
    Bosses BossType = Bosses::SrWilmaro;
    Ref<PlayerController> BossController;  // the fighter; switched off until the end
    Ref<SceneObject> Bosswave;             // switched on with the fight
    Ref<::BossHUD> BossHUD;                // knows its name; none: the screen's
    Ref<DynamicLevelObject> Boss;          // stands in the stage until the show
    Ref<DynamicLevelObject> BossUI;        // the puppet; without pictures of its own it takes those of Boss
    Ref<SceneObject> BossUIShadow;         // its silhouette, below it; likewise
    std::string Idle = "Idle", StartSpecialAction, SpecialAction;  // clips
    bool PlaySpecialAnimationOnZoom = false;

    // Its way.
    Ref<SceneObject> MiddlePosition;  // none: where the fighter stands
    float StartSpeed = 150, EndSpeed = 80, DelayOnMove = 0;
    Vector2 BossUIShadowFinalDistance{2, -1};
    float ShowShadowSpeed = 2, TimeOnPose = 3;

    // What frames it.
    Ref<SceneObject> frame;  // above the following; it is put in the middle of the picture
    Ref<Sprite> TransparentBG;
    Ref<SpriteAnimator> TopBG, BottomBG;
    Ref<TextMesh> NameText;
    std::string IntroClip = "IntroA";
    bool ShowBgOnMove = false;
    float ShowBGSpeed = 5, m_topAndBottomEndYPos = 120;
    Ref<SceneObject> Hud;  // hidden meanwhile; none: the screen's
    std::shared_ptr<SoundClip> OnShowSound;
    Ref<AudioSFX> AudioPlayer;  // none: one of its own

    Routine Run() override;
    void Startbattle();

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void BringPuppet();
    void StrikePose();
    Routine WalkToMiddle();
    Routine ShowName();
    void BringFighter();

    void BringBars();
    Routine AnimateShowBG();
    Routine AnimateHideBG();
    void SlideBars(float share);
    void HideFrame();

    float m_topInitialPos = 0, m_bottomInitialPos = 0;
};
NAMED_VALUES(BossShowEvent::Bosses, SrWilmaro, HardOkko, Espirro, Tatalmiro, CyberVelmo, Boss)
