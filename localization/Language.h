// The languages that the game speaks. Saves hold their numbers: add a new one at the end, with its names
// below, its line for each text in content/texts/, and its place in content/data/achievements.json.
#pragma once

#include <iterator>

#include "engine/object/Describe.h"

#define LANGUAGES English, French, Italian, German, Spanish, Portuguese
enum class Language : int32_t { LANGUAGES, COUNT };
NAMED_VALUES(Language, LANGUAGES)
#undef LANGUAGES
constexpr size_t LANGUAGE_COUNT = size_t(Language::COUNT);

struct LanguageNames {
    const char* tag;    // of its lines in content/texts/
    const char* table;  // of the file that the baker writes from them
    const char* own;    // on the screen
};
constexpr LanguageNames LANGUAGE_NAMES[] = {{"en", "ENU", "ENGLISH"},  {"fr", "FRA", "FRANÇAIS"},
                                            {"it", "ITA", "ITALIANO"}, {"de", "DEU", "DEUTSCH"},
                                            {"es", "SPA", "ESPAÑOL"},  {"pt", "PTB", "PORTUGUÊS"}};
static_assert(std::size(LANGUAGE_NAMES) == LANGUAGE_COUNT, "A language has no names.");
