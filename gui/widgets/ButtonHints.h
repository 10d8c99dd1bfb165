// A row that tells which key does what: the real keys or buttons of the device that the screen listens to.
// Who plays with fingers sees none of it.
#pragma once

#include "core/input/InputType.h"
#include "engine/sprite/TextMesh.h"
#include "localization/Language.h"
#include "localization/LocalizedTextID.h"
#include "platform/PlatformTypes.h"

class ButtonHints : public Component {
public:
    struct Hint {
        INPUT_TYPE input = INPUT_TYPE::GUIACTION;
        LocalizedTextID text = NO_TEXT;  // none: the key shares the text of the next one
        std::string onClick = {};        // sent to the target when the mouse clicks it

        bool operator==(const Hint&) const = default;
    };

    // Content; code may change it at any time.
    std::vector<Hint> hints;
    int seat = -1;  // whose device; of nobody's seat, and by default, the device in use
    TextMesh::Align align = TextMesh::Align::Centre;
    float width = 400;  // a longer row is made smaller
    int order = 230;    // in the GUI's sorting layer
    Ref<SceneObject> target;
    Ref<SceneObject> strip;  // lies behind the row, while there is one

    bool visible = true;

    void Listen(const PlatformInput& device) { device_ = device; }  // in place of the seat's; null: no longer
    PlatformInput ListenedTo() const { return device_.lock(); }
    std::string Text() const;  // "ENTER SELECT ESC BACK"
    float Length() const { return row_ && row_->IsActive() ? length_ : 0; }

    void Enabled() override { shown_ = {}; }
    void AfterFrame() override;
    DESCRIBED

private:
    PlatformInput Device() const;
    bool IsPressed() const;
    void LayOut(const IPlatformInput& device);
    float AddHint(const Hint& hint, const IPlatformInput& device, float x);  // returns its width; 0: none

    struct Shown {
        const IPlatformInput* device = nullptr;
        Language language{};
        std::vector<Hint> hints;
    };
    Shown shown_;
    std::weak_ptr<IPlatformInput> device_;
    Ref<SceneObject> row_;
    float length_ = 0;
};
DESCRIBED_RECORD(ButtonHints::Hint)
