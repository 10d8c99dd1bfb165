// The names and passwords of rooms, in the letters of the game's six languages.
#pragma once

#include <string>

namespace OnlineScreen {
constexpr int MOST_LETTERS = 15;

std::string InCapitals(const std::string& typed);           // and without blanks around it
std::string Numbered(const std::string& name, int number);  // "DEN 2", also from "DEN 5"
std::string FitToShow(const std::string& text);  // a stranger's: short, on one line, of whole letters
}  // namespace OnlineScreen
