/*
 * Lets several people at shared devices play the game's screens, either pressing at random or
 * following the key hints shown, and checks that no press changes a seat it has no right to. Key
 * presses and clicks go through Do, which takes a Look at both seats before and after and asks
 * MayChange about each difference. Time passes in Frame, which steps the game, keeps the fighters
 * alive and notices new scenes. The member played_ ties the stage parts together: it counts up
 * while a stage is played and is negative once PlayStage has ended it.
 */
#include "tests/support/Couch.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/service/Rooms.h"
#include "engine/widget/Button.h"
#include "frontend/map/LevelSelectGUI.h"
#include "frontend/select/CharSelectGUI.h"
#include "frontend/shop/ComboShopGUI.h"
#include "gui/StageDialogs.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/NetworkSessionManager.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/devices/NetworkDummyInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

using View = StageGUI::ViewState;

static const std::vector<PlatformInput>& Devices() {
    return PlatformEnvironment::GetConnectedControllerList();
}
static PlatformInput MenuKeysAlone() { return PlatformEnvironment::GetMasterInput(); }
static bool IsStageIn(View view) {
    return StageGUI::IsStagePlayed() && StageGUI::Current->m_curViewState == view;
}

static std::string NameOf(const PlatformInput& device) {
    return device ? device->DisplayName() + " " + std::to_string(device->ControllerID()) : "nobody";
}

void Couch::Tell(const std::string& what) const {
    // The environment is asked once, at the first call; later changes to the variable have no
    // effect.
    static const bool tells = std::getenv("COUCH_STORY");
    if (tells) std::fprintf(stderr, "%7.1f %s: %s\n", seconds, Scenes::Current().c_str(), what.c_str());
}

// ---- Devices

void Couch::SitDown(int people) {
    // All pads are plugged in before anybody draws a device, so that each has the full choice. The
    // old seating is cleared first, or its devices would count as taken.
    for (int pad = 1; pad <= PADS; ++pad) Plug(pad);
    devices_.clear();
    while (people-- > 0) devices_.push_back(AnyFree());
}

void Couch::Plug(int pad) {
    Input::PlugJoystick(pad, "Thunder Pad");
    Frame();
}

PlatformInput Couch::AnyFree() {
    std::vector<PlatformInput> free = Devices();
    std::erase_if(free, [this](const PlatformInput& each) { return std::ranges::count(devices_, each) > 0; });
    // With every device taken, two people share the first one, which counts on somebody sitting
    // there already.
    return free.empty() ? devices_.front() : free[size_t(Below(int(free.size())))];
}

static int KeyOn(const IPlatformInput& device, INPUT_TYPE button) {
    if (&device == MenuKeysAlone().get()) return device.GetKeyBinding(button);
    // A binding of zero means no key, and the joystick's own key is worked out instead. That sum
    // needs INPUT_TYPE and Pad to list the directions in the same order, starting with Up.
    if (const int key = device.GetKeyBinding(IPlatformInput::ButtonBehind(button))) return key;
    return Keys::OfJoystick(device.ControllerID(), Pad::Up + int(button));  // the stick goes the same ways
}

// ---- Whose is what

std::string Couch::Side::Text() const { return look + " (" + NameOf(device) + (isThere ? ")" : ", gone)"); }

static std::string StageOnMap(const LevelSelectGUI& map) {
    for (size_t stage = 0; stage < map.selectedStageList.size(); ++stage)
        if (map.selectedStageList[stage]->IsActive() || map.stageLabelList[stage]->IsActive())
            return "on stage " + std::to_string(stage + 1);
    return "";
}

// Takes a snapshot of both seats from whichever screen is found first. The look is a text made of
// what the seat shows, so that two snapshots can be compared without knowing the screen. A seat
// the screen says nothing about stays without a device, and MayChange lets such a seat change
// freely.
Couch::Sides Couch::Look() {
    Sides sides;
    const auto number = [](auto value) { return " " + std::to_string(int(value)); };
    const auto show = [&](const PlayerSlot& seat, const std::string& look) {
        sides[size_t(seat.m_slotIdx)] = {seat.m_playerInput, seat.m_ownInput, look};
    };
    if (const auto* select = World::FindFirst<CharSelectGUI>()) {
        for (const auto& column : select->charSlotArr)
            sides[size_t(column->Seat())] = {
                column->m_playerInput, column->m_ownInput,
                "fighter" + number(column->SelectedCharacterID()) + " in state" + number(column->State()),
                column->IsIn(CharSelectSlot::CharacterConfirmed),
                column->IsIn(CharSelectSlot::CheckingCharacterAvailable)};
    } else if (const auto* map = World::FindFirst<LevelSelectGUI>(); map && GameSession::Instance) {
        show(*GameSession::Instance->GetPlayer(0), StageOnMap(*map));  // whose it is
    } else if (const auto* shop = World::FindFirst<ComboShopGUI>()) {
        for (const auto& side : shop->shopSlot)
            if (const PlayerSlot* seat = side->CurrentPlayerSlot())
                show(*seat, "item" + number(side->SelectedItem()) + " in view" +
                                number(side->CurrentViewState()) + " with" + number(seat->m_totalScore));
    } else if (StageGUI::IsStagePlayed()) {
        for (const auto& seat : GameSession::Instance->m_players) show(*seat, ::NameOf(seat->SlotState()));
        // The session still names a device for a seat that is out. Without this, somebody joining
        // with that seat's next device would look like a theft.
        for (Side& side : sides)
            if (side.device && GameSession::Instance->IsFree(*side.device))
                side.device = nullptr;  // who is out lends it
    }
    for (Side& side : sides) side.isThere = PlatformEnvironment::IsConnected(side.device);
    return sides;
}

// Decides whether a press may have changed a seat, going from the plainest right to the most
// doubtful. Empty and remote seats may change at any time, and a seat's own device may do anything
// to it. What is left are presses by others, which are judged by the screen and by whether the
// seat's device is still connected.
bool Couch::MayChange(const Press& press, const Sides& before, const Sides& after, size_t seat) {
    const Side &was = before[seat], &is = after[seat];
    const bool isRemote = dynamic_cast<const NetworkDummyInput*>(was.device.get());
    if (!was.device || isRemote || press.decides) return true;
    // Clicks and Escape carry no device, so the null check keeps them from matching a seat whose
    // own device is null too.
    if (press.device && (press.device == was.device || press.device == was.own)) return true;
    const bool isAtKeyboard = dynamic_cast<const KeyboardInput*>(was.device.get());
    // Of two people on one keyboard, Escape belongs to the one on the first half. Somebody on the
    // second half has it only while the other seat doesn't hold the first.
    const bool hasEscape = isAtKeyboard && before[1 - seat].device != Devices().front();  // its first half
    if (press.isEscape && hasEscape) return true;

    const bool isSelect = World::FindFirst<CharSelectGUI>();
    if (!isSelect && !StageGUI::IsStagePlayed())  // in the shop and on the map others help out
        return !was.isThere || press.isClick;
    const bool isLeftAlone = before[1 - seat].device && !after[1 - seat].device;
    // When the other seat is given up on the select screen, this one may change its look, but not
    // its device.
    if (isSelect && isLeftAlone && is.device == was.device) return true;  // and asked anew
    // Somebody else's Escape may not empty the seat of a player who is there while the other seat
    // is ready.
    if (press.isEscape) return !was.isThere || is.device || !before[1 - seat].isReady;
    // A click may change the seat of somebody who is there; where the device is gone, it has to
    // bring another one.
    if (press.isClick) return was.isThere || is.device != was.device;
    // Any other foreign press may only touch a seat whose device is gone, and only from a device
    // that holds neither seat. So player 2's pad can't take over for player 1.
    return !was.isThere &&
           std::ranges::none_of(before, [&](const Side& side) { return side.device == press.device; });
}

void Couch::Do(const Press& press, const std::function<void(bool isDown)>& push) {
    const std::string scene = Scenes::Current();
    const Sides before = Look();
    Tell(press.what);
    // Down and up each last 0.05 seconds, which is three frames, so a press takes six in all
    // before the seats are compared.
    for (bool isDown : {true, false}) {
        push(isDown);
        Pass(0.05f);
    }
    // After a change of scene, or once input is blocked outside a stage, the two snapshots no
    // longer show the same thing. The same goes for a stage that PlayStage has ended, where seats
    // change without a press.
    const bool isLeft =
        scene != Scenes::Current() || (GUIState::IsAllInputBlocked() && !StageGUI::IsStagePlayed());
    if (isLeft || played_ < 0) return;
    const Sides after = Look();
    for (size_t seat = 0; seat < 2; ++seat) {
        const bool isSame =
            before[seat].look == after[seat].look && before[seat].device == after[seat].device;
        // A seat that was still checking its character may change when the answer comes, whatever
        // is pressed meanwhile.
        if (isSame || before[seat].isAsking) continue;
        const std::string change =
            "player " + std::to_string(seat + 1) + ": " + before[seat].Text() + " -> " + after[seat].Text();
        Tell(change);
        EXPECT_TRUE(MayChange(press, before, after, seat)) << change << " by " << press.what;
    }
}

// In a pause, start on a device that nobody has takes over for who paused.
static bool TakesOver(const PlatformInput& device, INPUT_TYPE button) {
    const bool isPaused =
        IsStageIn(View::PausePopup) || IsStageIn(View::OptionsPopup) || IsStageIn(View::ExitConfirmPopup);
    return isPaused && button == INPUT_TYPE::START && GameSession::Instance->IsNobodys(*device);
}

void Couch::Tap(const PlatformInput& device, INPUT_TYPE button) {
    const int key = KeyOn(*device, button);
    // The key decides whose press it is, not the device it was looked up on: Escape counts as
    // nobody's, and Return as the first device's.
    const PlatformInput presses = key == Keys::Escape   ? nullptr
                                  : key == Keys::Return ? Devices().front()
                                                        : device;
    // Both are asked before the press, since the press itself may close the pause or the dialog. A
    // random press while a player can be dropped may empty a seat, so it counts as a decision; a
    // press that follows the hints gets no such excuse.
    const bool takesOver = presses && TakesOver(presses, button);
    const bool removes = StageGUI::IsStagePlayed() && !isFollowing_ &&
                         StageGUI::Current->dialogs->inputLostPopupDropBtn->Host().IsActive();
    Do({.what = NameOf(device) + " " + ::NameOf(button),
        .device = presses,
        .isEscape = key == Keys::Escape,
        .decides = removes || takesOver},
       [key](bool isDown) { (isDown ? Input::Press : Input::Release)(key); });
    // One keyboard's other half isn't meant.
    if (takesOver && std::dynamic_pointer_cast<GenericJoystickInput>(presses) &&
        GameSession::Instance->IsFree(*presses))
        ADD_FAILURE() << NameOf(presses) << " doesn't take over in a pause";
}

// ---- Time

void Couch::Pass(float time) {
    // Rounded to whole frames at 60 a second: 0.05 gives 3 and 0.2 gives 12, while less than half
    // a frame passes no time at all.
    for (int frames = int(std::lround(time * 60)); frames > 0; --frames) Frame();
}

// From when on the run begins by itself. Online one tells the other, and may lose his pad before that one is
// done.
static bool IsChoiceOver() {
    return GameState::isOnline ? Rooms::Me().properties.contains(NetworkSessionManager::KEY_CLIENT_SLOTS)
                               : GUIState::IsAllInputBlocked();
}

// In the stages nobody dies before their time.
void Couch::Frame() {
    // Life and lives are filled up before each step, for local fighters only. Once played_ is
    // negative this stops, or the defeat that PlayStage brings about would be undone.
    if (StageGUI::IsStagePlayed() && played_ >= 0)
        for (const PlayerSlot* seat : SeatsInGame())
            if (NormalPlayerController* fighter =
                    seat->IsRemote() ? nullptr : seat->m_playerController.Get()) {
                LifeManager::PlayerLives()->CommonLives = 9;
                fighter->f_currentLife = fighter->f_maxLife;
            }
    const std::string scene = Scenes::Current();
    const bool wasOver = IsChoiceOver();
    step_();
    seconds += 1 / 60.0;
    // The seats are noted in the frame in which the choice closes and checked only when loading
    // begins, because by then the select screen can't be asked any more.
    if (scene == "CharacterSelect" && !wasOver && IsChoiceOver()) atStart_ = Look();
    if (scene == "CharacterSelect" && Scenes::Current() == "Loading" && GameSession::Instance)
        CheckStart(atStart_);
    if (scene == Scenes::Current()) return;
    // Back from -1 too, so that fighters are kept alive again and presses are checked again in the
    // new scene.
    played_ = 0;
    Tell("---");
}

// Each seat that had a device at the end of the choice must be a player in the session. Remote
// devices are excused from being connected.
void Couch::CheckStart(const Sides& joined) const {
    int players = 0;
    for (const Side& side : joined) {
        if (!side.device) continue;
        ++players;
        EXPECT_TRUE(side.isThere || dynamic_cast<const NetworkDummyInput*>(side.device.get()))
            << "a run begins with " << side.Text();
    }
    EXPECT_GT(players, 0) << "a run begins with nobody";
    EXPECT_EQ(GameSession::Instance->NumPlayersInGame(), players);
}

// ---- Whatever they like

void Couch::PressAnything() {
    const std::string scene = Scenes::Current();
    // At most 39 tries, and fewer if the scene changes or a check has failed. One pause in six
    // lasts a second, the others a tenth.
    for (int presses = Below(40); presses > 0 && scene == Scenes::Current() && !testing::Test::HasFailure();
         --presses) {
        Meddle();
        Pass(Below(6) == 0 ? 1 : 0.1f);
    }
}

void Couch::Meddle() {
    using enum INPUT_TYPE;
    static constexpr INPUT_TYPE BUTTONS[] = {GUIBACK, START, KICK, GUIACTION, GUIACTION, GUIACTION,
                                             UP,      DOWN,  DOWN, LEFT,      RIGHT};
    // Staying here skips GUIBACK, START and KICK, the first three of the eleven buttons: the index
    // is then 3 plus 0 to 7. Escape and clicks are left out below for the same reason.
    const int pad = 1 + Below(PADS), away = staysHere ? 3 : 0;  // the first ones lead
    switch (Below(12)) {
        case 0:
            Tell("pad " + std::to_string(pad) + " is gone");
            return Input::PullJoystick(pad);
        case 1:
            Tell("pad " + std::to_string(pad) + " is there");
            return Input::PlugJoystick(pad, "Thunder Pad");
        case 2:
            return staysHere ? void() : Tap(MenuKeysAlone(), GUIBACK);
        case 3:
            return staysHere ? void() : ClickAnything();
        default:
            // Five times in six it is a device somebody sits at, otherwise one that nobody has, to
            // see whether strangers can meddle. Eight of the twelve draws end up here.
            const PlatformInput device = Below(6) ? devices_[size_t(Below(int(devices_.size())))] : AnyFree();
            if (PlatformEnvironment::IsConnected(device))
                Tap(device, BUTTONS[away + Below(int(std::size(BUTTONS)) - away)]);
    }
}

void Couch::ClickAnything() {
    std::vector<Button*> buttons = World::FindAll<Button>();
    std::erase_if(buttons,
                  [](const Button* button) { return !button->touchable || !Camera::For(button->Host()); });
    if (buttons.empty() || StageGUI::IsStagePlayed()) return;
    const Button& button = *buttons[size_t(Below(int(buttons.size())))];
    const std::string what = "a click on " + button.Host().Name();
    Input::MoveMouse(Camera::For(button.Host())->ToScreen(button.Position()));
    // A frame passes between moving the mouse and pressing it, so the game knows the pointer's
    // place first. The name was copied before, and the button isn't used after this point, as it
    // may be gone.
    Frame();
    Do({.what = what, .device = nullptr, .isClick = true}, &Input::PressMouse);
}

// ---- What the screen says

static std::string TextFor(const IPlatformInput& device, const ButtonHints& row) {
    // Builds the text a row would have if it were written for this device, which OffersTo compares
    // with what the row really says. Keys A without words and B with OK give "A B OK"; hints whose
    // key has no label are left out.
    std::string all;
    for (const ButtonHints::Hint& hint : row.hints) {
        const std::string key = KeyLabel::Of(device, hint.input).text;
        if (key.empty()) continue;
        all += (all.empty() ? "" : " ") + key;
        if (hint.text != NO_TEXT) all += " " + LocalizationTool::GetText(hint.text);
    }
    return all;
}

// A talk, and the question whether to remove somebody.
static bool IsUnderDialog(const ButtonHints& row) {
    return IsStageIn(View::InputLostPopup) ||
           (StageGUI::IsStagePlayed() && StageGUI::Current->m_curViewState > View::Main &&
            row.hints.back().text == NO_TEXT);
}

// To who looks for the buttons of this device, on the own side first.
std::vector<Couch::Offer> Couch::OffersTo(const PlatformInput& device, bool looksAround) const {
    const Sides sides = Look();
    std::vector<Offer> offers;
    if (IsStageIn(View::InputLostPopup) && GameSession::Instance->IsFree(*device) &&
        StageGUI::Current->dialogs->inputLostAdviceTxt->text.find(
            KeyLabel::Of(*device, INPUT_TYPE::START).text) != std::string::npos)
        offers.push_back({INPUT_TYPE::START, IDS_PAUSE_POPUP_RESUME});
    for (const ButtonHints* row : World::FindAll<ButtonHints>()) {
        const float x = Camera::For(row->Host())->ToScreen(row->Position()).x / SCREEN_WIDTH;
        // The left 40 percent of the screen belong to the first seat and the right 40 percent to
        // the second; the middle is for both. A row at 0.2 is passed over by the second seat's
        // device until it looks around.
        const bool isOthers =
            (x < 0.4f && sides[1].device == device) || (x > 0.6f && sides[0].device == device);
        // IsUnderDialog reads the row's last hint, so it has to come after the text checks: a row
        // that passes them has at least one.
        if ((isOthers && !looksAround) || row->Text().empty() || row->Text() != TextFor(*device, *row) ||
            IsUnderDialog(*row))
            continue;
        const bool isBesideFighter = row->hints.back().input == INPUT_TYPE::DOWN;
        if (isBesideFighter && device == MenuKeysAlone()) continue;  // whose arrows only look the same
        LocalizedTextID does = isBesideFighter ? IDS_HINT_CHANGE : NO_TEXT;
        // Going backwards hands a text on to the keys before it. With A bare and B saying OK, both
        // are offered as OK.
        for (auto hint = row->hints.rbegin(); hint != row->hints.rend(); ++hint) {
            if (hint->text != NO_TEXT) does = hint->text;  // which keys before it may share
            offers.push_back({hint->input, does});
        }
    }
    return offers;
}

static bool LeadsOn(LocalizedTextID does) {
    // NO_TEXT is among them, so a key shown without any words also counts as a way on.
    static constexpr LocalizedTextID ON[] = {NO_TEXT,
                                             IDS_OK,
                                             IDS_CONFIRM,
                                             IDS_SELECT,
                                             IDS_HINT_JOIN,
                                             IDS_HINT_SKIP,
                                             IDS_PAUSE_POPUP_RESUME,
                                             IDS_UPGRADE_SHOP_DONE_ITEM,
                                             IDS_CONTROLS_BTN_START};
    return std::ranges::count(ON, does) > 0;
}

// Now and then something else is tried: a fighter may be taken, and a stage locked. Fighters stand in a ring,
// but from the map's edge one has to turn back.
static bool MayHelp(const INPUT_TYPE button, LocalizedTextID does) {
    const bool isNext = button == INPUT_TYPE::DOWN || button == INPUT_TYPE::RIGHT;
    return does == IDS_UPGRADE_SHOP_BUY || does == IDS_HINT_MOVE || (does == IDS_HINT_CHANGE && isNext);
}

// Presses one of the offers, drawn at random. Those that lead on are always in the draw; trying
// something else joins it one time in three, or whenever nothing leads on. Going back is left for
// when nothing leads on, the search has widened and leaving is allowed.
void Couch::Follow(const PlatformInput& device, bool looksAround) {
    std::vector<Offer> offers = OffersTo(device, looksAround);
    const bool leadsOn = std::ranges::any_of(offers, LeadsOn, &Offer::does);
    const bool triesOther = !leadsOn || Below(3) == 0;
    const bool triesBack = !leadsOn && looksAround && !staysHere;
    std::erase_if(offers, [&](const Offer& offer) {
        return !LeadsOn(offer.does) && !(triesBack && offer.does == IDS_BACK) &&
               !(triesOther && MayHelp(offer.button, offer.does));
    });
    if (offers.empty()) return;
    const Offer& offer = offers[size_t(Below(int(offers.size())))];
    Tell("to " + LocalizationTool::GetText(offer.does) + ":");
    // Tap reads this to tell a press the screen asked for from a random one, so it has to be off
    // again afterwards.
    isFollowing_ = true;
    Tap(device, offer.button);
    isFollowing_ = false;
}

// Whose pad is gone brings it back, takes another one, or stays away.
void Couch::SeeWhoIsThere() {
    // Taken by reference, so that another device drawn here replaces the lost one in devices_.
    // Whoever stays away keeps the lost one, and is skipped until it is connected again.
    for (PlatformInput& device : devices_) {
        if (PlatformEnvironment::IsConnected(device)) continue;
        const int choice = Below(3);
        if (choice == 0) Plug(device->ControllerID());
        if (choice == 1) device = AnyFree();
        Tell(choice == 2 ? "somebody stays away" : "somebody is there with " + NameOf(device));
    }
}

static std::string WhatIsSaid() {
    std::string text;
    for (const PlatformInput& device : Devices()) text += "\n  here is " + NameOf(device);
    for (const ButtonHints* row : World::FindAll<ButtonHints>())
        text += "\n  " + row->Host().Parent()->Name() + " says \"" + row->Text() + "\"";
    return text;
}

// Follows the hints until the scene changes, and fails with all that was on the screen if that
// takes over 90 seconds of game time, or 150 for a guest online. The failure itself ends the loop,
// through its condition.
void Couch::DoWhatTheScreenSays() {
    constexpr double LOOK_AROUND = 10;
    const bool isGuest = GameState::isOnline && !Rooms::IsMaster();
    const double longest = isGuest ? 150 : 90;  // the host may first press whatever he likes
    Tell("now they do what it says");
    SeeWhoIsThere();
    const std::string scene = Scenes::Current();
    for (const double since = seconds; scene == Scenes::Current() && !testing::Test::HasFailure();
         Pass(0.2f)) {
        if (seconds - since > longest) {
            const Sides sides = Look();
            ADD_FAILURE() << "no way on from " << scene << "\n  " << sides[0].Text() << "\n  "
                          << sides[1].Text() << WhatIsSaid();
        }
        const bool looksAround = seconds - since > LOOK_AROUND;
        // A copy, so the extra hand that joins after ten seconds doesn't get a seat of its own in
        // devices_. Two times in three it is a free device, otherwise the menu keys, which count
        // as there without being connected.
        std::vector<PlatformInput> hands = devices_;
        if (looksAround) hands.push_back(Below(3) ? AnyFree() : MenuKeysAlone());
        for (const PlatformInput& device : hands) {
            const bool isThere = PlatformEnvironment::IsConnected(device) || device == MenuKeysAlone();
            // Asked again for each hand, since the one before may have left the scene.
            if (isThere && scene == Scenes::Current()) Follow(device, looksAround);
        }
        if (IsStageIn(View::Main) && !GameState::IsInEvent) PlayStage();
    }
}

// A piece of it, and it is cleared, or lost where that is its end.
void Couch::PlayStage() {
    constexpr float A_PIECE = 2;
    // Each call adds 0.2, so a stage is played for about ten calls before it is ended. Once
    // played_ is negative the wait is skipped, and a lost fight is lost again at each call until
    // the scene changes.
    if (played_ >= 0 && (played_ += 0.2f) < A_PIECE) return;
    SceneObject* end = GameState::currentPlayMode == Game_Mode::CAMPAIGN ? World::Find("End") : nullptr;
    // Sent once only: later calls come with played_ at -1 and stop at the return below.
    if (end && played_ > 0) end->Send("Interact");
    // Has to be set before anybody is killed, as Frame would otherwise fill up life and lives
    // again.
    played_ = -1;
    if (end) return;
    Tell("the fight is lost");
    for (PlayerSlot* seat : SeatsInGame()) {
        if (!seat->m_playerController || seat->IsRemote()) continue;
        // Down to the last life first, so that the kill isn't followed by another try. In a versus
        // fight one loser is enough, and the loop ends with him.
        seat->SetRemainingLives(1);
        seat->m_playerController->KillPlayer();
        if (GameState::currentPlayMode == Game_Mode::VERSUS) return;
    }
}
