#include "frontend/select/CharSelectSlot.h"

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/service/Rooms.h"
#include "events/scripts/Winners.h"
#include "frontend/select/CharSelectGUI.h"
#include "gui/hud/HUDFace.h"
#include "gui/menu/MenuKeys.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/touch/TouchJoystickInput.h"

DESCRIBE_RECORD(PlayerSelectionAudio, audios)
DESCRIBE(PlayerSelectionAudioList, Component, FIELDS(audioList), METHODS())
DESCRIBE(CharSelectSlot, Component,
         FIELDS(slotIdx, m_sceneGUI, characterDetailsPane, waitInputPane, actionPane, takenPane, statsPane,
                setaPrev, setaNext, pressStartItem, awaitedItem, statButton, selectButton, lockIcon,
                unlockTxt, playerNameTxt, powerOrbTxt, controlActionTxt, statsPlayerNameTxt, onlineNickName,
                playerSprite, strBar, spdBar, powerOrb, statsComboPunchTxt, statsComboKickTxt,
                statsBlitzPunchTxt, statsBlitzKickTxt, statsComboPunchBar, statsComboKickBar,
                statsBlitzPunchBar, statsBlitzKickBar, audioList, selectedAudioSource, inputHelper, hints,
                changeHints),
         METHODS(OnTouchCharacter, OnNextCharacterBtn, OnPrevCharacterBtn, OnShowStatsMobileBtn,
                 OnMobileBackBtn))

constexpr float kBlinkTime = 0.5f, UNITS_PER_LEVEL = 10;
constexpr Color WHITE{1, 1, 1, 1}, BLACK{0, 0, 0, 1}, GREEN{0, 1, 0, 1};

std::shared_ptr<SoundClip> PlayerSelectionAudioList::VoiceOf(int characterID) const {
    if (size_t(characterID) >= audioList.size()) return nullptr;
    const auto& voices = audioList[size_t(characterID)].audios;
    if (voices.size() > 1 && LocalizationTool::IsPortuguese())
        return voices[size_t(Random::Range(1, int(voices.size())))];
    return voices.empty() ? nullptr : voices.front();
}

// ---- Its states

void CharSelectSlot::Init(int playerId, ViewState state) {
    m_playerInput = m_ownInput = nullptr;
    m_curListIdx = std::max(PlayableCharacterList::GetCharacterIndex(playerId), 0);
    m_curState = state;
    if (PlatformEnvironment::SupportsTouchGUI())
        pressStartItem->Get<TextMesh>()->text = LocalizationTool::GetText(IDS_TITLE_TOUCH_TO_START);
    onlineNickName->Host().Parent()->SetActive(false);
    RefreshSlotHUD();
}

void CharSelectSlot::EnableCharSelection(const PlatformInput& aInput) {
    m_curState = SelectingCharacter;
    m_ownInput = nullptr;
    UseInput(aInput);
    MenuSound::Move();
}

void CharSelectSlot::UseInput(const PlatformInput& device) {
    m_playerInput = device;
    m_sceneGUI->controller->AssignSelectedInput(Seat(), device);
    inputHelper->SetExclusiveInput(device);
    RefreshSlotHUD();
}

void CharSelectSlot::Enter(ViewState state) {
    m_curState = state;
    RefreshSlotHUD();
    Report();
}

void CharSelectSlot::Report(std::optional<Upgrades> upgrades) {
    if (!IsRemote())
        OnChangeCharacterEvent({Seat(), SelectedCharacterID(), m_curState, m_playerInput, upgrades});
}

void CharSelectSlot::SetCharacterByPlayerId(int playerId) {
    if (!PlayableCharacterList::IsPlayable(playerId)) return;
    m_curListIdx = PlayableCharacterList::GetCharacterIndex(playerId);
    RefreshSlotHUD();
    MenuSound::Move();
}

void CharSelectSlot::SetCharacterAsSelected() {
    MenuSound::Select();
    Enter(CharacterSelected);
}

void CharSelectSlot::ConfirmSelectedCharacter() {
    MenuSound::Select();
    if (!IsRemote()) {
        selectedAudioSource->clip = audioList->VoiceOf(SelectedCharacterID());
        selectedAudioSource->volume = VolumeSFX();
        selectedAudioSource->Play();
    }
    Enter(CharacterConfirmed);
}

void CharSelectSlot::SetAsShowingStats() {
    std::optional<Upgrades> levels;
    if (!IsRemote()) {
        const SaveData* save = PlatformEnvironment::GetSaveDataForPlayerInput(m_playerInput.get());
        const auto* own = save ? save->GetCharacterUpgrades(SelectedCharacterID()) : nullptr;
        if (!own || !own->IsUnlocked()) return;
        levels = {own->ComboPunch(), own->ComboKick(), own->BlitzPunch(), own->BlitzKick()};
        SetStats(*levels);
    }
    if (m_curState != ShowingStats) MenuSound::Select();
    m_curState = ShowingStats;
    RefreshSlotHUD();
    Report(levels);
}

// Online, giving up the seat is the room's business. Here nobody takes a friend along, and whose device is
// gone is only removed.
void CharSelectSlot::CharacterBackPress() {
    if (IsRemote()) return;
    if (GameState::isOnline && !m_sceneGUI->IsWithOthers()) {
        OnChangeCharacterEvent({Seat(), SelectedCharacterID(), Available, m_playerInput});
    } else if (GameState::isOnline || (!IsInputMissed() && m_sceneGUI->SeatedHere().size() == 1)) {
        m_sceneGUI->Leave();
    } else {
        MenuSound::Back();
        m_sceneGUI->FreeColumn(*this);
    }
}

void CharSelectSlot::GoBack() {
    if (IsInputMissed() || !IsIn(CharacterSelected, ShowingStats)) return CharacterBackPress();
    MenuSound::Back();
    SetCharacterAsSelecting();
}

// ---- Its player

void CharSelectSlot::UpdateState() {
    const PlatformInput device = m_playerInput;
    if (!IsLocal() || IsInputMissed()) return;
    if (IsIn(SelectingCharacter)) {
        if (inputHelper->DownPressed() || inputHelper->DownRepeat())
            Step(1);
        else if (inputHelper->UpPressed() || inputHelper->UpRepeat())
            Step(-1);
        else if (keys_.Confirms(*device))
            GoOn();
        else if (keys_.GoesBack(*device))
            GoBack();
        else if (MenuKeys::AsksForMore(*device))
            SetAsShowingStats();
    } else if (IsIn(CharacterSelected) && MenuKeys::Confirms(*device)) {
        GoOn();
    } else if ((IsIn(CharacterSelected, ShowingStats) && MenuKeys::GoesBack(*device)) ||
               (IsIn(ShowingStats) && MenuKeys::AsksForMore(*device))) {
        GoBack();
    }
}

void CharSelectSlot::Browse(int playerId) {
    m_curState = SelectingCharacter;
    SetCharacterByPlayerId(playerId);
    Report();
}

void CharSelectSlot::Step(int by) {
    const int next = PlayableCharacterList::StepOverPlayable(m_curListIdx, by);
    Browse(PlayableCharacterList::Get()[size_t(next)]->characterID);
}

void CharSelectSlot::GoOn() {
    if (IsIn(SelectingCharacter)) {
        SetCharacterAsCheckingAvailable();
        StartRoutine(m_sceneGUI->CanConfirmCharacter(*this));
    } else if (IsIn(CharacterSelected)) {
        m_sceneGUI->CharacterConfirmed(*this);
        ConfirmSelectedCharacter();
    }
}

// A finger belongs to the seat of the touch controls; the mouse to whoever sits at this machine.
bool CharSelectSlot::TakesTouch() const {
    const auto touch = TouchJoystickInput::instance();
    return IsLocal() && !IsInputMissed() && (!touch || touch->PlayerID() == Seat());
}

void CharSelectSlot::OnTouchCharacter() {
    if (TakesTouch())
        GoOn();
    else
        Log::Info("Platform.TouchJoystickInput.instance.PlayerID != slotIdx - 1 (" + std::to_string(Seat()) +
                  ")");
}

void CharSelectSlot::OnTouchPortrait(int playerId) {
    if (playerId == SelectedCharacterID())
        GoOn();
    else
        Browse(playerId);
}

void CharSelectSlot::OnNextCharacterBtn() {
    if (TakesTouch() && IsIn(SelectingCharacter)) Step(1);
}

void CharSelectSlot::OnPrevCharacterBtn() {
    if (TakesTouch() && IsIn(SelectingCharacter)) Step(-1);
}

void CharSelectSlot::OnShowStatsMobileBtn() {
    if (!IsLocal() || !IsIn(SelectingCharacter, ShowingStats)) return;
    MenuSound::Move();
    if (IsIn(ShowingStats))
        SetCharacterAsSelecting();
    else
        SetAsShowingStats();
}

void CharSelectSlot::OnMobileBackBtn() {
    if (IsLocal() && (IsInputMissed() || !IsIn(CharacterConfirmed)))
        GoBack();
    else if (m_sceneGUI->MayLeave(m_playerInput))
        m_sceneGUI->Leave();
}

// ---- What it shows

// By the scene's clock, so that all columns blink together.
void CharSelectSlot::Frame() {
    if (IsLocal()) keys_.Frame(*m_playerInput);
    // Its device may be gone, or back, and the other player may have chosen the same fighter.
    if (waitInputPane->IsActiveSelf() != IsWaiting() || takenPane->IsActiveSelf() != IsTaken())
        RefreshSlotHUD();
    const bool visible = int(Clock::SceneTime() / kBlinkTime) % 2 == 0;
    pressStartItem->SetActive(IsWaiting() && visible && !awaitedItem->IsActiveSelf());
    if (!IsInputMissed()) return;
    const PlatformInput ready = m_sceneGUI->WhoIsReady();
    hints->Listen(ready ? ready : PlatformEnvironment::GetMasterInput());
}

// The other one may be in the room and not have pressed start yet. Or each waits in a room of his own, which
// the names tell them.
void CharSelectSlot::ShowAsAwaited(bool awaited) {
    awaitedItem->SetActive(awaited);
    if (!awaited) return;
    awaitedItem->Get<TextMesh>()->text =
        Rooms::Players().size() < 2
            ? LocalizationTool::GetText(IDS_CHAR_SELECT_WAIT_PARTNER) + "\n" +
                  LocalizationTool::GetText(IDS_ONLINE_LOBBY_ROOM_NAME) + ":\n" + Rooms::Name()
            : LocalizationTool::Format(IDS_CHAR_SELECT_PARTNER_CAME, {std::to_string(slotIdx)});
}

void CharSelectSlot::SetOnlineNickname(const std::string& nickname) {
    onlineNickName->text = Utils::LimitUserNameLength(nickname, Utils::OnlineUserNameCharLimit);
    onlineNickName->Host().Parent()->SetActive(true);
}

void CharSelectSlot::SetStats(const Upgrades& levels) {
    constexpr int HIGHEST = SaveData::CharacterUpgrades::HIGHEST_LEVEL;
    const std::pair<TextMesh&, Sprite&> rows[] = {{*statsComboPunchTxt, *statsComboPunchBar},
                                                  {*statsComboKickTxt, *statsComboKickBar},
                                                  {*statsBlitzPunchTxt, *statsBlitzPunchBar},
                                                  {*statsBlitzKickTxt, *statsBlitzKickBar}};
    statsPlayerNameTxt->text = Character().characterName();
    for (size_t i = 0; i < levels.size(); ++i) {
        const int level = std::clamp(levels[i], 0, HIGHEST);
        auto& [label, bar] = rows[i];
        bar.size.x = float(level) * UNITS_PER_LEVEL;
        label.text = level < HIGHEST
                         ? LocalizationTool::Format(IDS_CHAR_SELECT_STATS_LVL, {std::to_string(level)})
                         : LocalizationTool::GetText(IDS_CHAR_SELECT_STATS_MAX);
        label.color = level < HIGHEST ? WHITE : GREEN;
    }
}

bool CharSelectSlot::IsTaken() const {
    return Shows(SelectingCharacter) && m_sceneGUI->IsTaken(SelectedCharacterID());
}

// Whom the other player has got is no secret, even if nobody has unlocked that fighter here.
bool CharSelectSlot::IsRevealed() const {
    return Character().IsUnlockedForPlayer(m_playerInput.get()) ||
           IsIn(CharacterSelected, CharacterConfirmed);
}

void CharSelectSlot::RefreshSlotHUD() {
    const bool browses = Shows(SelectingCharacter) && IsLocal();
    const bool asks = Shows(CheckingCharacterAvailable, CharacterSelected, CharacterConfirmed);
    setaPrev->SetActive(browses);
    setaNext->SetActive(browses);
    statButton->SetActive(TakesTouch() && Shows(SelectingCharacter, ShowingStats) && IsRevealed());
    selectButton->SetActive(TakesTouch() && Shows(SelectingCharacter, CharacterSelected) && IsFree());
    waitInputPane->SetActive(IsWaiting());
    takenPane->SetActive(IsTaken());
    characterDetailsPane->SetActive(Shows(SelectingCharacter) || asks);
    actionPane->SetActive(asks || Shows(NotAvailable));
    statsPane->SetActive(Shows(ShowingStats));
    if (characterDetailsPane->IsActiveSelf()) ShowCharacter();
    if (actionPane->IsActiveSelf()) ShowAction();
    ShowHints();
}

void CharSelectSlot::ShowCharacter() {
    static const LocalizedTextID ELEMENTS[] = {NO_TEXT,
                                               IDS_CHAR_SELECT_ORB_WATER,
                                               IDS_CHAR_SELECT_ORB_THUNDER,
                                               IDS_CHAR_SELECT_ORB_FIRE,
                                               IDS_CHAR_SELECT_ORB_EARTH,
                                               IDS_CHAR_SELECT_ORB_WIND,
                                               IDS_CHAR_SELECT_ORB_SAND,
                                               IDS_CHAR_SELECT_ORB_ALL};
    const PlayableCharacter& character = Character();
    playerNameTxt->text = IsRevealed() ? character.characterName() : "???";
    lockIcon->SetActive(!IsRevealed());
    ShowWhatUnlocks();
    strBar->size.x = float(character.strLevel) * UNITS_PER_LEVEL;
    spdBar->size.x = float(character.spdLevel) * UNITS_PER_LEVEL;
    if (character.superPower != SuperPowerID::None) {
        powerOrb->SetFrame("orb_" + NameOf(character.superPower));
        powerOrbTxt->text = LocalizationTool::GetText(ELEMENTS[size_t(character.superPower)]);
    }
    ShowFigure();
}

void CharSelectSlot::ShowFigure() {
    const auto sheet = SpriteCollection::Load("screens/hero_" + Character().Host().Name());
    const bool hides = !IsRevealed() && sheet->FindClip("Idle_Shadow");
    const std::string clip = IsIn(CharacterConfirmed) ? "Victory"
                             : hides                  ? "Idle_Shadow"
                                                      : "Idle_" + std::to_string(SelectedCharacterID());
    Sprite& figure = *playerSprite->Get<Sprite>();
    figure.color = !IsRevealed() ? BLACK : IsTaken() ? HUDFace::OF_WHO_IS_TAKEN : WHITE;
    if (figure.collection == sheet && playerSprite->IsPlaying(clip)) return;
    figure.Host().SetActive(false);  // it swings in anew
    figure.collection = playerSprite->collection = sheet;
    figure.Host().SetActive(true);
    playerSprite->Play(clip);
}

void CharSelectSlot::ShowWhatUnlocks() {
    const SaveData* save = IsRevealed() || !IsLocal()
                               ? nullptr
                               : PlatformEnvironment::GetSaveDataForPlayerInput(m_playerInput.get());
    unlockTxt->Host().Parent()->SetActive(save);
    if (!save) return;
    const int others = Winners::StillNeededFor(SelectedCharacterID(), *save);
    unlockTxt->text =
        others == 1 ? LocalizationTool::GetText(IDS_CHAR_SELECT_UNLOCKED_BY_ONE)
                    : LocalizationTool::Format(IDS_CHAR_SELECT_UNLOCKED_BY_MORE, {std::to_string(others)});
}

void CharSelectSlot::ShowAction() {
    controlActionTxt->text =
        LocalizationTool::GetText(IsIn(CheckingCharacterAvailable) ? IDS_CHAR_SELECT_WAIT
                                  : IsIn(CharacterSelected)        ? IDS_CHAR_SELECT_CONFIRM
                                  : IsIn(CharacterConfirmed)       ? IDS_CHAR_SELECT_READY
                                                                   : IDS_CHAR_SELECT_NOT_AVAILABLE);
}

void CharSelectSlot::ShowHints() {
    using enum INPUT_TYPE;
    const ButtonHints::Hint back{GUIBACK, IDS_BACK, "OnMobileBackBtn"};
    hints->Listen(m_playerInput);
    hints->hints.clear();
    changeHints->Listen(m_playerInput);
    changeHints->hints.clear();
    for (ButtonHints* keys : statsPane->GetAllBelow<ButtonHints>()) {
        keys->Listen(m_playerInput);
        keys->visible = IsLocal();
    }
    if (!IsLocal()) return;
    if (IsInputMissed()) {
        hints->hints = {{GUIBACK, GameState::isOnline ? IDS_BACK : IDS_IN_GAME_LOST_INPUT_BTN_REMOVE_PLAYER,
                         back.onClick}};
        return;
    }
    if (IsIn(CharacterSelected)) hints->hints = {{GUIACTION, IDS_CONFIRM, "OnTouchCharacter"}, back};
    if (IsIn(ShowingStats)) hints->hints = {back};
    if (!IsIn(SelectingCharacter)) return;
    changeHints->hints = {{UP}, {DOWN}};
    if (IsFree()) hints->hints = {{GUIACTION, IDS_SELECT, "OnTouchCharacter"}};
    if (IsRevealed()) hints->hints.push_back({KICK, IDS_CHAR_SELECT_STATS, "OnShowStatsMobileBtn"});
    hints->hints.push_back(back);
}
