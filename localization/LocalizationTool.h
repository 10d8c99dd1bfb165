// Every text on the screen, in the chosen language.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "localization/Language.h"
#include "localization/LocalizedTextID.h"
#include "localization/TextTable.h"

class LocalizationTool {
public:
    static void InitWithLanguage(Language aLang);
    static Language CurrentLanguage() { return s_currentLang; }
    static bool IsPortuguese() { return s_currentLang == Language::Portuguese; }
    static int Count() { return int(Current().size()); }

    // Ids are values of LocalizedTextID. Where there is no text, Find gives null and Get an empty one.
    static const std::string* FindText(uint32_t aID);
    static std::string GetText(uint32_t aID, bool checkNewline = false);
    static std::string GetText(const std::string& aID);
    // A name that content gives in English and Portuguese; a few have a text of their own.
    static std::string GetName(const std::string& english, const std::string& portuguese);
    // With the values in place of {0}, {1} ...
    static std::string Format(uint32_t aID, const std::vector<std::string>& values);

    static void DisposeUnusedCache();

private:
    static TextTable& Current() { return s_cached[size_t(s_currentLang)]; }

    static inline std::array<TextTable, LANGUAGE_COUNT> s_cached;  // empty until the language is read
    static inline Language s_currentLang = Language::English;
};
