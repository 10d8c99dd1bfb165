#include "lobby/RoomNames.h"

#include "engine/input/TextEntry.h"
#include "engine/service/Printable.h"
#include "engine/sprite/TextMesh.h"

static std::string CapitalOf(std::string_view letter) {
    constexpr char TO_CAPITAL = 'a' - 'A';
    if (letter >= "a" && letter <= "z") return {char(letter[0] - TO_CAPITAL)};
    if (letter.size() == 2 && letter >= "à" && letter <= "þ" && letter != "÷")
        return {letter[0], char(letter[1] - TO_CAPITAL)};
    return letter == "œ" ? "Œ" : letter == "ÿ" ? "Ÿ" : std::string(letter);
}

std::string OnlineScreen::InCapitals(const std::string& typed) {
    std::string capitals;
    for (size_t at = 0; at < typed.size();) capitals += CapitalOf(NextLetter(typed, at));
    capitals.erase(0, capitals.find_first_not_of(" \t"));
    return capitals.erase(capitals.find_last_not_of(" \t") + 1);
}

std::string OnlineScreen::Numbered(const std::string& name, int number) {
    const std::string ending = " " + std::to_string(number);
    const size_t stem = name.find_last_not_of("0123456789");
    const bool isNumbered = stem != std::string::npos && name[stem] == ' ';
    const int lettersLeft = MOST_LETTERS - int(ending.size());
    return InCapitals(TextEntry::FirstLetters(isNumbered ? name.substr(0, stem) : name, lettersLeft)) +
           ending;
}

std::string OnlineScreen::FitToShow(const std::string& text) {
    return TextEntry::FirstLetters(Printable(text), MOST_LETTERS);
}
