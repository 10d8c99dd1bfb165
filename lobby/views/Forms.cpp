#include "lobby/views/Forms.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/object/Read.h"
#include "lobby/LobbyGUI.h"
#include "platform/PlatformEnvironment.h"

namespace OnlineScreen {

DESCRIBE(CreateRoomGUI, SettingsForm, FIELDS(), METHODS())
DESCRIBE(SearchGUI, SettingsForm, FIELDS(), METHODS())
DESCRIBE(InsertPasswordGUI, SettingsForm, FIELDS(), METHODS())

// ---- A new room

void CreateRoomGUI::FillIn() {
    const SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    const SaveData::Preferences& preferences = save.GetPreferences();
    Take({Setting<int>{"dialog", preferences.CutsceneDialogsEnabled() ? Data::ON : Data::OFF},
          Setting<int>{"friendlyFire", preferences.FriendlyFireEnabled() ? Data::ON : Data::OFF},
          Setting<int>{"difficult", int(Game_Difficulty::NORMAL) + 1}});
    const bool isNewToElite = save.GetStageProgressForDifficulty(Game_Difficulty::ELITE) < Level::Level1;
    for (SettingSwitchContainer* row : Host().GetAllBelow<SettingSwitchContainer>())
        if (isNewToElite && row->m_key == "difficult") row->RemoveSettingIdx(int(Game_Difficulty::ELITE) + 1);
    Take(LobbyController::s_lastSettings);
    Take({Setting<std::string>{"name", LobbyGUI::Instance->m_controller->OfferedName()}});
}

void CreateRoomGUI::Confirm(Settings settings) {
    SetSelection(0);  // whatever stands in the way of a new room is its name
    settings.push_back(Setting<int>{"versus", Data::VersusOf(GameState::currentPlayMode)});
    const Data room(settings);
    if (room.m_name.empty()) return LobbyGUI::Instance->OpenErrorPopup(PopupGUI::ErrorType::RoomNameEmpty);
    LobbyGUI::Instance->OpenPopup(PopupGUI::State::CreatingRoom);
    LobbyGUI::Instance->m_controller->CreateRoom(room);
}

void CreateRoomGUI::Leave() { LobbyGUI::Instance->SwitchState(LobbyGUI::ViewState::RoomListView); }

// ---- A search

void SearchGUI::FillIn() {
    if (const std::optional<Data>& filter = LobbyGUI::Instance->filterData) Take(filter->SettingList());
}

void SearchGUI::Confirm(Settings settings) {
    const bool asksForSomething = std::ranges::any_of(settings, [](const ISetting& setting) {
        return std::visit([](const auto& each) { return each.val != decltype(each.val){}; }, setting);
    });
    LobbyGUI::Instance->EnterInListWithNewSearchFilter(asksForSomething ? std::optional(Data(settings))
                                                                        : std::nullopt);
}

void SearchGUI::Leave() { LobbyGUI::Instance->SwitchState(LobbyGUI::ViewState::RoomListView); }

// ---- A password

void InsertPasswordGUI::Confirm(Settings settings) {
    Take(settings);  // should it be wrong, the first letter of the next one replaces it
    SetSelection(0);
    m_roomData.m_password = Data(settings).m_password;
    LobbyGUI::Instance->EnterInGame(m_roomData);
}

void InsertPasswordGUI::Leave() { LobbyGUI::Instance->SwitchState(LobbyGUI::ViewState::RoomInfoView); }

void InsertPasswordGUI::ChangeIdx(int) {
    MenuSound::Move();
    SetSelection(IsOnButton() ? 0 : 1);
}

}  // namespace OnlineScreen
