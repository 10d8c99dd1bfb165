/*
 * Plays a seat through scene after scene, one call a frame. Play first drops all plans when the
 * scene has changed, then hands the frame to a StagePlayer while a stage runs, or else works
 * through a queue of key presses. Arrive fills that queue for some scenes; when it runs dry,
 * PlanPresses may refill it.
 */
#include "tests/support/CampaignPlayer.h"

#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "frontend/select/CharSelectGUI.h"
#include "frontend/shop/ComboShopGUI.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "tests/support/SeatPlayer.h"

// Not a key but a mark in the queue: PressNext turns it into a JUMP if the shop asks to confirm,
// and drops it otherwise.
static const char* const BUY = "BUY";  // unless it was too dear

static bool IsAskedToBuy(int seat) {
    return World::FindFirst<ComboShopGUI>()->shopSlot[size_t(seat)]->CurrentViewState() ==
           ShopView::ConfirmBuy;
}

void CampaignPlayer::Play() {
    if (scene_ != Scenes::Current()) Arrive();
    if (StageGUI::Current && StageGUI::IsStagePlayed() && !StageGUI::Current->IsGameOver()) {
        if (!inStage_) inStage_.emplace(seat_, manner_).fetchesTickets = true;
        return inStage_->Play();
    }
    inStage_.reset();
    PressNext();
}

void CampaignPlayer::Arrive() {
    scene_ = Scenes::Current();
    if (!scene_.starts_with("Loading") && scene_ != "SaveGameScene") scenes.push_back(scene_);
    LetGo();
    inStage_.reset();
    presses_.clear();
    framesToWait_ = 60 + 5 * seat_;  // of two that come in in one frame, the select screen hears one
    if (scene_ == "CharacterSelect") {
        presses_ = {"START"};
    } else if (scene_ == "ComboShopScene") {
        presses_ = {"UP"};
        for (size_t life = 0; life < livesToBuy; ++life)
            for (const char* press : {"JUMP", "JUMP", BUY}) presses_.push_back(press);
        for (const char* press : {"DOWN", "JUMP", BUY}) presses_.push_back(press);
    }
}

static int ShownFighter(int seat) {
    return World::FindFirst<CharSelectGUI>()->charSlotArr[size_t(seat)]->SelectedCharacterID();
}

// What is pressed again and again until the screen is left.
void CampaignPlayer::PlanPresses() {
    // On the select screen one press is planned at a time, so the fighter shown is read again
    // after each DOWN.
    if (scene_ == "ComboShopScene")
        presses_ = {"PUNCH", "JUMP"};
    else if (scene_ == "TitleScreen" && scenes.size() > 1 && scenes.end()[-2].starts_with("Level0"))
        presses_ = {"START", "JUMP", "JUMP", "JUMP"};
    else if (scene_ == "CharacterSelect")
        presses_ = {ShownFighter(seat_) == fighter ? "JUMP" : "DOWN"};
    else if (scene_.starts_with("Level"))
        presses_ = {"JUMP"};
}

void CampaignPlayer::PressNext() {
    constexpr int HELD = 3, BETWEEN = 30;
    // A key goes down in one call, comes up three calls later, and the next may follow 30 calls
    // after that.
    if (--framesToWait_ > 0) return;
    if (heldKey_) {
        LetGo();
        framesToWait_ = BETWEEN;
        return;
    }
    if (presses_.empty()) PlanPresses();
    if (presses_.empty() || GUIState::IsAllInputBlocked()) return;
    if (presses_.front() == BUY) {
        presses_.pop_front();
        if (IsAskedToBuy(seat_)) presses_.push_front("JUMP");
        return;
    }
    heldKey_ = KeyOfSeat(seat_, presses_.front());
    Input::Press(heldKey_);
    presses_.pop_front();
    framesToWait_ = HELD;
}

// Zeroes the key as it releases it, so a second call, as from the destructor, does nothing.
void CampaignPlayer::LetGo() {
    if (heldKey_) Input::Release(std::exchange(heldKey_, 0));
}
