#include "lobby/views/LobbyView.h"

#include "engine/object/Read.h"
#include "localization/LocalizationTool.h"
#include "stage/session/GameState.h"

namespace OnlineScreen {

DESCRIBE(LobbyView, Component, FIELDS(m_title, titleOfMode), METHODS())

void LobbyView::Open() {
    Host().SetActive(true);
    ShowTitle();
    OnActivate();
}

void LobbyView::Close() {
    OnDeactivate();
    Host().SetActive(false);
}

void LobbyView::ShowTitle() {
    m_title->text = LocalizationTool::GetText(titleOfMode[size_t(GameState::currentPlayMode)]);
}

}  // namespace OnlineScreen
