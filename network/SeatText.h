// What a room knows of a seat, as the text of the property "Slot_0" or "Slot_1":
//   character;state;nickname;user id[;combo punch|combo kick|blitz punch|blitz kick]
#pragma once

#include <array>
#include <optional>
#include <string>

class Properties;

struct SeatText {
    // The states of the character select's columns.
    enum State {
        Available,
        WaitingInputAction,
        SelectingCharacter,
        CheckingCharacterAvailable,
        CharacterSelected,
        CharacterConfirmed,
        NotAvailable,
        ShowingStats,
    };

    int character = -1;
    int state = Available;  // another machine may say any number
    std::string nickname{}, userId{};
    std::optional<std::array<int, 4>> upgrades{};

    static std::string Key(int seat);
    static std::optional<SeatText> Read(const std::string& text);  // none when it is malformed
    static std::optional<SeatText> Of(const Properties& properties, int seat);
    bool HasChosen() const { return state == CharacterSelected || state == CharacterConfirmed; }
    std::string Text() const;  // a ';' in a name becomes a ','
};
