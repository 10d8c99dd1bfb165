/*
 * Writes a seat's hints anew in each frame, from the seat's state and the device that it uses or
 * could join with. A waiting seat fills the first line, a choosing one the second and third, a
 * watching one the second and perhaps the text about the shop. Everything is cleared first, so
 * each early return leaves the seat blank.
 */
#include "gui/hud/SeatHints.h"

#include "gui/InGameGUI.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/NetworkSessionManager.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"

DESCRIBE(SeatHints, Component, FIELDS(seat, chooser, lines, backInShop), METHODS())

// There, who has lost all lives is asked whether to continue, if the other one gets that far.
static bool IsShopNext() {
    if (GameState::currentPlayMode != Game_Mode::CAMPAIGN || !GameSession::Instance->NumPlayersInGame())
        return false;
    // Online the room's properties name the next level; as long as they name none, the answer is
    // no.
    if (GameState::isOnline) {
        const auto next = Rooms::RoomProperties().Get<Level>(NetworkSessionManager::KEY_NEXT_LEVEL);
        return next && *next != Level::None && !IsBonusStage(*next);
    }
    const SaveData::ContinueData* run = RunInPlay();
    // The flags must agree: either an ordinary stage with no bonus stage entered, or a bonus stage
    // that has been entered.
    return run && run->InStage() != Level::Level6 &&
           IsBonusStage(run->InStage()) == IsBonusStage(GameState::EnteredBonusStage);
}

void SeatHints::Frame() {
    using State = PlayerSlot::PlayableState;
    backInShop->text.clear();
    for (const Ref<ButtonHints>& line : lines) line->hints.clear();
    const auto* screen = Host().GetAbove<InGameGUI>();  // none in versus
    if (!screen || screen->m_curViewState != StageGUI::ViewState::Main || GUIState::IsAllInputBlocked())
        return;
    const PlayerSlot& player = screen->Seat(size_t(seat));
    // An empty seat borrows the device that could join, so that the hints show the keys of whoever
    // would press them.
    const PlatformInput device = player.m_playerInput ? player.m_playerInput : screen->WhoCanJoin(player);
    if (!device || player.IsRemote()) return;
    const bool isChoosing = player.SlotState() == State::SelectingCharacter;
    for (const Ref<ButtonHints>& line : lines) {
        line->Listen(device);
        line->visible = isChoosing || screen->IsBlinkOn();
    }
    if (player.SlotState() == State::WaitForJoin) {
        lines[0]->hints = {{INPUT_TYPE::START, IDS_HINT_JOIN}};
    } else if (isChoosing) {
        lines[1]->hints = {{INPUT_TYPE::LEFT}, {INPUT_TYPE::RIGHT, IDS_HINT_CHANGE}};
        // Confirm refuses a taken fighter, so OK is not offered for him; the way back stays.
        if (!chooser->IsTaken()) lines[2]->hints = {{INPUT_TYPE::GUIACTION, IDS_OK}};
        lines[2]->hints.push_back({INPUT_TYPE::GUIBACK, IDS_BACK});
    } else if (player.SlotState() == State::Watching) {
        lines[1]->hints = {
            {INPUT_TYPE::START, GameState::isOnline ? IDS_PAUSE_POPUP_EXIT : IDS_PAUSE_POPUP_TITLE_MOBILE}};
        if (!screen->IsBlinkOn() || !IsShopNext()) return;
        const bool isBelowKeys = !KeyLabel::Of(*device, INPUT_TYPE::START).text.empty();  // fingers need none
        backInShop->Host().SetLocalPosition({0, isBelowKeys ? -31.f : -17.f});
        backInShop->text = LocalizationTool::GetText(IDS_HUD_BACK_IN_SHOP);
    }
}
