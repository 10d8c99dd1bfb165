#include "network/SeatText.h"

#include <algorithm>
#include <charconv>

#include "engine/service/Printable.h"
#include "engine/service/Properties.h"
#include "network/NetworkSessionManager.h"

static std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> fields(1);
    for (char letter : text) {
        if (letter == separator)
            fields.emplace_back();
        else
            fields.back() += letter;
    }
    return fields;
}

static bool ReadNumber(const std::string& text, int& number) {
    const char* end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && last == end;
}

static std::string AsField(std::string text) {
    std::ranges::replace(text, ';', ',');
    return text;
}

std::string SeatText::Key(int seat) { return NetworkSessionManager::KEY_PLAYER_SLOT + std::to_string(seat); }

std::optional<SeatText> SeatText::Read(const std::string& text) {
    const std::vector<std::string> fields = Split(text, ';');
    SeatText seat;
    if (fields.size() < 4 || !ReadNumber(fields[0], seat.character) || !ReadNumber(fields[1], seat.state))
        return {};
    seat.nickname = Printable(fields[2]);
    seat.userId = fields[3];
    const std::vector<std::string> levels = Split(fields.size() > 4 ? fields[4] : "", '|');
    if (levels.size() != 4) return seat;
    seat.upgrades.emplace();
    for (size_t i = 0; i < levels.size(); ++i)
        if (!ReadNumber(levels[i], (*seat.upgrades)[i])) return {};
    return seat;
}

std::optional<SeatText> SeatText::Of(const Properties& properties, int seat) {
    return Read(properties.Get<std::string>(Key(seat)).value_or(""));
}

std::string SeatText::Text() const {
    std::string text = std::to_string(character) + ";" + std::to_string(state) + ";" + AsField(nickname) +
                       ";" + AsField(userId);
    for (size_t i = 0; upgrades && i < upgrades->size(); ++i)
        text += (i == 0 ? ";" : "|") + std::to_string((*upgrades)[i]);
    return text;
}
