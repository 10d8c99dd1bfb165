/*
 * Runs one stage: while the game isn't paused it counts the clock down, and it keeps the lists of
 * players, enemies and items that targets and view lookups are drawn from. A wave comes in through
 * WaveStarted and goes out through LeaveWave; the current wave, the pauses and a dying boss
 * together decide when the go arrow may blink. Time, pauses and the arrow are told through static
 * events, so listeners need no reference to the controller. With a shared view only its owner
 * counts the time, and only the room's master spawns enemies.
 */
#include "stage/StageController.h"

#include "audio/MasterAudioBank.h"
#include "core/Utils.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/fighter/PlayableCharacter.h"
#include "enemies/Enemy.h"
#include "engine/log/Log.h"
#include "engine/math/Random.h"
#include "engine/object/World.h"
#include "engine/service/Analytics.h"
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "gui/hud/AchievementPopup.h"
#include "items/Item.h"
#include "network/NetworkPlayer.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/HitSparkContainer.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

static constexpr float FULL_TIME = 99;

Ref<StageController> StageController::Instance;
Event<> StageController::OnTimeUp, StageController::OnTimerPause, StageController::OnTimerResume,
    StageController::OnGamePause, StageController::OnGameResume, StageController::OnBoraOff;
Event<float> StageController::SHAKE_CAM;
Event<bool> StageController::OnBoraOn;

// The sends below name RPCOnTimeUp and RPCWaveStarted by string, so a method renamed there must be
// renamed here and in the send as well.
DESCRIBE(StageController, Component,
         FIELDS(cameraController_camera, stageRef_stageReferences, map_collision, masterAudioBank_audiBank,
                hitContainer_container, bosses, gameTimeScale, offsetYLow, offsetYHigh, secondSeatAhead),
         METHODS(RPCOnTimeUp, RPCWaveStarted, SupressBora, UseLeftBora))

// ---- The stage begins and ends

void StageController::Created() {
    Instance = this;
    // Both are static and outlive a stage, so a new one begins by setting them to false.
    IsGamePaused = SpecialInAction = false;
}

void StageController::Started() {
    FindSparks();
    const GameSession* session = GameSession::Instance.Get();
    // Only a campaign session that persists the player's status brings its remaining time along.
    // Any other start gets the full clock.
    bool goesOn =
        GameState::currentPlayMode == Game_Mode::CAMPAIGN && session && session->PersistPlayerStatus;
    timeLeft = goesOn ? float(session->RemainingStageTime) : FULL_TIME;
    StartRoutine(BlinkGoArrow());
    Log::Info("TimeScale: " + Log::Number(gameTimeScale));
}

void StageController::Destroyed() {
    // The test relies on Instance reading as null once its stage goes. If the next stage was
    // created first, Instance already points to that one, and its flags are left alone.
    if (!Instance) IsGamePaused = SpecialInAction = false;  // otherwise they are the next stage's already
}

void StageController::FindSparks() {
    // A container set in the content wins, and the world is searched only when there is none.
    if (!hitContainer_container) hitContainer_container = World::FindFirst<HitSparkContainer>();
}

// ---- The clock

void StageController::Frame() {
    if (IsGamePaused) return;
    // Goes on while only the timer is paused: the floor must follow the camera, as Respawn looks
    // for a place within it.
    UpdateWalkableRegion();
    if (!isTimerPaused) CountDown();
}

// A stage without a view counts for itself. With one, only the owner counts, and the others take
// the time from ReadState.
bool StageController::RunsClock() const {
    const NetView* view = Get<NetView>();
    return !view || view->IsMine();
}

// On the easiest difficulty there is time to dawdle.
static float PaceOfClock() {
    const bool isEasy = GameState::currentPlayMode == Game_Mode::CAMPAIGN &&
                        GameState::currentDifficulty == Game_Difficulty::OKKO;
    // The divisor is a float because 2 / 3 in whole numbers is 0, which would stop the clock.
    return isEasy ? 2 / 3.f : 1;
}

void StageController::CountDown() {
    if (!RunsClock()) return;
    // At the default scale of 0.5 a second of play takes half a second off the clock, so 99 last
    // 198 seconds. At the easy pace it takes a third, and they last 297.
    timeLeft -= Clock::Delta() * gameTimeScale * PaceOfClock();
    // Nothing clamps the time at zero, so this point is passed in each counted frame until
    // somebody sets it higher. Without a listener nothing is raised, and while a send is under way
    // no second one starts.
    if (timeLeft > 0 || OnTimeUp.IsEmpty() || isSendingRPC) return;
    if (!GameState::isOnline) return OnTimeUp();
    // Set before the send: were RPCOnTimeUp to run within it, a flag set afterwards would stay
    // true, and time would never be up again.
    isSendingRPC = true;
    if (NetView* view = Get<NetView>()) view->Send(To::All, "RPCOnTimeUp");
}

void StageController::RPCOnTimeUp() {
    OnTimeUp();
    // Falls only after the listeners have run. If none of them has given more time, the owner of
    // the clock sends again in a later frame.
    isSendingRPC = false;
}

// Rounded up, so 0.2 still reads as 1, and 0 is shown only when nothing is left.
int StageController::GetTimeLeft() const { return int(std::ceil(timeLeft)); }

void StageController::ResetTime() { timeLeft = FULL_TIME; }

void StageController::TogglePause(bool state) {
    IsGamePaused = state;
    TellPause();
}
void StageController::TogglePause(bool state, const Object& holder) {
    IsGamePaused.Set(state, holder);
    TellPause();
}
// Tells what holds now, not what was asked for: when another holder still keeps the game paused, a
// call with false raises OnGamePause again.
void StageController::TellPause() { (IsGamePaused ? OnGamePause : OnGameResume)(); }

void StageController::ToggleTimerPause(bool state) {
    isTimerPaused = state;
    TellTimerPause();
}
void StageController::ToggleTimerPause(bool state, const Object& holder) {
    isTimerPaused.Set(state, holder);
    TellTimerPause();
}
// Only tells. Frame asks isTimerPaused itself, so the clock stops whether anybody listens or not.
void StageController::TellTimerPause() const { (isTimerPaused ? OnTimerPause : OnTimerResume)(); }

// Nothing is told until the stage is played.
void StageController::WriteState(ValueStream& out) {
    if (StageGUI::IsStagePlayed()) out.Write(timeLeft, i_lastBeatenWave);
}
void StageController::ReadState(ValueStream& in) {
    // Must read the same values in the same order as WriteState writes them. Until the stage is
    // played here, the machine keeps its own.
    if (StageGUI::IsStagePlayed()) in.Read(timeLeft, i_lastBeatenWave);
}

Routine StageController::WaitInPlay(float seconds) {
    while (seconds > 0) {
        // The frame passes before its time is taken off. With 0.5 seconds and frames of 0.2 the
        // rest goes 0.3, 0.1, -0.1, so it ends after the third. Zero seconds end at once, without
        // a frame.
        co_await NextFrame{};
        if (!IsWorldStill()) seconds -= Clock::Delta();
    }
}

// ---- "Go!"

bool StageController::IsWayFree() const {
    // A boss is dying between the start and the finish of its death action. Empty entries count as
    // not dying.
    const bool bossIsDying = std::ranges::any_of(bosses, [](const Ref<PlayerController>& boss) {
        return boss && boss->b_deadActionStartCalled && !boss->b_deadActionFinishCalled;
    });
    return !wave_currentWave && !m_isBoraSuppressed && !IsGamePaused && !isTimerPaused && !bossIsDying &&
           !AchievementPopup::IsOut;
}

// Goes round for as long as the routine lives: way free, settled, arrow shown, arrow hidden. Each
// timed wait breaks off when the way closes, so the arrow doesn't stay out into a wave or a pause.
Routine StageController::BlinkGoArrow() {
    constexpr float SHOWN = 4, HIDDEN = 3;
    constexpr float SETTLED = 0.15f;  // between a scene's end and the next wave it would only flicker
    for (;;) {
        co_await WaitUntil{[this] { return IsWayFree(); }};
        co_await WaitWhileWayIsFree(SETTLED);
        // The wait before ends either because its time is over or because the way has closed. Only
        // the first may show the arrow.
        if (!IsWayFree()) continue;
        ShowGoArrow(true);
        co_await WaitWhileWayIsFree(SHOWN);
        ShowGoArrow(false);
        co_await WaitWhileWayIsFree(HIDDEN);
    }
}

// Ends at whichever comes first and doesn't say which, so a caller to whom it matters must ask
// IsWayFree again.
Routine StageController::WaitWhileWayIsFree(float seconds) {
    for (; seconds > 0 && IsWayFree(); seconds -= Clock::Delta()) co_await NextFrame{};
}

void StageController::ShowGoArrow(bool show) {
    // Set before the event, so that a listener who asks IsBoraOn gets the new state.
    isBoraOn = show;
    // The side is read at this moment, so UseLeftBora takes effect at the next blink and doesn't
    // turn an arrow that is already out.
    if (show)
        OnBoraOn(m_useLeftBora);
    else
        OnBoraOff();
}

// ---- Who is in play

template<class T>
static void AddOrRemove(std::vector<Ref<T>>& list, T& entry, bool remove) {
    // Adding doesn't look for duplicates, so adds and removes must come in pairs. Removing what
    // isn't listed changes nothing.
    if (!remove)
        list.push_back(&entry);
    else if (auto found = std::find(list.begin(), list.end(), &entry); found != list.end())
        list.erase(found);
    // Entries whose object has gone are swept out at each add or remove. Between these calls the
    // lists may hold empty ones, so whoever walks them must test each.
    std::erase_if(list, [](const Ref<T>& each) { return !each; });
}

void StageController::AddRemoveCharacters(PlayerController& player, bool remove) {
    if (player.b_isEnemy && wave_currentWave) wave_currentWave->EnemyCreated = true;
    // The flag picks the list, so it must be the same at adding and at removing, or the fighter
    // would be sought in the wrong one.
    AddOrRemove(player.b_isEnemy ? enemies : players, player, remove);
}

void StageController::AddRemoveItem(Item& item, bool remove) { AddOrRemove(itens, item, remove); }

template<class T>
static T* FindByView(const std::vector<Ref<T>>& list, int viewID) {
    // Looked up once and then compared by identity. The test for a null view in the loop matters:
    // without it an unknown id could match an entry that has no view, since null equals null.
    const NetView* view = Rooms::FindView(viewID);
    for (const Ref<T>& each : list)
        if (view && each && each->pv_netView == view) return each.Get();
    return nullptr;
}

PlayerController* StageController::GetControllerByViewID(int viewID) const {
    // The content fills bosses and AddRemoveCharacters doesn't, so a boss may be found there
    // without being among the enemies.
    for (const auto* list : {&players, &enemies, &bosses})
        if (PlayerController* found = FindByView(*list, viewID)) return found;
    return nullptr;
}
Item* StageController::GetItemByViewID(int viewID) const { return FindByView(itens, viewID); }

// ---- Players come and come back

static constexpr float SAFE_TIME = 2;  // seconds in which nothing hurts who has just come

// Without a camera or a target the answer is false, and the stage counts as one that goes to the
// right.
bool StageController::LooksLeft() const {
    const CameraTargetController* target =
        cameraController_camera ? cameraController_camera->m_cameraTarget.Get() : nullptr;
    return target && target->m_lockMovementToRight;
}

// Players enter at the edge that lies behind them. With secondSeatAhead at 30, seat 0 stands on
// the edge at depth 20, and seat 1 stands 30 further in at depth 40; where the stage looks left,
// further in means a smaller x. Without references the edge is taken as x 0.
Vector2 StageController::EntranceOf(const PlayerSlot& slot) const {
    constexpr float FIRST_LANE = 20, BETWEEN_LANES = 20;
    const StageReferences* view = stageRef_stageReferences.Get();
    const SceneObject* edge = !view         ? nullptr
                              : LooksLeft() ? view->anchor_upperRight.Get()
                                            : view->anchor_lowerLeft.Get();
    const float inward = secondSeatAhead * float(slot.m_slotIdx) * (LooksLeft() ? -1 : 1);
    return {(edge ? edge->Position().x : 0) + inward, FIRST_LANE + BETWEEN_LANES * float(slot.m_slotIdx)};
}

// The result goes onto the end of the resource path, so the two bonus levels spawn variants of the
// fighter, which must exist under exactly these endings.
static std::string LookOfStage() {
    Level level = Utils::IsPlayingInBonusLevel();
    return level == Level::LevelEX1 ? "_Neon" : level == Level::LevelEX2 ? "_Desenho" : "";
}

void StageController::InstantiatePlayer(PlayableCharacter& playableCharacter, PlayerSlot& slot,
                                        const std::string& aResourcePath,
                                        const std::function<void(NormalPlayerController&)>& loadCallback) {
    constexpr float DROP = 10;
    Analytics::Send("P " + std::to_string(slot.m_slotIdx + 1),
                    {{"character", playableCharacter.charName_ENG}});
    // OnLivesEmpty is virtual, and a call through the member pointer keeps to that, so a derived
    // stage gets its own version.
    slot.actionDead.Add<&StageController::OnLivesEmpty>(*this);
    Vector2 entrance = EntranceOf(slot);
    SceneObject* object = Rooms::Spawn(aResourcePath + LookOfStage(), entrance);
    auto* fighter = object ? object->Get<NormalPlayerController>() : nullptr;
    if (!fighter) return Log::Error("There is no fighter " + aResourcePath);

    // The direction of the stage is known only with a target. Otherwise the fighter keeps the way
    // it was spawned.
    if (cameraController_camera && cameraController_camera->m_cameraTarget)
        fighter->ForceOrientation(!LooksLeft());
    if (auto* shared = fighter->Get<NetworkPlayer>()) {
        shared->SetSlot(&slot);
        shared->CheckInputs();
    }
    fighter->ResetPlayer(entrance, SAFE_TIME, /*stopUpdateProcessor=*/false, DROP, /*blockRpc=*/false);
    // After the reset, so that the reset can't overwrite what the caller changes.
    if (loadCallback) loadCallback(*fighter);
    // Tells the room which view plays on which seat: the key ends in the seat's index, and the
    // value is the view's id. A fighter without a view has nothing to share.
    if (fighter->pv_netView)
        Rooms::ChangeMe({{NetworkSessionManager::KEY_SLOT_NEW + std::to_string(slot.m_slotIdx),
                          fighter->pv_netView->Id()}});
}

// Brings the fighter back while lives are left, from a greater drop than at the entrance. On the
// last life it does nothing.
void StageController::OnLivesEmpty(PlayerSlot& playerSlot, Vector2 deadPos, bool lifeEmpty) {
    constexpr float DROP = 60;
    if (!lifeEmpty && playerSlot.m_playerController)
        playerSlot.m_playerController->ResetPlayer(Respawn(deadPos), SAFE_TIME, /*stopUpdateProcessor=*/false,
                                                   DROP, /*blockRpc=*/false);
}

void StageController::UpdateWalkableRegion() {
    const StageReferences* view = stageRef_stageReferences.Get();
    if (!view) return;
    // Both bounds of the depth are measured from the lower edge of the picture. With that edge at
    // 0 and the default offsets the floor runs from 5 to 90, however high the picture reaches.
    CameraBasedWalkableRegion.SetArea(view->minimumPosition.x, view->minimumPosition.y + offsetYLow,
                                      view->maximumPosition.x, view->minimumPosition.y + offsetYHigh);
}

// Both ways are given the floor that the camera shows now, not the one at the time of death.
// Without a collision map that floor alone bounds the place.
Vector2 StageController::Respawn(Vector2 deadPos) const {
    return map_collision ? map_collision->GetValidPoint(deadPos, CameraBasedWalkableRegion).v2_point
                         : CameraBasedWalkableRegion.GetPointInsideObject(deadPos);
}

// ---- Enemies come

long StageController::InstantiateEnemy(PlayableCharacter& playableCharacter, Vector2 position,
                                       std::function<void(Enemy*)> loadCallback) {
    if (Rooms::IsMaster())
        return StartRoutine(BringEnemy(playableCharacter.resourcePath, position, std::move(loadCallback)));
    // The caller is answered even here, and before this method returns, so a callback must be
    // ready to run at once and with null.
    if (loadCallback) loadCallback(nullptr);
    return 0;
}

// Path and callback are taken by value because the routine outlives the call that starts it;
// references could dangle after the wait.
Routine StageController::BringEnemy(std::string path, Vector2 position,
                                    std::function<void(Enemy*)> loadCallback) {
    constexpr float DELAY = 0.5f;
    // Only time in play counts, so a pause or a special puts the enemy off.
    co_await WaitInPlay(DELAY);
    SceneObject* object = Rooms::Spawn(path, position);
    if (auto* fighter = object ? object->Get<PlayerController>() : nullptr) fighter->SetStageController(this);
    Enemy* enemy = object ? object->Get<Enemy>() : nullptr;
    if (!enemy) Log::Warning(path + " has no Enemy component and can't come as an enemy");
    // Called after a failure as well, with null, so that a caller who counts the enemies to come
    // isn't left waiting.
    if (loadCallback) loadCallback(enemy);
}

// ---- Waves

bool StageController::WaveStarted(Wave& wave, int ignoreIDsLessThan) {
    // The bound is inclusive, in spite of its name: with 3, wave 3 is finished at once and wave 4
    // is the first to run. A skipped wave never becomes the current one, so it can't displace one
    // that is running.
    if (ignoreIDsLessThan >= wave.i_id) {
        wave.FinishWave();
        return false;
    }
    wave_currentWave = &wave;
    if (cameraController_camera)
        cameraController_camera->SetInWave(wave.GetLeftLimit(), wave.GetRightLimit());
    if (NetView* view = Get<NetView>()) view->Send(To::Others, "RPCWaveStarted", wave.i_id);
    return true;
}

// A camera that has halted just before a wave would leave its player out of it. And if it is the master's,
// nobody would come.
void StageController::RPCWaveStarted(int id) {
    // Machines share the wave's id, not its pointer, so each looks for its own copy. An id that
    // isn't found does nothing.
    for (Wave* wave : World::FindAll<Wave>())
        if (wave->i_id == id) wave->ComeToMeet();
}

void StageController::LeaveWave(Wave& wave) {
    if (wave_currentWave && wave_currentWave != &wave) return;  // another one has begun
    wave_currentWave = nullptr;
    // Reached without a current wave too, so the camera is let go in any case.
    if (cameraController_camera) cameraController_camera->DisableWave();
}

void StageController::WaveEnded(Wave& wave) {
    constexpr float REWARD = 0.25f;
    // The others get this number with the shared state.
    if (Rooms::IsMaster()) i_lastBeatenWave = wave.i_id;
    LeaveWave(wave);
    AddSpecialToPlayers(REWARD);
}

void StageController::KillEnemies() {
    // Walks a copy, because an enemy that falls may leave the list through AddRemoveCharacters,
    // and that would break the iteration.
    for (const Ref<PlayerController>& enemy : std::vector(enemies))
        if (enemy) enemy->KillPlayer();
}

void StageController::EndFight() {
    // Before the enemies fall, so that their deaths come when the wave is already over.
    if (wave_currentWave) wave_currentWave->FinishWave();
    KillEnemies();
}

void StageController::AddSpecialToPlayers(float amount) {
    // The cast gives null both for an empty entry and for a fighter of another class.
    for (const Ref<PlayerController>& player : players)
        if (auto* fighter = dynamic_cast<NormalPlayerController*>(player.Get()))
            fighter->specials.AddSpecial(amount);
}

// ---- Targets

template<class Test>
NormalPlayerController* StageController::Nearest(Vector2 place, Test isCandidate) const {
    NormalPlayerController* nearest = nullptr;
    // Also the reach of the search: whoever is this far away or farther isn't found.
    float shortest = 99999;
    for (const Ref<PlayerController>& player : players) {
        auto* fighter = dynamic_cast<NormalPlayerController*>(player.Get());
        // The dead are left out for each caller; isCandidate can only narrow the choice further.
        if (!fighter || fighter->IsIn(PLAYER_STATE::DEAD_TIME) || !isCandidate(*fighter)) continue;
        float distance = Distance(place, fighter->v2_groundReference);
        // At equal distances the one who comes first in players stays.
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = fighter;
    }
    return nearest;
}

// Counts the enemies who really go for this player. One whose action is NONE or PEEKING may have
// the player as its target, but takes up no place.
int StageController::EnemiesAfter(const NormalPlayerController& player) const {
    return int(std::count_if(enemies.begin(), enemies.end(), [&](const Ref<PlayerController>& each) {
        const Enemy* enemy = each ? each->enemy_config.Get() : nullptr;
        return enemy && enemy->playerController_target == &player &&
               !IsOneOf(enemy->enum_action, IA_ACTION::NONE, IA_ACTION::PEEKING);
    }));
}

NormalPlayerController* StageController::GetNewTarget(const PlayerController& controller) const {
    constexpr int USUAL_ATTACKERS = 2;
    // With a limit of 2, a player whom two enemies are after is passed over for the next nearest,
    // and null comes back when all are full. The enemy who asks isn't left out of the count if it
    // is already after that player.
    int most = wave_currentWave ? wave_currentWave->GetMaxEnemiesAttack() : USUAL_ATTACKERS;
    return Nearest(controller.v2_groundReference,
                   [&](const NormalPlayerController& player) { return EnemiesAfter(player) < most; });
}

NormalPlayerController* StageController::GetClosestPlayer(Vector2 posi) const {
    return Nearest(posi, [](const NormalPlayerController&) { return true; });
}

NormalPlayerController* StageController::GetValidClosestPlayer(Vector2 posi) const {
    return Nearest(posi, [](const NormalPlayerController& player) {
        return !player.IsIn(PLAYER_STATE::STUN, PLAYER_STATE::RECOVERY);
    });
}

NormalPlayerController* StageController::GetRandomTarget() const {
    if (players.empty()) return nullptr;
    // Unlike Nearest, this doesn't ask who is dead, and the draw may hit an empty entry, so
    // callers must expect null.
    return dynamic_cast<NormalPlayerController*>(Random::OneOf(players).Get());
}

// ---- What fighters report

void StageController::RegisterInShakeCam(PlayerController& controller) {
    // Removed first, so that registering twice doesn't give two jolts for one.
    controller.SHAKE_CAM.Remove(*this);
    controller.SHAKE_CAM.Add(*this, [&controller] { SHAKE_CAM(controller.Weight()); });
}

void StageController::Playerkiller(NormalPlayerController& victim, NormalPlayerController* killer) {
    constexpr int MANY = 98;  // one more is an achievement
    const GameSession* session = GameSession::Instance.Get();
    // Counted only in the campaign, for a known killer, and for victims whose id isn't below
    // FIRST_ENEMY.
    if (!killer || !session || victim.i_characterID < SaveData::PlayerStatistics::FIRST_ENEMY ||
        GameState::currentPlayMode != Game_Mode::CAMPAIGN)
        return;
    // The save and the input belong to the seat, so the killer is sought there. A killer without a
    // seat has no statistics to raise.
    auto seat = std::find_if(session->m_players.begin(), session->m_players.end(),
                             [&](const auto& each) { return each && each->m_playerController == killer; });
    SaveData* save = seat != session->m_players.end() ? (*seat)->PlayerSaveData() : nullptr;
    if (!save) return;
    save->GetPlayerStatistics().IncreaseDefeatedEnemy(victim.i_characterID);
    if (save->GetPlayerStatistics().DefeatedEnemies(victim.i_characterID) > MANY)
        PlatformEnvironment::UnlockAchievement(GameAchievement::Beat100SameEnemy,
                                               (*seat)->m_playerInput.get());
}

void StageController::ShowSpark(Vector2 position, int sortingOrder) {
    if (hitContainer_container) hitContainer_container->ShowHitSpark(position, sortingOrder);
}
