/*
 * Joins the widgets on the screen to the one touch device. Make spawns the template, and Created
 * registers the first instance as current and sends button events to the device. In Frame the
 * stick's deflection goes to the device as directions; AfterFrame makes the fighter run, lights
 * the glow and samples the buttons. Show draws a layout handed over by the device, and moves
 * buttons aside according to the side the stick rests on.
 */
#include "platform/touch/TouchControls.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "platform/touch/DummyJoysitck.h"
#include "stage/session/GameSession.h"

DESCRIBE_RECORD(TouchControls::Key, type, button, picture)
DESCRIBE(TouchControls, Component,
         FIELDS(keys, pause, items, go_punch, go_kick, go_jump, go_superP1, go_superP2, superGlow,
                btnAnalogicImage, btnAnalogicArrowsImage, btnAnalogicHandleImage, _onScreenStick,
                f_walkLimit),
         METHODS())

static const char* const TEMPLATE = "Mobile/TouchJoystick";
static Ref<TouchControls> current;

TouchControls* TouchControls::Current() { return current.Get(); }

void TouchControls::Make() {
    static bool complained = false;
    if (Content::HasTemplate(TEMPLATE)) return World::Spawn(TEMPLATE).SetName("[TouchJoystickInput]");
    // TouchJoystickInput::instance() calls Make again whenever there are no controls, so the flag
    // keeps a missing template from filling the log.
    if (!complained)
        Log::Error(std::string("There are no touch controls: the template ") + TEMPLATE + " is missing");
    complained = true;
}

void TouchControls::Created() {
    // A second instance removes itself before isTheOne_ is set, so its end isn't logged as an
    // error.
    if (current) return World::Destroy(Host());
    current = this;
    isTheOne_ = true;
    World::KeepAcrossScenes(Host());
    Host().SetLayer(Host().Layer(), /*alsoBelow=*/true);  // seen by its own camera alone
    for (Key& key : keys) Listen(key);
    pause->CLICK.Add(*this, [](Button&) { TouchJoystickInput::OnBtnPause(); });
    // UpdateJoystick finds these controls through Current(), so current must be set by now.
    TouchJoystickInput::Device()->UpdateJoystick();
    Hide(true);
}

void TouchControls::Listen(Key& key) {
    // The handlers hold a reference to the element of keys, so the vector mustn't grow or be
    // replaced once Created has run.
    auto set = [&key](bool pressed) {
        TouchJoystickInput::Device()->Set(key.type, pressed);
        // With the picture "kick", a press shows "kick_down" and a release shows "kick" again.
        key.button->Host().GetBelow<Sprite>()->SetFrame(key.picture + (pressed ? "_down" : ""));
    };
    key.button->DOWN.Add(*this, [set](Button&) { set(true); });
    key.button->UP.Add(*this, [set](Button&) { set(false); });
}

void TouchControls::Destroyed() {
    if (isTheOne_ && !World::IsEnding()) Log::Error("TouchJoystickInput is been destroyed!");
}

// ---- What is seen

static bool IsOnRight(const TouchStick& stick) { return stick.rest.x >= SCREEN_WIDTH / PIXELS_PER_UNIT / 2; }

// A thumb may land all over the side of the screen on which the stick rests.
static Rect LandingArea(const TouchStick& stick) {
    constexpr float SIDE = 190, WIDTH = SCREEN_WIDTH / PIXELS_PER_UNIT,
                    HEIGHT = SCREEN_HEIGHT / PIXELS_PER_UNIT;
    // A stick on the left at 100 with a reach of 40 gets the area from 0 to 190; at 180 the area
    // grows to 220, so the whole reach stays inside.
    if (!IsOnRight(stick)) return {0, 0, std::max(SIDE, stick.rest.x + stick.reach), HEIGHT};
    return {std::min(WIDTH - SIDE, stick.rest.x - stick.reach), 0, WIDTH, HEIGHT};
}

void TouchControls::PutOnSide(SceneObject& button, bool right, const SceneObject& middle) {
    // The distance from the middle is kept and only the side is chosen, so repeated calls don't
    // shift the button. With the middle at 0, a button at -30 goes to 30 and stays there.
    const float away = std::abs(button.Position().x - middle.Position().x);
    Vector3 place = button.Position();
    place.x = middle.Position().x + (right ? away : -away);
    button.SetPosition(place);
}

// What the player can't move would lie below the thumb that leans the stick.
void TouchControls::MakeRoomForStick() {
    // START goes to the stick's side; the special and super buttons, the glow and the pause go to
    // the other one.
    const bool isStickRight = IsOnRight(*_onScreenStick);
    for (const Key& key : keys)
        if (key.type == INPUT_TYPE::SPECIAL || key.type == INPUT_TYPE::SUPER)
            PutOnSide(key.button->Host(), !isStickRight, Host());
        else if (key.type == INPUT_TYPE::START)
            PutOnSide(key.button->Host(), isStickRight, Host());
    for (SceneObject* each : {superGlow.Get(), &pause->Host()}) PutOnSide(*each, !isStickRight, Host());
}

void TouchControls::Show(const TouchLayout& layout) {
    // The opacity is a percentage: 50 gives an alpha of 0.5.
    const Color color{1, 1, 1, float(layout.i_opacity) / 100};
    for (auto [object, place] : {std::pair{go_punch, layout.v2_punchPosi},
                                 {go_kick, layout.v2_kickPosi},
                                 {go_jump, layout.v2_jumpPosi}}) {
        object->SetLocalPosition({place, 0});
        object->GetBelow<Sprite>()->color = color;
    }
    for (const Ref<Sprite>& image : {btnAnalogicImage, btnAnalogicArrowsImage, btnAnalogicHandleImage})
        image->color = color;
    // Style 1 shows the image and the arrows, 2 the arrows alone, 3 the image alone and 4 neither.
    // Other numbers leave both as they were.
    if (layout.i_style >= 1 && layout.i_style <= 4) {
        btnAnalogicImage->visible = layout.i_style % 2 == 1;
        btnAnalogicArrowsImage->visible = layout.i_style <= 2;
    }
    // The new rest comes first, since LandingArea and MakeRoomForStick both read it to tell the
    // side.
    _onScreenStick->rest = DummyJoysitck::ToUnits(DummyJoysitck::OnPicture(layout.v2_stickPosi));
    _onScreenStick->mode = layout.joystickType;
    _onScreenStick->area = LandingArea(*_onScreenStick);
    MakeRoomForStick();
}

void TouchControls::Hide(bool hide) {
    constexpr float OUT_OF_SIGHT = -1000;
    Vector3 place = items->LocalPosition();
    // The items are moved away and not switched off; the stick has its own way to hide.
    place.y = hide ? OUT_OF_SIGHT : 0;
    items->SetLocalPosition(place);
    _onScreenStick->Hide(hide);
}

void TouchControls::HideSuperButton(int index) {
    if (index != 0 && index != 1) return;
    // Hiding index 0 also brings back the button of index 1, and the other way round, so one of
    // the two is active after a valid call.
    go_superP1->SetActive(index == 1);
    go_superP2->SetActive(index == 0);
}

// ---- The frame

static NormalPlayerController* Fighter() {
    // Gives null without a session, or when no seat that uses the touch device has a controller
    // yet. AfterFrame relies on that to skip the run and darken the glow.
    if (const GameSession* session = GameSession::Instance.Get())
        for (const auto& seat : session->m_players)
            if (seat && seat->m_playerInput == TouchJoystickInput::Device() && seat->m_playerController)
                return seat->m_playerController.Get();
    return nullptr;
}

void TouchControls::Frame() {
    TouchJoystickInput::Device()->GenerateInputEvents(_onScreenStick->Deflection());
}

void TouchControls::AfterFrame() {
    NormalPlayerController* fighter = Fighter();
    // ForceRun is called only for a fighter who isn't running yet and has no combo in action, so
    // leaning the stick doesn't break into an attack.
    if (fighter && _onScreenStick->Magnitude() >= f_walkLimit && !fighter->movement.b_inRun &&
        !fighter->attacks.GetComboInAction())
        fighter->movement.ForceRun(true);
    superGlow->SetActive(fighter && fighter->specials.HasEnoughForOne());
    // This must happen once a frame. A second sampling would make the earlier state equal to the
    // present one, and the Pressed and Release edges would be lost.
    TouchJoystickInput::Device()->UpdateKeyStates();
}
