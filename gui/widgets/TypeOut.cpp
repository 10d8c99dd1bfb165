#include "gui/widgets/TypeOut.h"

Routine TypeOut(TextMesh& label, std::string text, float secondsPerLetter) {
    label.text = text;
    for (size_t shown = 1; shown <= CountLetters(text) + 1; ++shown) {
        label.shownLetters = shown;
        co_await WaitSeconds{secondsPerLetter};
    }
}
