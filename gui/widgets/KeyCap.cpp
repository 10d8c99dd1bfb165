#include "gui/widgets/KeyCap.h"

DESCRIBE(KeyCap, Component, FIELDS(cap, label), METHODS())

void KeyCap::Show(const KeyLabel& key) {
    constexpr float MARGINS = 7;
    constexpr float ROUND_O = 1.45f;  // alone, the narrow letter is taken for a zero
    label->text = key.text;
    label->color = key.color;
    label->Host().SetLocalScale({key.text == "O" ? ROUND_O : 1, 1});
    cap->SetFrame(key.isRound ? "pad_button" : "key");
    cap->size.x = std::max(cap->size.y, std::round(label->Size().x + MARGINS));
    cap->visible = !key.text.empty();
}
