// A seat of the run: who plays there, as whom, and how that goes. Seats outlive the stages.
//
// A seat that another machine plays only follows what that machine publishes.
#pragma once

#include "engine/object/Event.h"
#include "engine/routine/Routine.h"
#include "engine/service/Properties.h"
#include "save/SaveData.h"
#include "stage/session/LifeManager.h"
#include "stage/session/Seating.h"

class NormalPlayerController;
class PlayableCharacter;
class PlayerController;
struct RoomPlayer;

// Room for a seat's own figures. The points that the game counts are the seat's TotalScore.
struct PlayerStats {
    int m_totalScore = 0, m_curScore = 0, m_bestCombo = 0;
    int m_remainingContinues = 0, m_remainingLives = 0;
};
using PlayerStatsAccessor = PlayerStats;

class PlayerSlot : public Object, public PlayersDevice {
public:
    enum class PlayableState {
        WaitForJoin,
        SelectingCharacter,
        InGame,
        Continue,  // out of lives, the countdown runs
        GameOver,  // out of the run
        Watching,  // out of lives and continues
    };

    Event<PlayerSlot&, Vector2, bool> actionDead;  // where its fighter died, and whether no life is left

    const int m_slotIdx;
    Ref<PlayableCharacter> m_selectedCharacter;
    Ref<NormalPlayerController> m_playerController;  // in the current stage
    int m_countinueCounter = 0;
    int m_totalScore = 0;
    int paidForLives = 0;  // of the points, for a run that hasn't begun
    int m_totalSupersUsed = 0;
    PlayerStatsAccessor m_stats;
    std::string m_onlineNickName, m_onlineUserID;
    float CurrentLife = 0, CurrentSpecial = 0;  // go along into the next scene of a stage

    PlayerSlot(int aIdx, bool aAvailable);

    PlayableState SlotState() const { return m_playableState; }
    void SetSlotState(PlayableState state);
    bool IsInGame() const { return m_playableState == PlayableState::InGame; }
    bool PlaysHere() const { return IsInGame() && !IsRemote(); }
    bool IsOut() const override {
        return m_playableState == PlayableState::GameOver || m_playableState == PlayableState::Watching;
    }
    int TotalScore() const { return m_totalScore; }
    void SetTotalScore(int score) { m_totalScore = score; }
    int RemainingLives() const { return m_lifeManager ? m_lifeManager->CommonLives : 0; }
    void SetRemainingLives(int lives);
    int RemainingContinues() const { return m_remainingContinues; }
    void SetRemainingContinues(int continues);
    SaveData* PlayerSaveData() const;

    // Coming and going.
    void SetWaitForJoin(Input aInput);
    void SetSelectingCharacter(Input aInput);
    void SetSelectingCharacter() { m_playableState = PlayableState::SelectingCharacter; }
    void JoinGame(PlayableCharacter* aChosenCharacter, Input aInput, const std::string& aOnlineNickName = "",
                  const std::string& aOnlineUID = "");
    void SyncFromContinueData(const SaveData::ContinueData& aContinueData);
    void ContinuePlayer();
    void DropFromGame();

    // Its fighter.
    void CreateVisibleSprite(NormalPlayerController& aController);
    void RemoveListeners();
    void OnPlayerDead(PlayerController&, Vector2 aPosition) { Die(aPosition); }
    void KillPlayer(PlayerController*);  // whatever lives there were
    void CopyGauges();

    void IncreaseScore(int aPoints);
    void DecreaseScore(int aPoints) { IncreaseScore(-aPoints); }
    void IncreaseSupersUsed();
    void IncreaseLife();

    void SyncOnlineVars(bool force);
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties& properties);

private:
    void UseInput(const Input& aInput) override;
    void ChooseLives();
    void ChooseScore();
    void Die(Vector2 aPosition);
    void CountLostLife();
    void RunOutOfLives(Vector2 aPosition);
    void HandMasterOver();
    Routine ContinueCountdown();
    std::string Key(const char* what) const;

    PlayableState m_playableState;
    std::shared_ptr<LifeManager> m_lifeManager;
    int m_remainingContinues = 0;
};
NAMED_VALUES(PlayerSlot::PlayableState, WaitForJoin, SelectingCharacter, InGame, Continue, GameOver, Watching)
