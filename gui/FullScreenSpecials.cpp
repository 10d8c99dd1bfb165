/*
 * Runs a fighter's super and the flash on one shared animator, and deals the blows that strike
 * everybody. Both go through HoldStage, Play and ReleaseStage, and Frame waits for the end of the
 * clip and tells them apart by b_flash. A super begins with the fighter's StartSpecialAction;
 * RunSpecial waits until Frame has cleared isPlayingFullScreenSpecialAnimation, then tells the
 * fighter and has EndSpecial release the stage. StageController::SpecialInAction is shared with
 * the rest of the stage, so it must be lowered again at the end.
 */
#include "gui/FullScreenSpecials.h"

#include "core/animation/PlayerAnimation.h"
#include "core/attack/SpecialContent.h"
#include "core/projectile/EnergyBall.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "gui/SpecialActor.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/scenery/Scenery.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"

DESCRIBE(FullScreenSpecials, Component, FIELDS(fullScreenSpecialsAnimator),
         METHODS(OnP1SpecialSuperBtn, OnP2SpecialSuperBtn, OnP3SpecialSuperBtn, OnP4SpecialSuperBtn,
                 OnP1SpecialSuperBtnRelease, OnP2SpecialSuperBtnRelease, OnP3SpecialSuperBtnRelease,
                 OnP4SpecialSuperBtnRelease))

void FullScreenSpecials::Created() {
    gui = Get<StageGUI>();
    gui->FIGHTER_JOINED.Add(
        *this, [this](PlayerSlot&, NormalPlayerController& fighter) { WelcomeFighter(fighter); });
}

void FullScreenSpecials::Started() {
    fullScreenSpecialsAnimator->Host().SetActive(false);
    // Inactive scenery is searched too, so that ShowForeground also reaches layers that come into
    // play later. Only direct children count.
    for (const Scenery* place : World::FindAll<Scenery>(/*alsoInactive=*/true))
        for (const auto& layer : place->Host().Children())
            if (layer->Name() == "Foreground") gui->foregroundObjsList.push_back(layer.get());
    if (!gui->Stage()) return;
    // Bosses are heard here for their blows only; their supers need a call of RegisterSpecial.
    // Entries may be empty.
    for (const Ref<PlayerController>& boss : gui->Stage()->bosses) {
        if (!boss) continue;
        boss->HIT_ALL_ENEMIES.Add<&FullScreenSpecials::HitAllEnemies>(*this);
        boss->HIT_ALL_PLAYERS.Add<&FullScreenSpecials::HitAllPlayers>(*this);
        boss->HIT_ALL_BOSSES.Add<&FullScreenSpecials::HitAllBosses>(*this);
    }
}

void FullScreenSpecials::Destroyed() {
    // The flag is static and would stay raised if the scene went away in the middle of a super or
    // flash. It is left alone when neither was running here.
    if (isSpecialStarted || b_flash) StageController::SpecialInAction = false;
}

void FullScreenSpecials::WelcomeFighter(PlayerController& fighter) {
    RegisterSpecial(&fighter);
    fighter.HIT_ALL_ENEMIES.Add<&FullScreenSpecials::HitAllEnemies>(*this);
    fighter.HIT_ALL_PLAYERS.Add<&FullScreenSpecials::HitAllPlayers>(*this);
    fighter.HIT_ALL_BOSSES.Add<&FullScreenSpecials::HitAllBosses>(*this);
    SpecialActor::ReadFace(fighter);
}

void FullScreenSpecials::RegisterSpecial(PlayerController* fighter) {
    if (!fighter) return;
    fighter->StartSpecialAction.Add<&FullScreenSpecials::OnPlayerFullScreenSpecialStart>(*this);
    fighter->EndSpecialAction.Add<&FullScreenSpecials::OnPlayerFullScreenSpecialEnd>(*this);
}

void FullScreenSpecials::Frame() {
    // Play raises SpecialInAction and the end lowers it, so the animator is asked only in between.
    if (!StageController::SpecialInAction || !fullScreenSpecialsAnimator->HasCompleted()) return;
    if (b_flash)
        OnFlashFinish();
    else
        OnFullScreenSpriteAnimationCompleted();
}

// ---- What a super and a flash do to the stage

bool FullScreenSpecials::Play(const std::string& clip) {
    SpriteAnimator& animator = *fullScreenSpecialsAnimator;
    // When the clip is refused, nothing is shown and the flag stays down, so Frame will never
    // report an end. The caller has to undo its own HoldStage.
    if (!AuthorizeAnimation::AuthorizePlayAnimation(&animator, clip, /*lockedAnimation=*/false)) return false;
    animator.Host().SetActive(true);
    animator.Play(clip);
    StageController::SpecialInAction = true;
    return true;
}

void FullScreenSpecials::HoldStage(bool hold) {
    constexpr float MUSIC_OUT = 0.2f, MUSIC_IN = 1;  // seconds
    // This component is named as the holder in all three calls, so a release must come from the
    // same one that took hold.
    GUIState::SetAllInputBlocked(hold, *this);
    if (gui->Stage()) gui->Stage()->ToggleTimerPause(hold, *this);
    if (gui->audioPlayer) gui->audioPlayer->PauseBGM(hold, hold ? MUSIC_OUT : MUSIC_IN, *this);
}

void FullScreenSpecials::ReleaseStage() {
    StageController::SpecialInAction = false;
    HoldStage(false);
    ShowHandheldScreen(false);  // whatever cut the clip short
    fullScreenSpecialsAnimator->Play("Void");
    fullScreenSpecialsAnimator->Host().SetActive(false);
}

void FullScreenSpecials::ShowHandheldScreen(bool show) {
    const StageController* stage = gui->Stage();
    if (stage && stage->cameraController_camera) stage->cameraController_camera->EnableGameBoyEffect(show);
    // A super without pictures, and a flash, have no shade to switch.
    SceneObject* shade = pictures_ ? pictures_->Find("Shade") : nullptr;
    if (shade) shade->SetActive(!show);  // or it would be too dark to see
}

void FullScreenSpecials::ShowForeground(bool show) {
    for (const Ref<SceneObject>& object : gui->foregroundObjsList)
        if (object) object->SetActive(show);
}

// ---- A super

void FullScreenSpecials::OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string& clip,
                                                        const Attack& attack) {
    HoldStage(true);
    if (auto touch = TouchJoystickInput::instance()) {
        touch->OnBtnSpecialReleased();
        touch->HideItens(true);
    }
    // Raised before Play, because after a refusal only the fighter's EndSpecialAction leads to
    // EndSpecial, and that returns at once while this is false.
    isSpecialStarted = true;
    // The attack must be set, as it is copied here. Special blows against players and bosses carry
    // this copy.
    m_currentSpecial = std::make_shared<AttackInfo>(*attack);
    controllerMakeSpecial = &fighter;
    if (!Play(clip)) return fighter.SpecialEnd();
    // Listened to during a super only and removed in RunSpecial; otherwise a second super would
    // add it again, and a flash would be heard too.
    fullScreenSpecialsAnimator->FRAME_EVENT.Add<&FullScreenSpecials::OnFullScreenSpriteAnimationTriggered>(
        *this);
    isPlayingFullScreenSpecialAnimation = true;
    StartRoutine(RunSpecial());
}

Routine FullScreenSpecials::RunSpecial() {
    ShowPictures();
    co_await NextFrame{};
    gui->mainPanel->SetActive(false);
    ShowForeground(false);
    // There may be no run to note this in. The super of a fighter that isn't a
    // NormalPlayerController, or that has left by now, doesn't count as used.
    SaveData::ContinueData* run = RunInPlay();
    if (run && dynamic_cast<NormalPlayerController*>(controllerMakeSpecial.Get())) run->SetUsedSuper(true);

    while (isPlayingFullScreenSpecialAnimation) co_await NextFrame{};
    fullScreenSpecialsAnimator->FRAME_EVENT.Remove<&FullScreenSpecials::OnFullScreenSpriteAnimationTriggered>(
        *this);
    // Lowered before SpecialEnd, so whatever the fighter does there no longer finds a special in
    // action.
    StageController::SpecialInAction = false;
    if (pictures_) World::Destroy(*pictures_);
    // If this already leads to EndSpecial through EndSpecialAction, the call below finds
    // isSpecialStarted false and does nothing.
    if (controllerMakeSpecial) controllerMakeSpecial->SpecialEnd();
    EndSpecial();  // also when its fighter has left meanwhile
    gui->mainPanel->SetActive(true);
}

void FullScreenSpecials::ShowPictures() {
    const auto& attack = controllerMakeSpecial->attackInfo_currentAttack;
    const SpecialContent* specials = SpecialContent::Instance.Get();
    const std::string name =
        attack && specials ? specials->GetSpecialAnimatorFromID(attack->m_specialID) : "";
    // Without a name the super has no pictures, and its clip runs alone.
    if (name.empty()) return;
    // The value of f_special is rounded down, so 2.5 goes in as 2.
    pictures_ = &ShowSuperPictures(name, Host(), *controllerMakeSpecial,
                                   std::floor(m_currentSpecial->GetAttackConfigurations()->f_special));
}

void FullScreenSpecials::OnFullScreenSpriteAnimationCompleted() {
    isPlayingFullScreenSpecialAnimation = false;
    ShowForeground(true);
}

void FullScreenSpecials::OnPlayerFullScreenSpecialEnd(PlayerController& fighter) {
    // Another fighter's end must not release the stage while this one's super still runs.
    if (controllerMakeSpecial == &fighter) EndSpecial();
}

// A fighter also tells the end of attacks that filled no screen.
void FullScreenSpecials::EndSpecial() {
    if (!isSpecialStarted) return;
    isSpecialStarted = false;
    ReleaseStage();
    // The touch controls were hidden at the start. They come back only in the main view and
    // outside events, where they would be in the way.
    TouchJoystickInput::ShowControls(gui->m_curViewState == StageGUI::ViewState::Main &&
                                     !GameState::IsInEvent);
}

// ---- What its clip does to the street

void FullScreenSpecials::OnFullScreenSpriteAnimationTriggered(SpriteAnimator&, const SheetClip& clip,
                                                              int step) {
    const std::string& event = clip.steps[size_t(step)].event;
    // The methods below use the stage without asking, so this check stands for them all. Events
    // with other names are passed over.
    if (!gui->Stage()) return;
    if (event == "Enemies_Shock_Idle") PlayOnEnemies("Shock_Hit");
    if (event == "Enemy_Burn_Idle") PlayOnEnemies("Burn_Hit");
    if (event == "Akuma_Effect") PlayBlowsOutOfTheDark();
    if (event == "Akuma_Eye" && controllerMakeSpecial && controllerMakeSpecial->animation_playerAnimation) {
        controllerMakeSpecial->animation_playerAnimation->b_specialIgnoreForEffect = true;
        controllerMakeSpecial->animation_playerAnimation->AkumaEye();
    }
    if (event == "CreateEnergyBall") CreateEnergyBalls();
    if (event == "Shake") StageController::SHAKE_CAM(1);
    if (event == "GameBoyOn" || event == "GameBoyOff") ShowHandheldScreen(event == "GameBoyOn");
}

void FullScreenSpecials::PlayOnEnemies(const std::string& effect) {
    for (const Ref<PlayerController>& each : gui->Stage()->enemies) {
        auto* enemy = dynamic_cast<NormalPlayerController*>(each.Get());
        // The cast also gives null for an empty entry. Enemies that ignore elemental damage keep
        // their present animation.
        if (!enemy || enemy->hits.info_damage.b_ignoreElementalDamage || !enemy->animation_playerAnimation)
            continue;
        // Every effect played on a fighter during a super raises this flag first.
        enemy->animation_playerAnimation->b_specialIgnoreForEffect = true;
        enemy->animation_playerAnimation->PlayAnimation(effect, /*lockedAnimation=*/false,
                                                        /*removePause=*/true);
    }
}

void FullScreenSpecials::PlayBlowsOutOfTheDark() {
    // The braces copy both lists, so a victim leaving the stage's own lists doesn't disturb the
    // loop.
    for (const auto& list : {gui->Stage()->bosses, gui->Stage()->enemies})
        for (const Ref<PlayerController>& victim : list)
            if (victim && victim->animation_playerAnimation) {
                victim->animation_playerAnimation->b_specialIgnoreForEffect = true;
                victim->animation_playerAnimation->AkumaEffect();
            }
}

void FullScreenSpecials::CreateEnergyBalls() {
    const Sprite* sprite = fullScreenSpecialsAnimator->GetSprite();
    const std::string& bullet = m_currentSpecial->GetAttackConfigurations()->EnergyBall_bullet;
    const Camera* camera = Camera::Main();
    if (!sprite || !sprite->CurrentFrame() || bullet.empty() || !camera) return;
    // The boxes named P_BULLET in the frame now shown mark where balls appear, measured from the
    // camera: a box at (2, 1) with the camera at (10, 0) gives (12, 1). Two such boxes give two
    // balls.
    for (const SheetBox& box : sprite->CurrentFrame()->boxes) {
        if (box.name != "P_BULLET") continue;
        const Vector3 place = camera->Position() + Vector3{box.x, box.y};
        if (auto* ball = World::Spawn(bullet, place).Get<EnergyBall>()) {
            ball->Setup(nullptr, nullptr, /*sendToBack=*/false);
            ball->EnableEnergyBall(/*recycle=*/false);
        }
    }
}

// ---- A flash

void FullScreenSpecials::MakeFlash(bool full) {
    HoldStage(true);
    FreezeEverybody(true);
    ShowForeground(false);
    // Raised before Play, as Frame goes by it. If the clip is refused, the flash ends at once, so
    // FLASH_FINISH is raised all the same and the fighters don't stay frozen.
    b_flash = true;
    if (!Play(full ? "FullFlash" : "Flash")) OnFlashFinish();
}

void FullScreenSpecials::OnFlashFinish() {
    // Cleared before FLASH_FINISH, or Frame would take a super that begins there for a flash.
    b_flash = isPlayingFullScreenSpecialAnimation = false;
    ShowForeground(true);
    ReleaseStage();
    gui->mainPanel->SetActive(true);
    FreezeEverybody(false);
    gui->FLASH_FINISH();  // last, as a super may begin in it
}

void FullScreenSpecials::FreezeEverybody(bool freeze) {
    // A list of its own, so adding the players leaves the stage's list alone. Without a stage only
    // players are frozen, and bosses only if they also stand among the enemies.
    std::vector<Ref<PlayerController>> everybody;
    if (gui->Stage()) everybody = gui->Stage()->enemies;
    for (NormalPlayerController* fighter : PlayersInGame()) everybody.push_back(fighter);
    for (const Ref<PlayerController>& fighter : everybody) {
        if (!fighter) continue;
        fighter->b_stopUpdateProcessor = freeze;
        PlayerAnimation* animation = fighter->animation_playerAnimation.Get();
        if (animation) animation->PauseAnimation(freeze);
        if (animation && freeze) animation->ForceSpriteAnimationExibition();
    }
}

// ---- Blows that strike everybody

// Only on the machine that owns a fighter does it lose life; the others just show the blow. The fighters are
// a copy: who dies leaves the stage's lists.
static void HitAll(std::vector<Ref<PlayerController>> victims, PlayerController& attacker,
                   const std::shared_ptr<AttackInfo>& attack) {
    // An attack that is missing or has no configurations strikes nobody.
    const auto configuration =
        attack && !attack->list_configurations.empty() ? attack->GetAttackConfigurations() : nullptr;
    if (!configuration) return;
    const float damage = configuration->f_damage;
    for (const Ref<PlayerController>& victim : victims) {
        if (!victim) continue;
        // The damage is written into the one configuration all victims share. With 30, an owned
        // victim gets 30 and another 0, whatever the order.
        configuration->f_damage = victim->GetPlayerIsOwner() ? damage : 0;
        victim->ReceiveHit(nullptr, nullptr, &attacker, attack, {}, /*forceHitSuccess=*/true,
                           /*blockRPC=*/false);
    }
    // The attack can be used again, as m_currentSpecial is, and would otherwise keep the 0 of a
    // last victim that isn't owned here.
    configuration->f_damage = damage;
}

static std::shared_ptr<AttackInfo> CopyOf(const std::shared_ptr<AttackInfo>& attack) {
    return attack ? std::make_shared<AttackInfo>(*attack) : nullptr;
}

void FullScreenSpecials::HitAllEnemies(PlayerController& attacker, const Attack& attack, bool special) {
    if (!gui->Stage()) return;
    std::vector<Ref<PlayerController>> victims = gui->Stage()->enemies;
    // Only a special reaches the other players, and the attacker is left out, or it would hit
    // itself.
    if (special && GameState::currentPlayMode == Game_Mode::VERSUS)  // the others are players there
        for (const Ref<PlayerController>& player : gui->Stage()->players)
            if (!(player == &attacker)) victims.push_back(player);
    HitAll(victims, attacker, special ? CopyOf(attack) : attack);
}

void FullScreenSpecials::HitAllPlayers(PlayerController& attacker, const Attack& attack, bool special) {
    // A special blow takes the copy made when the super began; any other is copied here. Before
    // the first super m_currentSpecial is empty, and HitAll then does nothing.
    if (gui->Stage()) HitAll(gui->Stage()->players, attacker, special ? m_currentSpecial : CopyOf(attack));
}

void FullScreenSpecials::HitAllBosses(PlayerController& attacker, const Attack& attack, bool special) {
    if (!gui->Stage()) return;
    std::vector<Ref<PlayerController>> bosses = gui->Stage()->bosses;
    // Bosses that aren't active are spared. The filter works on a copy, so the stage keeps its
    // full list.
    std::erase_if(bosses,
                  [](const Ref<PlayerController>& boss) { return !boss || !boss->Host().IsActive(); });
    HitAll(bosses, attacker, special ? m_currentSpecial : CopyOf(attack));
}

// ---- The buttons of a phone

static TouchJoystickInput* TouchOf(const StageGUI& gui, int seat) {
    TouchJoystickInput* touch = TouchJoystickInput::instance().get();
    // Only the seat that plays by touch answers, and only while it is in the game. If that is seat
    // 0, the button of seat 1 does nothing.
    return touch && touch->PlayerID() == seat && gui.Seat(size_t(seat)).IsInGame() ? touch : nullptr;
}
void FullScreenSpecials::OnSpecialSuperBtn(int seat) {
    if (auto* touch = TouchOf(*gui, seat)) touch->OnBtnSuperSpecialPressed();
}
void FullScreenSpecials::OnSpecialSuperBtnRelease(int seat) {
    if (auto* touch = TouchOf(*gui, seat)) touch->OnBtnSuperSpecialReleased();
}
