// One of the goods: its price, what it changes, and the move itself as it would be once bought.
#pragma once

#include "core/attack/CharUpgradeInfo.h"
#include "debug/TestTools.h"
#include "frontend/shop/ComboShopInfo.h"

class PlayerSlot;

class ShopItem : public Component {
public:
    using CharUpgradeInfo = ::CharUpgradeInfo;

    // Content.
    ComboItem itemType = ComboItem::BlitzPunch;
    Ref<TextMesh> itemPrice;
    // Of a move.
    Ref<ExecuteActions> actionInputList;  // with as many blows as the longest chain has
    Ref<Sprite> levelBar, levelBarNext;
    Ref<SceneObject> elementalIcon, multiHitIcon, damageIcon, projectileIcon;
    Ref<SceneObject> newElementalIcon, newMultiHitIcon, newDamageIcon, newProjectileIcon;
    // Of a life.
    Ref<Sprite> playerFace;
    Ref<TextMesh> totalLifesTxt, itemLivesTxt;

    static int PriceOf(ComboItem item, int level);  // of the next one
    int CurPrice() const { return m_curPrice; }

    void Play(NormalPlayerController* aPlayerController, const PlayerSlot& aPlayer, int& aCurPosIdx,
              ComboShopInfo& comboShopInfo);
    void BlinkIcons();
    void ShowLives(const PlayerSlot& player);  // of the extra life; the other side may buy one meanwhile

    void Frame() override;
    DESCRIBED

private:
    void ShowMove(const PlayerSlot& player, int level, int points);
    void ShowProperties(const CharUpgradeInfo& table, int level);
    void ShowPrice(int price, int points);
    void PrepareDemo(NormalPlayerController& fighter, int level);

    std::vector<Ref<SceneObject>> m_toBlinkList;
    int m_curPrice = 0;
    float m_timetoRepeat = 3.2f;
};
