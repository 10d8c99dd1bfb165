#include "gui/StageGUI.h"

#include "audio/MasterAudioBank.h"
#include "audio/Volumes.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/FullScreenSpecials.h"
#include "gui/StageDialogs.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "network/NetworkPoolBridge.h"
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

PlayerSlot* StageGUI::SeatOf(const IPlatformInput& device) const {
    for (const auto& seat : Session().m_players)
        if (seat->m_playerInput.get() == &device) return seat.get();
    return nullptr;
}

void StageGUI::MakeFlash(bool full) { Get<FullScreenSpecials>()->MakeFlash(full); }
void StageGUI::RegisterSpecial(PlayerController* fighter) {
    Get<FullScreenSpecials>()->RegisterSpecial(fighter);
}
void StageGUI::OnConfirmExitOnline() { dialogs->OnConfirmExitOnline(); }

// ---- The stage comes up

void StageGUI::Created() {
    Current = this;
    GameState::IsInEvent = false;  // the last stage may have ended within one
    Rooms::SetPaused(false);       // the way here held back what other machines sent
    Host().SetLayer(Host().Layer(), true);
    if (!audioPlayer) audioPlayer = World::FindFirst<AudioPlayer>();
    dialogs = Host().GetBelow<StageDialogs>();
    CreateSession();
    for (const auto& seat : Session().m_players)
        if (seat->IsInGame()) m_missingHUDInit.push_back(seat.get());
}

void StageGUI::CreateSession() {
    if (!GameSession::Instance) GameSession::CreateDefault();
    Session().InitGameSession();
}

void StageGUI::Enabled() { StageController::OnTimeUp.Add<&StageGUI::OnTimeOver>(*this); }
void StageGUI::Disabled() { StageController::OnTimeUp.Remove<&StageGUI::OnTimeOver>(*this); }

void StageGUI::Started() {
    if (animatedLoadingTxt) StartRoutine(GUIState::AnimateLoadingText(*animatedLoadingTxt));
    StartRoutine(Start());
}

Routine StageGUI::Start() {
    for (const Ref<SoundSource>& sound : {btnMoveSfx, btnSelectSfx})
        if (sound) sound->volume = VolumeSFX();
    if (loadingTxt)
        loadingTxt->text = LocalizationTool::GetText(GameState::isOnline ? IDS_ONLINE_SERVER_WAITING_PLAYERS
                                                                         : IDS_SAVE_DATA_LOADING_INFO);
    if (GameState::isOnline) {
        if (!NetworkEventManager::instance) World::Create("NetworkEventManager").Add<NetworkEventManager>();
        NetworkEventManager::instance->StartSyncState();
        co_await WaitUntil{[] { return NetworkEventManager::instance->IsSyncDone(); }};
        NetworkEventManager::instance->ResetSyncGameplay();
    }
    m_curViewState = ViewState::InitHUD;
    NetworkPoolBridge::EnablePool(false);  // who begins is made anew, who drops in later is kept ready
    Init();
    NetworkPoolBridge::EnablePool(true);
    StartGame();
}

void StageGUI::Init() {
    for (size_t i = 0; i < playerHUDReferencePointArr.size(); ++i) {
        SceneObject& place = *playerHUDReferencePointArr[i];
        SceneObject& bars = World::Spawn(playerHUDTemplate, place.Position(), &place);
        bars.SetLayer(Host().Layer(), true);
        m_playerHUDArr.push_back(bars.Get<PlayerHUD>());
        Seat(i).IsInGame() ? ShowSeatInGame(Seat(i)) : ShowSeatOutOfGame(Seat(i));
        auto touch = TouchJoystickInput::instance();
        if (touch && (!Seat(i).IsInGame() || Seat(i).IsRemote())) touch->HideSuperButton(int(i));
    }
    shownHits_.assign(playerHitCounterArr.size(), 0);
    for (const Ref<SceneObject>& counter : playerHitCounterArr) counter->SetActive(false);
    if (Stage()) m_stageTimerLastValue = Stage()->GetTimeLeft();
}

void StageGUI::ShowSeatInGame(PlayerSlot& seat) {
    if (seat.m_selectedCharacter) BringFighter(seat, seat.m_selectedCharacter->resourcePath);
}

void StageGUI::BringFighter(PlayerSlot& seat, const std::string& path) {
    if (!Stage() || seat.IsRemote()) return;
    LoadSounds(*seat.m_selectedCharacter);
    Stage()->InstantiatePlayer(*seat.m_selectedCharacter, seat, path, [&](NormalPlayerController& fighter) {
        WelcomeFighter(seat, fighter);
        std::erase(m_missingHUDInit, &seat);
    });
}

void StageGUI::LoadSounds(const PlayableCharacter& character) {
    MasterAudioBank* banks = MasterAudioBank::Instance.Get();
    const BANK_ID id = MasterAudioBank::FindIDForCharacter(character.characterID);
    const std::string path = "AudioBanks/" + MasterAudioBank::BankNameFor(id);
    if (!banks || banks->GetAudioBank(id) || !Content::HasTemplate(path)) return;
    banks->list_audioBanks.push_back(World::Spawn(path, {}, &banks->Host()).Get<AudioBank>());
}

void StageGUI::WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) {
    const size_t place = size_t(seat.m_slotIdx);
    seat.CreateVisibleSprite(fighter);
    fighter.i_myPlayerIndex = seat.m_slotIdx;
    m_playerHUDArr[place]->Host().SetActive(true);
    m_playerHUDArr[place]->SetTarget(seat);
    fighter.RECEIVE_HIT.Add<&PlayerHUD::OnPlayerHit>(*m_playerHUDArr[place]);
    FIGHTER_JOINED(seat, fighter);
    if (seat.IsRemote()) return;

    const PlayableCharacter& character = *seat.m_selectedCharacter;
    const SaveData* save = seat.PlayerSaveData();
    const auto* upgrades = save ? save->GetCharacterUpgrades(character.characterID) : nullptr;
    if (!upgrades) return;
    fighter.attacks.ComboLevelUp(false, upgrades->ComboKick());
    fighter.attacks.ComboLevelUp(true, upgrades->ComboPunch());
    fighter.attacks.BlitzPunchLevelUp(upgrades->BlitzPunch());
    fighter.attacks.BlitzKickLevelUp(upgrades->BlitzKick());
}

void StageGUI::OpenStage() {
    m_curViewState = ViewState::Main;
    if (animatedLoadingTxt) animatedLoadingTxt->Host().Parent()->SetActive(false);
    GUIState::SetTransitioning(false);
    if (!firstLevelEvent) return LetPlay();
    LockFighters(true);
    firstLevelEvent->SetActive(true);
}

void StageGUI::HoldPlay(bool hold) {
    GUIState::SetAllInputBlocked(hold);
    GameState::IsInEvent = hold;
    LockFighters(hold);
    if (Stage()) Stage()->ToggleTimerPause(hold);
    if (auto touch = TouchJoystickInput::instance()) touch->HideItens(hold);
}

void StageGUI::LockFighters(bool lock) {
    for (const auto& seat : Session().m_players)
        if (seat->m_playerController) seat->m_playerController->input_playerInput->InputLocked(lock);
}

void StageGUI::BringStageUp() {
    NetworkEventManager* machines = NetworkEventManager::instance.Get();
    if (m_curViewState == ViewState::InitHUD) {
        if (GameState::isOnline) FindRemoteFighters();
        if (!m_missingHUDInit.empty()) return;
        if (!GameState::isOnline) return OpenStage();
        machines->StartSyncState();
        m_curViewState = ViewState::WaitingRPC;
    } else if (m_curViewState == ViewState::WaitingRPC && machines->IsSyncDone()) {
        machines->ResetSyncGameplay();
        FollowLevelOfRoom();
        OpenStage();
    }
}

// Whoever made a fighter for a seat has published its number. Only that player's own fighters count.
void StageGUI::FindRemoteFighters() {
    for (const RoomPlayer& player : Rooms::Others())
        for (const Ref<PlayerSlot>& seat : std::vector(m_missingHUDInit)) {
            const auto id = player.properties.Get<int>("Slot_New_" + std::to_string(seat->m_slotIdx));
            const NetView* view = id ? Rooms::FindView(*id) : nullptr;
            auto* fighter =
                view && view->Owner() == player.id ? view->Get<NormalPlayerController>() : nullptr;
            const bool watches = seat->SlotState() == PlayerSlot::PlayableState::Watching;
            if (!seat->IsRemote() || (!watches && (!fighter || fighter->b_isEnemy))) continue;
            if (!watches) {
                WelcomeFighter(*seat, *fighter);
                fighter->SetStageController(Stage());
                fighter->AddPlayerInGlobalList();
                if (auto* shared = fighter->Get<NetworkPlayer>()) {
                    shared->SetSlot(seat.Get());
                    shared->CheckInputs();
                }
            }
            std::erase(m_missingHUDInit, seat);
        }
}

// Somebody found the way to a bonus stage: the room goes there next.
void StageGUI::FollowLevelOfRoom() const {
    const auto next = Rooms::RoomProperties().Get<int>("NextLevel");
    if (next == int(Level::LevelEX1) || next == int(Level::LevelEX2))
        NetworkEventManager::instance->SetCurrentLevel(Level(*next));
}

// ---- Its frame

void StageGUI::Frame() {
    if (auto master = PlatformEnvironment::GetMasterInput()) master->UpdatePressingInputs();
    if (m_curViewState <= ViewState::WaitingRPC) return BringStageUp();
    if (m_curViewState == ViewState::Main) return PlayFrame();
    if (IsGameOver()) OverFrame();
    if (dialogs) dialogs->UpdateState();
}

void StageGUI::ShowClock() {
    constexpr int LAST_SECONDS = 5;
    const int left = Stage() ? Stage()->GetTimeLeft() : 0;
    if (!stageTimerTxt || !Stage() || left == m_stageTimerLastValue) return;
    if (left <= LAST_SECONDS && left < m_stageTimerLastValue) btnMoveSfx->Play();
    stageTimerTxt->color = left <= LAST_SECONDS ? Color{1, 0, 0} : Color{};
    stageTimerTxt->text = std::to_string(left);
    m_stageTimerLastValue = left;
}

void StageGUI::ShowHitCounters() {
    for (size_t i = 0; i < playerHitCounterArr.size(); ++i) {
        const NormalPlayerController* fighter =
            Seat(i).IsInGame() ? Seat(i).m_playerController.Get() : nullptr;
        const int hits = fighter && fighter->attacks.i_hitCount > 1 ? fighter->attacks.i_hitCount : 0;
        if (hits == shownHits_[i]) continue;
        shownHits_[i] = hits;
        playerHitCounterArr[i]->SetActive(hits > 0);
        if (hits > 0) playerHitCountTxtArr[i]->text = std::to_string(hits);
    }
}

void StageGUI::Destroyed() { GameState::showHeadPlayerIcon = false; }
