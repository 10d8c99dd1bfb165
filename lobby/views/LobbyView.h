// One of the lobby's panes. It is its own object, shown while the view is open.
#pragma once

#include "engine/sprite/TextMesh.h"
#include "localization/LocalizedTextID.h"

namespace OnlineScreen {

class LobbyView : public Component {
public:
    // Content.
    Ref<TextMesh> m_title;
    std::array<LocalizedTextID, 3> titleOfMode{};

    void Open();
    void Close();
    virtual void UpdateState() = 0;  // each frame without a popup
    DESCRIBED

protected:
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() {}
    void ShowTitle();
};

}  // namespace OnlineScreen
