// The walks that lead through Steam Docks: onto the quay, past the counter, and out into the changing rooms.
// Each begins with "Interact", or as a step of a cutscene.
#pragma once

#include <span>

#include "audio/AudioPlayer.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "events/cutscene/ComplexEvent.h"

class NormalPlayerController;

class SegmentWalk : public ComplexEvent {
public:
    void Interact();
    DESCRIBED

protected:
    static Routine TakeOver();  // until ReleasePlayers, which may be another script's
    static void PlaceBySeat(std::span<const Vector2> places, float left);
    static Routine Fade(Ref<Sprite> cover, float goal);

    void WalkRight(NormalPlayerController& fighter, float x);  // who is there already stays
    bool IsWalking() const;
    void StopWalking();
    Routine WaitForWalkers(float mostSeconds) const;
    Routine WalkIn(std::array<float, 4> goals,
                   float left);  // the first player in the game takes the first goal

private:
    long run_ = 0;
    std::vector<long> walks_;
};

class LocadoraStartEvent : public SegmentWalk {
public:
    Ref<Sprite> fadeObj;
    DESCRIBED

private:
    Routine Run() override;
};

// From the end of the counter, where it stands. Ends with the screen covered and the players held:
// BecoStartEvent must follow.
class LocadoraBalcaoEvent : public SegmentWalk {
public:
    Ref<Sprite> fadeObj;
    float m_leftLimits = 0, m_rightLimits = 0;  // of the picture, in what comes next
    DESCRIBED

private:
    Routine Run() override { return Balcao(); }
    Routine Balcao();
};

class BecoStartEvent : public SegmentWalk {
public:
    Ref<Sprite> fadeObj;
    Ref<TextMesh> levelUpWarn;     // when it shows, there is time to read it
    Ref<AudioPlayer> audioPlayer;  // none: the stage's
    std::shared_ptr<SoundClip> parqueClip;
    DESCRIBED

private:
    Routine Run() override { return BecoStart(); }
    Routine BecoStart();
};
