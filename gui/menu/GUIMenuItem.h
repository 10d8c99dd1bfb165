// An entry of a menu that keys and pads walk through: while selected, it hands the selection to its
// neighbours, clicks its button and sends messages.
#pragma once

#include "gui/menu/GUIButtonDispatcher.h"
#include "platform/PlatformEnvironment.h"

class GUIMenuItem : public Component {
public:
    Ref<SceneObject> selectorElement;  // shown while it is selected
    Ref<GUIButtonDispatcher> actionButton;
    Ref<GUIMenuItem> upMenuItem, downMenuItem, leftMenuItem, rightMenuItem;
    std::string messageOnUp, messageOnDown, messageOnLeft, messageOnRight, messageOnBack;
    Ref<SceneObject> messageReceiver;
    bool ProcessInput = false;
    bool PlayMoveSFX = true, PlayActionSFX = true;

    bool Selected() const { return m_selected; }
    void Select() { SetSelected(true); }
    void Deselect() { SetSelected(false); }

    virtual void OnUpPressed() {
        DoInputPressed(upMenuItem, messageOnUp, /*p_isAction=*/false, /*p_playSFX=*/true);
    }
    virtual void OnDownPressed() {
        DoInputPressed(downMenuItem, messageOnDown, /*p_isAction=*/false, /*p_playSFX=*/true);
    }
    virtual void OnLeftPressed() {
        DoInputPressed(leftMenuItem, messageOnLeft, /*p_isAction=*/false, /*p_playSFX=*/true);
    }
    virtual void OnRightPressed() {
        DoInputPressed(rightMenuItem, messageOnRight, /*p_isAction=*/false, /*p_playSFX=*/true);
    }
    virtual void OnActionPressed() { DoInputPressed(nullptr, "", /*p_isAction=*/true, /*p_playSFX=*/true); }
    virtual void OnBackPressed() {
        DoInputPressed(nullptr, messageOnBack, /*p_isAction=*/false, /*p_playSFX=*/false);
    }

    void Frame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

protected:
    virtual void DoInputPressed(Ref<GUIMenuItem> p_menuItem, const std::string& p_message, bool p_isAction,
                                bool p_playSFX);
    // At the end of the frame, so that the next item doesn't see the same press.
    virtual Routine DoChangeToSelected(Ref<GUIMenuItem> p_newSelection);

    PlatformInput m_input;  // who pressed

private:
    void SetSelected(bool selected);
    bool m_selected = false;
    long selectedInFrame_ = -1;  // the press that selected it is not its own
};
