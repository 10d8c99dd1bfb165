#include "lobby/views/RoomInfoGUI.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"
#include "lobby/LobbyGUI.h"
#include "lobby/RoomNames.h"
#include "lobby/views/SettingContainers.h"
#include "platform/PlatformEnvironment.h"

namespace OnlineScreen {

DESCRIBE(RoomInfoGUI, LobbyView,
         FIELDS(m_joinBtn, m_backBtn, m_nameTxt, characterFaceArray, m_privateArray, m_stageArray,
                m_difficultArray, m_friendlyFireArray, m_dialogActiveArray),
         METHODS(OnRoomInfoJoinBtn, OnRoomInfoBackBtn, GoBack))

static void ShowRow(const RoomInfoGUI::Options& options, bool show) {
    (*std::ranges::find_if(options, [](const Ref<SceneObject>& option) { return bool(option); }))
        ->Parent()
        ->SetActive(show);
}

void RoomInfoGUI::OnActivate() {
    const Game_Mode mode = GameState::currentPlayMode;
    ShowRow(m_difficultArray, mode == Game_Mode::CAMPAIGN);
    ShowRow(m_dialogActiveArray, mode == Game_Mode::CAMPAIGN);
    ShowRow(m_friendlyFireArray, mode != Game_Mode::VERSUS);
    m_backBtn->Host().SetActive(LobbyGUI::m_mode != LobbyGUI::Mode::QuickMatch);
    SetSelectedBtn(PlatformEnvironment::SupportsTouchGUI() ? nullptr : m_joinBtn.Get());
    ShowRoom();
}

bool RoomInfoGUI::SetRoomData(const Data& aRoomData) {
    m_roomData = aRoomData;
    return Refresh();
}

bool RoomInfoGUI::Refresh() {
    constexpr float REFRESH_TIME = 3;
    const std::optional<RoomInfo> room = LobbyController::GetRoomInfoByName(m_roomData.m_name);
    if (!room) return false;
    m_roomData.SetRoomInfo(*room);
    m_nextRefreshTime = Clock::SceneTime() + REFRESH_TIME;
    return true;
}

static void SetSpriteFace(SpriteAnimator& face, Data::Seat seat) {
    face.Get<Sprite>()->color = seat.view == Data::PLAYER_SILHOUETTE ? Color{0, 0, 0, 1} : Color{};
    const std::string clip = std::to_string(seat.character) + "_Still";
    if (!face.IsPlaying(clip) && !face.Play(clip)) face.Play("0_Still");
}

void RoomInfoGUI::ShowRoom() {
    m_nameTxt->text = FitToShow(m_roomData.m_name);
    for (size_t seat = 0; seat < characterFaceArray.size(); ++seat)
        SetSpriteFace(*characterFaceArray[seat], m_roomData.m_playerIDArray[seat]);
    ShowOnly(m_privateArray, m_roomData.m_private);
    ShowOnly(m_stageArray, m_roomData.m_stage);
    ShowOnly(m_difficultArray, m_roomData.m_difficult);
    ShowOnly(m_friendlyFireArray, m_roomData.m_friendlyFire);
    ShowOnly(m_dialogActiveArray, m_roomData.m_dialog);
}

void RoomInfoGUI::UpdateState() {
    if (Clock::SceneTime() >= m_nextRefreshTime) {
        if (!Refresh()) return LobbyGUI::Instance->RoomClose();
        ShowRoom();
    }
    if (!GUIState::IsAllInputBlocked()) ReadInput();
}

void RoomInfoGUI::ReadInput() {
    for (const auto& button : {m_joinBtn, m_backBtn})
        if (Button::PointedAt() == button->Get<Button>()) SetSelectedBtn(button.Get());
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    PlatformInput device;
    if ((input.LeftPressed(device) || input.RightPressed(device)) && m_backBtn->Host().IsActive()) {
        MenuSound::Move();
        SetSelectedBtn(m_selBtn == m_joinBtn ? m_backBtn.Get() : m_joinBtn.Get());
    } else if (input.GUIActionPress(device)) {
        (m_selBtn ? m_selBtn : m_joinBtn)->SimulateClick();
    } else if (input.GUIBackPress(device)) {
        GoBack();
    }
}

void RoomInfoGUI::SetSelectedBtn(GUIButtonDispatcher* aNewBtn) {
    m_selBtn = aNewBtn;
    for (const auto& button : {m_joinBtn, m_backBtn}) button->ShowSelector(button == m_selBtn);
}

// A first tap only selects it.
bool RoomInfoGUI::WasSelected(GUIButtonDispatcher& button) {
    if (GUIState::IsAllInputBlocked()) return false;
    if (m_selBtn == &button) return true;
    MenuSound::Move();
    SetSelectedBtn(&button);
    return false;
}

void RoomInfoGUI::OnRoomInfoJoinBtn() {
    if (!WasSelected(*m_joinBtn)) return;
    MenuSound::Select();
    if (m_roomData.m_private == Data::ON)
        LobbyGUI::Instance->EnterInInsertPassword(m_roomData);
    else
        LobbyGUI::Instance->EnterInGame(m_roomData);
}

void RoomInfoGUI::OnRoomInfoBackBtn() {
    if (WasSelected(*m_backBtn)) GoBack();
}

void RoomInfoGUI::GoBack() {
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Select();
    LobbyGUI::Instance->RoomClose();
}

}  // namespace OnlineScreen
