// A plainer way into a room than the lobby: a name to create one with, and three at a time to join. No menu
// leads here, and it speaks Portuguese.
#pragma once

#include "engine/widget/TextInput.h"

class NetworkCreateJoinRoom : public Component {
public:
    // Content.
    Ref<TextInput> roomInputField;
    std::vector<Ref<TextMesh>> listRoomJoinBtn;  // each button is the object above its text
    Ref<SceneObject> prevBtn, nextBtn, roomNotFound;
    Ref<SceneObject> popUp, popUpBtn;
    Ref<TextMesh> popUpDescTxt, popUpTitleTxt;

    void OnCreateBtn();
    void OnRoom1Btn() { Join(0); }
    void OnRoom2Btn() { Join(1); }
    void OnRoom3Btn() { Join(2); }
    void OnNextBtn() { currentPage += int(listRoomJoinBtn.size()); }
    void OnPrevBtn() { currentPage -= int(listRoomJoinBtn.size()); }
    void ClosePopup() { popUp->SetActive(false); }

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void ReadInput();
    void ListRooms();
    void Join(size_t button);
    void Enter(const std::string& name, bool create);
    void ShowProgress(const std::string& text);
    void ShowError(const std::string& text);
    void RoomCreatedSuccessfulEvent(int seat, int actor);

    std::string curruntRoomName;
    std::vector<std::string> rooms;
    int currentPage = 0;  // the first room on the screen
};
