/*
 * Takes a stage from its loading screen into play, then runs its screen frame by frame. Created
 * prepares the session and lists the seats whose fighters are awaited, and the routine Start
 * builds the HUDs and brings the local fighters. Local and remote fighters both pass through
 * WelcomeFighter. m_curViewState orders it all: before Main, Frame does little but look for
 * fighters, and from Main on it keeps the clock and the play going. Offline, Frame opens the stage
 * once nobody is missing; online, MeetOtherMachine does so after a second barrier.
 */
#include "gui/StageGUI.h"

#include "audio/Volumes.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/FullScreenSpecials.h"
#include "gui/StageDialogs.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "network/NetworkPoolBridge.h"
#include "network/NetworkSessionManager.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

Ref<StageGUI> StageGUI::Current;

DESCRIBE(StageGUI, Component,
         FIELDS(audioPlayer, mainPanel, playerHUDTemplate, playerHUDReferencePointArr, playerHitCounterArr,
                playerHitCountTxtArr, stageTimerTxt, loadingTxt, animatedLoadingTxt, btnMoveSfx, btnSelectSfx,
                inputHelper, firstLevelEvent, foregroundObjsList),
         METHODS(LetPlay, StopPlay, OnConfirmExitOnline))

GameSession& StageGUI::Session() const { return *GameSession::Instance.Get(); }
PlayerSlot& StageGUI::Seat(size_t seat) const { return *Session().m_players[seat]; }
StageController* StageGUI::Stage() const { return StageController::Instance.Get(); }

// Main alone isn't enough, since an event such as firstLevelEvent runs in that state too, with
// IsInEvent set by HoldPlay.
bool StageGUI::IsCalm() const { return m_curViewState == ViewState::Main && !GameState::IsInEvent; }

PlayerSlot* StageGUI::SeatOf(const IPlatformInput& device) const {
    // Devices are compared by address: it must be the very object the seat holds, not another one
    // for the same kind of device.
    for (const auto& seat : Session().m_players)
        if (seat->m_playerInput.get() == &device) return seat.get();
    return nullptr;
}

void StageGUI::MakeFlash(bool full) { Get<FullScreenSpecials>()->MakeFlash(full); }
void StageGUI::RegisterSpecial(PlayerController* fighter) {
    Get<FullScreenSpecials>()->RegisterSpecial(fighter);
}
void StageGUI::OnConfirmExitOnline() { dialogs->OnConfirmExitOnline(); }
void StageGUI::Remove(PlayerSlot& seat) { seat.DropFromGame(); }

// ---- The stage comes up

void StageGUI::Created() {
    Current = this;
    GameState::IsInEvent = false;  // the last stage may have ended within one
    Rooms::SetPaused(false);       // the way here held back what other machines sent
    Host().SetLayer(Host().Layer(), /*alsoBelow=*/true);
    if (!audioPlayer) audioPlayer = World::FindFirst<AudioPlayer>();
    dialogs = Host().GetBelow<StageDialogs>();
    // Has to come before the first use of Session(), which dereferences the instance without a
    // check.
    CreateSession();
    PlatformEnvironment::SetRichPresence(RichPresence::InStage,
                                         PlatformEnvironment::GetAppOwnerInput().get());
    // The stage waits for these seats. Each is crossed off when its fighter has come or when it
    // leaves the game.
    for (const auto& seat : Session().m_players)
        if (seat->IsInGame()) m_missingHUDInit.push_back(seat.get());
    NetworkEventManager::SEAT_LEFT.Add<&StageGUI::OnSeatLeft>(*this);
}

void StageGUI::CreateSession() {
    // A session brought along from an earlier screen is kept, and only a stage begun without one
    // gets the default. Both are initialised.
    if (!GameSession::Instance) GameSession::CreateDefault();
    Session().InitGameSession();
}

// Paired with Disabled, so the end of the time is heard only while this component is enabled.
void StageGUI::Enabled() { StageController::OnTimeUp.Add<&StageGUI::OnTimeOver>(*this); }
void StageGUI::Disabled() { StageController::OnTimeUp.Remove<&StageGUI::OnTimeOver>(*this); }

void StageGUI::Started() {
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);  // the map's
    if (animatedLoadingTxt) StartRoutine(GUIState::AnimateLoadingText(*animatedLoadingTxt));
    // Runs on over several frames when online, while Frame is already being called; m_curViewState
    // tells Frame how far it has come.
    StartRoutine(Start());
}

Routine StageGUI::Start() {
    for (const Ref<SoundSource>& sound : {btnMoveSfx, btnSelectSfx})
        if (sound) sound->volume = VolumeSFX();
    if (loadingTxt)
        loadingTxt->text = LocalizationTool::GetText(GameState::isOnline ? IDS_ONLINE_SERVER_WAITING_PLAYERS
                                                                         : IDS_SAVE_DATA_LOADING_INFO);
    if (GameState::isOnline) {
        NetworkEventManager& machines = NetworkEventManager::Provide();
        machines.CurrentOnlineGameState = NetworkEventManager::OnlineGameState::StartingGameplay;
        co_await machines.Sync(/*hasOwnSign=*/true);
    }
    // From here to StartGame nothing is awaited, so no Frame comes between and finds only some of
    // the HUDs.
    m_curViewState = ViewState::InitHUD;
    NetworkPoolBridge::EnablePool(false);  // who begins is made anew, who drops in later is kept ready
    Init();
    NetworkPoolBridge::EnablePool(true);
    StartGame();
    if (GameState::isOnline) co_await MeetOtherMachine();
}

void StageGUI::Init() {
    for (size_t i = 0; i < playerHUDReferencePointArr.size(); ++i) {
        SceneObject& place = *playerHUDReferencePointArr[i];
        SceneObject& bars = World::Spawn(playerHUDTemplate, place.Position(), &place);
        bars.SetLayer(Host().Layer(), /*alsoBelow=*/true);
        // The HUD has to be in the list before the seat is shown, because WelcomeFighter looks it
        // up there by the seat's number. Entry i belongs to seat i.
        m_playerHUDArr.push_back(bars.Get<PlayerHUD>());
        if (Seat(i).IsInGame()) {
            ShowSeatInGame(Seat(i));
        } else {
            ShowSeatOutOfGame(Seat(i));
            std::erase(m_missingHUDInit, &Seat(i));  // dropped on the way here
        }
        auto touch = TouchJoystickInput::instance();
        // Only a seat that is in play on this machine keeps its super button.
        if (touch && (!Seat(i).IsInGame() || Seat(i).IsRemote())) touch->HideSuperButton(int(i));
    }
    // Zero stands for a hidden counter, which matches the next line, so ShowHitCounters starts
    // from what is really on the screen.
    shownHits_.assign(playerHitCounterArr.size(), 0);
    for (const Ref<SceneObject>& counter : playerHitCounterArr) counter->SetActive(false);
    // ShowClock writes only when the time differs from this value, so its text is first set at the
    // first change.
    if (Stage()) m_stageTimerLastValue = Stage()->GetTimeLeft();
}

void StageGUI::ShowSeatInGame(PlayerSlot& seat) {
    if (seat.m_selectedCharacter) BringFighter(seat, seat.m_selectedCharacter->resourcePath);
}

void StageGUI::BringFighter(PlayerSlot& seat, const std::string& path) {
    // A remote seat's fighter is made on its own machine and found here by FindRemoteFighters.
    if (!Stage() || seat.IsRemote()) return;
    Stage()->InstantiatePlayer(*seat.m_selectedCharacter, seat, path, [&](NormalPlayerController& fighter) {
        WelcomeFighter(seat, fighter);
        if (!IsStagePlayed()) fighter.input_playerInput->InputLocked(true);  // until the stage lets it go
        // Notes that this machine holds the seat. WelcomeRemoteFighter enters the other player's
        // id in the same way.
        if (GameState::isOnline)
            NetworkEventManager::Provide().SlotReserved[size_t(seat.m_slotIdx)] = Rooms::Me().id;
        std::erase(m_missingHUDInit, &seat);
    });
}

void StageGUI::WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) {
    const size_t place = size_t(seat.m_slotIdx);
    seat.CreateVisibleSprite(fighter);
    fighter.i_myPlayerIndex = seat.m_slotIdx;
    m_playerHUDArr[place]->Host().SetActive(true);
    // The HUD has its target before FIGHTER_JOINED is raised, so listeners find it ready.
    m_playerHUDArr[place]->SetTarget(seat);
    fighter.RECEIVE_HIT.Add<&PlayerHUD::OnPlayerHit>(*m_playerHUDArr[place]);
    FIGHTER_JOINED(seat, fighter);
    // What follows raises attacks by the seat's own save, and is done for local seats only.
    // Without a save, or without upgrades for this character, the attacks stay as they are.
    if (seat.IsRemote()) return;

    const PlayableCharacter& character = *seat.m_selectedCharacter;
    const SaveData* save = seat.PlayerSaveData();
    const auto* upgrades = save ? save->GetCharacterUpgrades(character.characterID) : nullptr;
    if (!upgrades) return;
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/0, upgrades->ComboKick());
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/1, upgrades->ComboPunch());
    fighter.attacks.BlitzPunchLevelUp(upgrades->BlitzPunch());
    fighter.attacks.BlitzKickLevelUp(upgrades->BlitzKick());
}

void StageGUI::OpenStage() {
    m_curViewState = ViewState::Main;
    if (animatedLoadingTxt) animatedLoadingTxt->Host().Parent()->SetActive(false);
    GUIState::SetTransitioning(false);
    // The hold comes before the event is switched on: if the event called LetPlay at once, a later
    // hold would undo it. Without an event this call releases the fighters that BringFighter
    // locked.
    HoldPlay(firstLevelEvent.Get() != nullptr);  // a pause before it begins would hold it for ever
    if (firstLevelEvent) firstLevelEvent->SetActive(true);
}

void StageGUI::HoldPlay(bool hold) {
    GUIState::SetAllInputBlocked(hold);
    GameState::IsInEvent = hold;
    LockFighters(hold);
    if (Stage()) Stage()->ToggleTimerPause(hold);
    TouchJoystickInput::ShowControls(!hold);
}

void StageGUI::LockFighters(bool lock) {
    // Seats without a fighter are passed over.
    for (const auto& seat : Session().m_players)
        if (seat->m_playerController && !seat->IsRemote())  // a copy only follows its owner
            seat->m_playerController->input_playerInput->InputLocked(lock);
}

// ---- Online

// A fighter that takes longer gets its place when it comes; the barrier sees to a machine that hangs.
Routine StageGUI::MeetOtherMachine() {
    constexpr double PATIENCE = 10;
    const double since = Clock::RealTime();
    // With nobody missing it goes on at once. Begun at 100.0, it gives up in the first frame after
    // 110.0; the seat then stays on the list and Frame keeps looking for its fighter.
    co_await WaitUntil{[&] { return m_missingHUDInit.empty() || Clock::RealTime() - since > PATIENCE; }};
    m_curViewState = ViewState::WaitingRPC;
    // The second barrier: the stage opens only after it, so that no machine starts to play while
    // the other is still loading.
    co_await NetworkEventManager::Provide().Sync(/*hasOwnSign=*/true);
    NetworkEventManager::Provide().CurrentOnlineGameState = NetworkEventManager::OnlineGameState::InGameplay;
    FollowLevelOfRoom();
    OpenStage();
}

void StageGUI::FindRemoteFighters() {
    for (const auto& seat : Session().m_players) {
        if (!seat->IsRemote()) continue;
        if (seat->IsInGame() && !seat->m_playerController) WelcomeRemoteFighter(*seat);
        // Tested after the search, so a seat whose fighter was bound just now is crossed off in
        // the same frame, as is one that has left the game.
        if (!seat->IsInGame() || seat->m_playerController) std::erase(m_missingHUDInit, seat.get());
    }
}

// It is looked for in every frame: each step of the way is told once.
void StageGUI::TellBinding(size_t seat, const std::string& step) {
    // No step told yet means this is the seat's first call, so the number of missing fighters is
    // logged once for each seat.
    if (bindingSteps_[seat].empty())
        Log::Info("Room Properties callback - missing huds = " + std::to_string(m_missingHUDInit.size()));
    if (bindingSteps_[seat] != step) Log::Info(step);
    bindingSteps_[seat] = step;
}

// Whoever made a fighter for a seat has published its number. Only that player's own fighters count.
void StageGUI::WelcomeRemoteFighter(PlayerSlot& seat) {
    const size_t place = size_t(seat.m_slotIdx);
    const std::string key = NetworkSessionManager::KEY_SLOT_NEW + std::to_string(place);
    // Overwritten as the search gets further, so the log names the last obstacle: no key at all,
    // or a number without a usable fighter.
    std::string missing = "no key " + key + " found";
    for (const RoomPlayer& player : Rooms::Players()) {
        const auto id = player.properties.Get<int>(key);
        if (id) missing = "no fighter has the view id " + std::to_string(*id);
        // A number already bound to this seat is skipped, so a seat that lost its fighter is bound
        // again only under a new one. The array starts with zeros, so 0 isn't looked up at first
        // either.
        const NetView* view = id && id != m_playersNetworkID[place] ? Rooms::FindView(*id) : nullptr;
        auto* fighter = view && view->Owner() == player.id ? view->Get<NormalPlayerController>() : nullptr;
        if (!fighter || fighter->b_isEnemy || view->IsMine()) continue;
        m_playersNetworkID[place] = *id;
        NetworkEventManager::Provide().SlotReserved[place] = player.id;
        WelcomeFighter(seat, *fighter);
        // This fighter didn't come through InstantiatePlayer on this machine, so it is given the
        // stage and put on the global list here.
        fighter->SetStageController(Stage());
        fighter->AddPlayerInGlobalList();
        if (auto* shared = fighter->Get<NetworkPlayer>()) {
            shared->SetSlot(&seat);
            shared->CheckInputs();
        }
        TellBinding(place, "HUD for network player at slot " + std::to_string(place) + " active now.");
        return;
    }
    TellBinding(place, missing);
}

void StageGUI::OnSeatLeft(int seat) {
    // Crossed off at once, so that the wait in MeetOtherMachine no longer counts this seat.
    std::erase(m_missingHUDInit, &Seat(size_t(seat)));
    if (size_t(seat) < playerHitCounterArr.size()) playerHitCounterArr[size_t(seat)]->SetActive(false);
}

// Somebody found the way to a bonus stage: the room goes there next.
void StageGUI::FollowLevelOfRoom() const {
    // Without the property, or with the number of an ordinary stage, the current level is left
    // alone.
    const auto next = Rooms::RoomProperties().Get<int>(NetworkSessionManager::KEY_NEXT_LEVEL);
    if (next && IsBonusStage(Level(*next))) NetworkEventManager::instance->SetCurrentLevel(Level(*next));
}

// ---- Its frame

void StageGUI::Frame() {
    // Relies on the order of ViewState: InitSync to Main count as awake, while popups, a
    // full-screen super and the game's end don't.
    Loop::StaysAwake.Set(m_curViewState <= ViewState::Main, *this);
    if (auto master = PlatformEnvironment::GetMasterInput()) master->UpdatePressingInputs();
    // In InitSync the HUDs don't exist yet, and WelcomeFighter would reach into an empty list.
    if (GameState::isOnline && m_curViewState != ViewState::InitSync) FindRemoteFighters();
    if (m_curViewState <= ViewState::WaitingRPC) {
        if (m_curViewState == ViewState::InitHUD && !GameState::isOnline && m_missingHUDInit.empty())
            OpenStage();
        return;
    }
    ShowClock();
    // In the states after Main, PlayFrame rests and the dialogs are updated instead.
    if (m_curViewState == ViewState::Main) return PlayFrame();
    if (IsGameOver()) OverFrame();
    if (dialogs) dialogs->UpdateState();
}

void StageGUI::ShowClock() {
    constexpr int LAST_SECONDS = 5;
    const int left = Stage() ? Stage()->GetTimeLeft() : 0;
    if (!stageTimerTxt || !Stage() || left == m_stageTimerLastValue) return;
    // From 6 to 5 it clicks and turns red. If time is added, say from 3 to 20, it is silent and
    // the colour goes back to the default.
    if (left <= LAST_SECONDS && left < m_stageTimerLastValue) btnMoveSfx->Play();
    stageTimerTxt->color = left <= LAST_SECONDS ? Color{1, 0, 0} : Color{};
    stageTimerTxt->text = std::to_string(left);
    m_stageTimerLastValue = left;
}

void StageGUI::ShowHitCounters() {
    for (size_t i = 0; i < playerHitCounterArr.size(); ++i) {
        const NormalPlayerController* fighter =
            Seat(i).IsInGame() ? Seat(i).m_playerController.Get() : nullptr;
        // A single hit isn't a combo: 1 gives 0 and hides the counter, 2 shows "2". An empty seat
        // or a missing fighter gives 0 as well.
        const int hits = fighter && fighter->attacks.i_hitCount > 1 ? fighter->attacks.i_hitCount : 0;
        if (hits == shownHits_[i]) continue;
        shownHits_[i] = hits;
        playerHitCounterArr[i]->SetActive(hits > 0);
        if (hits > 0) playerHitCountTxtArr[i]->text = std::to_string(hits);
    }
}

void StageGUI::Destroyed() { GameState::showHeadPlayerIcon = false; }
