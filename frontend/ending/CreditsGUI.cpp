/*
 * Scrolls the body of the credits at a speed set by input, and leads on to the next scene once its
 * lowest thing has come high enough or the players skip. Started measures where the body begins
 * and how far it must go. From then on Frame reads input before it scrolls, and goes on scrolling
 * at the last speed while input is blocked. Both ways out meet in EndGame, and GoTo3DScene keeps
 * which of them it was.
 */
#include "frontend/ending/CreditsGUI.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

DESCRIBE(CreditsGUI, Component,
         FIELDS(m_controller, m_creditsBody, standardLayout, controlsMask, skipMobileBtn),
         METHODS(TouchedScreen, StoppedTouchScreen, OnSkipBtn, Skip, DisplayCommands))

static constexpr float SPEED_DEFAULT = 30, SPEED_UP = 150, SPEED_DOWN = -150;
static constexpr float MAX_DISTANCE = 30;  // the lowest thing ends so far above the middle of the screen

void CreditsGUI::Started() {
    Loop::StaysAwake.Set(true, *this);
    m_speed = SPEED_DEFAULT;
    m_initialY = m_creditsBody->LocalPosition().y;
    CreditsController::TriggeredFromMenu = !GameSession::Instance;
    // Holds unless Skip clears it, so whoever lets the text run to its end keeps it.
    CreditsController::GoTo3DScene = true;
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);
    controlsMask->SetActive(true);
    standardLayout->SetActive(false);
    // If the lowest thing lies 1000 below the body, this is 30 + 1000 = 1030, the height of the
    // body at which that thing stands at 30.
    m_maxDistance = MAX_DISTANCE - LowestHeight();
}

// Measured from the body, so what hangs below it gives a negative number. Sleeping renderers don't
// count.
float CreditsGUI::LowestHeight() const {
    float lowest = m_controller->LowestHeight();
    for (const Renderer* shown : m_creditsBody->GetAllBelow<Renderer>())
        if (shown->IsRunning()) lowest = std::min(lowest, shown->Position().y);
    return lowest - m_creditsBody->Position().y;
}

void CreditsGUI::Frame() {
    PlatformEnvironment::GetMasterInput()->UpdatePressingInputs();
    if (!GUIState::IsAllInputBlocked()) ReadInput();
    Scroll();
}

void CreditsGUI::ReadInput() {
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    PlatformInput device;
    // The order matters: the back press without a device is asked first and leaves, while the one
    // with a device, further down, only locks the text.
    if (input.GUIBackPress()) {
        Escape();
    } else if (input.GUIActionPress(device)) {
        DisplayCommands();
    } else if (input.StartPress(device)) {
        SkipOnceExplained();
    } else if (input.GUIBackPress(device)) {
        DisplayCommands();
        m_textLocked = !m_textLocked;
        Loop::StaysAwake.Set(!m_textLocked, *this);
    } else {
        ChooseSpeed(input);
    }
}

void CreditsGUI::ChooseSpeed(MasterInput& input) {
    PlatformInput device;
    // A lock takes away both rewinding and hurrying by buttons, but a touch still hurries. If both
    // are held, rewinding wins.
    const bool rewinds = !m_textLocked && input.UpDown(device);
    const bool hurries =
        m_isTouching || (!m_textLocked && (input.DownDown(device) || input.GUIActionHeld(device)));
    m_controller->MovingUp = !rewinds;
    m_speed = rewinds ? SPEED_DOWN : hurries ? SPEED_UP : m_textLocked ? 0 : SPEED_DEFAULT;
}

// Who has just beaten the game doesn't lose its last room by one press.
void CreditsGUI::Escape() {
    if (CreditsController::TriggeredFromMenu)
        Skip();
    else
        SkipOnceExplained();
}

void CreditsGUI::SkipOnceExplained() {
    if (controlsMask->IsActiveSelf())
        DisplayCommands();
    else
        Skip();
}

void CreditsGUI::DisplayCommands() {
    controlsMask->SetActive(false);
    standardLayout->SetActive(true);
}

void CreditsGUI::Scroll() {
    Vector3 place = m_creditsBody->LocalPosition();
    place.y += m_speed * Clock::Delta();
    // Rewinding stops here: a place at or below the start isn't taken over, so the body stays
    // where it was.
    if (place.y > m_initialY) m_creditsBody->SetLocalPosition(place);
    if (place.y >= m_maxDistance) EndGame();
}

void CreditsGUI::TouchedScreen() {
    m_isTouching = true;
    // Takes the selection off the skip button, so OnSkipBtn needs two presses again.
    GUIState::Select(nullptr);
}

// The first press only selects the button, and a second one skips.
void CreditsGUI::OnSkipBtn() {
    if (GUIState::CurSelectedItem == skipMobileBtn.Get())
        Skip();
    else
        GUIState::Select(skipMobileBtn.Get());
}

void CreditsGUI::Skip() {
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Select();
    CreditsController::GoTo3DScene = false;
    EndGame();
}

// The name is taken by value because the routine goes on after EndGame has returned.
static Routine FadeAndLoad(std::string scene) {
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    Rooms::SetPaused(true);
    TempLoadAsync::Load(scene);
}

void CreditsGUI::EndGame() {
    // Scroll calls this again in each frame after the end is reached, so without the flag a new
    // fade would start every time.
    if (m_hasEnded) return;
    m_hasEnded = true;
    StartRoutine(
        FadeAndLoad(CreditsController::TriggeredFromMenu ? SceneName::TitleScreen : SceneName::EndGameOver));
}
