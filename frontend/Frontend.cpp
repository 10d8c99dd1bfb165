/*
 * Gathers the registration of the frontend's screens behind one call, which passes on to the
 * register function of each group, from the ending to the shop.
 */
#include "frontend/Frontend.h"

#include "frontend/boot/Boot.h"
#include "frontend/controls/Controls.h"
#include "frontend/ending/Ending.h"
#include "frontend/gallery/GalleryGUI.h"
#include "frontend/map/Map.h"
#include "frontend/opening/Opening.h"
#include "frontend/select/Select.h"
#include "frontend/shop/Shop.h"
#include "frontend/title/Title.h"

void RegisterFrontend() {
    RegisterEnding();
    RegisterGallery();
    RegisterBoot();
    RegisterControls();
    RegisterOpening();
    RegisterTitle();
    RegisterMap();
    RegisterSelect();
    RegisterShop();
}
