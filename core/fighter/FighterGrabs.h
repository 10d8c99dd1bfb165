// Holding another fighter, and being held.
#pragma once

#include "core/fighter/FighterConfiguration.h"
#include "core/fighter/PlayerState.h"

class NormalPlayerController;
class PlayerController;

class FighterGrabs {
public:
    // Content.
    PlayerGrabInfo info_grabInfo;
    int i_capturedPlayerLayerBonus = 0;  // before (above 0) or behind who holds it

    bool b_frontGrab = false;  // the held one looks at its captor
    bool b_throw = false;
    int i_currentGrabHits = 0;
    float f_currentTimeToBreakGrab = 0;
    int i_currentMovesToBreakCapture = 0;
    bool b_lockedYReferenceForGroundPosition = false;  // a held fighter stays at its captor's depth:
    float f_lastYReference = 0;

    explicit FighterGrabs(NormalPlayerController& fighter) : fighter(fighter) {}

    bool CanGrab(const NormalPlayerController& other) const;
    bool HasJustGotFree() const { return timeToStayFree_ > 0; }  // no enemy takes hold of it yet
    void GrabPlayer(PlayerController* capturedPlayer, bool blockRpc);
    void CapturedByPlayer(PlayerController* playerWhoCapturedMe);
    void BreakGrab(bool selfCall, bool blockRpc);
    void CapturedMovimentationXY();
    void GrabProcessor();
    void TurnAbout();  // with whom it holds
    void NoteHit();
    void FinishThrow();
    void ClearWhatHasEnded();

    void Reset();

private:
    void HangFrom(PlayerController& captor);
    void CountEscapeMoves();

    NormalPlayerController& fighter;
    bool b_lastDirectionPressedInCaptureIsRight = false;

    // How the captor has it. With each change it is pulled to its new place.
    struct Hold {
        CAPTURED_STATE state;
        bool captorLooksRight;
        bool operator==(const Hold&) const = default;
    };
    std::optional<Hold> hold_;
    Vector2 pulledFrom_;  // as seen from its new place
    float timeToPull_ = 0;
    float timeToStayFree_ = 0;
};
DESCRIBED_RECORD(FighterGrabs)
