// Buttons, panels and headings: a scene gives each its text and its size, and it fits its pictures to them.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "localization/LocalizedTextID.h"

// Also grows a little while it is selected or under the mouse: its object's scale is this one's.
class MenuButton : public Component {
public:
    LocalizedTextID text = NO_TEXT;
    float width = 0;  // none: as its template is
    Ref<TextMesh> label;
    float growth = 0.07f;

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    float scale_ = 1;
};

class MenuPanel : public Component {
public:
    LocalizedTextID text = NO_TEXT;
    Vector2 size;
    Ref<Sprite> back;
    Ref<TextMesh> title;

    void Created() override;
    DESCRIBED
};

// Its tubes begin where its text ends, in whatever language.
class MenuHeading : public Component {
public:
    LocalizedTextID text = NO_TEXT;
    Ref<TextMesh> label;
    Ref<SceneObject> leftTubes, rightTubes;

    void Created() override;
    void AfterFrame() override;
    DESCRIBED
};

// Hides its object where there is no touch screen.
class TouchOnly : public Component {
public:
    void Enabled() override;
    DESCRIBED
};

// Lifts all that is below it over the menu on which it opens.
class Raised : public Component {
public:
    int by = 100;  // orders

    void Created() override;
    DESCRIBED
};
