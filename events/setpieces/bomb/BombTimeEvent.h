// A boss fight against a bomb, whose countdown takes the clock's place. When it goes off every player loses a
// life, the boss starts from scratch, and after a talk so does the countdown. His death stops it.
#pragma once

#include "bosses/framework/StageBoss.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ComplexEvent.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "gui/InGameGUI.h"
#include "stage/StageController.h"

class BombTimeEvent : public ComplexEvent {
public:
    Event<> EXPLODED;

    // Content.
    int TimeLimitEasy = 0, TimeLimitNormal = 0, TimeLimitHard = 0, TimeLimitElite = 0;  // seconds
    Ref<StageBoss> Boss;
    Ref<StageController> stageController;  // none: the scene's, as for the next two
    Ref<InGameGUI> InGameGui;
    Ref<SceneObject> GameGuiTimer;
    Ref<SceneObject> BombTimer;    // is shown in its place
    Ref<SceneObject> PauseButton;  // where the screen has one beside the clock
    Vector3 PauseOriginalPosi, PauseBattlePosi;
    Ref<SceneObject> BlankScreen;
    float ExplosionDuration = 2;  // until they die
    Ref<ActionList>
        DialogEvent;  // takes the blank away, releases the players, and ends with "DialogFinished"
    std::vector<Ref<PlayerControllerContainer>> Players;
    std::vector<Ref<SceneObject>> StarPositions;  // for each seat

    Routine Run() override;  // starts the countdown
    void DialogFinished();
    void StopTimer();
    int GetRemainingTime() const { return int(float(_timeLimit) - _timePassed); }
    bool IsCounting() const { return timeRunning; }

    void EnableBlank(bool show);
    void EnableGameTimer(bool state);
    void ResetBoss();
    virtual void KillPlayers();
    virtual void SetPlayersPositions();
    virtual void LockPlayersInput(bool state);

    void Started() override;
    void Frame() override;
    DESCRIBED

protected:
    virtual void SetupTimer();
    virtual Routine TimeEnded();
    virtual Routine OnExplosionEnd();

    void Explode();
    void LetGo();
    Routine WaitForHisOwner();
    bool SparesPlayers();  // the boss was beaten in the last moment: they are free again
    Routine WaitForTheDead();

    int _timeLimit = 0;

private:
    std::vector<NormalPlayerController*> Fighters() const;
    void OnReset();
    void OnFlashFinish();
    void EndWithTheGame();

    float _timePassed = 0;
    bool timeRunning = false;
    bool isStopped_ = false;  // by somebody else than the explosion
    bool isGameLost_ = false;
    bool isOwnFlash_ = false;  // bosses flash too
};

// For the endless waves: no talk, and one time for all difficulties.
class BombTimeEvent_Trovalis : public BombTimeEvent {
public:
    int TimeLimit = 0;  // content

    void Interact() { StartRoutine(Run()); }
    DESCRIBED

private:
    void SetupTimer() override;
    Routine TimeEnded() override;
    Routine OnExplosionEnd() override;
};

void RegisterBomb();
