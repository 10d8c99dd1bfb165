// A line that a player types into. A tap on the button beside it gives it the focus, a tap elsewhere takes it
// away; one field has it at a time.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/sprite/TextMesh.h"

class TextInput : public Component {
public:
    int mostLetters = 0;     // 0: as many as one likes
    bool masks = false;      // a star for each letter
    Ref<TextMesh> label;     // shows the text ...
    Ref<TextMesh> prompt;    // ... or, while there is none and nobody types, what to type
    Ref<SceneObject> caret;  // blinks behind the last letter

    Ref<SceneObject> target;   // none: its own object
    std::string onTextChange;  // method
    Event<TextInput&> CHANGED;

    const std::string& Text() const { return text_; }
    void SetText(const std::string& text);  // tells nobody; the first letter typed replaces it
    void Type(const std::string& text);     // as if the player had
    void Spell(const std::string& text);    // likewise; its last letter, still being chosen, is never masked
    void SetFocus(bool focus);
    bool HasFocus() const;
    void TakeTyped();  // who has typed without the focus gets it, and no letter is lost

    void Started() override;
    void Frame() override;
    void Disabled() override { SetFocus(false); }
    DESCRIBED

private:
    std::string ShownText() const;
    void Show();
    void Put(const std::string& text, bool isProposed);
    void TakeOver(const std::string& text);

    std::string text_, before_;  // the latter as the focus came
    bool isSpelled_ = false, isProposed_ = false;
};
