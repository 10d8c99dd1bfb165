// Who is done while another machine's player still shops may leave the game, as in a stage: by start or
// Escape. Any device here asks and answers: nobody on this machine has anything else to do.
#pragma once

#include "frontend/shop/ComboShopGUI.h"
#include "gui/menu/Question.h"

class ShopExit : public Component {
public:
    // Content.
    Ref<ComboShopGUI> shop;
    Ref<SceneObject> wayOut, question;  // at most one of them is shown
    Ref<GUIButtonDispatcher> confirm, cancel;

    void OnExitBtn();
    void OnConfirmExitBtn();
    void OnCancelExitBtn();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    bool IsWaiting() const;
    void Ask(bool asks);
    void ReadKeys();
    Routine LeaveGame();

    Question question_;
    bool isWaiting_ = false;
};
