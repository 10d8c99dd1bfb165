/*
 * Runs the panels over a stage as a state machine on the screen's m_curViewState: opening one sets
 * the panel, the chosen entry and the state together, and UpdateState hands the frame to the
 * handler of that state. Pause settles whose seat and device steer, holds the stage, and opens the
 * pause menu or, online, the exit question; Resume undoes all of it in one place. Frame looks for
 * seats that miss their device while the fight is on. Once isLeaving_ is set, the other paths
 * stand back and a fade leads to Screen().Leave().
 */
#include "gui/StageDialogs.h"

#include "audio/Volumes.h"
#include "core/Utils.h"
#include "core/input/PlayerInput.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/World.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

using enum StageGUI::ViewState;

// Seconds for which a device that has come back is not heard on the paused panels; see IsSteered.
static constexpr float TIME_TO_READ = 1.5f;

DESCRIBE(StageDialogs, Component,
         FIELDS(pausePopupPanel, optionsPanel, exitConfirmPopupPanel, inputLostPanel, pausePopupResumeBtn,
                pausePopupOptionsBtn, pausePopupExitBtn, exitPopupConfirmBtn, exitPopupCancelBtn,
                inputLostPopupDropBtn, inputLostPopupWaitBtn, pauseTitleTxt, inputLostTitleTxt,
                inputLostAdviceTxt, optionsItemVolumeBGM, optionsItemVolumeSFX, optionsFriendlyFire,
                optionsItemBack, volumeBGMOption, volumeSFXOption, friendlyFireOption, exitFadeObj, hints),
         METHODS(OnPauseBtn, OnResumeBtn, OnOptionsBtn, OnOptionsBackBtn, OnVolumeBGMDec, OnVolumeBGMInc,
                 OnVolumeSFXDec, OnVolumeSFXInc, OnChangeFriendlyFireOption, OnExitBtn, OnCancelExitBtn,
                 OnConfirmExitBtn, OnDropPlayerBtn, OnWaitForPlayerBtn))

void StageDialogs::Created() {
    screen_ = Host().GetAbove<StageGUI>();
    Show(nullptr);
    for (GUIMenuItem* row : Host().GetAllBelow<GUIMenuItem>()) row->Deselect();
    exitFadeObj->Host().SetActive(false);
    TouchJoystickInput::OnBtnPause.Add<&StageDialogs::OnPauseBtn>(*this);
    PlatformEnvironment::APP_CONSTRAINED.Add<&StageDialogs::OnAppConstrainedEvent>(*this);
}

void StageDialogs::Started() { ShowOptionValues(); }

// Pausing while a script ran was asked for in vain: asks again when it has ended.
void StageDialogs::Frame() {
    if (GUIState::IsAppConstrained()) OnAppConstrainedEvent(true);
    // The online exit question doesn't stop the fight, so a lost device matters there as well. On
    // the other paused panels IsSteered copes with it, and the question about a lost device looks
    // after itself in UpdateInputLost.
    const bool isPlayed = Screen().m_curViewState == Main ||
                          (GameState::isOnline && Screen().m_curViewState == ExitConfirmPopup);
    if (isPlayed && !isLeaving_) AskForLostInput();
}

void StageDialogs::UpdateState() {
    if (isLeaving_) return;
    // Before the check for steering, so that the pointer works even while the keys are not heard
    // yet.
    FollowMouse();
    m_inputLostTimeToTurnOn -= Clock::Delta();
    // IsSteered needs the seat in pausing_, which the question about a lost device can do without;
    // IsPaused therefore has to be tested first.
    if (IsPaused() && !IsSteered()) return;
    switch (Screen().m_curViewState) {
        case PausePopup:
            return UpdatePause();
        case OptionsPopup:
            return UpdateOptions();
        case ExitConfirmPopup:
            return UpdateExit();
        case InputLostPopup:
            return UpdateInputLost();
        default:
            return;
    }
}

// ---- Panels and what is chosen on them

void StageDialogs::Show(SceneObject* panel) {
    for (const Ref<SceneObject>& each :
         {pausePopupPanel, optionsPanel, exitConfirmPopupPanel, inputLostPanel})
        each->SetActive(each == panel);
    hints->Host().SetActive(panel != nullptr);
    if (panel) ShowHints(panel);
}

void StageDialogs::ShowHints(const SceneObject* panel) {
    using Hint = ButtonHints::Hint;
    // A hint without a text stands before the one whose text fits both, as up before down with
    // "move", or start before select where start selects too.
    const Hint up{INPUT_TYPE::UP}, down{INPUT_TYPE::DOWN, IDS_HINT_MOVE}, left{INPUT_TYPE::LEFT},
        start{INPUT_TYPE::START}, select{INPUT_TYPE::GUIACTION, IDS_SELECT},
        back{INPUT_TYPE::GUIBACK, IDS_BACK};
    hints->Listen(Screen().m_pausedPlayerInput);
    if (pausePopupPanel == panel && !Screen().m_pausedPlayerInput)
        hints->hints = {up, down, select, {INPUT_TYPE::GUIBACK, IDS_PAUSE_POPUP_RESUME}};
    else if (pausePopupPanel == panel && StartSelects())
        hints->hints = {up, down, start, select, {INPUT_TYPE::GUIBACK, IDS_PAUSE_POPUP_RESUME}};
    else if (pausePopupPanel == panel)
        hints->hints = {up, down, select, {INPUT_TYPE::GUIBACK}, {INPUT_TYPE::START, IDS_PAUSE_POPUP_RESUME}};
    else if (optionsPanel == panel)
        hints->hints = {up, down, left, {INPUT_TYPE::RIGHT, IDS_HINT_CHANGE}, back};
    else if (exitConfirmPopupPanel == panel && StartSelects())
        hints->hints = {left, {INPUT_TYPE::RIGHT, IDS_HINT_MOVE}, start, select, back};
    else if (exitConfirmPopupPanel == panel)
        hints->hints = {left, {INPUT_TYPE::RIGHT, IDS_HINT_MOVE}, select, back};
    else
        hints->hints.clear();  // they depend on who is there
}

void StageDialogs::FollowMouse() {
    // The two questions keep their own choice in question_; the pause menu and the options choose
    // through GUIState and curOptionsItem.
    if (IsOneOf(Screen().m_curViewState, ExitConfirmPopup, InputLostPopup)) return question_.FollowPointer();
    const Button* pointedAt = Button::PointedAt();
    if (!pointedAt || pointedAt->Host().GetAbove<StageDialogs>() != this) return;
    // A button inside a row stands for the whole row, so the row is chosen and the keys move on
    // from there.
    if (GUIMenuItem* row = pointedAt->Host().GetAbove<GUIMenuItem>())
        SelectRow(row);
    else if (auto* button = pointedAt->Get<GUIButtonDispatcher>())
        GUIState::Select(button);
}

void StageDialogs::SelectRow(GUIMenuItem* row) {
    if (curOptionsItem) curOptionsItem->Deselect();
    curOptionsItem = row;
    if (row) row->Select();
}

// Up and down together cancel out: 1 - 1 = 0.
int StageDialogs::Direction() const {
    const GUIInputHelper& keys = *Screen().inputHelper;
    return int(keys.DownPressed() || keys.DownRepeat()) - int(keys.UpPressed() || keys.UpRepeat());
}

// Wraps at both ends: of three entries, 2 + 1 leads to 0 and 0 - 1 to 2. A choice that isn't in
// the list counts as the first, so down leads to the second entry. The list must not be empty.
template<class T>
static T* Neighbour(const std::vector<Ref<T>>& entries, const T* chosen, int direction) {
    const auto at = std::find(entries.begin(), entries.end(), chosen);
    const int count = int(entries.size()), index = at == entries.end() ? 0 : int(at - entries.begin());
    return entries[size_t(MathUtil::Repeat(index + direction, count))].Get();
}

void StageDialogs::MoveAlong(const std::vector<Ref<GUIButtonDispatcher>>& buttons) {
    if (Direction() == 0) return;
    GUIState::Select(Neighbour(buttons, GUIState::CurSelectedItem.Get(), Direction()));
    Screen().btnMoveSfx->Play();
}

static bool IsKeyboard(const PlatformInput& device) {
    // No device gives false, since a dynamic_cast of null is null; the callers need not test for
    // it.
    return dynamic_cast<const KeyboardInput*>(device.get());
}

// A keyboard's start is Return, which selects in every other menu too. Online it takes the question back.
static bool IsStartToSelect(const PlatformInput& device) {
    return !GameState::isOnline && IsKeyboard(device);
}
bool StageDialogs::StartSelects() const { return IsStartToSelect(Screen().m_pausedPlayerInput); }
bool StageDialogs::IsSelectedByStart() const { return IsStartToSelect(WhoPressedStart()); }

PlatformInput StageDialogs::WhoPressedStart() const {
    const PlatformInput& steering = Screen().m_pausedPlayerInput;
    // Once somebody steers, the start of other devices is ignored here.
    if (steering) return steering->StartPress() ? steering : nullptr;
    PlatformInput anybody;
    PlatformEnvironment::GetMasterInput()->StartPress(anybody);
    return anybody;
}

static void Click(const Ref<GUIButtonDispatcher>& button) {
    if (button) button->SimulateClick();
}

// ---- Pause

void StageDialogs::OnPauseBtn() {
    // An input block stops this only offline. Online the exit question can be answered even over a
    // script that has blocked all input, so it may open then, too.
    if (Screen().m_curViewState != Main || (GUIState::IsAllInputBlocked() && !GameState::isOnline)) return;
    PauseForLocalSeat();
}

void StageDialogs::OnAppConstrainedEvent(bool isRestricted) {
    // Frame repeats this call for as long as the app is constrained. After the first pause the
    // state is no longer Main, so the repeats end here.
    if (!isRestricted || Screen().m_curViewState != Main || GameState::IsInEvent) return;
    PauseForLocalSeat();
}

// Who only watches must be able to leave, too.
void StageDialogs::PauseForLocalSeat() {
    // Two passes, so that a fighter goes before a watcher wherever they sit: with seat 0 watching
    // and seat 1 in the game, seat 1 pauses. Without a local seat in either state nothing opens.
    for (auto state : {PlayerSlot::PlayableState::InGame, PlayerSlot::PlayableState::Watching})
        for (const auto& seat : Screen().Session().m_players)
            if (seat->SlotState() == state && !seat->IsRemote()) return Pause(*seat);
}

void StageDialogs::Pause(PlayerSlot& seat) {
    pausing_ = &seat;
    // The time only runs down while a panel is open. A rest from an earlier pause would keep this
    // player's keys from being heard.
    m_inputLostTimeToTurnOn = 0;
    // Before any panel is shown, because ShowHints picks the hints by the device that steers.
    LetSteer(seat.m_playerInput);
    HoldStage(true);
    TouchJoystickInput::ShowControls(false);
    if (GameState::isOnline) {
        HoldPlayer(true);
        return OnExitBtn();
    }
    pauseTitleTxt->text =
        PlatformEnvironment::MaxLocalPlayers() == 1
            ? LocalizationTool::GetText(IDS_PAUSE_POPUP_TITLE_MOBILE)
            : LocalizationTool::Format(IDS_PAUSE_POPUP_TITLE, {std::to_string(seat.m_slotIdx + 1)});
    Show(pausePopupPanel.Get());
    GUIState::Select(pausePopupResumeBtn.Get());
    Screen().btnMoveSfx->Play();
    Screen().m_curViewState = PausePopup;
}

void StageDialogs::HoldStage(bool hold) {
    // Online the stage gets false both when held and when released; only the music changes.
    Screen().Stage()->TogglePause(hold && !GameState::isOnline, *this);
    if (Screen().audioPlayer) Screen().audioPlayer->QuietenBGM(hold, *this);
}

// Null also for a seat that has no fighter, as a watcher's may be; HoldPlayer then does nothing.
NormalPlayerController* StageDialogs::PausingFighter() const {
    return pausing_ ? pausing_->m_playerController.Get() : nullptr;
}

// Online the fighter stands defenceless meanwhile, and the others see why.
void StageDialogs::HoldPlayer(bool hold) {
    NormalPlayerController* fighter = PausingFighter();
    if (!fighter) return;
    fighter->ShowHeadIcon(hold ? PLAYER_HEAD_ICON::WAITING : PLAYER_HEAD_ICON::NONE, /*forceSet=*/false);
    fighter->input_playerInput->InputLocked(hold, *this);
}

void StageDialogs::UpdatePause() {
    if (GUIState::IsAllInputBlocked()) return;
    if (!Screen().Session().HasLocalPlayersPlaying()) return OnResumeBtn();
    // Selecting comes before the test for start below: on a keyboard offline Return must click the
    // chosen button, while the start of a pad falls through and resumes.
    if (Screen().inputHelper->GUIActionPressed() || IsSelectedByStart())
        return Click(GUIState::CurSelectedItem);
    if (Screen().inputHelper->GUIBackPressed() || WhoPressedStart()) return OnResumeBtn();
    MoveAlong({pausePopupResumeBtn, pausePopupOptionsBtn, pausePopupExitBtn});
}

// One frame later, so that the fighters don't see the press.
void StageDialogs::OnResumeBtn() {
    if (!isLeaving_) StartRoutine(ResumeLater());
}
Routine StageDialogs::ResumeLater() {
    co_await NextFrame{};
    // Things may have changed during that frame. After two quick clicks, for example, the first
    // routine resumes and sets Main, and the second finds Main and ends here.
    if (!IsOneOf(Screen().m_curViewState, PausePopup, ExitConfirmPopup)) co_return;
    Resume();
    AskForLostInput();
}

void StageDialogs::Resume() {
    Show(nullptr);
    GUIState::Select(nullptr);
    SelectRow(nullptr);
    if (GameState::isOnline) HoldPlayer(false);
    // Takes back what AskFor lifted. Resume closes every kind of panel, so it undoes the steps of
    // both Pause and AskFor, whichever opened it.
    GUIState::LiftInputBlock(false, *this);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);
    HoldStage(false);
    Screen().btnSelectSfx->Play();
    Screen().m_curViewState = Main;
    // During a script the touch controls stay hidden.
    TouchJoystickInput::ShowControls(!GameState::IsInEvent);
}

void StageDialogs::CloseAll() {
    // Any other state is left alone: Resume ends by setting Main, which would overwrite a state
    // such as VersusGameOver.
    if (IsOneOf(Screen().m_curViewState, PausePopup, ExitConfirmPopup, OptionsPopup, InputLostPopup))
        Resume();
}

// ---- Options

void StageDialogs::OnOptionsBtn() {
    Show(optionsPanel.Get());
    SelectRow(optionsItemVolumeBGM.Get());
    Screen().btnSelectSfx->Play();
    Screen().m_curViewState = OptionsPopup;
}

void StageDialogs::OnOptionsBackBtn() {
    Show(pausePopupPanel.Get());
    SelectRow(nullptr);
    GUIState::Select(pausePopupOptionsBtn.Get());
    Screen().btnSelectSfx->Play();
    Screen().m_curViewState = PausePopup;
}

void StageDialogs::UpdateOptions() {
    if (GUIState::IsAllInputBlocked()) return;
    const GUIInputHelper& keys = *Screen().inputHelper;
    if (!Screen().Session().HasLocalPlayersPlaying() || keys.GUIBackPressed()) return OnOptionsBackBtn();
    // Click passes over a row that has no action button, so confirming on it does nothing.
    if (keys.GUIActionPressed() || IsSelectedByStart()) return Click(curOptionsItem->actionButton);
    if (Direction() != 0) {
        std::vector<Ref<GUIMenuItem>> rows{optionsItemVolumeBGM, optionsItemVolumeSFX, optionsFriendlyFire,
                                           optionsItemBack};
        std::erase_if(rows,
                      [](const Ref<GUIMenuItem>& row) { return !row; });  // versus: no friendly fire row
        SelectRow(Neighbour(rows, curOptionsItem.Get(), Direction()));
        Screen().btnMoveSfx->Play();
    }
    // Only fresh presses count, so holding a key doesn't run through the values. Left and right at
    // once give 0.
    const int change = int(keys.RightPressed()) - int(keys.LeftPressed());
    if (change == 0) return;
    if (curOptionsItem == optionsItemVolumeBGM || curOptionsItem == optionsItemVolumeSFX)
        ChangeVolume(curOptionsItem == optionsItemVolumeSFX, change);
    else if (curOptionsItem == optionsFriendlyFire)
        OnChangeFriendlyFireOption();
}

void StageDialogs::ChangeVolume(bool isSFX, int steps) {
    // The preferences belong to the app's owner, whoever steers the menu. Without that save
    // nothing changes, and no sound plays.
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    if (!save) return;
    SaveData::Preferences& preferences = save->GetPreferences();
    const float change = 0.1f * float(steps);
    if (isSFX) {
        // Clamped at both ends: one step up from 0.95 gives 1, not 1.05, and the next step down
        // then gives 0.9.
        preferences.SetVolumeSFX(std::clamp(preferences.VolumeSFX() + change, 0.f, 1.f));
        // These sounds hold a volume of their own, so the new preference has to be passed on to
        // them, and to the fighters below.
        for (const Ref<SoundSource>& sound : {Screen().btnMoveSfx, Screen().btnSelectSfx})
            sound->volume = preferences.VolumeSFX();
        for (PlayerController* fighter : World::FindAll<PlayerController>()) fighter->sounds.HeedOptions();
    } else {
        preferences.SetVolumeBGM(std::clamp(preferences.VolumeBGM() + change, 0.f, 1.f));
        if (Screen().audioPlayer) Screen().audioPlayer->maxVolume = preferences.VolumeBGM();
    }
    ShowOptionValues();
    Screen().btnMoveSfx->Play();
}

void StageDialogs::OnChangeFriendlyFireOption() {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    if (!save) return;
    const bool enabled = !save->GetPreferences().FriendlyFireEnabled();
    save->GetPreferences().SetFriendlyFireEnabled(enabled);
    // Fighters already on the stage carry their own flag, so the preference alone wouldn't reach
    // them. Empty places in the list are skipped.
    for (const Ref<PlayerController>& fighter : Screen().Stage()->players)
        if (fighter) fighter->b_friendlyFire = enabled;
    ShowOptionValues();
    Screen().btnMoveSfx->Play();
}

void StageDialogs::ShowOptionValues() {
    // Rounds instead of cutting off, because steps of 0.1 don't add up exactly: 0.6999999 must
    // show as 70%, not 69%.
    auto percent = [](float volume) { return std::to_string(std::lrint(volume * 100)) + "%"; };
    volumeBGMOption->text = percent(VolumeBGM());
    volumeSFXOption->text = percent(VolumeSFX());
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    if (friendlyFireOption)
        friendlyFireOption->text = LocalizationTool::GetText(
            save && save->GetPreferences().FriendlyFireEnabled() ? IDS_OPTIONS_ENABLED
                                                                 : IDS_OPTIONS_DISABLED);
}

// ---- Leaving

void StageDialogs::OnExitBtn() {
    // Reached from the pause menu and, online, straight from Pause. The cancel button is given as
    // the harmless answer.
    Show(exitConfirmPopupPanel.Get());
    question_.Ask(/*harmless=*/*exitPopupCancelBtn, *exitPopupConfirmBtn);
    Screen().btnSelectSfx->Play();
    Screen().m_curViewState = ExitConfirmPopup;
}

void StageDialogs::UpdateExit() {
    const GUIInputHelper& keys = *Screen().inputHelper;
    // Online the fight goes on meanwhile, and may end.
    const bool isLate = GameState::isOnline && Screen().IsFoughtOut();
    // A late question is taken back like a cancelled one: once the fight is decided, it no longer
    // stands in the way of what follows.
    if (isLate || !Screen().Session().HasLocalPlayersPlaying()) return OnCancelExitBtn();
    // The lock is for the player's keys: a script that walks the fighter meanwhile must get on.
    if (NormalPlayerController* fighter = GameState::isOnline ? PausingFighter() : nullptr)
        fighter->input_playerInput->InputLocked(!fighter->input_playerInput->b_animInputs, *this);
    // Online a script of the stage may have locked all menus, but not this way out.
    const bool isOverScript = GameState::isOnline && GameState::IsInEvent && GUIState::IsAllInputBlocked();
    if (GUIState::IsAllInputBlocked() && !isOverScript) return;
    // With a steering device only its own keys answer; without one, anybody's do. The repeats
    // below come from the helper without this choice.
    auto pressed = [&](INPUT_TYPE key) {
        return Screen().m_pausedPlayerInput ? keys.IsOnExclusiveInput(key, ButtonEdge::Pressed)
                                            : keys.IsPressed(key);
    };
    // Start means opposite things: offline it confirms on a keyboard, through IsSelectedByStart,
    // and online it goes back on any device. IsSelectedByStart is false online, so the two can't
    // clash.
    const Question::Keys answers{
        .moves = pressed(INPUT_TYPE::LEFT) || pressed(INPUT_TYPE::RIGHT) || keys.LeftRepeat() ||
                 keys.RightRepeat(),
        .confirms = pressed(INPUT_TYPE::GUIACTION) || IsSelectedByStart(),
        .goesBack = pressed(INPUT_TYPE::GUIBACK) || (GameState::isOnline && pressed(INPUT_TYPE::START))};
    const GUIButtonDispatcher* answer = question_.Read(answers);
    if (answer == exitPopupCancelBtn) return OnCancelExitBtn();
    // Over a script the exit goes without the select sound; otherwise both ways lead to the same
    // fade.
    if (answer) return isOverScript ? OnConfirmExitOnline() : OnConfirmExitBtn();
    if (answers.moves) Screen().btnMoveSfx->Play();
}

void StageDialogs::OnCancelExitBtn() {
    if (isLeaving_) return;
    // Online no pause menu lies beneath the question, so cancelling leads back into the fight.
    // Offline it goes one step back, to the pause menu.
    if (GameState::isOnline) return OnResumeBtn();
    Show(pausePopupPanel.Get());
    GUIState::Select(pausePopupResumeBtn.Get());
    Screen().btnSelectSfx->Play();
    Screen().m_curViewState = PausePopup;
}

void StageDialogs::OnConfirmExitBtn() {
    if (!isLeaving_) Screen().btnSelectSfx->Play();
    OnConfirmExitOnline();
}

void StageDialogs::OnConfirmExitOnline() {
    // A second confirmation during the fade must not start another one. The flag is never cleared
    // here, so UpdateState, resuming and cancelling stay shut until the screen has left.
    if (isLeaving_) return;
    isLeaving_ = true;
    GUIState::SetAllInputBlocked(true, *this);
    StartRoutine(FadeExit());
}

Routine StageDialogs::FadeExit() {
    exitFadeObj->Host().SetActive(true);
    Screen().PrepareToLeave();
    if (Screen().audioPlayer) Screen().audioPlayer->StopBGM(0.4f);
    co_await GUIState::QuickFadeOutScreen(*exitFadeObj, 0.5f);
    GameState::showHeadPlayerIcon = false;
    TouchJoystickInput::ShowControls(false);
    // Last, when the fade has run its course, so that the change happens behind a covered screen.
    Screen().Leave();
}

// ---- A device is gone

bool StageDialogs::IsPaused() const {
    return IsOneOf(Screen().m_curViewState, PausePopup, OptionsPopup, ExitConfirmPopup);
}

// By start, whoever paused goes on with a device that nobody has. One keyboard's other half isn't meant.
void StageDialogs::LetTakeOver() {
    GameSession& session = Screen().Session();
    // The first device that fits takes the seat, and the search ends, so two starts in one frame
    // can't both win.
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (device->StartPress() && session.IsNobodys(*device) &&
            !(IsKeyboard(device) && IsKeyboard(pausing_->m_playerInput)))
            return session.PlayOn(*pausing_, device);
}

// The press that wakes the pad of who paused doesn't steer yet, nor does one that takes over.
bool StageDialogs::IsSteered() {
    // First, so that a device which has just taken over is already the seat's own below. When the
    // pad goes, the time is set to 1.5, LetSteer(null) opens the panel to anybody, and this
    // frame's keys are dropped. While it is away the time stays at 1.5. When it returns it steers
    // alone again, but is heard only after those 1.5 s.
    LetTakeOver();
    const PlatformInput device = pausing_->IsInputConnected() ? pausing_->m_playerInput : nullptr;
    if (!device) m_inputLostTimeToTurnOn = TIME_TO_READ;
    if (device == Screen().m_pausedPlayerInput) return !device || m_inputLostTimeToTurnOn <= 0;
    LetSteer(device);
    // Whoever steers from now on starts at the harmless answer, not at one that somebody else had
    // moved to.
    if (Screen().m_curViewState == ExitConfirmPopup) question_.Choose(*exitPopupCancelBtn);
    return false;
}

void StageDialogs::LetSteer(const PlatformInput& device) {
    Screen().m_pausedPlayerInput = device;
    Screen().inputHelper->SetExclusiveInput(
        device, /*takesFreeKeys=*/IsKeyboard(device) || device == MenuKeys::WhoHasEscape());
    // Switched on only while nobody in particular steers; Resume switches it off again.
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(!device);
    // Changes the hints of a panel that is already open. In Pause none is, and Show does it
    // afterwards. The panel for a lost device is missing here because LetRemove sets its hints.
    for (const Ref<SceneObject>& panel : {pausePopupPanel, optionsPanel, exitConfirmPopupPanel})
        if (panel->IsActive()) ShowHints(panel.Get());
}

void StageDialogs::AskForLostInput() {
    // One seat at a time, in their order. If seats 1 and 3 miss their devices, seat 1 is asked
    // for, then seat 3, and when neither is missing any more the last line resumes.
    for (const auto& seat : Screen().Session().m_players)
        if (seat->IsInputMissed()) return AskFor(*seat);
    if (Screen().m_curViewState == InputLostPopup) Resume();
}

// Also in the middle of a super or a script.
void StageDialogs::AskFor(PlayerSlot& seat) {
    if (GameState::isOnline) HoldPlayer(false);  // another device may go on for the one that asked to leave
    m_lostInputPlayer = &seat;
    inputLostTitleTxt->text =
        LocalizationTool::Format(IDS_IN_GAME_LOST_INPUT, {std::to_string(seat.m_slotIdx + 1)});
    // Without this, a block set by a script would also hold back the answers to this question.
    GUIState::LiftInputBlock(true, *this);
    SelectRow(nullptr);
    Show(inputLostPanel.Get());
    OnWaitForPlayerBtn();
    HoldStage(true);
    Screen().m_curViewState = InputLostPopup;
}

void StageDialogs::UpdateInputLost() {
    // Settled, by a device or by removal: goes on to the next missing seat or resumes.
    if (!m_lostInputPlayer->IsInputMissed()) return AskForLostInput();
    GameSession& session = Screen().Session();
    PlatformInput fighting;
    // Ends up with the last connected device that isn't free. It alone may answer, and without one
    // there is no question, only the advice.
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (!session.IsFree(*device)) fighting = device;
    // With no free device at hand the advice keeps its former text.
    if (const PlatformInput free = FreeDevice([&](const auto& device) { return session.IsFree(device); }))
        inputLostAdviceTxt->text = LocalizationTool::Format(IDS_IN_GAME_LOST_INPUT_DESC,
                                                            {KeyLabel::Of(*free, INPUT_TYPE::START).text});
    // The text sits at 19 while the two buttons are shown, and at -8 when LetRemove hides them.
    inputLostAdviceTxt->Host().SetLocalPosition({0, fighting ? 19.f : -8.f});
    // After an answer nothing more is done for this seat in this frame, as it may just have been
    // removed.
    if (!LetRemove(fighting)) session.LetPlayOn(*m_lostInputPlayer);
}

// Whether that player has answered.
bool StageDialogs::LetRemove(const PlatformInput& fighting) {
    using enum INPUT_TYPE;
    for (const Ref<GUIButtonDispatcher>& button : {inputLostPopupWaitBtn, inputLostPopupDropBtn}) {
        button->Host().SetActive(fighting != nullptr);
        // A finger is held to the same delay as the keys: neither counts before the question is
        // heard.
        button->Get<Button>()->touchable = question_.IsHeard();
    }
    hints->hints.clear();
    if (!fighting) {
        // Asked afresh every frame while nobody fights, so that a player who appears later starts
        // at the harmless answer.
        OnWaitForPlayerBtn();
        return false;
    }
    hints->Listen(fighting);
    hints->hints = {{UP}, {DOWN, IDS_HINT_MOVE}, {GUIACTION, IDS_SELECT}};
    GUIButtonDispatcher* answer = question_.Read({.moves = fighting->UpPressed() || fighting->DownPressed(),
                                                  .confirms = fighting->GUIActionPress(),
                                                  .goesBack = fighting->GUIBackPress()});
    // Keys go through the button's own click, so they end in the same handlers as a finger.
    if (answer) answer->SimulateClick();
    return answer;
}

void StageDialogs::OnWaitForPlayerBtn() {
    question_.AskOnceStill(/*harmless=*/*inputLostPopupWaitBtn, *inputLostPopupDropBtn);
}

void StageDialogs::OnDropPlayerBtn() {
    // Checked again here because a click can come by other ways than LetRemove. The panel stays
    // open; the next UpdateInputLost sees whether the seat is settled.
    if (Screen().m_curViewState == InputLostPopup && question_.IsHeard()) Screen().Remove(*m_lostInputPlayer);
}
