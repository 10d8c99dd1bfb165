// What a touch screen shows to play with: a stick on the left, buttons on the right. It has a camera of its
// own and stays when scenes change: nobody needs to carry it along.
#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/Button.h"
#include "engine/widget/TouchStick.h"
#include "platform/touch/TouchJoystickInput.h"

class TouchControls : public Component {
public:
    static constexpr int ORDER = -50;  // after the stick, before the fighters

    // Content.
    struct Key {
        INPUT_TYPE type = INPUT_TYPE::PUNCH;
        Ref<Button> button;
        std::string picture;  // "_down" follows while it is pressed
    };
    std::vector<Key> keys;
    Ref<Button> pause;
    Ref<SceneObject> items;  // all that hides
    Ref<SceneObject> go_punch, go_kick, go_jump, go_superP1, go_superP2;
    Ref<SceneObject> superGlow;  // while the gauge has enough for it
    Ref<Sprite> btnAnalogicImage, btnAnalogicArrowsImage, btnAnalogicHandleImage;
    Ref<TouchStick> _onScreenStick;
    float f_walkLimit = 1;  // from this lean of the stick on, fighters run

    static TouchControls* Current();  // null for none
    static void Make();

    void Show(const TouchLayout& layout);
    void Hide(bool hide);
    void HideSuperButton(int index);
    const TouchStick& Stick() const { return *_onScreenStick; }
    static void PutOnSide(SceneObject& button, bool right, const SceneObject& middle);

    void Created() override;
    void Frame() override;
    void AfterFrame() override;
    void Destroyed() override;
    DESCRIBED

private:
    void Listen(Key& key);
    void MakeRoomForStick();

    bool isTheOne_ = false;
};
DESCRIBED_RECORD(TouchControls::Key)
