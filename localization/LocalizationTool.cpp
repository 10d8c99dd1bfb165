#include "localization/LocalizationTool.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "engine/log/Log.h"
#include "localization/FillIn.h"

static TextTable ReadTable(Language language) {
    const std::string name = LANGUAGE_NAMES[size_t(language)].table;
    std::ifstream in("build/content/LocalizedStrings/Strings_" + name, std::ios::binary);
    return ReadTextTable(std::string(std::istreambuf_iterator<char>(in), {}));
}

void LocalizationTool::InitWithLanguage(Language aLang) {
    if (size_t(aLang) >= LANGUAGE_COUNT) {
        Log::Warning("Strings for language " + std::to_string(int(aLang)) + " not found! Loading English");
        aLang = Language::English;
    }
    s_currentLang = aLang;
    if (!Current().empty()) return;
    Current() = ReadTable(aLang);
    if (Current().empty())
        Log::Error("Localization asset for " + NameOf(aLang) +
                   " could not be found. Check your Resources folder.");
}

const std::string* LocalizationTool::FindText(uint32_t aID) {
#ifdef DEVELOPMENT
    // A scene that is started by itself has no launch scene to choose a language.
    if (Current().empty()) InitWithLanguage(Language::Portuguese);
#endif
    return aID < Current().size() && Current()[aID] ? &*Current()[aID] : nullptr;
}

std::string LocalizationTool::GetText(uint32_t aID, bool checkNewline) {
    const std::string* found = FindText(aID);
    std::string text = found ? *found : "";
    for (size_t at = 0; checkNewline && (at = text.find("\\n", at)) != text.npos;) text.replace(at, 2, "\n");
    return text;
}

std::string LocalizationTool::GetText(const std::string& aID) {
    if (aID.empty()) return "";
    if (auto id = FindTextID(aID)) return GetText(uint32_t(*id));
    Log::Error("There is no text " + aID);
    return "";
}

std::string LocalizationTool::GetName(const std::string& english, const std::string& portuguese) {
    std::string id = "IDS_NAME_" + english;
    std::ranges::replace(id, ' ', '_');
    if (const auto own = FindTextID(id)) return GetText(uint32_t(*own));
    return IsPortuguese() ? portuguese : english;
}

std::string LocalizationTool::Format(uint32_t aID, const std::vector<std::string>& values) {
    return FillIn(GetText(aID), values);
}

void LocalizationTool::DisposeUnusedCache() {
    for (TextTable& table : s_cached)
        if (&table != &Current()) table = {};
}
