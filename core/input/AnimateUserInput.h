// Scripts put it in place of a player's device while they walk the fighter about, and give the device back.
#pragma once

#include <array>
#include <memory>

#include "core/input/UserInput.h"
#include "engine/object/Component.h"

class AnimateUserInput : public UserInput {
public:
    // The starter runs the step that turns presses into held buttons. It must not be the fighter, whose
    // routines stop when it is hit. Without a starter, buttons stay "pressed".
    static std::shared_ptr<AnimateUserInput> Create(std::shared_ptr<UserInput> aOriginalInput,
                                                    Component* aUpdateStarter);

    void GeneratePress(INPUT_TYPE aBtn);
    void GenerateRelease(INPUT_TYPE aBtn);
    std::shared_ptr<UserInput> GetOriginalInput(bool aShouldStopUpdateRoutine);

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    void ResetAll() override {}

private:
    void Hold(INPUT_TYPE button, bool held);
    static Routine CopyEachFrame(std::shared_ptr<AnimateUserInput> input);

    std::shared_ptr<UserInput> m_originalInput;
    std::array<bool, 9> m_pressingState{}, m_prevPressingState{};
};
