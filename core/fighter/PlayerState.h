// What a fighter is doing, and the other small enumerations that all of its parts share.
#pragma once

#include "engine/object/Describe.h"

// Gives the fighter code its shared vocabulary of states, actions, icons, life levels and ways of
// being held, plus a small helper that tests one value against several.
enum class PLAYER_STATE {
    IDLE,
    WALK,
    RUN,
    JUMP,
    GRAB,
    CAPTURED,
    GET_ITEM,
    GET_ITEM_RETURN,
    STUN,
    RECOVERY,
    RECEIVE_DAMAGE,
    DEAD_TIME,
    SPECIAL_START,
    SPECIAL_ACTION,
    SPECIAL_END,
    BLOCK,
    FAKE_SPECIAL_START,
    FAKE_SPECIAL_ACTION,
    FAKE_SPECIAL_END,
};
// Repeats the enumerators under the same names and in the same order, so a new state has to be
// entered in both lists.
NAMED_VALUES(PLAYER_STATE, IDLE, WALK, RUN, JUMP, GRAB, CAPTURED, GET_ITEM, GET_ITEM_RETURN, STUN, RECOVERY,
             RECEIVE_DAMAGE, DEAD_TIME, SPECIAL_START, SPECIAL_ACTION, SPECIAL_END, BLOCK, FAKE_SPECIAL_START,
             FAKE_SPECIAL_ACTION, FAKE_SPECIAL_END)

enum class PLAYER_ACTIONS {
    NONE,
    PUNCH,
    KICK,
    BLITZ_PUNCH,
    BLITZ_KICK,
    BLITZ_PUNCH_COMBO,
    BLITZ_KICK_COMBO,
    JUMP,
    GRAB_THROW_FRONT,
    GRAB_THROW_BACK,
    GRAB_ATTACK,
    SPECIAL_AREA_ATTACK,
    BLOCK,
    CANCEL_BLOCK,
    SPECIAL_FAKE_1,
    SPECIAL_FAKE_2,
};

enum class PLAYER_HEAD_ICON { NONE, P1, P2, P3, P4, WAITING, ITEM };

enum class LIFE_LEVEL { HIGH, MID, LOW };

// How a captured fighter is held.
enum class CAPTURED_STATE { NORMAL, HORIZONTAL, VERTICAL, BY_HAND };

// IsOneOf(state, IDLE, WALK) unfolds to two comparisons joined by "or"; with no candidates it is
// false.
template<class T, class... Rest>
constexpr bool IsOneOf(T value, Rest... values) {
    return ((value == values) || ...);
}
