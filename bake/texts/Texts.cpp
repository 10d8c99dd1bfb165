// Writes one table for each language from content/texts/, where all six stand together:
//
//   # A note to the translators. {0} is a number.
//   IDS_HUD_WAVE
//   en  WAVE {0}
//   fr  VAGUE {0}
//   ...
#include <algorithm>
#include <array>
#include <cstring>
#include <fstream>
#include <set>
#include <stdexcept>
#include <unordered_map>

#include "bake/Jobs.h"
#include "bake/JsonFile.h"
#include "bake/lettering/Alphabet.h"
#include "localization/Language.h"
#include "localization/TextNames.h"

namespace fs = std::filesystem;

static const char* ALPHABET = "content/lettering/alphabet.txt";
// Like the alphabet, this path is both read here and named as an input of the jobs, so the two
// can't drift apart.
static const char* ACHIEVEMENTS = "content/data/achievements.json";

using Translations = std::array<std::string, LANGUAGE_COUNT>;
using Texts = std::unordered_map<std::string, Translations>;

// Collects the character after each brace, so "{1} of {0}" and "{0}: {1}" count as equal: a
// translation may reorder or repeat its placeholders. A brace at the very end makes at() throw.
static std::set<char> PlaceholdersOf(const std::string& text) {
    std::set<char> digits;
    for (size_t at = 0; (at = text.find('{', at)) != std::string::npos; ++at) digits.insert(text.at(at + 1));
    return digits;
}

// A name holds for the language lines below it until the next name. Since texts is shared by the
// files, a name that stands in two of them is also refused.
static void ReadFile(const fs::path& file, Texts& texts) {
    std::ifstream in(file);
    std::string line, name;
    for (int number = 1; std::getline(in, line); ++number) {
        auto fail = [&](const std::string& fault) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + fault);
        };
        if (line.empty() || line[0] == '#') continue;
        if (line.starts_with("IDS_")) {
            name = line;
            if (!texts.try_emplace(name).second) fail(name + " stands here twice");
            continue;
        }
        size_t language = 0;
        while (language < LANGUAGE_COUNT && line.substr(0, 2) != LANGUAGE_NAMES[language].tag) ++language;
        // The order of the tests matters: a line of a single letter fits no tag and stops at the
        // second one, before substr(2, 2) would throw without telling the file and line.
        if (name.empty() || language == LANGUAGE_COUNT || line.substr(2, 2) != "  ")
            fail("expected a name or a language and its text");
        Translations& translations = texts[name];
        // Empty means not yet given, which is why BakeTable treats an empty text as a missing one.
        if (!translations[language].empty()) fail(name + " has two texts in one language");
        translations[language] = line.substr(4);
        // Place 0 is English. A text with placeholders must therefore stand below the English one,
        // as it would otherwise be compared with nothing.
        if (PlaceholdersOf(translations[language]) != PlaceholdersOf(translations[0]))
            fail(name + " has other placeholders than in English");
    }
}

static Texts ReadTexts() {
    Texts texts;
    for (const auto& entry : fs::directory_iterator("content/texts"))
        if (entry.path().extension() == ".txt") ReadFile(entry.path(), texts);
    return texts;
}

// French sets a space before these marks, but a line must not begin with one.
static void TieMarks(std::string& text) {
    // "VAGUE !" keeps its mark on the same line. The size is checked first because strchr also
    // finds the ending zero, which would tie a space at the end of the text. The new space takes
    // two bytes in UTF-8, and the search goes on from the second.
    for (size_t at = 0; (at = text.find(' ', at)) != text.npos; ++at)
        if (at + 1 < text.size() && std::strchr("!?:;", text[at + 1])) text.replace(at, 1, "\u00a0");
}

static void CheckLetters(const Alphabet& alphabet, const std::string& text) {
    std::vector<std::string> known = alphabet.Letters();
    for (const std::string& letter : Alphabet::Split(text))
        if (std::find(known.begin(), known.end(), letter) == known.end())
            throw std::runtime_error("no lettering has the " + letter + " of: " + text);
}

// The game reads these itself, each by its language's place.
static void CheckAchievements(size_t language) {
    // An achievement has its texts in a list, so the language at place 5 needs at least six of
    // them.
    const nlohmann::json achievements = ReadJson(ACHIEVEMENTS);
    for (const auto& [name, texts] : achievements.items())
        if (texts.size() <= language)
            throw std::runtime_error(std::string(ACHIEVEMENTS) + ": " + name + " has no text in " +
                                     LANGUAGE_NAMES[language].tag);
}

static void BakeTable(size_t language, const fs::path& output) {
    const std::string tag = LANGUAGE_NAMES[language].tag;
    // Read anew for each table, since the loop below empties the map.
    Texts texts = ReadTexts();
    Alphabet alphabet(ALPHABET);
    std::array<std::string, TEXT_COUNT> table;
    for (const NamedText& text : NAMED_TEXTS) {
        // Taking each text out leaves behind those whose names the game doesn't know, and the
        // check after the loop reports one of them.
        auto found = texts.extract(std::string(text.name));
        if (!found || found.mapped()[language].empty())
            throw std::runtime_error(std::string(text.name) + " has no text in " + tag);
        table[text.id] = found.mapped()[language];
        if (tag == "fr") TieMarks(table[text.id]);
        // Must follow TieMarks, so that the no-break space is looked up too.
        CheckLetters(alphabet, table[text.id]);
    }
    if (!texts.empty()) throw std::runtime_error(texts.begin()->first + " is not the name of a text");
    CheckAchievements(language);
    // Opened after the checks, so a faulty text leaves an existing table untouched. Binary keeps
    // line ends as they are.
    std::ofstream out(output, std::ios::binary);
    // The number of texts in digits, then the texts in the order of their ids, each closed by a
    // zero byte.
    out << TEXT_COUNT << '\0';
    for (const std::string& text : table) out << text << '\0';
}

// Makes one job per language, with its output, what it depends on and the work. The language is
// captured by value because the loop's variable is gone when the job runs.
std::vector<Job> TextJobs() {
    std::vector<Job> jobs;
    for (size_t language = 0; language < LANGUAGE_COUNT; ++language)
        jobs.push_back(
            {std::string("LocalizedStrings/Strings_") + LANGUAGE_NAMES[language].table,
             {"content/texts", "localization/LocalizedTextIDs.inc", "bake/texts", ALPHABET, ACHIEVEMENTS},
             [language](const fs::path& output) { BakeTable(language, output); }});
    return jobs;
}
