#include "gui/widgets/MenuWidgets.h"

#include "gui/widgets/ButtonHints.h"
#include "gui/widgets/DotAnimation.h"
#include "gui/widgets/KeyCap.h"
#include "gui/widgets/MenuMotion.h"
#include "gui/widgets/MenuParts.h"
#include "gui/widgets/MenuScreen.h"
#include "gui/widgets/ScrollBar.h"
#include "gui/widgets/WordPlate.h"

void RegisterMenuWidgets() {
    RegisterTypes<ButtonHints, DotAnimation, KeyCap, MenuButton, MenuHeading, MenuPanel, MenuScreen, Raised,
                  ScrollBar, SlideIn, Sway, TouchOnly, WordPlate>();
}
