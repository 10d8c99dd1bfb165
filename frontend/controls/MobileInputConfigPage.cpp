#include "frontend/controls/MobileInputConfigPage.h"

#include "audio/AudioPlayerMenus.h"
#include "core/Utils.h"
#include "engine/render/Camera.h"
#include "frontend/controls/Extensions.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"
#include "platform/touch/TouchControls.h"

DESCRIBE(MobileDragElement, Component, FIELDS(go_elementArea, go_topLimit), METHODS())
DESCRIBE(MobileInputConfigPage, ConfigPage,
         FIELDS(configPane, btnPunch, btnKick, btnJump, btnAnalogic, btnAnalogicCircle, btnAnalogicArrows,
                opacityItemTxt, styleItemTxt, typeItemTxt, btnDone, mde_stick, mde_punch, mde_kick, mde_jump,
                go_special, go_super, go_limitPoint, dummyJoystickRectTransform),
         METHODS(OnOpacityDec, OnOpacityInc, OnStyleDec, OnStyleInc, OnTypeDec, OnTypeInc, OnResetBtn,
                 OnDoneBtn))

static constexpr int OPACITY_STEP = 10, OPAQUE = 100, STYLES = 4;

void MobileDragElement::Align(const SceneObject& limit) {
    constexpr float GAP = 0.1f;
    SetPosition(Position() + Vector3{0, limit.Position().y - go_topLimit->Position().y - GAP});
}

// ---- Opening and closing

void MobileInputConfigPage::InitConfig() {
    Log::Info("[MobileInputConfigPage] InitConfig");
    m_isConfiguring = true;
    configPane->SetActive(true);
    btnDone->ShowSelector(false);
    CopyLiveControls();
}

void MobileInputConfigPage::CopyLiveControls() {
    if (const auto controls = TouchJoystickInput::instance()) {
        mde_punch->Host().SetLocalPosition(controls->v2_punchPosi);
        mde_kick->Host().SetLocalPosition(controls->v2_kickPosi);
        mde_jump->Host().SetLocalPosition(controls->v2_jumpPosi);
        dummyJoystickRectTransform->SetAnchoredPosition(controls->v2_stickPosi);
        m_opacity = std::clamp(controls->i_opacity, OPACITY_STEP, OPAQUE);  // these two come from the file
        m_style = std::clamp(controls->i_style, 1, STYLES);
        m_type = controls->joystickType;
    }
    UpdateOpacity();
    UpdateStyle();
    UpdateJoystickType();
}

void MobileInputConfigPage::OnResetBtn() {
    const auto controls = TouchJoystickInput::instance();
    if (!controls) return;
    controls->RestoreSetup();
    CopyLiveControls();
}

void MobileInputConfigPage::Store(TouchJoystickInput& controls) const {
    controls.Layout() = {.v2_punchPosi = mde_punch->Host().LocalPosition(),
                         .v2_kickPosi = mde_kick->Host().LocalPosition(),
                         .v2_jumpPosi = mde_jump->Host().LocalPosition(),
                         .v2_stickPosi = dummyJoystickRectTransform->AnchoredPosition(),
                         .i_opacity = m_opacity,
                         .i_style = m_style,
                         .joystickType = m_type};
    PlatformEnvironment::GetAppOwnerSaveData()->SetToJoystickProfile(controls);
    controls.UpdateJoystick();
}

void MobileInputConfigPage::OnDoneBtn() {
    if (const auto controls = TouchJoystickInput::instance()) Store(*controls);
    MenuSound::Select();
    if (!btnDone->selectorElement->IsActiveSelf()) return btnDone->ShowSelector(true);
    m_isConfiguring = false;
    configPane->SetActive(false);
}

// ---- Dragging

// It stays on the picture, also when the finger goes on beside it.
void MobileDragElement::Follow(const SceneObject& limit) {
    const Button& button = *Get<Button>();
    EnableArea(button.IsPressed());
    if (!button.IsPressed()) return grip_.reset();
    if (!grip_) grip_ = button.TouchPoint();
    const Vector2 place = Host().Place() * (button.TouchPoint() - *grip_);
    const Rect picture = Camera::For(Host())->ScreenRect();
    SetPosition(
        {std::clamp(place.x, picture.left, picture.right), std::clamp(place.y, picture.bottom, picture.top)});
    if (!InValidArea(limit)) Align(limit);
}

// The stick follows its finger by itself.
void MobileInputConfigPage::UpdateState() {
    mde_stick->EnableArea(mde_stick->Get<Button>()->IsPressed());
    for (const auto& element : {mde_punch, mde_kick, mde_jump}) element->Follow(*go_limitPoint);
    const bool isStickRight = mde_stick->Position().x >= Host().Position().x;
    for (const auto& button : {go_special, go_super})
        TouchControls::PutOnSide(*button, !isStickRight, Host());
}

// ---- The look

void MobileInputConfigPage::ChangeOpacity(int steps) {
    m_opacity = std::clamp(m_opacity + steps * OPACITY_STEP, OPACITY_STEP, OPAQUE);
    UpdateOpacity();
}

void MobileInputConfigPage::ChangeStyle(int step) {
    m_style = MathUtil::Repeat(m_style + step, 1, STYLES);
    UpdateStyle();
}

void MobileInputConfigPage::OnTypeDec() {
    MenuSound::Move();
    m_type = Extensions::Prev(m_type);
    UpdateJoystickType();
}

void MobileInputConfigPage::OnTypeInc() {
    MenuSound::Move();
    m_type = Extensions::Next(m_type);
    UpdateJoystickType();
}

void MobileInputConfigPage::UpdateOpacity() {
    for (const Ref<Sprite>& part :
         {btnPunch, btnKick, btnJump, btnAnalogic, btnAnalogicCircle, btnAnalogicArrows})
        part->color = {1, 1, 1, float(m_opacity) / OPAQUE};
    opacityItemTxt->text = std::to_string(m_opacity) + "%";
}

void MobileInputConfigPage::UpdateStyle() {
    btnAnalogicArrows->visible = m_style <= 2;
    btnAnalogicCircle->visible = m_style % 2 == 1;
    styleItemTxt->text = std::to_string(m_style);
}

void MobileInputConfigPage::UpdateJoystickType() {
    typeItemTxt->text = LocalizationTool::GetText(
        m_type == JoystickType::Fixed ? IDS_TOUCH_JOYSTICK_TYPE_FIXED : IDS_TOUCH_JOYSTICK_TYPE_DYNAMIC);
}
