/*
 * Turns a room's data between three shapes: the list of settings that forms edit, the fields of
 * Data, and the property table of the room service. The fields keep 0 free, so modes, stages and
 * difficulties are numbered differently from the game's own; SettingHashTable converts them for a
 * new room and SetRoomInfo converts them back for a listed one. Accepts then holds a search
 * against such a room.
 */
#include "lobby/Data.h"

#include <algorithm>

#include "lobby/RoomNames.h"
#include "network/NetworkSessionManager.h"
#include "network/SeatText.h"

namespace OnlineScreen {

using Session = NetworkSessionManager;

static constexpr const char* KEY_PRIVATE = "Private";
static constexpr Game_Mode MODE_OF_VERSUS[] = {Game_Mode::VERSUS, Game_Mode::CAMPAIGN,
                                               Game_Mode::MODETROVALIS};
// SettingList writes and the constructor reads through this one table, so an entry added here
// serves both.
static constexpr std::pair<const char*, int Data::*> NUMBERS[] = {{"private", &Data::m_private},
                                                                  {"versus", &Data::m_versus},
                                                                  {"stage", &Data::m_stage},
                                                                  {"difficult", &Data::m_difficult},
                                                                  {"friendlyFire", &Data::m_friendlyFire},
                                                                  {"dialog", &Data::m_dialog}};

// The reference points into the setting and lasts no longer than it does.
const std::string& KeyOf(const ISetting& setting) {
    return std::visit([](const auto& each) -> const std::string& { return each._key; }, setting);
}

int Data::VersusOf(Game_Mode mode) {
    // VERSUS gives 1 and CAMPAIGN 2; a mode that isn't in the list gives 4, which SettingHashTable
    // leaves out.
    return int(std::ranges::find(MODE_OF_VERSUS, mode) - MODE_OF_VERSUS) + 1;
}

// ---- As the forms have it

Data::Data(const Settings& aSettingList) {
    bool asksForPassword = false;
    for (const ISetting& setting : aSettingList) {
        if (const auto* text = std::get_if<Setting<std::string>>(&setting)) {
            if (text->_key == "name") m_name = text->val;
            if (text->_key == "password") m_password = text->val;
            asksForPassword |= text->_key == "password";
            continue;
        }
        // Text settings have been dealt with by now, so std::get finds its int; an unknown key
        // changes nothing.
        for (auto [key, field] : NUMBERS)
            if (KeyOf(setting) == key) this->*field = std::get<Setting<int>>(setting).val;
    }
    // A form with a password field overrides its own "private" number; one without it keeps the
    // number.
    if (asksForPassword) m_private = m_password.empty() ? OFF : ON;
}

Settings Data::SettingList() const {
    Settings list{Setting<std::string>{"name", m_name}};
    for (auto [key, field] : NUMBERS) list.push_back(Setting<int>{key, this->*field});
    list.push_back(Setting<std::string>{"password", m_password});
    return list;
}

// ---- As the service has it

Data::Data(const RoomInfo& room) : m_name(room.name) { SetRoomInfo(room); }

Properties Data::SettingHashTable() const {
    Properties table;
    if (m_versus >= 1 && m_versus <= 3) table[Session::KEY_MODE] = MODE_OF_VERSUS[m_versus - 1];
    // Stages count from 0 in the table and the screens around them are negative: 1 becomes 0,
    // while CharSelect, 9, becomes 9 - 12 = -3.
    if (m_stage > All && m_stage < NoStage)
        table[Session::KEY_LEVEL] = m_stage - (m_stage < CharSelect ? 1 : NoStage);
    if (m_difficult >= 1) table[Session::KEY_DIFFICULT] = m_difficult - 1;
    if (m_friendlyFire >= 1) table[Session::KEY_FRIENDLY_FIRE] = m_friendlyFire == ON;
    if (m_dialog >= 1) table[Session::KEY_DIALOG] = m_dialog == ON;
    // The table tells that there is a password, not which one.
    if (!m_password.empty()) table[KEY_PRIVATE] = true;
    return table;
}

template<class Enum>
static std::optional<int> Within(const Properties& table, const char* key, Enum lowest, Enum highest) {
    const std::optional<int> value = table.Get<int>(key);
    // Comparing an absent value gives false, so it comes out absent, just like one out of range.
    return value >= int(lowest) && value <= int(highest) ? value : std::nullopt;
}

// Where a property is absent, mode, difficulty, dialog and friendly fire stay as they were, while
// stage, privacy and seats are set anew with each call.
void Data::SetRoomInfo(const RoomInfo& room) {
    m_roomInfo = room;
    const Properties& table = room.properties;
    if (auto mode = Within(table, Session::KEY_MODE, Game_Mode::CAMPAIGN, Game_Mode::MODETROVALIS))
        m_versus = VersusOf(Game_Mode(*mode));
    const auto level = Within(table, Session::KEY_LEVEL, Level::CharSelect, Level::LevelEX2);
    // Undoes the shift of SettingHashTable: -3 + 12 gives 9, and 0 + 1 gives 1.
    m_stage = level ? *level + (*level < 0 ? NoStage : 1) : NoStage;
    if (auto difficulty =
            Within(table, Session::KEY_DIFFICULT, Game_Difficulty::OKKO, Game_Difficulty::ELITE))
        m_difficult = *difficulty + 1;
    if (auto isOn = table.Get<bool>(Session::KEY_DIALOG)) m_dialog = *isOn ? ON : OFF;
    if (auto isOn = table.Get<bool>(Session::KEY_FRIENDLY_FIRE)) m_friendlyFire = *isOn ? ON : OFF;
    m_private = table.Get<bool>(KEY_PRIVATE) == true ? ON : OFF;
    ReadSeats(table);
}

void Data::ReadSeats(const Properties& properties) {
    for (int number = 0; Seat & seat : m_playerIDArray) {
        const SeatText text = SeatText::Of(properties, number).value_or(SeatText{});
        seat = text.HasChosen()                             ? Seat{text.character, PLAYER_SELECTED}
               : text.state == SeatText::SelectingCharacter ? Seat{text.character, PLAYER_SILHOUETTE}
                                                            : Seat{0, PLAYER_EMPTY};
        ++number;
    }
}

int Data::PlayerCount() const {
    // Somebody who is still choosing a character counts too.
    return int(std::ranges::count_if(m_playerIDArray, [](Seat seat) { return seat.view != PLAYER_EMPTY; }));
}

// A setting that the room's mode doesn't have is no reason to hide it.
bool Data::Accepts(const Data& room) const {
    const auto fits = [](int wanted, int found) { return wanted == 0 || wanted == found; };
    const bool isCampaign = room.m_versus == VersusOf(Game_Mode::CAMPAIGN);
    const bool isVersus = room.m_versus == VersusOf(Game_Mode::VERSUS);
    // An empty name is contained in any other, so it filters nothing. IntStageCompare does the
    // same for the stage by turning NoStage into 0.
    return InCapitals(room.m_name).find(InCapitals(m_name)) != std::string::npos &&
           fits(m_private, room.m_private) && fits(m_versus, room.m_versus) &&
           fits(IntStageCompare(), room.m_stage) && (isVersus || fits(m_friendlyFire, room.m_friendlyFire)) &&
           (!isCampaign || (fits(m_difficult, room.m_difficult) && fits(m_dialog, room.m_dialog)));
}

}  // namespace OnlineScreen
