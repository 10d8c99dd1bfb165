#include "gui/hud/SeatHints.h"

#include "gui/InGameGUI.h"
#include "gui/menu/GUIState.h"
#include "localization/TextNames.h"
#include "stage/session/GameState.h"

DESCRIBE(SeatHints, Component, FIELDS(chooser), METHODS())

void SeatHints::Frame() {
    using State = PlayerSlot::PlayableState;
    ButtonHints& row = *Get<ButtonHints>();
    const auto* screen = Host().GetAbove<InGameGUI>();  // none in versus
    row.hints.clear();
    if (!screen || screen->m_curViewState != StageGUI::ViewState::Main || GUIState::IsAllInputBlocked())
        return;
    const PlayerSlot& seat = screen->Seat(size_t(row.seat));
    const PlatformInput device = seat.m_playerInput ? seat.m_playerInput : screen->WhoCanJoin(seat);
    if (!device || seat.IsRemote()) return;
    row.Listen(device);
    if (seat.SlotState() == State::WaitForJoin)
        row.hints = {{INPUT_TYPE::START, IDS_HINT_JOIN}};
    else if (seat.SlotState() == State::SelectingCharacter) {
        row.hints = {{INPUT_TYPE::LEFT}, {INPUT_TYPE::RIGHT, IDS_HINT_CHANGE}};
        if (chooser && !chooser->IsTaken()) row.hints.push_back({INPUT_TYPE::GUIACTION, IDS_OK});
        row.hints.push_back({INPUT_TYPE::GUIBACK, IDS_BACK});
    } else if (seat.SlotState() == State::Watching)
        row.hints = {
            {INPUT_TYPE::START, GameState::isOnline ? IDS_PAUSE_POPUP_EXIT : IDS_PAUSE_POPUP_TITLE_MOBILE}};
}
