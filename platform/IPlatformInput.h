// A device that somebody plays on: keys, a pad, the screen.
#pragma once

#include <memory>

#include "core/UserInput.h"

class SoundClip;

class IPlatformInput : public UserInput {
public:
    virtual std::string DisplayName() const = 0;
    virtual int PlayerID() const = 0;  // -1 for nobody's
    virtual void AssociateWithPlayer(int aPlayerID) = 0;
    virtual bool NeedsNoSequences() const { return false; }  // a button on the screen for each move
    virtual void PlayAudio(const std::shared_ptr<SoundClip>& clip) = 0;  // on a speaker of its own
};
