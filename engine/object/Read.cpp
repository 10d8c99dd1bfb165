/*
 * Reads vectors, rectangles and colours from content nodes. Lists of numbers share one helper that
 * checks the length before it writes anything, while a colour is parsed from hexadecimal text. A
 * list of the wrong length or a malformed colour is reported on the node and leaves the target
 * untouched.
 */
#include "engine/object/Read.h"

#include <cstdlib>

static bool ReadNumbers(const Node& node, std::initializer_list<float*> numbers, size_t least) {
    size_t count = node.Count();
    if (count < least || count > numbers.size()) {
        node.Mistake("should be a list of " + std::to_string(numbers.size()) + " numbers");
        return false;
    }
    for (size_t i = 0; i < count; ++i) *numbers.begin()[i] = node[i].Number();
    return true;
}

void Reader<Vector2>::Read(Vector2& value, const Node& node) { ReadNumbers(node, {&value.x, &value.y}, 2); }
void Reader<Vector3>::Read(Vector3& value, const Node& node) {
    // Two numbers are enough: [3, 4] sets x and y, and z keeps what the target held.
    ReadNumbers(node, {&value.x, &value.y, &value.z}, 2);
}
void Reader<Rect>::Read(Rect& value, const Node& node) {
    ReadNumbers(node, {&value.left, &value.bottom, &value.right, &value.top}, 4);
}

void Reader<Color>::Read(Color& value, const Node& node) {
    std::string text = node.Text();
    char* end = nullptr;
    unsigned long bits = text.empty() ? 0 : std::strtoul(text.c_str() + 1, &end, 16);
    // Six digits get a full alpha: "#ff8000" becomes 0xff8000ff, so both forms are split alike
    // below.
    if (text.size() == 7) bits = bits << 8 | 0xff;
    // The test for empty text must come before *end, which is still null in that case.
    if (text.empty() || text[0] != '#' || *end || (text.size() != 7 && text.size() != 9))
        return node.Mistake("should be a colour like \"#ff8000\" or \"#ff800080\"");
    auto part = [&](int shift) { return float(bits >> shift & 0xff) / 255; };
    value = {part(24), part(16), part(8), part(0)};
}
