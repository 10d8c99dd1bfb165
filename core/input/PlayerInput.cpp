/*
 * Picks the input that drives a fighter and keeps a short history of its presses. Frame makes the
 * choice, Is puts the lock and the mirroring in front of it, and UpdatePlayerInputs reads presses
 * through Is to feed the history, the run flag and the idle timer. Until the first Frame has
 * chosen an input, queries answer false.
 */
#include "core/input/PlayerInput.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "network/NetworkEventManager.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/session/GameState.h"

DESCRIBE(PlayerInput, Component, FIELDS(i_directionalCacheLenght, f_timeToClearAllCache), METHODS())

// Those that are remembered, in the order in which presses of one frame are.
static constexpr INPUT_TYPE REMEMBERED[] = {INPUT_TYPE::UP,    INPUT_TYPE::DOWN,   INPUT_TYPE::LEFT,
                                            INPUT_TYPE::RIGHT, INPUT_TYPE::PUNCH,  INPUT_TYPE::KICK,
                                            INPUT_TYPE::JUMP,  INPUT_TYPE::SPECIAL};
static constexpr float IDLE_PLAYER_TIME = 120;  // seconds

// Makes the input on first use and keeps it in the member passed in, so later callers get the same
// object.
static const std::shared_ptr<DummyPlayerInput>& Made(std::shared_ptr<DummyPlayerInput>& input) {
    if (!input) input = std::make_shared<DummyPlayerInput>();
    return input;
}

void PlayerInput::Created() {
    // A length of zero would keep the loop in Remember erasing from an empty list.
    if (i_directionalCacheLenght < 1) i_directionalCacheLenght = 10;
    list_inputCache.reserve(size_t(i_directionalCacheLenght));
    // Infinity stands for "not pressed yet", so such a button can't count as half of a pair.
    sincePress_.fill(std::numeric_limits<float>::infinity());
    controller_playerController = Get<NormalPlayerController>();
}

void PlayerInput::Frame() {
    // A script outranks the network, and the network outranks the fighter's own input.
    if (b_animInputs)
        userInput_input = Made(animInput_animInput);
    else if (b_onlineInputs)
        userInput_input = Made(onlineInputs_input);
    else
        userInput_input = userInput_originalUserInput;
}

// Mirroring flips the lowest bit: LEFT (2) becomes RIGHT (3) and the reverse, while PUNCH (4) and
// above stay as they are.
bool PlayerInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    if (!userInput_input || b_inputLocked) return false;
    // The four directions come first, each beside its opposite.
    if (b_invertControls && button <= INPUT_TYPE::RIGHT) button = INPUT_TYPE(int(button) ^ 1);
    bool answer = userInput_input->Is(button, edge);
    if (answer && button == INPUT_TYPE::PUNCH && edge == ButtonEdge::Pressed)
        Log::Info(Host().Name() + "PlayerInput::PunchPressed");
    return answer;
}

IPlatformInput* PlayerInput::Device() const { return dynamic_cast<IPlatformInput*>(userInput_input.get()); }

void PlayerInput::SetOriginalUserInput(std::shared_ptr<UserInput> aInput) {
    if (!aInput) Log::Error("PlayerInput::SetOriginalUserInput as null!");
    if (std::dynamic_pointer_cast<TouchJoystickInput>(aInput))
        Log::Info(Host().Name() + "::PlayerInput::SetOriginalUserInput = TouchJoystickInput");
    userInput_originalUserInput = std::move(aInput);
}

DummyPlayerInput& PlayerInput::GetOnlineInputs() { return *Made(onlineInputs_input); }
DummyPlayerInput& PlayerInput::GetAnimateUserInput() { return *Made(animInput_animInput); }

void PlayerInput::UpdatePlayerInputs() {
    // While the network alone drives the fighter, history, run flag and idle timer stand still
    // here.
    if (b_onlineInputs && !b_animInputs) return;
    // Times grow before presses are recorded, so a press of this frame stands at exactly 0, which
    // ArePressedTogether tests for.
    for (float& time : sincePress_) time += Clock::Delta();
    for (INPUT_TYPE button : REMEMBERED)
        if (Is(button, ButtonEdge::Pressed)) Remember(button);
    b_makeRunAction = IsRunAsked();

    // Remember refills this countdown, so it runs out only after a pause between presses. The run
    // flag above has already been taken from the list.
    f_currentTimeToClearAllCache -= Clock::Delta();
    if (f_currentTimeToClearAllCache <= 0) ClearAllInputCash();
    f_timeElapsedLastInputCommand = GameState::IsInEvent ? 0 : f_timeElapsedLastInputCommand + Clock::Delta();
    ReportIdlePlayer();
}

void PlayerInput::Remember(INPUT_TYPE button) {
    while (list_inputCache.size() >= size_t(i_directionalCacheLenght))
        list_inputCache.erase(list_inputCache.begin());
    list_inputCache.push_back(button);
    sincePress_[size_t(button)] = 0;
    f_timeElapsedLastInputCommand = 0;
    f_currentTimeToClearAllCache = f_timeToClearAllCache;
}

// LEFT, LEFT asks for a run; LEFT, UP, LEFT doesn't. The answer stays true until another press or
// a clearing changes the list.
bool PlayerInput::IsRunAsked() const {
    size_t count = list_inputCache.size();
    if (count < 2) return false;
    INPUT_TYPE last = list_inputCache[count - 1];
    return (last == INPUT_TYPE::LEFT || last == INPUT_TYPE::RIGHT) && list_inputCache[count - 2] == last;
}

void PlayerInput::ReportIdlePlayer() {
    bool isPlayer = controller_playerController && !controller_playerController->b_isEnemy;
    if (!isPlayer || !GameState::isOnline || f_timeElapsedLastInputCommand <= IDLE_PLAYER_TIME) return;
    // Starting again from zero spaces the reports, so the next one needs another full wait.
    f_timeElapsedLastInputCommand = 0;
    IPlatformInput* device = Device();
    if (device && NetworkEventManager::instance) NetworkEventManager::instance->OnInputTimeout(*device);
}

void PlayerInput::ClearInputOnlineFrameStates() {
    if (onlineInputs_input) onlineInputs_input->ForgetEdges();
}

// However long a frame is.
float PlayerInput::TimeForTwoFingers() { return 0.055f + Clock::Delta(); }

// The smaller time belongs to the later press. At 60 frames a second the limit is about 0.072 s:
// presses four frames apart (0.067) count, five (0.083) don't.
bool PlayerInput::ArePressedTogether(INPUT_TYPE one, INPUT_TYPE other) const {
    const auto [later, earlier] = std::minmax(sincePress_[size_t(one)], sincePress_[size_t(other)]);
    return later == 0 && earlier <= TimeForTwoFingers();
}

bool PlayerInput::CheckValidSequence(const std::vector<INPUT_TYPE>& inputs) const {
    // The size test comes first, as it keeps the iterator from going back past the beginning of
    // the list.
    return !inputs.empty() && inputs.size() <= list_inputCache.size() &&
           std::equal(inputs.begin(), inputs.end(), list_inputCache.end() - long(inputs.size()));
}

// With a length of 10, a list of 12 keeps its newest 9. The countdown to clearing isn't restarted.
void PlayerInput::SetInputList(std::vector<INPUT_TYPE> inputs) {
    // One place stays free for the next press.
    while (inputs.size() >= size_t(i_directionalCacheLenght)) inputs.erase(inputs.begin());
    list_inputCache = std::move(inputs);
}
