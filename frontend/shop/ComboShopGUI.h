// The scene "ComboShopScene": the keeper's welcome, both sides until they are done, the goodbye.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "frontend/shop/ShopSlot.h"
#include "localization/LocalizedTextMesh.h"

class NetworkComboShop;

class ComboShopGUI : public Component {
public:
    enum class ViewState { Welcome, MainShop, GoodBye, Disconnected = 4 };

    // Content.
    Ref<ComboShopController> controller;
    Ref<NetworkComboShop> m_networkComboShop;  // gone offline
    std::vector<Ref<ShopSlot>> shopSlot;       // by seat
    Ref<Sprite> bgFilter;                      // dims the room behind the sides
    Ref<SceneObject> welcomePanel, mainShopPanel, goodByePanel;
    Ref<LocalizedTextMesh> welcomeTxt;
    Ref<SpriteAnimator> npc1, npc2;

    ViewState CurrentViewState = ViewState::Welcome;

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void OnSeatLeft(int seat);
    void OnHostChanged();
    Routine WelcomeAnim();
    Routine GoodByeAnim();

    Routine AnimateNPC(SpriteAnimator& keeper, std::string prefix);
};
