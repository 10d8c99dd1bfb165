// One side of the shop, as the other machine is told of it.
#pragma once

#include <optional>
#include <string>

#include "engine/object/Describe.h"

enum class ComboItem { BlitzPunch, BlitzKick, ComboPunch, ComboKick, ExtraLife, ExtraContinue };
NAMED_VALUES(ComboItem, BlitzPunch, BlitzKick, ComboPunch, ComboKick, ExtraLife, ExtraContinue)

// A side is never in BoughtItem or CancelBuy: they tell what has just happened. Told, Continue means "taken".
enum class ShopView {
    Init,
    ShopOwner,
    UpgradeMenu,
    ConfirmBuy,
    BoughtItem,
    CancelBuy,
    ConfirmDone,
    Done,
    Continue
};
NAMED_VALUES(ShopView, Init, ShopOwner, UpgradeMenu, ConfirmBuy, BoughtItem, CancelBuy, ConfirmDone, Done,
             Continue)

struct ComboShopInfo {
    int slot = 0;
    int totalScore = 0;
    ShopView state = ShopView::Init;
    int local = 0;  // 1 on the machine that plays the side
    int shopItemIdx = 0;
    ComboItem toBuyItem = ComboItem::BlitzPunch;
    int confirmBuyItem = 0;  // the cursor of a question
    int blitzPunch = 0, blitzKick = 0, comboPunch = 0, comboKick = 0;

    bool IsPlayerLocal() const { return local == 1; }
    int LevelOf(ComboItem move) const;
    bool Equals(const ComboShopInfo& other) const;  // wherever it is played

    std::string ToString() const;
    static std::optional<ComboShopInfo> Parse(const std::string& text);  // none for what no side can be
};
