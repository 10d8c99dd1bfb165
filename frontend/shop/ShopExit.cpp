#include "frontend/shop/ShopExit.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIInputHelper.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "network/NetworkEventManager.h"

DESCRIBE(ShopExit, Component, FIELDS(shop, wayOut, question, confirm, cancel),
         METHODS(OnExitBtn, OnConfirmExitBtn, OnCancelExitBtn))

void ShopExit::Started() { Host().SetLayer(Host().Layer(), /*alsoBelow=*/true); }

bool ShopExit::IsWaiting() const {
    return shop->CurrentViewState == ComboShopGUI::ViewState::MainShop &&
           std::ranges::all_of(shop->shopSlot, [](const Ref<ShopSlot>& side) {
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
    for (const Ref<GUIButtonDispatcher>& answer : {confirm, cancel})
        if (Button::PointedAt() == answer->Get<Button>()) GUIState::Select(answer.Get());
    if (!question->IsActive()) {
        if (keys.GUIBackPressed()) OnExitBtn();
    } else if (keys.GUIBackPressed()) {
        OnCancelExitBtn();
    } else if (keys.GUIActionPressed()) {
        GUIState::CurSelectedItem->SimulateClick();
    } else if (keys.LeftPressed() || keys.RightPressed()) {
        GUIState::Select((GUIState::CurSelectedItem == confirm ? cancel : confirm).Get());
        MenuSound::Move();
    }
}

void ShopExit::Ask(bool asks) {
    question->SetActive(asks);
    wayOut->SetActive(isWaiting_ && !asks);
    GUIState::Select(asks ? confirm.Get() : nullptr);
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
    ComboShopController::Save();
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    Rooms::Disconnect();  // leads back to the title
}
