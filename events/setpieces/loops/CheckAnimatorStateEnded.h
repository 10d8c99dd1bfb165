// A script that lasts until an animator has come to the end of one of its states.
#pragma once

#include "engine/animation/StateAnimator.h"
#include "events/cutscene/ComplexEvent.h"

class CheckAnimatorStateEnded : public ComplexEvent {
public:
    Ref<StateAnimator> m_animator;
    std::string m_state;

    Routine Run() override;
    DESCRIBED
};
