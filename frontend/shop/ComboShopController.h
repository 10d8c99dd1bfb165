// What the shop does to the run: hands over what was bought, and leads on when all are done.
#pragma once

#include "engine/object/Component.h"
#include "frontend/shop/ComboShopInfo.h"

class IPlatformInput;
class PlayerSlot;
class ShopSlot;

class ComboShopController : public Component {
public:
    using ComboItem = ::ComboItem;

    static constexpr int MOST_LIVES = 99;

    // Content.
    Ref<ShopSlot> P1ShopSlot, P2ShopSlot;

    static int LevelOf(const PlayerSlot& player, ComboItem item);  // 0 for what has no levels
    static bool CanHaveMore(const PlayerSlot& player, ComboItem item);
    bool BuyItem(PlayerSlot& aPlayer,
                 ComboItem aBoughtItem);  // false when it changes nothing; takes no points
    static bool IsOfMap();                // opened from there: its run has yet to begin
    static void Save();
    void ShopEnd();
    void MobileBack();
    ShopSlot* SideOf(const IPlatformInput& device) const;  // that it works now; null for none

    DESCRIBED
};
