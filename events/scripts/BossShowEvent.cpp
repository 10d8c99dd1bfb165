/*
 * Stages a boss's entrance with a puppet in place of the real figure. Created hides the puppet,
 * the frame, the fighter and the wave. Run swaps the puppet in, zooms, walks it to the middle
 * between the bars, shows the name and takes the bars away. BringFighter, arranged for the end of
 * Run, removes the puppet and switches the fighter on, while Startbattle is a call of its own.
 * CheckContent reports missing parts that the other methods use without asking.
 */
#include "events/scripts/BossShowEvent.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "events/staging/AtEnd.h"
#include "events/staging/Clips.h"
#include "events/staging/Motion.h"
#include "gui/StageGUI.h"
#include "localization/LocalizationTool.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(BossShowEvent, ZoomEvent,
         FIELDS(BossType, BossController, Bosswave, BossHUD, Boss, BossUI, BossUIShadow, Idle,
                StartSpecialAction, SpecialAction, PlaySpecialAnimationOnZoom, MiddlePosition, StartSpeed,
                EndSpeed, DelayOnMove, BossUIShadowFinalDistance, ShowShadowSpeed, TimeOnPose, frame,
                TransparentBG, TopBG, BottomBG, NameText, IntroClip, ShowBgOnMove, ShowBGSpeed,
                m_topAndBottomEndYPos, Hud, OnShowSound, AudioPlayer),
         METHODS(Startbattle))

static constexpr Vector2 STRIP_SCALE{55, 30};

static SpriteAnimator* AnimatorOf(const SceneObject& figure) { return figure.GetBelow<SpriteAnimator>(); }

void BossShowEvent::CheckContent(Reading& reading) const {
    ZoomEvent::CheckContent(reading);
    // Returns at once, because the clip checks further down dereference these animators.
    if (!Boss || !BossUI || !BossUIShadow || !AnimatorOf(Boss->Host()) || !AnimatorOf(BossUI->Host()) ||
        !AnimatorOf(*BossUIShadow))
        return reading.Mistake("needs Boss, BossUI and BossUIShadow, each with a SpriteAnimator");
    if (!TransparentBG || !TopBG || !BottomBG || !NameText)
        reading.Mistake("needs TransparentBG, TopBG, BottomBG and NameText");
    // ShowBGSpeed is also a divisor: the bars take 1 / ShowBGSpeed to slide.
    if (StartSpeed <= 0 || EndSpeed <= 0 || ShowBGSpeed <= 0)
        reading.Mistake("would never end: speeds must be above 0");
    const SpriteAnimator& puppet = *AnimatorOf(BossUI->Host());
    // The same choice as in BringPuppet: a puppet without pictures plays those of Boss, so the
    // clip names are looked up there.
    const SpriteAnimator& clips = CollectionOf(puppet) ? puppet : *AnimatorOf(Boss->Host());
    for (const std::string& clip : {Idle, StartSpecialAction, SpecialAction}) clips.CheckClip(reading, clip);
    // Run waits for this clip to finish. It doesn't wait for Idle or SpecialAction, so those may
    // repeat.
    if (ClipRepeats(clips, StartSpecialAction))
        reading.Mistake("would never end: StartSpecialAction repeats");
}

void BossShowEvent::Created() {
    BossUI->Host().SetActive(false);
    BossUIShadow->SetLocalPosition({});
    // Puts the silhouette right on the puppet, the place from which ShowName slides it out.
    HideFrame();
    if (BossController) BossController->Host().SetActive(false);
    if (Bosswave) Bosswave->SetActive(false);
    if (AudioPlayer) return;
    if (!Get<SoundSource>()) Host().Add<SoundSource>();
    AudioPlayer = Get<AudioSFX>() ? Get<AudioSFX>() : &Host().Add<AudioSFX>();
}

// ---- The show

Routine BossShowEvent::Run() {
    // Kept in Hud, so that BringFighter switches the same panel on again.
    if (!Hud && StageGUI::Current) Hud = StageGUI::Current->mainPanel;
    if (Hud) Hud->SetActive(false);
    // Arranged before the first wait, so the ending is in place before the show can be held up.
    const AtEnd end(*this, [this] { BringFighter(); });
    BringPuppet();
    co_await NextFrame{};

    SpriteAnimator* puppet = AnimatorOf(BossUI->Host());
    if (puppet->Play(StartSpecialAction)) co_await WaitForClip(puppet);
    // The pose is struck either as the zoom starts or after it, depending on the flag.
    if (PlaySpecialAnimationOnZoom)
        StrikePose();
    else if (!puppet->IsPlaying(Idle))
        puppet->Play(Idle);
    co_await Zoom(Clock::RealDelta);
    if (!PlaySpecialAnimationOnZoom) StrikePose();
    while (StageController::IsWorldStill()) co_await NextFrame{};

    // Comes before either way of showing the bars, since SlideBars needs the heights recorded
    // here.
    BringBars();
    // With ShowBgOnMove the bars slide in during the walk, otherwise after it. 0 stands for no
    // routine.
    const long bars = ShowBgOnMove ? StartRoutine(AnimateShowBG()) : 0;
    co_await WalkToMiddle();
    if (!ShowBgOnMove) co_await AnimateShowBG();
    co_await ShowName();
    // The slide that began with the walk must not go on, as AnimateHideBG moves the same bars the
    // other way.
    StopRoutine(bars);
    co_await AnimateHideBG();
}

void BossShowEvent::BringPuppet() {
    const SpriteAnimator& standing = *AnimatorOf(Boss->Host());
    BossUI->SetPosition(Boss->Position());
    BossUI->Host().SetTurned(Boss->Host().IsTurned());
    BossUI->Host().SetActive(true);
    SpriteAnimator &puppet = *AnimatorOf(BossUI->Host()), &silhouette = *AnimatorOf(*BossUIShadow);
    // A puppet that borrows the pictures of Boss also takes over its clip and step, so the swap
    // doesn't show as a jump.
    if (!puppet.collection) {
        puppet.collection = CollectionOf(standing);
        puppet.Play(standing.SharedClip(), standing.CurrentStep());
    }
    // Comes after the puppet's turn, whose collection may only just have been borrowed.
    if (!silhouette.collection) silhouette.collection = puppet.collection;
    if (!puppet.CurrentClip()) puppet.Play(Idle);
    Boss->Host().SetActive(false);
}

// The silhouette is hidden behind the puppet until it slides out.
void BossShowEvent::StrikePose() {
    BossUIShadow->SetActive(true);
    for (SpriteAnimator* figure : {AnimatorOf(BossUI->Host()), AnimatorOf(*BossUIShadow)})
        if (!figure->Play(SpecialAction)) figure->Play(Idle);
}

Routine BossShowEvent::WalkToMiddle() {
    constexpr float THERE = 1;
    if (!MiddlePosition && !BossController) co_return;
    const Vector3 goal = MiddlePosition ? MiddlePosition->Position() : BossController->Position();
    auto way = [&] { return std::abs(goal.x - BossUI->Position().x); };
    // At 1 or less the loop never starts, so the division by it below is always by more than 1.
    const float whole = way();
    for (float time = 0; way() > THERE; time += Clock::RealDelta()) {
        co_await NextFrameInPlay();
        if (time < DelayOnMove) continue;
        // The share of the way that is left sets the speed: 1 at the start gives StartSpeed, 150
        // by default, and towards 0 it nears EndSpeed, 80.
        const float speed = Lerp(EndSpeed, StartSpeed, Eased(EaseType::Out, way() / whole));
        BossUI->SetPosition(MoveTowards(BossUI->Position(), goal, speed * Clock::RealDelta()));
    }
}

Routine BossShowEvent::ShowName() {
    constexpr float AFTER_SOUND = 0.2f, SILHOUETTE_TIME = 1;
    if (OnShowSound) AudioPlayer->PlaySFX(OnShowSound);
    co_await WaitSeconds{AFTER_SOUND};

    // The search includes inactive objects, as the name may be on a display that Run has hidden.
    if (!BossHUD) BossHUD = World::FindFirst<::BossHUD>(/*alsoInactive=*/true);
    if (BossHUD)
        NameText->text = LocalizationTool::GetName(BossHUD->localizedName_EN, BossHUD->localizedName_BR);
    NameText->Host().SetActive(true);
    // At the default ShowShadowSpeed of 2 the silhouette reaches its final distance at share 0.5,
    // halfway through SILHOUETTE_TIME.
    co_await OverTimeInPlay(SILHOUETTE_TIME, [this](float share) {
        BossUIShadow->SetLocalPosition(Lerp(Vector2{}, BossUIShadowFinalDistance, share * ShowShadowSpeed));
    });
    co_await WaitSeconds{TimeOnPose};
    NameText->Host().SetActive(false);
}

void BossShowEvent::BringFighter() {
    HideFrame();
    // Boss was switched off by BringPuppet; here it only takes over the puppet's last place.
    Boss->SetPosition(BossUI->Position());
    BossUI->Host().SetActive(false);
    if (Hud) Hud->SetActive(true);
    if (BossController) BossController->Host().SetActive(true);
}

void BossShowEvent::Startbattle() {
    // Relies on the order of the enum, with SrWilmaro first and Boss last. A new value has to go
    // between them to be accepted.
    const bool isKnown = BossType >= Bosses::SrWilmaro && BossType <= Bosses::Boss;
    if (BossController && isKnown) BossController->Call("StartBattle");
    if (Bosswave) Bosswave->SetActive(true);
}

// ---- Bars and strip

void BossShowEvent::BringBars() {
    const StageReferences* view = StageReferences::Main();
    if (frame && view) frame->SetPosition(view->anchor_middleCenter->Position());
    for (SpriteAnimator* bar : {TopBG.Get(), BottomBG.Get()}) {
        bar->Host().SetActive(true);
        bar->Play(IntroClip);
    }
    // Read before the first SlideBars, which overwrites both heights.
    m_topInitialPos = TopBG->Host().LocalPosition().y;
    m_bottomInitialPos = BottomBG->Host().LocalPosition().y;
    // No width yet, so the strip doesn't appear at full size before its animation.
    TransparentBG->Host().SetLocalScale({0, STRIP_SCALE.y});
    TransparentBG->Host().SetActive(true);
}

void BossShowEvent::SlideBars(float share) {
    // With a start of 200 and an end of 120, share 0.5 puts a bar at 160.
    for (const auto& [bar, start] :
         {std::pair{&TopBG->Host(), m_topInitialPos}, {&BottomBG->Host(), m_bottomInitialPos}})
        bar->SetLocalPosition({bar->LocalPosition().x, Lerp(start, m_topAndBottomEndYPos, share)});
}

Routine BossShowEvent::AnimateShowBG() {
    return OverTimeInPlay(1 / ShowBGSpeed, [this](float share) {
        TransparentBG->Host().SetLocalScale({STRIP_SCALE.x * share, STRIP_SCALE.y});
        SlideBars(share);
    });
}

Routine BossShowEvent::AnimateHideBG() {
    // The alpha is captured once at the start. Reading it anew at each step would multiply values
    // that are already faded.
    return OverTime(1 / ShowBGSpeed, [this, alpha = TransparentBG->color.a](float share) {
        TransparentBG->color.a = alpha * (1 - share);
        // The share runs from 1 back to 0, which returns the bars to their recorded heights.
        SlideBars(1 - share);
    });
}

void BossShowEvent::HideFrame() {
    for (SceneObject* part :
         {BossUIShadow.Get(), &TransparentBG->Host(), &NameText->Host(), &TopBG->Host(), &BottomBG->Host()})
        part->SetActive(false);
}
