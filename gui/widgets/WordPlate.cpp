#include "gui/widgets/WordPlate.h"

#include "engine/object/Read.h"

DESCRIBE(WordPlate, Component, FIELDS(texts, rows, margin), METHODS())

std::optional<Rect> WordPlate::Words() const {
    constexpr float LETTERS = 1 / 1.75f, ROW_HALF = 3.33f;  // of a line's height; of a row of keys
    std::optional<Rect> all;
    auto add = [&](const Rect& words) {
        if (!all) all = words;
        all->Include({words.left, words.bottom});
        all->Include({words.right, words.top});
    };
    for (const Ref<TextMesh>& text : texts) {
        if (!text->IsRunning() || text->text.empty()) continue;
        const Rect line = text->Bounds();
        add({line.left, line.bottom, line.right, line.bottom + line.Height() * LETTERS});
    }
    for (const Ref<ButtonHints>& row : rows) {
        const Vector2 middle = row->Position();
        const float half = row->Length() / 2;
        if (half > 0) add({middle.x - half, middle.y - ROW_HALF, middle.x + half, middle.y + ROW_HALF});
    }
    return all;
}

void WordPlate::AfterFrame() {
    Sprite& plate = *Get<Sprite>();
    const std::optional<Rect> words = Words();
    plate.visible = words.has_value();
    if (!words) return;
    const Vector2 scale = Host().Scale();
    Host().SetPosition(words->Centre());
    plate.size = Vector2{words->Width() / scale.x, words->Height() / scale.y} + margin * 2;
}
