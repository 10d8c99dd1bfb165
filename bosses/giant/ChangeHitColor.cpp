/*
 * Gives a sprite another color for a short time after a blow, heard from a fighter's event or
 * called for directly, and then restores the color it had at the start.
 */
#include "bosses/giant/ChangeHitColor.h"

#include "engine/object/Read.h"

DESCRIBE(ChangeHitColor, Component, FIELDS(controller_player, spr_target, color_targetColor, f_blinkTime),
         METHODS())

void ChangeHitColor::Started() {
    // Read only once, so a blow during a blink can't make the blink's color the lasting one.
    if (spr_target) color_baseColor = spr_target->color;
    if (controller_player)
        controller_player->RECEIVE_HIT.Add(*this,
                                           [this](PlayerController&, PlayerController*) { ReceiveHit(); });
}

void ChangeHitColor::ReceiveHit() {
    // A new blow starts the full time again.
    f_currentTime = f_blinkTime;
    if (spr_target) spr_target->color = color_targetColor;
}

void ChangeHitColor::Frame() {
    if (f_currentTime <= 0) return;
    f_currentTime -= Clock::Delta();
    if (f_currentTime <= 0 && spr_target) spr_target->color = color_baseColor;
}
