/*
 * Registers the shop's component types, from its controller to its windows and exit, in a single
 * RegisterTypes call.
 */
#include "frontend/shop/Shop.h"

#include "frontend/shop/ComboShopGUI.h"
#include "frontend/shop/NetworkComboShop.h"
#include "frontend/shop/ShopExit.h"
#include "frontend/shop/ShopItem.h"
#include "frontend/shop/ShopWindow.h"

void RegisterShop() {
    RegisterTypes<ComboShopController, ComboShopGUI, NetworkComboShop, ShopExit, ShopItem, ShopSlot,
                  ShopWindow>();
}
