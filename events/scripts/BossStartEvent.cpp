#include "events/scripts/BossStartEvent.h"

#include "audio/AudioPlayer.h"
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "enemies/Enemy.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sound/SoundClip.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "events/dialog/DialogBox.h"
#include "events/staging/Clips.h"
#include "events/staging/Motion.h"
#include "events/staging/Rumble.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

DESCRIBE(BossStartEvent, ComplexEvent,
         FIELDS(m_character, TrucHitAnimation, SlideDownAnimation, SlideDownEndAnimation,
                RecoverAnimationName, RunAnimationName, m_targetPosIni, m_targetPos, m_targetPosFloor,
                m_targetPosFloorEnd, m_targetPosWalkEnd, StartFlySpeed, EndFlySpeed, Shadow, GlassAnimation,
                GlassAnimationName, FrontGlassWall, leftMotor, rightMotor, vibrationDuration, FakeSrWilmaro,
                SrWilmaroAnimatior, SrWilmaroIni, SrWilmaroGrab, SrWilmaroDialog, SrWilmaroWalkSpeed,
                SrWilmaroIdleName, SrWilmaroWalkName, SrWilmarGrabName, SrWilmarTransformName, BossShowEvent,
                dialogObject, _dialogId, _dialogId2, _dialogId3, lowered, audioSFX, kezAudioSFX, kezAirFall,
                wallHit, glassSmash, kezShake, warning, standoff, srWilmaroWalk, srWilmaroGrab,
                srWilmaroRipShirt, srWilmaroSacode, srWilmaroTransform),
         METHODS())

static constexpr float AT_THE_MARK = 5;  // so near a place counts as there

static void Sound(const Ref<AudioSFX>& player, const BossStartEvent::Clip& clip) {
    if (player && clip) player->PlaySFX(clip);
}

void BossStartEvent::CheckContent(Reading& reading) const {
    if (!m_targetPosIni || !m_targetPos || !m_targetPosFloor || !m_targetPosFloorEnd || !m_targetPosWalkEnd ||
        !SrWilmaroIni || !SrWilmaroGrab || !SrWilmaroDialog)
        return reading.Mistake("needs all five places of the thug and all three of the boss");
    if (!FakeSrWilmaro || !SrWilmaroAnimatior || !GlassAnimation || !BossShowEvent)
        return reading.Mistake("needs FakeSrWilmaro, SrWilmaroAnimatior, GlassAnimation and BossShowEvent");
    if (StartFlySpeed <= 0 || EndFlySpeed <= 0 || SrWilmaroWalkSpeed <= 0)
        reading.Mistake("would never end: speeds must be above 0");
    if (m_targetPosIni->Position().x >= m_targetPos->Position().x)
        reading.Mistake("would never end: m_targetPosIni must lie left of m_targetPos");
    GlassAnimation->CheckClip(reading, GlassAnimationName);
    for (const std::string& clip :
         {SrWilmaroIdleName, SrWilmaroWalkName, SrWilmarGrabName, SrWilmarTransformName})
        SrWilmaroAnimatior->CheckClip(reading, clip);
    if (ClipRepeats(*SrWilmaroAnimatior, SrWilmarGrabName) ||
        ClipRepeats(*SrWilmaroAnimatior, SrWilmarTransformName))
        reading.Mistake("would never end: the grab or the transformation repeats");
}

void BossStartEvent::Created() {
    SrWilmaroAnimatior->FRAME_EVENT.Add<&BossStartEvent::SrWilmaroAnimationTrigger>(*this);
    GlassAnimation->FRAME_EVENT.Add<&BossStartEvent::OnGlassAnimationEvent>(*this);
}

Routine BossStartEvent::Run() {
    constexpr int ALL_SHARDS_DOWN = 20;  // a step of the glass's clip
    if (GameState::currentCutsceneDialogsEnabled) co_await TakeThug();
    if (thug_) {
        co_await Fly();
        co_await HitWindow();
        co_await SlideDown();
    } else {
        GlassAnimation->Play(GlassAnimationName, ALL_SHARDS_DOWN);
    }

    ComeOut();
    if (GameState::currentCutsceneDialogsEnabled) {
        co_await WalkTo(SrWilmaroGrab->Position());
        co_await Talk(_dialogId);
    }
    if (thug_) co_await Grab();
    co_await WalkTo(SrWilmaroDialog->Position());
    co_await Talk(_dialogId2);
    co_await Act(SrWilmarTransformName);
    co_await BossShowEvent->Run();
    co_await Talk(_dialogId3);
}

// ---- The thug

// He is only a figure from now on, which every machine moves by itself.
Routine BossStartEvent::TakeThug() {
    if (!m_character) co_return;
    co_await m_character->WaitForFighter();
    if (!m_character || !m_character->IsAvailable()) co_return;
    thug_ = m_character->AquirePlayerController();
    thug_->Host().SetActive(true);
    thug_->b_inEvent = true;
    for (Component* part : std::initializer_list<Component*>{thug_->enemy_config.Get(),
                                                             thug_->input_playerInput.Get(), thug_.Get()})
        if (part) part->SetEnabled(false);
    if (!Shadow) Shadow = thug_->animation_playerAnimation->shadow_Shadow;
    groundY_ = thug_->Position().y;
}

void BossStartEvent::PlaceThug(Vector2 place) {
    thug_->SetTransformPosition(place);
    thug_->v2_groundReference = {place.x, groundY_};
    thug_->animation_playerAnimation->MakeLayerSorting();
    if (Shadow) Shadow->UpdateShadow();
}

void BossStartEvent::ShowThug(const std::string& clip) {
    thug_->animation_playerAnimation->PlayAnimation(clip, /*lockedAnimation=*/true, /*removePause=*/true);
    thug_->animation_playerAnimation->ChangePlayerOrientation();
}

// He sets out for the bend, and curves from there into the window.
Routine BossStartEvent::Fly() {
    const Vector2 bend = m_targetPosIni->Position(), window = m_targetPos->Position();
    const float whole = bend.x - thug_->Position().x;
    ShowThug(TrucHitAnimation);
    while (thug_->Position().x < bend.x) {
        const float early = Eased(EaseType::In, (bend.x - thug_->Position().x) / whole);
        const float speed = Lerp(EndFlySpeed, StartFlySpeed, early);
        PlaceThug(MoveTowards(thug_->Position(), Lerp(window, bend, early), speed * Clock::Delta()));
        co_await NextFrameInPlay();
    }
    Sound(audioSFX, kezAirFall);
    while (Distance(thug_->Position(), window) > AT_THE_MARK) {
        PlaceThug(MoveTowards(thug_->Position(), window, EndFlySpeed * Clock::Delta()));
        co_await NextFrameInPlay();
    }
}

Routine BossStartEvent::HitWindow() {
    constexpr float STICKS = 0.6f;
    groundY_ = m_targetPosFloorEnd->Position().y;
    PlaceThug(thug_->Position());
    ShowThug(SlideDownAnimation);
    GlassAnimation->Play(GlassAnimationName);
    StartRoutine(Vibrate());
    Sound(kezAudioSFX, wallHit);
    co_await StageController::WaitInPlay(STICKS);
}

Routine BossStartEvent::Vibrate() { return RumblePads(vibrationDuration, leftMotor, rightMotor); }

Routine BossStartEvent::SlideDown() {
    constexpr float SPEED_AT_TOP = 10, SPEED_AT_FOOT = 150, LIES = 1.2f;
    const Vector2 foot = m_targetPosFloor->Position();
    const float whole = std::max(std::abs(foot.y - thug_->Position().y), AT_THE_MARK);
    while (Distance(thug_->Position(), foot) > AT_THE_MARK) {
        const float early =
            Eased(EaseType::In, std::min(std::abs(foot.y - thug_->Position().y) / whole, 1.f));
        PlaceThug(
            MoveTowards(thug_->Position(), foot, Lerp(SPEED_AT_FOOT, SPEED_AT_TOP, early) * Clock::Delta()));
        co_await NextFrameInPlay();
    }
    ShowThug(SlideDownEndAnimation);
    PlaceThug(m_targetPosFloorEnd->Position());
    co_await StageController::WaitInPlay(LIES);
}

Routine BossStartEvent::KezExit() {
    const Vector2 away = m_targetPosWalkEnd->Position();
    ShowThug(RecoverAnimationName);
    co_await WaitForClip(thug_->animation_playerAnimation->animator_sprAnimatorBase);
    thug_->ForceOrientation(away.x > thug_->Position().x);
    ShowThug(RunAnimationName);
    while (Distance(thug_->Position(), away) > AT_THE_MARK) {
        const float speed = thug_->movement.info_movimentation.v2_walkingSpeed.x;
        const Vector2 place = MoveTowards(thug_->Position(), away, speed * Clock::Delta());
        groundY_ = place.y;
        PlaceThug(place);
        co_await NextFrameInPlay();
    }
    thug_->Host().SetActive(false);
}

void BossStartEvent::OnGlassAnimationEvent(SpriteAnimator&, const SheetClip&, int) {
    Sound(audioSFX, glassSmash);
}

// ---- Mister Tilt

void BossStartEvent::ComeOut() {
    if (FrontGlassWall) FrontGlassWall->SetActive(true);
    FakeSrWilmaro->SetPosition(SrWilmaroIni->Position());
    FakeSrWilmaro->SetActive(true);
    if (auto* music = World::FindFirst<AudioPlayer>(); music && warning) StartRoutine(PlayMusic(*music));
    Sound(audioSFX, srWilmaroWalk);
}

// A talk may last longer than the warning, or be over before its end.
Routine BossStartEvent::PlayMusic(AudioPlayer& music) {
    music.CutToBGM(warning, /*loops=*/false);
    co_await WaitUntil{[&music] { return !music.IsPlayingBGM(); }};
    if (standoff && music.bgm->clip == warning) music.CutToBGM(standoff, /*loops=*/true);
}

Routine BossStartEvent::WalkTo(Vector3 place) {
    SrWilmaroAnimatior->Play(SrWilmaroWalkName);
    while (Distance(FakeSrWilmaro->Position(), place) > AT_THE_MARK) {
        FakeSrWilmaro->SetPosition(
            MoveTowards(FakeSrWilmaro->Position(), place, SrWilmaroWalkSpeed * Clock::Delta()));
        co_await NextFrameInPlay();
    }
    SrWilmaroAnimatior->Play(SrWilmaroIdleName);
}

// The thug is part of that clip.
Routine BossStartEvent::Grab() {
    thug_->Host().SetActive(false);
    Sound(kezAudioSFX, kezShake);
    Sound(audioSFX, srWilmaroGrab);
    co_await Act(SrWilmarGrabName);
    thug_->Host().SetActive(true);
    SrWilmaroAnimatior->Play(SrWilmaroIdleName);
    StartRoutine(KezExit());
}

Routine BossStartEvent::Act(std::string clip) {
    if (SrWilmaroAnimatior->Play(clip)) co_await WaitForClip(SrWilmaroAnimatior);
}

Routine BossStartEvent::Talk(int scene) {
    if (!dialogObject) dialogObject = World::FindFirst<DialogBox>(/*alsoInactive=*/true);
    if (dialogObject) co_await dialogObject->Talk(scene, lowered);
}

void BossStartEvent::SrWilmaroAnimationTrigger(SpriteAnimator&, const SheetClip& clip, int step) {
    std::string text = clip.steps[size_t(step)].event;
    for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    if (text == "grabkez") Sound(audioSFX, srWilmaroSacode);
    if (text == "ripshirt") Sound(audioSFX, srWilmaroRipShirt);
    if (text == "starttransform") Sound(audioSFX, srWilmaroTransform);
}
