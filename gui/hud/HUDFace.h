// The face beside a bar: well, weak or beaten, and for a moment hurt.
#pragma once

#include <array>
#include <string>

#include "engine/math/Vector.h"
#include "engine/object/Ref.h"

class PlayableCharacter;
class PlayerController;
class Sprite;

class HUDFace {
public:
    static constexpr Color OF_WHO_IS_TAKEN{0.3f, 0.27f, 0.4f, 1};

    // The sheet has four frames of each set: "portrait_rook/0" to "/3".
    void Choose(Sprite* sprite, const std::string& faceSet);
    static std::string SetOf(const PlayableCharacter& character);

    void ShowHit();                                // unless it shows one already
    bool Follow(const PlayerController& fighter);  // once a frame; false while a hit shows

private:
    enum Look { Healthy, Hit, Weak, Beaten };
    void Show(Look look);

    Ref<Sprite> sprite_;
    std::array<int, 4> frames_{};
    float hitTime_ = 0;
};
