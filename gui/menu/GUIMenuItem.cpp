/*
 * While selected, an item reads the master input once a frame and turns presses into its virtual
 * handlers, which by default all end in DoInputPressed. That starts the move to a neighbour,
 * clicks the button or sends a message, then plays at most one sound. A move is a routine: it
 * deselects this item first and selects the neighbour at the end of the frame, so neither is
 * selected in between.
 */
#include "gui/menu/GUIMenuItem.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"

DESCRIBE(GUIMenuItem, Component,
         FIELDS(selectorElement, actionButton, upMenuItem, downMenuItem, leftMenuItem, rightMenuItem,
                messageOnUp, messageOnDown, messageOnLeft, messageOnRight, messageOnBack, messageReceiver,
                ProcessInput, PlayMoveSFX, PlayActionSFX),
         METHODS(Select, Deselect, OnLeftPressed, OnRightPressed))

void GUIMenuItem::CheckContent(Reading& reading) const {
    if (!selectorElement) reading.Mistake("a menu item needs a selectorElement");
}

void GUIMenuItem::SetSelected(bool selected) {
    // Only the change to selected is stamped, so selecting an item again doesn't cost it a frame
    // of input.
    if (selected && !m_selected) selectedInFrame_ = Clock::FrameCount();
    m_selected = selected;
    if (GUIButtonDispatcher* button = Get<GUIButtonDispatcher>()) button->ShowSelector(selected);
    selectorElement->SetActive(selected);
}

void GUIMenuItem::Frame() {
    auto master = PlatformEnvironment::GetMasterInput();
    if (!ProcessInput || GUIState::IsAllInputBlocked() || !m_selected || !master) return;
    // Selected in frame 100, it first reads keys in frame 101.
    if (selectedInFrame_ == Clock::FrameCount()) return;
    master->UpdatePressingInputs();
    m_input = nullptr;
    // Once the selection has gone to a neighbour, the other half of a diagonal press is not ours any more.
    if (master->UpPressed(m_input)) OnUpPressed();
    if (m_selected && master->DownPressed(m_input)) OnDownPressed();
    if (m_selected && master->LeftPressed(m_input)) OnLeftPressed();
    if (m_selected && master->RightPressed(m_input)) OnRightPressed();
    if (m_selected && master->GUIActionPress(m_input)) OnActionPressed();
    if (m_selected && master->GUIBackPress(m_input)) OnBackPressed();
}

void GUIMenuItem::DoInputPressed(Ref<GUIMenuItem> p_menuItem, const std::string& p_message, bool p_isAction,
                                 bool p_playSFX) {
    // An action never moves, even if a neighbour is passed. A direction with no neighbour and no
    // message to send does nothing and stays silent.
    bool moves = p_menuItem && !p_isAction, clicks = p_isAction && actionButton;
    bool tells = messageReceiver && !p_message.empty();
    if (moves) StartRoutine(DoChangeToSelected(p_menuItem));
    if (clicks) actionButton->SimulateClick();
    if (tells) messageReceiver->Send(p_message);
    if (!p_playSFX || !(moves || clicks || tells)) return;
    if (p_isAction && PlayActionSFX) MenuSound::Select();
    if (!p_isAction && PlayMoveSFX) MenuSound::Move();
}

Routine GUIMenuItem::DoChangeToSelected(Ref<GUIMenuItem> p_newSelection) {
    Deselect();
    co_await EndOfFrame{};
    // The neighbour may have been destroyed while the routine waited; then no item gets the
    // selection.
    if (p_newSelection) p_newSelection->Select();
}
