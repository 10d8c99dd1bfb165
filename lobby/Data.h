// A room as the lobby knows it: one that is being made, one that is listed, or one that is searched for.
#pragma once

#include <array>
#include <variant>

#include "engine/service/Rooms.h"
#include "stage/session/GameState.h"

namespace OnlineScreen {

template<class T>
struct Setting {
    std::string _key;
    T val{};
};
using ISetting = std::variant<Setting<int>, Setting<std::string>>;
using Settings = std::vector<ISetting>;
const std::string& KeyOf(const ISetting& setting);

// In every number, 0 is "any".
struct Data {
    enum Stage { All, Stage1, Stage6 = 6, CharSelect = 9, LevelSelect, LevelTransition, NoStage };
    static constexpr int ON = 1, OFF = 2;
    static constexpr int PLAYER_EMPTY = -2, PLAYER_SILHOUETTE = -1, PLAYER_SELECTED = 0;
    struct Seat {
        int character = -1, view = PLAYER_EMPTY;
    };

    std::string m_name, m_password;  // no listed room has a password
    int m_private = 0, m_friendlyFire = 0, m_dialog = 0;
    int m_versus = 0;     // 1 versus, 2 campaign, 3 the lives mode
    int m_difficult = 0;  // one above the game's
    int m_stage = NoStage;
    std::array<Seat, GameState::kMaxPlayerSlots> m_playerIDArray;
    std::optional<RoomInfo> m_roomInfo;

    explicit Data(const Settings& aSettingList = {});
    explicit Data(const RoomInfo& room);
    static int VersusOf(Game_Mode mode);

    Settings SettingList() const;
    Properties SettingHashTable() const;  // to create a room with
    // Whatever a stranger has put there: what is of another type or out of range counts as absent.
    void SetRoomInfo(const RoomInfo& room);

    int PlayerCount() const;
    int IntStageCompare() const { return m_stage == NoStage ? All : m_stage; }
    bool Accepts(const Data& room) const;  // as a filter

private:
    void ReadSeats(const Properties& properties);
};

}  // namespace OnlineScreen
