#include "gui/InGameGUI_Versus.h"

#include "core/attack/SpecialContent.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "gui/StageDialogs.h"
#include "gui/loading/SaveScreen.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "network/NetworkEventManager.h"
#include "stage/StageController.h"
#include "stage/session/GameVersusSession.h"
#include "stage/session/SceneNames.h"

DESCRIBE(InGameGUI_Versus, StageGUI, FIELDS(finishEvent, startPlaces), METHODS())

// ---- The match comes up

void InGameGUI_Versus::CreateSession() {
    GameState::currentPlayMode = Game_Mode::VERSUS;  // the seats' lives follow it
    GameSession* session = World::FindFirst<GameVersusSession>();
    GameSession::Instance = session ? session : &GameVersusSession::CreateDefaultVersus();
    Session().InitGameSession();
}

void InGameGUI_Versus::Init() {
    StageGUI::Init();
    Stage()->ToggleTimerPause(true);  // until the players are let go
    Stage()->ResetTime();
    ShowClock();
}

void InGameGUI_Versus::ShowSeatInGame(PlayerSlot& seat) {
    if (seat.m_selectedCharacter) BringFighter(seat, seat.m_selectedCharacter->resourcePathVersus);
}

void InGameGUI_Versus::ShowSeatOutOfGame(PlayerSlot& seat) {
    seat.DropFromGame();  // it can't be the last one standing
    m_playerHUDArr[size_t(seat.m_slotIdx)]->Host().SetActive(false);
}

void InGameGUI_Versus::WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) {
    StageGUI::WelcomeFighter(seat, fighter);
    fighter.b_friendlyFire = true;
    // In a match a fighter doesn't look for the supers by itself.
    fighter.attacks.info_attacks.specialContent_specials = SpecialContent::Instance;
    fighter.specials.CacheAnimations();
    if (size_t(seat.m_slotIdx) >= startPlaces.size() || seat.IsRemote()) return;
    const SceneObject& place = *startPlaces[size_t(seat.m_slotIdx)];
    fighter.ResetPlayer(place.Position(), /*invincibility=*/0, /*stopUpdateProcessor=*/false, /*distance=*/0,
                        /*blockRpc=*/false);
    fighter.ForceOrientation(!place.IsTurned());
}

// ---- It is fought, and ends

void InGameGUI_Versus::PlayFrame() {
    ReadStart();
    ShowHitCounters();
    if (IsFoughtOut()) EndMatch();
}

void InGameGUI_Versus::ReadStart() {
    const PlatformInput device = GUIState::IsAllInputBlocked() ? nullptr : MenuKeys::WhoPressedStart();
    if (!device || GameState::isOnline) return;
    PlayerSlot* seat = SeatOf(*device);
    if (seat && seat->IsInGame()) dialogs->Pause(*seat);
}

static bool IsAboutToFillScreen(const NormalPlayerController* fighter) {
    return fighter->IsIn(PLAYER_STATE::SPECIAL_START);
}

// Whoever has lost all life has lost, also while still falling.
std::vector<NormalPlayerController*> InGameGUI_Versus::Standing() const {
    std::vector<NormalPlayerController*> standing;
    for (const auto& seat : Session().m_players)
        if (seat->IsInGame() && seat->m_playerController && seat->m_playerController->f_currentLife > 0)
            standing.push_back(seat->m_playerController.Get());
    return standing;
}

bool InGameGUI_Versus::IsFoughtOut() const {
    return Standing().size() <= 1 && !StageController::SpecialInAction;
}

void InGameGUI_Versus::OnTimeOver() {
    Stage()->ToggleTimerPause(true, *this);  // so that no other super is granted
    StartRoutine(EndAfterSuper());
}

// One that was granted in time still strikes.
Routine InGameGUI_Versus::EndAfterSuper() {
    co_await WaitUntil{[] {
        return !StageController::SpecialInAction &&
               std::ranges::none_of(PlayersInGame(), IsAboutToFillScreen);
    }};
    EndMatch();
}

// With nobody left to strike, or granted when another machine already knew the end.
void InGameGUI_Versus::CallOffSupers() {
    for (NormalPlayerController* fighter : PlayersInGame())
        if (IsAboutToFillScreen(fighter)) fighter->attacks.ForgetAttack();
}

void InGameGUI_Versus::EndMatch() {
    if (IsGameOver()) return;
    CallOffSupers();
    if (dialogs) dialogs->CloseAll();
    m_curViewState = ViewState::VersusGameOver;
    Stage()->ToggleTimerPause(true, *this);
    GameState::IsInEvent = true;
    for (NormalPlayerController* fighter : Standing()) fighter->hits.b_disableReceiveHit = true;
    for (const Ref<SceneObject>& counter : playerHitCounterArr) counter->SetActive(false);
    StartRoutine(AnnounceResult());
}

// Online the last blows may cross on their way. Behind the barrier both machines know what came of them.
Routine InGameGUI_Versus::AnnounceResult() {
    constexpr float NEXT_STATE_IS_SENT = 0.1f;
    if (GameState::isOnline) {
        co_await WaitRealSeconds{NEXT_STATE_IS_SENT};
        co_await NetworkEventManager::Provide().Sync();
    }
    for (NormalPlayerController* fighter : Standing()) fighter->online.b_disableVOAndRPCs = true;
    if (finishEvent) finishEvent->SetActive(true);
}

void InGameGUI_Versus::Leave() {
    Session().Host().SetParent(&Host());  // ends with this scene, in which much still asks for it
    if (GameState::isOnline) return TempLoadAsync::Load(SceneName::TitleScreen);
    GameState::currentLocalGameMode = SceneName::LevelSelectScreen;
    SaveScreenController::NextLevel = SceneName::LevelSelectScreen;
    Scenes::Load(SceneName::CharacterSelect);
}
