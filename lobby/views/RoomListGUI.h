// The rooms that one may join, with the region and the mode that they are of. Only an empty list refreshes
// itself: lines must not move under a finger.
#pragma once

#include "gui/menu/SelectableScrollController.h"
#include "lobby/Data.h"
#include "lobby/views/LobbyView.h"

namespace OnlineScreen {

class RoomScrollLine : public Component {
public:
    // Content.
    Ref<TextMesh> m_nameTxt, m_roomCountTxt;
    Ref<SceneObject> m_privateIcon;

    void Initialize(const Data& aRoomData);
    void OnScrollClick();
    DESCRIBED

private:
    Data m_roomData;
};

class RoomListGUI : public LobbyView {
public:
    // Content.
    Ref<SelectableScrollController> m_scrollController;
    std::string lineTemplate;
    Ref<TextMesh> m_playerNumberValTxt, m_serverOnlineOption, m_gameModeOption, m_noFreeRooms;
    Ref<SceneObject> m_filter;
    Ref<GUIMenuItem> m_refreshBtn, m_searchBtn, m_createBtn, m_serverMenuItem, m_gameModeMenuItem;

    bool m_forceListRefresh = true;

    void ListenToKeys(bool listen);

    void OnCreateRoomBtn();
    void OnRoomListSearchBtn();
    void OnRoomListRefreshBtn();
    void OnScrollableAreaSelected();
    void OnOnlineServerSelectPrevBtn() { ChangeRegion(-1); }
    void OnOnlineServerSelectNextBtn() { ChangeRegion(1); }
    void OnOnlineServerDeselect();
    void OnGameModeSelectPrevBtn() { ChangeGameMode(-1); }
    void OnGameModeSelectNextBtn() { ChangeGameMode(1); }

    void UpdateState() override;
    void Created() override;
    DESCRIBED

private:
    void OnActivate() override;
    void OnDeactivate() override;

    void RefreshScrollListData();
    void ShowRooms(std::vector<Data> rooms);
    static std::string WhyEmpty();
    void AddLines();
    void RemoveRegion();
    void ChangeRegion(int step);
    void ApplyRegion();
    void ChangeGameMode(int step);
    void ShowChoices();

    std::array<GUIMenuItem*, 6> Items() const;
    void SetSelection(GUIMenuItem& item);
    bool WasSelected(GUIMenuItem& item);
    void SelectScrollController(bool p_select);

    std::vector<Data> rooms_;
    float lastRefreshTime = -2;
    std::optional<float> regionChangedAt_;
};

}  // namespace OnlineScreen
