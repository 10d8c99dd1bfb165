// The sounds of weapons and boxes.
#pragma once

#include "audio/AudioBank.h"

class ItemAudioBank : public AudioBank {
public:
    enum class SFX {
        NONE,
        DROP_KNIFE,
        DROP_BAT,
        DROP_PIPE,
        DROP_BOTTLE,
        HIT_KNIFE,
        HIT_BAT,
        HIT_PIPE,
        HIT_BOTTLE,
        BROKEN_KNIFE,
        BROKEN_BAT,
        BROKEN_PIPE,
        BROKEN_BOTTLE,
        THROWN,
        WOODEN_BOX
    };

    Clips list_dropKnife, list_dropBat, list_dropPipe, list_dropBottle;
    Clips list_hitKnife, list_hitBat, list_hitPipe, list_hitBottle;
    Clips list_brokenKnife, list_brokenBat, list_brokenPipe, list_brokenBottle;
    Clips list_thrown, list_woodenBox;

    using AudioBank::GetAudioClip;
    Clip GetAudioClip(SFX type) const;
    DESCRIBED
};
NAMED_VALUES(ItemAudioBank::SFX, NONE, DROP_KNIFE, DROP_BAT, DROP_PIPE, DROP_BOTTLE, HIT_KNIFE, HIT_BAT,
             HIT_PIPE, HIT_BOTTLE, BROKEN_KNIFE, BROKEN_BAT, BROKEN_PIPE, BROKEN_BOTTLE, THROWN, WOODEN_BOX)
