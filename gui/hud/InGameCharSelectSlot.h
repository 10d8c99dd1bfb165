// The small chooser of fighters in a seat's corner, for who joins during play.
#pragma once

#include "engine/object/Event.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIInputHelper.h"

class GameSession;
class PlayableCharacter;
class PlayerSlot;

class InGameCharSelectSlot : public Component {
public:
    Ref<TextMesh> characterNameTxt;
    Ref<Sprite> face;
    Ref<GUIInputHelper> inputHelper;  // reads the seat's device alone

    static Event<int, int> OnChangeCharacterEvent;  // seat, character
    static Event<PlayerSlot&, PlayableCharacter&>
        OnAddNewPlayerInGameEvent;       // online, somebody wants to join
    bool WaitMasterConfirmChar = false;  // ... and waits for the host

    void Init(GameSession& aGameSession, int aPlayerIdx);
    bool IsCalledOff() const;  // asked before UpdateState
    void UpdateState();        // once a frame
    bool IsCharConfirmed() const { return m_confirmedChar; }
    int CharacterID() const;
    bool IsTaken() const;  // the other seat plays the fighter who is shown

    void OnNextCharacterBtn() { Step(1); }
    void OnPrevCharacterBtn() { Step(-1); }
    void SetCharacterByPlayerId(int playerId);
    DESCRIBED

private:
    const PlayableCharacter* Shown() const;
    bool IsFree() const;  // neither taken nor locked
    void ShowFirstFree();
    void Step(int by);
    void Confirm();
    void RefreshSlotInfo();
    void ShadeIfTaken();

    Ref<PlayerSlot> seat_;
    Ref<GameSession> m_gameSession;
    int m_curListIdx = 0;
    float untouched_ = 0;  // for so many seconds of fight nobody has used the seat's device
    float unfought_ = 0;   // for so many seconds nobody has fought
    bool m_confirmedChar = false;
    bool _firstRun = true;  // the press that opened it chooses nobody
};
