// A fighter's input front. Chooses what drives the fighter in this frame, can lock or mirror it, and
// remembers the last presses, in which runs and special moves are recognised.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/input/DummyPlayerInput.h"
#include "engine/object/Component.h"
#include "engine/object/Holds.h"

class IPlatformInput;
class NormalPlayerController;

class PlayerInput : public Component, public ButtonQueries {
public:
    // Content.
    int i_directionalCacheLenght = 10;
    float f_timeToClearAllCache = 0.6f;  // without a press, all are forgotten

    std::shared_ptr<UserInput> userInput_input;              // of this frame; the queries ask it
    std::shared_ptr<UserInput> userInput_originalUserInput;  // the fighter's own
    bool b_invertControls = false;
    bool b_onlineInputs = false;
    bool b_animInputs = false;
    ::Holds b_inputLocked;
    bool b_makeRunAction = false;
    float f_timeElapsedLastInputCommand = 0;
    std::vector<INPUT_TYPE> list_inputCache;  // the oldest first

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    IPlatformInput* Device() const;  // null when something else drives the fighter

    void SetOriginalUserInput(std::shared_ptr<UserInput> aInput);
    void SetUserInput(std::shared_ptr<UserInput> aInput) { userInput_originalUserInput = std::move(aInput); }
    DummyPlayerInput& GetOnlineInputs();
    DummyPlayerInput& GetAnimateUserInput();
    void EnableOnlineInputs(bool enable) { b_onlineInputs = enable; }
    void EnableAnimationInput(bool enable) { b_animInputs = enable; }
    void InputLocked(bool locked) { b_inputLocked = locked; }  // the hold that scripts share
    void InputLocked(bool locked, const Object& holder) { b_inputLocked.Set(locked, holder); }

    void UpdatePlayerInputs();
    void ClearInputOnlineFrameStates();

    void ClearAllInputCash() { list_inputCache.clear(); }
    // Has one of the two just gone down, and the other no longer ago than fingers need that press both?
    bool ArePressedTogether(INPUT_TYPE one, INPUT_TYPE other) const;
    static float TimeForTwoFingers();
    bool CheckValidSequence(
        const std::vector<INPUT_TYPE>& inputs) const;  // do the last presses end with these?
    void SetInputList(std::vector<INPUT_TYPE> inputs);

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    void Remember(INPUT_TYPE button);
    bool IsRunAsked() const;
    void ReportIdlePlayer();

    std::shared_ptr<DummyPlayerInput> onlineInputs_input, animInput_animInput;
    float f_currentTimeToClearAllCache = 0;
    std::array<float, size_t(INPUT_TYPE::SPECIAL) + 1> sincePress_;
    Ref<NormalPlayerController> controller_playerController;
};
