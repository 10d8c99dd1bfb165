// The lobby's one popup: what it waits for, or what went wrong. No wait lasts for ever.
#pragma once

#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "localization/LocalizedTextID.h"
#include "network/NetworkSessionManager.h"

NAMED_VALUES(NetworkSessionManager::ErrorType, None, Generic, RoomFull, RoomNameEmpty, RoomNameAlreadyUsed,
             RoomNameInvalid, PasswordIncorrect, MaxUser, Internet, EnteringRoom, ServerMaintenance,
             JoinFailedInvalidRoom)

namespace OnlineScreen {

class PopupGUI : public Component {
public:
    enum class State { None, Connecting, CreatingRoom, JoiningRoom, FindingRoom, Error };
    using ErrorType = NetworkSessionManager::ErrorType;

    // One line of the content, found by state and error type together. The default state lets an
    // error's line name only its error; a wait's line keeps ErrorType::None, which Show passes for
    // it.
    struct PopUpMessage {
        State state = State::Error;
        ErrorType errorType = ErrorType::None;
        LocalizedTextID TitleID = NO_TEXT;  // none: the one of errors
        LocalizedTextID DescriptionID = NO_TEXT;
    };

    // Content.
    Ref<SceneObject> m_pane;
    Ref<TextMesh> m_genericPopUpTitle, m_genericPopUpDescription;
    Ref<SceneObject> m_genericPopUpDotAnimation;  // while it waits
    Ref<SceneObject> m_genericPopUpButton;        // with an error
    Ref<SceneObject> waysOut;                     // of a search, which may be long
    Ref<GUIButtonDispatcher> m_errorBtn;
    std::vector<PopUpMessage> m_popUpMessageList;

    State CurrentState() const { return m_state; }
    // Returns to None with any Show that names no error, so closing the popup also forgets the
    // last one.
    ErrorType CurrentError() const { return m_errorType; }
    void Show(State state, ErrorType errorType = ErrorType::None);
    // Only stores the text, cut to length: call it before Show, since nothing is redrawn here.
    void SetServerMessage(const std::string& text);
    // Call it only while the popup is up: in State::None the limit on waits would still run out,
    // and GiveUp would leave the room.
    void UpdateState();
    void OnErrorConfirmBtn();
    void OnBackBtn();
    DESCRIBED

private:
    void Refresh();
    std::string Describe(const PopUpMessage& line) const;
    void TryQuickMatch();
    void GiveUp();

    State m_state = State::None;
    ErrorType m_errorType = ErrorType::None;
    std::string m_serverMaintenanceText;
    // Both in scene time; the first restarts with each Show, the second with each try at a search.
    float shownSince_ = 0, lastFindingRoomTime = 0;
};
NAMED_VALUES(PopupGUI::State, None, Connecting, CreatingRoom, JoiningRoom, FindingRoom, Error)
DESCRIBED_RECORD(PopupGUI::PopUpMessage)

}  // namespace OnlineScreen
