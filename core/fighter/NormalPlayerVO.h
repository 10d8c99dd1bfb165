// How a fighter stands, as its owner tells the others.
#pragma once

#include <cstdint>

#include "core/fighter/PlayerState.h"
#include "engine/math/Vector.h"

struct NormalPlayerVO {
    enum Flag : uint8_t {
        b_inRun = 1,
        b_inAir = 2,
        b_moveInput = 4,  // a direction is held
        b_right = 8,
        b_walkBack = 16,
        b_friendlyFire = 32,
        b_disableReceiveHit = 64,
    };

    PLAYER_STATE i_playerState = PLAYER_STATE::IDLE;
    uint8_t i_blitzPunchLevel = 0, i_blitzKickLevel = 0;
    uint8_t i_comboPunchLevel = 0, i_comboKickLevel = 0;
    uint8_t i_bitfieldFlags = 0;
    int16_t i_hitCount = 0;
    int32_t i_points = 0;
    float f_currentLife = 0, f_currentStun = 0, f_currentSpecial = 0;
    Vector2 v2_walkingSpeed, v2_runningSpeed;
    Vector2 v2_position;
    Vector2 v2_currentSpeed;
    Vector2 v2_groundReference;

    bool Is(Flag flag) const { return i_bitfieldFlags & flag; }
    void Set(Flag flag, bool on) {
        i_bitfieldFlags = uint8_t(on ? i_bitfieldFlags | flag : i_bitfieldFlags & ~flag);
    }
    bool operator==(const NormalPlayerVO&) const = default;
};
