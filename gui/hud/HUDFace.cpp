/*
 * Looks up the four frames of a face set once, in Choose, and from then on only switches between
 * them. Until Choose has set a sprite, nothing is drawn.
 */
#include "gui/hud/HUDFace.h"

#include "core/fighter/PlayableCharacter.h"
#include "core/fighter/PlayerController.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/sprite/Sprite.h"

std::string HUDFace::SetOf(const PlayableCharacter& character) {
    return "portrait_" + character.Host().Name();
}

void HUDFace::Choose(Sprite* sprite, const std::string& faceSet) {
    sprite_ = sprite;
    hitTime_ = 0;
    if (!sprite || !sprite->collection) return;
    for (size_t i = 0; i < frames_.size(); ++i) {
        frames_[i] = sprite->collection->FrameIndex(faceSet + "/" + std::to_string(i));
        // The negative number stays in frames_, and Show then leaves the sprite as it was.
        if (frames_[i] < 0) Log::Error("There is no face " + faceSet + "/" + std::to_string(i));
    }
    Show(Healthy);
}

void HUDFace::Show(Look look) {
    if (sprite_ && frames_[look] >= 0) sprite_->SetFrame(frames_[look]);
}

void HUDFace::ShowHit() {
    constexpr float TIME = 0.2f;
    // Restarting the time at each hit would let a steady beating hold Follow at false.
    if (hitTime_ <= 0) hitTime_ = TIME;
}

bool HUDFace::Follow(const PlayerController& fighter) {
    if (hitTime_ > 0) {
        hitTime_ -= Clock::Delta();
        Show(Hit);
        return false;
    }
    Show(fighter.f_currentLife <= 0 ? Beaten : fighter.enum_lifeLevel == LIFE_LEVEL::LOW ? Weak : Healthy);
    return true;
}
