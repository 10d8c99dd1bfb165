/*
 * Offers a way out of the game while this machine's sides are done and a remote one may still be
 * shopping. Frame watches for that wait to begin or end, and in between passes keys to the exit
 * button or the question. A confirmed exit marks the player as gone, saves, fades out and
 * disconnects.
 */
#include "frontend/shop/ShopExit.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIInputHelper.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/MenuScreen.h"
#include "network/NetworkEventManager.h"

DESCRIBE(ShopExit, Component, FIELDS(shop, wayOut, question, confirm, cancel),
         METHODS(OnExitBtn, OnConfirmExitBtn, OnCancelExitBtn))

void ShopExit::Started() { Host().SetLayer(Host().Layer(), /*alsoBelow=*/true); }

bool ShopExit::IsWaiting() const {
    return shop->CurrentViewState == ComboShopGUI::ViewState::MainShop &&
           std::ranges::all_of(shop->shopSlot, [](const Ref<ShopSlot>& side) {
               // IsDone is tested first, so only a side still in play needs a seat.
               return side->IsDone() || side->CurrentPlayerSlot()->IsRemote();
           });
}

// The press by which somebody is done doesn't ask yet.
void ShopExit::Frame() {
    const bool hasWaited = std::exchange(isWaiting_, IsWaiting());
    if (isWaiting_ != hasWaited)
        Ask(false);
    else if (isWaiting_)
        ReadKeys();
}

void ShopExit::ReadKeys() {
    const GUIInputHelper& keys = *Get<GUIInputHelper>();
    // Read once: the press that opens the question returns below, so it can't also close it as a
    // step back.
    const bool isStart = MenuKeys::WhoPressedStart() != nullptr;
    if (!question->IsActive()) {
        if (isStart) OnExitBtn();
        return;
    }
    question_.FollowPointer();
    GUIButtonDispatcher* answer = question_.Read({.moves = keys.LeftPressed() || keys.RightPressed(),
                                                  .confirms = keys.GUIActionPressed(),
                                                  .goesBack = keys.GUIBackPressed() || isStart});
    if (answer) answer->SimulateClick();
}

void ShopExit::Ask(bool asks) {
    question->SetActive(asks);
    // Once the wait is over isWaiting_ is false, so Ask(false) hides the button along with the
    // question.
    wayOut->SetActive(isWaiting_ && !asks);
    if (asks) question_.Ask(/*harmless=*/*cancel, *confirm);
}

void ShopExit::OnExitBtn() {
    MenuSound::Select();
    Ask(true);
}

void ShopExit::OnCancelExitBtn() {
    MenuSound::Back();
    Ask(false);
}

void ShopExit::OnConfirmExitBtn() {
    MenuSound::Select();
    shop->CurrentViewState = ComboShopGUI::ViewState::Disconnected;  // whatever the other does now
    NetworkEventManager::Provide().playerLeftRoom = true;
    StartRoutine(LeaveGame());
}

Routine ShopExit::LeaveGame() {
    // Comes first, as the disconnect leads out of this scene.
    ComboShopController::Save();
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    Rooms::Disconnect();  // leads back to the title
}
