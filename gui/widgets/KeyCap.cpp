#include "gui/widgets/KeyCap.h"

DESCRIBE(KeyCap, Component, FIELDS(cap, label), METHODS())

void KeyCap::Show(const KeyLabel& key) {
    constexpr float MARGINS = 7;
    label->text = key.text;
    label->color = key.color;
    cap->SetFrame(key.isRound ? "pad_button" : "key");
    cap->size.x = std::max(cap->size.y, std::round(label->Size().x + MARGINS));
    cap->visible = !key.text.empty();
}
