/*
 * Runs the screen of a stage that players can join while it is played. The slot state of a seat
 * decides what is drawn for it: bars for a fighter, a chooser while a character is selected, a
 * text while it counts down or has lost. PlayFrame drives this: a start press opens the pause or a
 * chooser, a confirmed choice leads through a coroutine to a new fighter, and once no seat
 * selects, plays or counts down, EndGame hands over to the game over screen. Bars, texts and
 * choosers are found by slot number, so their lists must keep the order of the seats.
 */
#include "gui/InGameGUI.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Analytics.h"
#include "engine/service/Rooms.h"
#include "gui/GameOverScreen.h"
#include "gui/StageDialogs.h"
#include "gui/hud/BossHUD.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "items/Item.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"
#include "stage/session/SceneNames.h"
#include "stage/waves/Wave.h"

using SeatState = PlayerSlot::PlayableState;

Ref<InGameGUI> InGameGUI::Instance;

DESCRIBE(InGameGUI, StageGUI,
         FIELDS(enemyHUDTemplate, playerEnemyHUDReferencePointArr, playerHUDStateTxtArr, playerSelectArr,
                goSign_br, goSign_en, goSignLeft_br, goSignLeft_en, timeUpSign, bossHUDReference, joinSfx,
                backSfx),
         METHODS(AddNewPlayerInGame, OnBossHUDEnable, OnBossHUDDisable))

// ---- The stage comes up

void InGameGUI::Created() {
    // Set before the base class's Created, so that whatever runs in there already finds this
    // screen.
    Instance = this;
    StageGUI::Created();
}

void InGameGUI::Init() {
    // One bar is spawned for each reference point, in seat order. They are built before
    // StageGUI::Init because the seat overrides below index this list, and would reach past its
    // end while it is empty.
    for (const Ref<SceneObject>& place : playerEnemyHUDReferencePointArr) {
        SceneObject& bar = World::Spawn(enemyHUDTemplate, place->Position(), place.Get());
        bar.SetLayer(Host().Layer(), /*alsoBelow=*/true);
        bar.SetActive(false);
        m_enemyHUDArr.push_back(bar.Get<EnemyHUD>());
    }
    StageGUI::Init();
    gameOver_ = Host().GetBelow<GameOverScreen>();
    ChooseGoSigns();
}

void InGameGUI::ShowSeatInGame(PlayerSlot& seat) {
    playerSelectArr[size_t(seat.m_slotIdx)]->Host().SetActive(false);
    StageGUI::ShowSeatInGame(seat);
}

// Not where nobody ever played, nor where somebody has left.
static bool HasLost(const PlayerSlot& seat) {
    // A remote seat counts as left once the room holds nobody else, so it shows no text of a lost
    // game.
    const bool hasLeft = seat.IsRemote() && Rooms::Others().empty();
    return seat.IsOut() && seat.m_selectedCharacter && !hasLeft;
}

void InGameGUI::ShowSeatOutOfGame(PlayerSlot& seat) {
    const size_t place = size_t(seat.m_slotIdx);
    // A seat that is still choosing is out of the game too, but needs its chooser. In other
    // states, such as after LeaveSeatOpen, the chooser goes dark with both bars.
    const bool isChoosing = seat.SlotState() == SeatState::SelectingCharacter;
    m_playerHUDArr[place]->Host().SetActive(false);
    m_enemyHUDArr[place]->Host().SetActive(false);
    playerSelectArr[place]->Host().SetActive(isChoosing);
    if (isChoosing) playerSelectArr[place]->Init(Session(), seat.m_slotIdx);
}

void InGameGUI::WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) {
    const size_t place = size_t(seat.m_slotIdx);
    StageGUI::WelcomeFighter(seat, fighter);
    playerSelectArr[place]->Host().SetActive(false);
    // Hits given and taken go to the enemy bar of the fighter's own seat: slot 1 feeds
    // m_enemyHUDArr[1].
    fighter.CONFIRM_HIT.Add<&EnemyHUD::OnEnemyHit>(*m_enemyHUDArr[place]);
    fighter.RECEIVE_HIT.Add<&EnemyHUD::OnPlayerHit>(*m_enemyHUDArr[place]);
    fighter.GET_ITEM.Add<&InGameGUI::GetItem>(*this);

    // A remote fighter keeps the friendly fire it came with. For a local one the network manager
    // decides online and the app owner's preference offline; without the owner's save data it is
    // off.
    if (seat.IsRemote()) return;
    const SaveData* owners = PlatformEnvironment::GetAppOwnerSaveData();
    fighter.b_friendlyFire = GameState::isOnline ? NetworkEventManager::instance->IsFriendlyFireOn()
                                                 : owners && owners->GetPreferences().FriendlyFireEnabled();
}

void InGameGUI::StartGame() {
    // The bonus stages' rewards are crossed; what players have achieved so stays theirs.
    if (Scenes::Current() == SceneName::Level07)
        StartRoutine(RewardBonusStage(GameAchievement::EnteredBonusStage2));
    if (Scenes::Current() == SceneName::Level08)
        StartRoutine(RewardBonusStage(GameAchievement::EnteredBonusStage1));
}

Routine InGameGUI::RewardBonusStage(GameAchievement achievement) {
    co_await WaitSeconds{8};
    UnlockForAllPlayers(achievement);
}

// ---- While it is played

void InGameGUI::Frame() {
    StageGUI::Frame();
    // Stands outside PlayFrame's check of the view, so the texts follow the slot states in other
    // views as well.
    for (size_t i = 0; i < m_playerHUDArr.size(); ++i) ShowSeatText(i);
}

void InGameGUI::PlayFrame() {
    ReadStart();
    // Start is read in any view PlayFrame runs in, but choosing and ending belong to the main one.
    // EndGame changes the view, so this check also keeps it from being called again in the next
    // frame.
    if (m_curViewState != ViewState::Main) return;
    BlinkSeatTexts();
    ChooseFighters();
    ShowHitCounters();
    if (IsFoughtOut()) EndGame();
}

bool InGameGUI::IsAnybodyChoosingHere() const {
    // A remote seat chooses on its own machine and must not take Escape away from the players
    // here.
    return std::ranges::any_of(Session().m_players, [](const auto& seat) {
        return seat->SlotState() == SeatState::SelectingCharacter && !seat->IsRemote();
    });
}

void InGameGUI::ReadStart() {
    // Then Escape closes that choice.
    if (IsAnybodyChoosingHere() && MenuKeys::IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed)) return;
    // Online nothing can hold a player who wants to leave.
    const bool isFree = !GUIState::IsAllInputBlocked() || (GameState::isOnline && GameState::IsInEvent);
    const PlatformInput device = isFree ? MenuKeys::WhoPressedStart() : nullptr;
    if (!device || Session().IsReplaced(*device)) return;  // which has its fighter back
    // A device that has a seat never goes on to join another. Its start pauses while the seat
    // plays or watches, and does nothing here while the seat counts down.
    if (PlayerSlot* seat = SeatOf(*device)) {
        if (IsOneOf(seat->SlotState(), SeatState::InGame, SeatState::Watching)) dialogs->Pause(*seat);
        return;
    }
    // The first open seat in the list is taken, and the return keeps one press from filling two.
    for (const auto& seat : Session().m_players)
        if (CanJoin(*seat, *device)) return LetJoin(*seat, device);
}

bool InGameGUI::CanJoin(const PlayerSlot& seat, const IPlatformInput& device) const {
    // A seat that already holds a device is not open, even if its state still says WaitForJoin.
    // The boss only matters while his bar is shown.
    const bool isOpen = m_curViewState == ViewState::Main && !GUIState::IsAllInputBlocked() &&
                        !GameState::isOnline && seat.SlotState() == SeatState::WaitForJoin &&
                        !seat.m_playerInput && !HasBossFallen();
    // The master's own keys play no fighter.
    const bool isFree = !SeatOf(device) && &device != PlatformEnvironment::GetMasterInput().get();
    return isOpen && isFree && !Session().IsReplaced(device);
}

PlatformInput InGameGUI::WhoCanJoin(const PlayerSlot& seat) const {
    // Asks the same test as ReadStart, so a change to the rules of joining reaches both.
    return FreeDevice([&](const IPlatformInput& device) { return CanJoin(seat, device); });
}

void InGameGUI::LetJoin(PlayerSlot& seat, const PlatformInput& device) {
    const size_t place = size_t(seat.m_slotIdx);
    Log::Info("P" + std::to_string(place + 1) + " is joining");
    // Goes before the chooser's Init, which gets only the session and the slot number and so must
    // find the seat already choosing and with its device.
    seat.SetSelectingCharacter(device);
    playerSelectArr[place]->Host().SetActive(true);
    playerSelectArr[place]->Init(Session(), seat.m_slotIdx);
    btnMoveSfx->Play();
}

void InGameGUI::ChooseFighters() {
    for (const Ref<InGameCharSelectSlot>& chooser : playerSelectArr) {
        // The seat's number is the chooser's distance from the start of the list: 0 for the first,
        // 1 for the second. This holds only while the loop variable is a reference; a copy would
        // have an address of its own.
        PlayerSlot& seat = Seat(size_t(&chooser - playerSelectArr.data()));
        if (seat.SlotState() == SeatState::GameOver) chooser->Host().SetActive(false);  // dropped meanwhile
        if (seat.SlotState() != SeatState::SelectingCharacter || GUIState::IsAllInputBlocked()) continue;
        // Asked before the chooser is updated, so a choice called off can't be confirmed in the
        // same frame.
        if (chooser->IsCalledOff()) {
            LeaveSeatOpen(seat);
            backSfx->Play();
            continue;
        }
        // Compared with the number after the update, so the sound tells of a changed character and
        // not of a mere key press.
        const int shown = chooser->CharacterID();
        chooser->UpdateState();
        if (chooser->CharacterID() != shown) btnMoveSfx->Play();
        if (!chooser->IsCharConfirmed()) continue;
        btnSelectSfx->Play();
        AddNewPlayerInGame(seat.m_slotIdx);
    }
}

void InGameGUI::Remove(PlayerSlot& seat) {
    StageGUI::Remove(seat);
    LeaveSeatOpen(seat);
}

void InGameGUI::LeaveSeatOpen(PlayerSlot& seat) {
    // The state goes first, since ShowSeatOutOfGame reads it to decide on the chooser. An override
    // may change it again: the endless mode turns it into GameOver, which keeps the seat shut.
    seat.SetWaitForJoin(nullptr);
    ShowSeatOutOfGame(seat);
}

void InGameGUI::AddNewPlayerInGame(int slotIdx) {
    // A negative number turns into a huge size_t, so -1 fails this test just as a number past the
    // last seat does.
    if (size_t(slotIdx) < Session().m_players.size()) StartRoutine(DropIn(Seat(size_t(slotIdx))));
}

Routine InGameGUI::DropIn(PlayerSlot& seat) {
    co_await Session().AddPlayerToPool(seat.m_slotIdx);
    // The seat may have changed during the wait. Unless it is in the game by now, no fighter is
    // brought and no sound played.
    if (!seat.IsInGame()) co_return;
    BringFighter(seat, seat.m_selectedCharacter->resourcePath);
    joinSfx->Play();
}

void InGameGUI::BlinkSeatTexts() {
    constexpr float BLINK = 0.8f;
    m_playerStateTxtBlinkTime += Clock::Delta();
    // Flips once more than 0.8 seconds have gathered, then counts from zero again: a text is on
    // for about 0.8 seconds and off for as long. All seats share the one flag and so blink
    // together.
    if (m_playerStateTxtBlinkTime <= BLINK) return;
    m_playerStateTxtBlinkTime = 0;
    blinkVisible = !blinkVisible;
}

// In place of its fighter, and of all that told of him.
void InGameGUI::ShowSeatText(size_t place) {
    const PlayerSlot& seat = Seat(place);
    const bool counts = seat.SlotState() == SeatState::Continue, hasLost = HasLost(seat);
    // Done in each frame, so a bar switched on meanwhile for such a seat goes dark again.
    if (counts || seat.IsOut()) {
        m_playerHUDArr[place]->Host().SetActive(false);
        m_enemyHUDArr[place]->Host().SetActive(false);
    }
    TextMesh& text = *playerHUDStateTxtArr[place];
    // The countdown stays on without a break; only the text of a lost game blinks.
    text.Host().SetActive(counts || (hasLost && blinkVisible));
    if (hasLost) text.text = LocalizationTool::GetText(IDS_HUD_GAME_OVER);
    if (!counts) return;
    text.text = LocalizationTool::GetText(IDS_HUD_CONTINUE);
    if (!seat.IsRemote()) text.text += " " + std::to_string(seat.m_countinueCounter);  // which counts there
}

Routine InGameGUI::ShowTimeUp() {
    constexpr float TIME_TO_READ = 2.5f;
    timeUpSign->SetActive(true);
    co_await WaitSeconds{TIME_TO_READ};
    timeUpSign->SetActive(false);
}

void InGameGUI::OnTimeOver() {
    // Only starts the sign: the fighters fall and the clock is set back at once, without waiting
    // for its 2.5 seconds.
    StartRoutine(ShowTimeUp());
    for (NormalPlayerController* fighter : PlayersInGame()) fighter->KillPlayer();
    Stage()->ResetTime();
}

void InGameGUI::OnSeatLeft(int seat) {
    StageGUI::OnSeatLeft(seat);
    playerSelectArr[size_t(seat)]->Host().SetActive(false);
}

// ---- What the stage tells

void InGameGUI::ChooseGoSigns() {
    // The language is asked once, when the stage comes up; a later change doesn't swap the signs.
    // All four are switched off here, since the events below reach only the chosen two.
    const bool isPortuguese = LocalizationTool::IsPortuguese();
    boraSign = isPortuguese ? goSign_br : goSign_en;
    boraSignLeft = isPortuguese ? goSignLeft_br : goSignLeft_en;
    for (const Ref<SceneObject>& sign : {goSign_br, goSign_en, goSignLeft_br, goSignLeft_en})
        if (sign) sign->SetActive(false);
    StageController::OnBoraOn.Add<&InGameGUI::OnBoraEnable>(*this);
    StageController::OnBoraOff.Add<&InGameGUI::OnBoraDisable>(*this);
}

void InGameGUI::OnBoraEnable(bool useLeftBora) {
    // The two are set against each other, so a call to the left also takes away the sign for the
    // right.
    if (boraSign) boraSign->SetActive(!useLeftBora);
    if (boraSignLeft) boraSignLeft->SetActive(useLeftBora);
}
void InGameGUI::OnBoraDisable() {
    for (const Ref<SceneObject>& sign : {boraSign, boraSignLeft})
        if (sign) sign->SetActive(false);
}

bool InGameGUI::HasBossFallen() const {
    // Without a boss bar, or with a hidden one, the answer is no, and the reference isn't touched
    // when it is empty.
    return IsBossShown() && bossHUDReference->Get<BossHUD>()->HasFallen();
}
void InGameGUI::OnBossHUDEnable() { ShowBoss(true); }
void InGameGUI::OnBossHUDDisable() { ShowBoss(false); }

// He may be anywhere in the picture: no enemy's plate lies over him, and the hits are counted in its place.
void InGameGUI::ShowBoss(bool on) {
    constexpr float UP_TO_PLATE = 20;
    // A repeated call must stop here because the counters are moved relative to where they are.
    // Two calls with true would lift them by 40, and one with false would bring back only 20.
    if (!bossHUDReference || IsBossShown() == on) return;
    bossHUDReference->SetActive(on);
    for (const Ref<EnemyHUD>& plate : m_enemyHUDArr) plate->Host().SetActive(false);
    for (const Ref<SceneObject>& counter : playerHitCounterArr) {
        counter->SetActive(false);  // until the next hit: nobody sees it jump
        counter->SetLocalPosition(counter->LocalPosition() + Vector3{0, on ? UP_TO_PLATE : -UP_TO_PLATE, 0});
    }
}

void InGameGUI::GetItem(NormalPlayerController& fighter, ITEM_TYPE itemType) {
    if (IsOneOf(itemType, ITEM_TYPE::TRON, ITEM_TYPE::PAPER)) {
        // Remembered for the way out of the stage: TRON stands for LevelEX1, PAPER for LevelEX2.
        // Online the number is written to the room as well. PrepareToLeave sets it back to None.
        GameState::EnteredBonusStage = itemType == ITEM_TYPE::TRON ? Level::LevelEX1 : Level::LevelEX2;
        if (GameState::isOnline)
            Rooms::ChangeRoom({{NetworkSessionManager::KEY_NEXT_LEVEL, int(GameState::EnteredBonusStage)}});
    }
    // Credited to the device of the seat that picked it up, so the fighter's index must be a valid
    // slot number.
    if (itemType == ITEM_TYPE::FOOD)
        PlatformEnvironment::UnlockAchievement(GameAchievement::GotFood,
                                               Seat(size_t(fighter.i_myPlayerIndex)).m_playerInput.get());
}

// ---- The end

bool InGameGUI::IsFoughtOut() const {
    if (StageController::SpecialInAction) return false;  // the curtain covers no super
    if (Stage() && Stage()->isWon) return false;
    // A countdown still holds the game open, so the last player keeps the chance to continue.
    // Seats that watch, wait or are out don't hold it.
    return std::ranges::none_of(Session().m_players, [](const auto& seat) {
        return IsOneOf(seat->SlotState(), SeatState::SelectingCharacter, SeatState::InGame,
                       SeatState::Continue);
    });
}

void InGameGUI::EndGame() {
    m_curViewState = ViewState::GameOver;
    if (!Stage()) return gameOver_->Begin();
    Stage()->ToggleTimerPause(true, *this);
    // WhereItEnded reads the stage and its wave without asking, so both must be known to exist
    // before it is called.
    if (!GameState::isOnline && Stage()->wave_currentWave)
        Analytics::Send("GameOver_Wave", {{WhereItEnded(), 0}});
    gameOver_->Begin();
    for (const Ref<PlayerController>& boss : Stage()->bosses)
        if (boss) boss->TransferOwnership();
}

std::string InGameGUI::WhereItEnded() const {
    const SaveData::ContinueData* run = RunInPlay();
    // Without a run the level is None, so the name keeps its three parts: difficulty, level and
    // the wave's number.
    const Level level = run ? run->InStage() : Level::None;
    return NameOf(Game_Difficulty(GameState::currentDifficulty)) + "_" + NameOf(level) + "_" +
           std::to_string(Stage()->wave_currentWave->i_id);
}

void InGameGUI::OverFrame() { gameOver_->UpdateState(); }

void InGameGUI::PrepareToLeave() {
    GameState::EnteredBonusStage = Level::None;
    // The points go in before the loop below commits the save data.
    if (GameState::currentPlayMode == Game_Mode::CAMPAIGN) SavePoints();
    for (const auto& seat : Session().m_players) {
        // Only a local seat with a device has its data committed here, but each seat gives up its
        // listeners.
        if (seat->m_playerInput && !seat->IsRemote())
            PlatformEnvironment::CommitSaveData(seat->m_playerInput, /*aQuick=*/true);
        seat->RemoveListeners();
    }
}

void InGameGUI::Leave() {
    if (GameState::isOnline && Rooms::GetState() == Rooms::State::Connected && !Rooms::IsOffline()) {
        Log::Info("Leaving the online game");
        // Set before Disconnect, so whatever the lost connection sets off finds it already true.
        NetworkEventManager::Provide().playerLeftRoom = true;  // it leads back to the title
        return Rooms::Disconnect();
    }
    // The way to the title goes in steps: Loading is opened now, LoadingAsync is next, and
    // TitleScreen is its target. Each must be set before the scene is loaded. An online game whose
    // connection is already gone leaves this way too.
    LoadingLevel::waitToLoadNextLevel = 2;
    LoadingLevel::nextLevel = SceneName::LoadingAsync;
    TempLoadAsync::SetLevelName(SceneName::TitleScreen);
    Scenes::Load(SceneName::Loading);
}
