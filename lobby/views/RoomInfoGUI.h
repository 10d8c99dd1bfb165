// One room before it is joined: who waits there, and how it is played. It follows the room while it is open.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "lobby/Data.h"
#include "lobby/views/LobbyView.h"

namespace OnlineScreen {

class RoomInfoGUI : public LobbyView {
public:
    using Options =
        std::vector<Ref<SceneObject>>;  // by the setting's value, all below the object of their row

    // Content.
    Ref<GUIButtonDispatcher> m_joinBtn, m_backBtn;
    Ref<TextMesh> m_nameTxt;
    std::array<Ref<SpriteAnimator>, 2> characterFaceArray;
    Options m_privateArray, m_stageArray, m_difficultArray, m_friendlyFireArray, m_dialogActiveArray;

    bool SetRoomData(const Data& aRoomData);  // false when the room is gone
    void OnRoomInfoJoinBtn();
    void OnRoomInfoBackBtn();
    void GoBack();

    void UpdateState() override;
    DESCRIBED

private:
    void OnActivate() override;
    bool Refresh();
    void ShowRoom();
    void ReadInput();
    void SetSelectedBtn(GUIButtonDispatcher* aNewBtn);
    bool WasSelected(GUIButtonDispatcher& button);

    Data m_roomData;
    Ref<GUIButtonDispatcher> m_selBtn;
    float m_nextRefreshTime = 0;
};

}  // namespace OnlineScreen
