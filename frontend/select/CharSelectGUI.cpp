#include "frontend/select/CharSelectGUI.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/input/Keys.h"
#include "engine/object/Scenes.h"
#include "engine/service/Rooms.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "gui/widgets/MenuScreen.h"
#include "network/NetworkEventManager.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/session/SceneNames.h"

DESCRIBE(CharSelectGUI, Component,
         FIELDS(controller, charSlotArr, networkSelection, remotePlayerPane, backHint, go_p1Stats, go_p2Stats,
                go_p1Back, go_p2Back, joinHints, keypadNote, exitPanel, exitConfirmBtn, exitCancelBtn),
         METHODS(OnTouchSlot1, OnTouchSlot2, Leave, OnConfirmExitBtn, OnCancelExitBtn))

using ColumnState = CharSelectSlot::ViewState;

constexpr int FIRST_CHARACTER = 1;

// ---- Coming in

void CharSelectGUI::Started() {
    if (NetworkEventManager* network = NetworkEventManager::IfOnline())
        network->CurrentOnlineGameState = NetworkEventManager::OnlineGameState::CharacterSelect;
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);
    PlatformEnvironment::CONTROLLER_CONNECTED.Add<&CharSelectGUI::OnDevicePlugged>(*this);
    AchievementPopup::HasRoom.Set(true, *this);  // a match that was won leads here
    AchievementPopup::IsOnHeading.Set(true, *this);
    for (const auto& column : charSlotArr) {
        const int fighter = CharSelectController::BeginsAtLastFighters()
                                ? CharSelectController::lastFighters[size_t(column->Seat())]
                                : FIRST_CHARACTER;
        if (GameState::isOnline || column->Seat() < controller->AvailableSlots())
            column->InitAsWaitInputAction(fighter);
        else
            column->InitAsNotAvailable(fighter);
    }
    const bool isSecond = GameState::isOnline && !Rooms::IsMaster();
    for (const auto& button : {go_p1Stats, go_p1Back}) button->SetActive(!isSecond);
    for (const auto& button : {go_p2Stats, go_p2Back}) button->SetActive(isSecond);
    SeatWhoCameAlong();
    if (networkSelection) networkSelection->InitializeSlotsCharSelect();
    ShowWhoCanJoin();
}

// Every other device is free to join.
void CharSelectGUI::SeatWhoCameAlong() {
    const PlatformInput owner = PlatformEnvironment::GetAppOwnerInput();
    const bool ownerPlays = !GameState::isOnline && owner && owner != PlatformEnvironment::GetMasterInput();
    const bool isVersus = GameState::currentPlayMode == Game_Mode::VERSUS;
    if (ownerPlays) owner->AssociateWithPlayer(0);
    const PlatformInput first = ownerPlays ? PlatformEnvironment::GetPlayerInput(0) : nullptr;
    PlatformInput second;
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList()) {
        if (ownerPlays && isVersus && device->PlayerID() == 1) second = device;
        if (device != first && device != owner) device->AssociateWithPlayer(-1);
    }
    if (owner && !ownerPlays) owner->AssociateWithPlayer(-1);
    if (first) charSlotArr[0]->EnableCharSelection(first);
    if (!second) return;
    charSlotArr[1]->EnableCharSelection(second);
    for (const auto& column : charSlotArr) column->ListenOnceRested();  // a match has led here, not they
}

// ---- The frame

void CharSelectGUI::Frame() {
    if (GUIState::IsAllInputBlocked()) return;
    MasterInput& master = *PlatformEnvironment::GetMasterInput();
    master.UpdatePressingInputs();
    if (exitPanel->IsActive())
        ReadAnswer();
    else
        ReadKeys(master);
    if (GUIState::IsAllInputBlocked()) return;
    ShowWhoCanJoin();
    if (networkSelection ? networkSelection->AllPlayersDone() : AreAllReady()) StartRoutine(InitGameplay());
}

void CharSelectGUI::ReadKeys(MasterInput& master) {
    PlatformInput device;
    const bool isEscape = MenuKeys::IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed);
    if ((master.GUIBackPress(device) || isEscape) && MayLeave(device)) return Leave();
    if (isEscape)
        Escape();
    else
        for (const auto& column : charSlotArr) column->UpdateState();
    if (GUIState::IsAllInputBlocked() || exitPanel->IsActive()) return;

    GiveSeatsBack();
    HelpMissed();
    for (const PlatformInput& each : PlatformEnvironment::GetConnectedControllerList())
        if (MenuKeys::Confirms(*each)) Join(each);  // both may press at once
}

// ---- Joining

CharSelectSlot* CharSelectGUI::Missed() const {
    for (const auto& column : charSlotArr)
        if (column->IsInputMissed()) return column.Get();
    return nullptr;
}

std::vector<CharSelectSlot*> CharSelectGUI::SeatedHere() const {
    std::vector<CharSelectSlot*> here;
    for (const auto& column : charSlotArr)
        if (column->IsLocal()) here.push_back(column.Get());
    return here;
}

PlatformInput CharSelectGUI::WhoIsReady() const {
    for (const auto& column : charSlotArr)
        if (column->IsLocal() && !column->IsInputMissed() && column->IsIn(ColumnState::CharacterConfirmed))
            return column->AssignedInput();
    return nullptr;
}

void CharSelectGUI::HelpMissed() {
    CharSelectSlot* column = Missed();
    if (!column) return stillness_.Begin();
    const PlatformInput ready = WhoIsReady();
    if (ready && ready->GUIBackPress() && stillness_.HasCome())
        column->GoBack();
    else
        LetPlayOn(*column);
    stillness_.Frame();
}

CharSelectSlot* CharSelectGUI::NextFreeColumn() const {
    for (const auto& column : charSlotArr)
        if (column->IsIn(ColumnState::WaitingInputAction)) return column.Get();
    return nullptr;
}

// The first one that names this key, if any does.
CharSelectSlot* CharSelectGUI::FreeColumnOf(const PlatformInput& device) const {
    const KeyLabel key = KeyLabel::Of(*device, INPUT_TYPE::START);
    for (const auto& column : charSlotArr) {
        const PlatformInput named = joinHints[size_t(column->Seat())]->ListenedTo();
        if (column->IsIn(ColumnState::WaitingInputAction) && named &&
            KeyLabel::Of(*named, INPUT_TYPE::START) == key)
            return column.Get();
    }
    return NextFreeColumn();
}

PlatformInput CharSelectGUI::DeviceToJoin(const PlatformInput& besides) const {
    if (const auto touch = TouchJoystickInput::instance()) return touch->PlayerID() < 0 ? touch : nullptr;
    return FreeDevice(
        [&](const IPlatformInput& device) { return IsNobodys(device) && &device != besides.get(); });
}

// Each free column names the key of another device that nobody has yet.
void CharSelectGUI::ShowWhoCanJoin() {
    const CharSelectSlot* missed = Missed();
    backHint->SetActive(MayLeave(nullptr));
    backHint->Get<ButtonHints>()->Listen(WhoIsReady());
    PlatformInput device;
    for (const auto& column : charSlotArr) {
        const bool isOpen = missed             ? column == missed
                            : networkSelection ? column->Seat() == NetworkCharSelectOnRoom::SlotReserved
                                               : column->IsIn(ColumnState::WaitingInputAction);
        if (isOpen) device = DeviceToJoin(/*besides=*/device);
        ButtonHints& hints = *joinHints[size_t(column->Seat())];
        hints.Listen(isOpen ? device : nullptr);
        hints.Host().SetActive(device && isOpen);
        column->ShowAsAwaited(networkSelection && !isOpen && !column->IsLocal());
    }
    keypadNote->SetActive(!networkSelection && device &&
                          device->GetKeyBinding(INPUT_TYPE::START) == Keys::KeypadEnter);
}

bool CharSelectGUI::WouldFillTheRoom() const {
    return networkSelection && networkSelection->AvailableSlots() == 1 &&
           !charSlotArr[0]->IsIn(ColumnState::WaitingInputAction) && !networkSelection->HasAnyRemoteSlot();
}

void CharSelectGUI::Join(const PlatformInput& device) {
    if (device->PlayerID() >= 0 || !NextFreeColumn()) return;
    if (WouldFillTheRoom()) {
        Log::Info("Requires at least 1 remote player!");
        StartRoutine(ShowRemoteWarn());
        return;
    }
    const bool hasUser = PlatformEnvironment::InputHasAnyUserConnected(device.get());
    Log::Info(std::string("HasAnyUser: ") + (hasUser ? "True" : "False"));
    if (hasUser) return Admit(device);
    PlatformEnvironment::RequestUserSigninForInput(
        device, *this, [this](const PlatformInput& asked, int response) {
            Log::Info("CharSelect user sign in response = " + std::to_string(response));
            if (response == 1) Admit(asked);
        });
}

void CharSelectGUI::Admit(const PlatformInput& device) {
    if (networkSelection) return JoinOnline(device);
    CharSelectSlot* column = FreeColumnOf(device);
    if (!column) return;
    Log::Info("P" + std::to_string(column->slotIdx) + " uses input " + device->DisplayName());
    column->EnableCharSelection(device);
}

void CharSelectGUI::JoinOnline(const PlatformInput& device) {
    device->AssociateWithPlayer(0);
    PlatformEnvironment::CheckOnlineAuthorization(
        {device}, *this, [this, device](const auto&, const auto& results) {
            const bool authorized = results.front() == OnlineMultiplayerResult::Authorized;
            if (!authorized) Log::Info("NotAuthorized: " + NameOf(results.front()));
            if (!authorized || !networkSelection->CanJoinOnThisRoom()) return device->AssociateWithPlayer(-1);
            Log::Info("TryJoinRoom");
            networkSelection->TryToJoinRoom(device);
        });
}

void CharSelectGUI::OnTouchSlot(int aSlotIdx) {
    CharSelectSlot& column = *charSlotArr[size_t(aSlotIdx)];
    if (column.IsIn(ColumnState::SelectingCharacter, ColumnState::CharacterSelected))
        column.OnTouchCharacter();
    else if (column.IsIn(ColumnState::WaitingInputAction))
        JoinByTouch();
}

// The mouse joins for the first device that is free.
void CharSelectGUI::JoinByTouch() {
    const PlatformInput device = DeviceToJoin();
    if (!device) return;
    if (!networkSelection)
        Admit(device);
    else if (WouldFillTheRoom())
        StartRoutine(ShowRemoteWarn());
    else if (networkSelection->CanJoinOnThisRoom())
        networkSelection->TryToJoinRoom(device);
}

Routine CharSelectGUI::ShowRemoteWarn() {
    if (remotePlayerPane->IsActiveSelf()) co_return;
    remotePlayerPane->SetActive(true);
    co_await WaitSeconds{3};
    remotePlayerPane->SetActive(false);
}

// Whoever stays is asked anew. Otherwise a run would begin at once, in place of the saved one.
void CharSelectGUI::FreeColumn(CharSelectSlot& column) {
    column.AssignedInput()->AssociateWithPlayer(-1);
    controller->ForgetChoice(column.Seat());
    column.InitAsWaitInputAction(column.SelectedCharacterID());
    if (GameState::currentPlayMode == Game_Mode::VERSUS) return;  // which waits for two
    for (CharSelectSlot* other : SeatedHere())
        if (other->IsIn(ColumnState::CharacterSelected, ColumnState::CharacterConfirmed))
            other->SetCharacterAsSelecting();
}

// ---- Choosing

bool CharSelectGUI::IsTaken(int characterID) const {
    return std::ranges::any_of(charSlotArr, [&](const auto& column) {
        return column->SelectedCharacterID() == characterID &&
               column->IsIn(ColumnState::CharacterSelected, ColumnState::CharacterConfirmed);
    });
}

Routine CharSelectGUI::CanConfirmCharacter(CharSelectSlot& aIgnoreSlot) {
    CharSelectSlot& column = aIgnoreSlot;
    const int wanted = column.SelectedCharacterID();
    bool isFree = column.Character().IsUnlockedForPlayer(column.AssignedInput().get());
    if (const Ref<NetworkEventManager> network = NetworkEventManager::IfOnline()) {
        network->RPCSendCharacterAvailableRequest(column.Seat(), wanted, Rooms::Me().id);
        while (network && network->IsCharacterAvailableRequesting()) co_await NextFrame{};
        if (!network || !column.IsIn(ColumnState::CheckingCharacterAvailable)) co_return;
        isFree = isFree && network->IsCharacterCanBeUsed();
        network->ResetCharacterAvailableOp();
    } else if (IsTaken(wanted)) {
        isFree = false;
    }
    if (isFree)
        column.SetCharacterAsSelected();
    else
        column.SetCharacterAsSelecting();
}

void CharSelectGUI::CharacterConfirmed(CharSelectSlot& aSlot) {
    controller->AssignSelectedCharacter(aSlot.Seat(), aSlot.Character());
}

// ---- Leaving

// A seated player's back is the column's, but for one who is ready and waits for somebody else.
bool CharSelectGUI::MayLeave(const PlatformInput& device) const {
    const CharSelectSlot* seated = nullptr;
    for (const auto& column : charSlotArr) {
        if (!column->IsLocal()) continue;
        if (seated || column->IsInputMissed() || !column->IsIn(ColumnState::CharacterConfirmed)) return false;
        seated = column.Get();
    }
    if (!seated) return true;
    if (device && device != seated->AssignedInput()) return false;
    if (networkSelection) return !networkSelection->IsStarting();  // the other one's pad may be asleep
    return GameState::currentPlayMode == Game_Mode::VERSUS;        // otherwise the run is about to begin
}

// It frees the seat of whoever's device is gone. Two players may share the keyboard, and only one of them has
// pressed: so a choice is taken back first, and once one is ready the other keeps the seat.
void CharSelectGUI::Escape() {
    if (CharSelectSlot* column = Missed()) return column->GoBack();
    std::vector<CharSelectSlot*> here = SeatedHere();
    auto ownsEscape = [](const CharSelectSlot* column) {
        return MenuKeys::GoesBack(*column->AssignedInput());
    };
    std::ranges::stable_partition(here, ownsEscape);
    for (CharSelectSlot* column : here)
        if (column->IsIn(ColumnState::CharacterSelected, ColumnState::ShowingStats)) return column->GoBack();
    const bool isNobodyReady = std::ranges::all_of(
        here, [](const CharSelectSlot* column) { return column->IsIn(ColumnState::SelectingCharacter); });
    if (isNobodyReady && (here.size() == 1 || ownsEscape(here.front()))) here.front()->GoBack();
}

bool CharSelectGUI::IsWithOthers() const { return networkSelection && networkSelection->HasAnyRemoteSlot(); }

void CharSelectGUI::Leave() {
    MenuSound::Back();
    if (!networkSelection) return ChangeToScene(SceneName::TitleScreen);
    if (!IsWithOthers()) return networkSelection->PlayerLeaveRoom();
    exitPanel->SetActive(true);
    question_.Ask(/*harmless=*/*exitCancelBtn, *exitConfirmBtn);
}

void CharSelectGUI::ReadAnswer() {
    if (GUIButtonDispatcher* answer = question_.ReadAnybody()) answer->SimulateClick();
}

void CharSelectGUI::OnConfirmExitBtn() {
    if (!networkSelection->IsStarting()) networkSelection->PlayerLeaveRoom();
    OnCancelExitBtn();
}

void CharSelectGUI::OnCancelExitBtn() {
    MenuSound::Back();
    exitPanel->SetActive(false);
}

void CharSelectGUI::ChangeToScene(const std::string& aScene) {
    StopRoutines();
    StartRoutine(FadeToScene(aScene));
}

Routine CharSelectGUI::FadeToScene(std::string scene) {
    co_await MenuScreen::Instance->FadeOut();
    Rooms::SetPaused(true);
    Scenes::Load(scene);
}

// Only a match needs all columns that somebody could still take.
bool CharSelectGUI::AreAllReady() const {
    int ready = 0, open = 0;
    for (const auto& column : charSlotArr) {
        if (column->IsInputMissed() || column->selectedAudioSource->IsPlaying()) return false;
        if (column->IsIn(ColumnState::CharacterConfirmed))
            ++ready;
        else if (column->IsIn(ColumnState::WaitingInputAction))
            ++open;
        else if (!column->IsIn(ColumnState::NotAvailable))
            return false;
    }
    return ready > 0 && (open == 0 || GameState::currentPlayMode != Game_Mode::VERSUS);
}

Routine CharSelectGUI::InitGameplay() {
    if (GameState::isOnline && Rooms::IsMaster())
        PlatformEnvironment::CreateMultiplayerOnlineSession(
            {charSlotArr[0]->AssignedInput(), charSlotArr[1]->AssignedInput()});
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    if (networkSelection && networkSelection->HasLeft()) co_return;
    controller->InitGameplay();
    for (const auto& column : charSlotArr)
        GameSession::Instance->GetPlayer(column->Seat())->m_ownInput = column->m_ownInput;
}
