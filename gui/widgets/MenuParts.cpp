#include "gui/widgets/MenuParts.h"

#include "engine/loop/Clock.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/ButtonHints.h"
#include "localization/LocalizedTextMesh.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(MenuButton, Component, FIELDS(text, width, label, growth), METHODS())
DESCRIBE(MenuPanel, Component, FIELDS(text, size, back, title), METHODS())
DESCRIBE(MenuHeading, Component, FIELDS(text, label, leftTubes, rightTubes), METHODS())
DESCRIBE(Raised, Component, FIELDS(by), METHODS())
DESCRIBE(TouchOnly, Component, FIELDS(), METHODS())

static void Name(const Ref<TextMesh>& label, LocalizedTextID text) {
    if (!label || text == NO_TEXT) return;
    LocalizedTextMesh& localized = *label->Get<LocalizedTextMesh>();
    localized.referenceID = text;
    localized.RefreshString();
}

void MenuButton::Created() {
    constexpr float GLOW = 6, MARGIN = 8;  // on either side
    Name(label, text);
    if (width <= 0) return;
    for (Sprite* plate : Host().GetAllBelow<Sprite>())
        if (plate->fill == Sprite::Fill::Sliced) plate->size.x = width + 2 * GLOW;
    Rect& area = Get<Button>()->area;
    area.left = -width / 2;
    area.right = width / 2;
    if (label) label->width = width - 2 * MARGIN;
}

void MenuButton::Frame() {
    constexpr float SECONDS = 0.07f;
    const Button& button = *Get<Button>();
    const Ref<SceneObject>& selector = Get<GUIButtonDispatcher>()->selectorElement;
    const bool isPointedAt = button.IsUnderMouse() && !GUIState::IsAllInputBlocked();
    const bool isLarge = !button.IsPressed() && (isPointedAt || (selector && selector->IsActive()));
    scale_ = MoveTowards(scale_, isLarge ? 1 + growth : 1, growth * Clock::RealDelta() / SECONDS);
    Host().SetLocalScale({scale_, scale_});
}

void MenuPanel::Created() {
    constexpr float GLOW = 6, TITLE_BELOW_EDGE = 19, MARGIN = 14;
    Name(title, text);
    if (size == Vector2{}) return;
    back->size = size + Vector2{2 * GLOW, 2 * GLOW};
    title->width = size.x - 2 * MARGIN;
    title->Host().SetLocalPosition({0, size.y / 2 - TITLE_BELOW_EDGE});
}

void MenuHeading::Created() { Name(label, text); }

void MenuHeading::AfterFrame() {
    constexpr float GAP = 7;
    const float edge = label->Size().x / 2 + GAP;
    leftTubes->SetLocalPosition({-edge, 0});
    rightTubes->SetLocalPosition({edge, 0});
}

void TouchOnly::Enabled() {
    if (!PlatformEnvironment::SupportsTouchGUI()) Host().SetActive(false);
}

void Raised::Created() {
    for (Renderer* picture : Host().GetAllBelow<Renderer>()) picture->order += by;
    for (ButtonHints* hints : Host().GetAllBelow<ButtonHints>()) hints->order += by;
}
