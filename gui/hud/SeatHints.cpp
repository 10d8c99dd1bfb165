#include "gui/hud/SeatHints.h"

#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/KeyLabel.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(SeatHints, Component, FIELDS(chooser), METHODS())

void SeatHints::Frame() {
    using State = PlayerSlot::PlayableState;
    ButtonHints& row = *Get<ButtonHints>();
    const StageGUI& screen = *Host().GetAbove<StageGUI>();
    row.hints.clear();
    if (screen.m_curViewState != StageGUI::ViewState::Main || GUIState::IsAllInputBlocked()) return;
    const PlayerSlot& seat = screen.Seat(size_t(row.seat));
    const auto canJoin = [&](const IPlatformInput& device) {
        return device.PlayerID() < 0 && !screen.Session().IsReplaced(device);
    };
    const PlatformInput device = seat.m_playerInput ? seat.m_playerInput : FreeDevice(canJoin);
    if (!device || seat.IsRemote()) return;
    row.Listen(device);
    if (seat.SlotState() == State::WaitForJoin && !GameState::isOnline)
        row.hints = {{INPUT_TYPE::START, IDS_HINT_JOIN}};
    else if (seat.SlotState() == State::SelectingCharacter) {
        row.hints = {{INPUT_TYPE::LEFT}, {INPUT_TYPE::RIGHT, IDS_HINT_CHANGE}};
        if (chooser && !chooser->IsTaken()) row.hints.push_back({INPUT_TYPE::GUIACTION, IDS_OK});
    } else if (seat.SlotState() == State::Watching)
        row.hints = {
            {INPUT_TYPE::START, GameState::isOnline ? IDS_PAUSE_POPUP_EXIT : IDS_PAUSE_POPUP_TITLE_MOBILE}};
}
