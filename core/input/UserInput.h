// What drives a fighter: a device, an enemy's mind, a script, another machine.
#pragma once

#include "core/input/InputType.h"

enum class ButtonEdge { Pressed, Down, Release };  // went down in this frame, is held, went up in this frame

#define EACH_FIGHTER_BUTTON(M) \
    M(Right, RIGHT)            \
    M(Left, LEFT)              \
    M(Up, UP)                  \
    M(Down, DOWN) M(Punch, PUNCH) M(Kick, KICK) M(Jump, JUMP) M(Special, SPECIAL) M(SuperSpecial, SUPER)

// RightPressed(), RightDown(), RightRelease() and so on, all answered by one function.
class ButtonQueries {
public:
    virtual ~ButtonQueries() = default;
    virtual bool Is(INPUT_TYPE button, ButtonEdge edge) const = 0;
    // Scripts report a button as held only from the second frame on.
    bool Holds(INPUT_TYPE button) const {
        return Is(button, ButtonEdge::Down) || Is(button, ButtonEdge::Pressed);
    }

#define BUTTON_QUERIES(name, type)                                                   \
    bool name##Pressed() const { return Is(INPUT_TYPE::type, ButtonEdge::Pressed); } \
    bool name##Down() const { return Is(INPUT_TYPE::type, ButtonEdge::Down); }       \
    bool name##Release() const { return Is(INPUT_TYPE::type, ButtonEdge::Release); }
    EACH_FIGHTER_BUTTON(BUTTON_QUERIES)
#undef BUTTON_QUERIES
};

class UserInput : public ButtonQueries {
public:
    virtual void ResetAll() = 0;  // as if nothing were pressed
};
