// The scene "OnlineLobby": one of five views at a time, a popup over it, and the ways out.
#pragma once

#include "lobby/LobbyController.h"
#include "lobby/PopupGUI.h"
#include "stage/session/SceneNames.h"

namespace OnlineScreen {

class InsertPasswordGUI;
class LobbyView;
class RoomInfoGUI;
class RoomListGUI;

class LobbyGUI : public Component {
public:
    enum class Mode { None, CreateRoom, JoinRoom, QuickMatch };
    enum class ViewState { None, CreateRoomView, RoomListView, RoomInfoView, InsertPasswordView, SearchView };

    static inline Ref<LobbyGUI> Instance;
    static inline Mode m_mode = Mode::None;  // how it opens; none: with the list

    // Content.
    Ref<LobbyController> m_controller;
    Ref<LobbyView> m_createRoomManager, m_searchManager;
    Ref<RoomListGUI> m_roomListManager;
    Ref<RoomInfoGUI> m_roomInfoManager;
    Ref<InsertPasswordGUI> m_insertPasswordManager;
    Ref<PopupGUI> m_popupManager;

    std::optional<Data> filterData;

    ViewState CurrentView() const { return m_curViewState; }
    void SwitchState(ViewState aState);
    void EnterInRoomInfo(const Data& aRoomData);
    void EnterInInsertPassword(const Data& aRoomData);
    void EnterInGame(const Data& aRoomData);
    void EnterInListWithNewSearchFilter(const std::optional<Data>& aFilterData);
    void RoomClose();  // back from a room's view

    bool IsOnPopup() const { return m_popupManager->CurrentState() != PopupGUI::State::None; }
    void OpenPopup(PopupGUI::State aState) { m_popupManager->Show(aState); }
    void OpenErrorPopup(PopupGUI::ErrorType aErrorType);
    void ClosePopup() { m_popupManager->Show(PopupGUI::State::None); }

    bool IsLeaving() const { return isLeaving_; }
    void OnBackBtn();
    void LoadPreviousScene() { ChangeToScene(SceneName::TitleScreen); }
    void ChangeToScene(const std::string& aScene);

    void Created() override { Instance = this; }
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    LobbyView* ViewOf(ViewState state) const;
    bool SearchingMatch() const { return m_mode == Mode::QuickMatch && m_curViewState == ViewState::None; }
    void FollowConnection();
    Routine FadeAndLoad(std::string scene);

    ViewState m_curViewState = ViewState::None;
    float m_timer = 0;      // for which a new view takes no input
    float timeToClose = 0;  // since the popup has said "connecting" in vain
    bool isLeaving_ = false;
};
NAMED_VALUES(LobbyGUI::ViewState, None, CreateRoomView, RoomListView, RoomInfoView, InsertPasswordView,
             SearchView)

}  // namespace OnlineScreen
