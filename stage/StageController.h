// The one controller of a stage: who and what is in play, the clock, the running wave, and whether the world
// stands still. The master of the room runs the clock and brings the enemies; the others follow.
#pragma once

#include <functional>

#include "core/walk/CollisionMap.h"
#include "engine/object/Event.h"
#include "engine/object/Holds.h"
#include "engine/service/NetView.h"

class CameraController;
class Enemy;
class HitSparkContainer;
class Item;
class MasterAudioBank;
class NormalPlayerController;
class PlayableCharacter;
class PlayerController;
class PlayerSlot;
class StageReferences;
class Wave;

class StageController : public Component, public SharedState {
public:
    static constexpr int ORDER = -100;  // before those whom it governs

    static Ref<StageController> Instance;
    static inline Holds IsGamePaused;
    static inline bool SpecialInAction = false;  // a super special fills the screen
    static bool IsWorldStill() { return IsGamePaused || SpecialInAction; }
    static Routine WaitInPlay(float seconds);  // those in which the world stands still don't count

    static Event<> OnTimeUp;  // again in each frame, until somebody gives the clock more time
    static Event<> OnTimerPause, OnTimerResume, OnGamePause, OnGameResume;
    static Event<float> SHAKE_CAM;  // how hard: a share of the hardest jolt
    // "Go!": the way is free. Does the arrow point to the left?
    static Event<bool> OnBoraOn;
    static Event<> OnBoraOff;

    // Content.
    Ref<CameraController> cameraController_camera;
    Ref<StageReferences> stageRef_stageReferences;
    Ref<CollisionMap> map_collision;
    Ref<MasterAudioBank> masterAudioBank_audiBank;
    Ref<HitSparkContainer> hitContainer_container;  // none: the scene's
    std::vector<Ref<PlayerController>> bosses;
    float gameTimeScale = 0.5f;              // the clock's seconds in a second of play
    float offsetYLow = 5, offsetYHigh = 90;  // of the floor, above the lower edge of the picture
    float secondSeatAhead = 0;  // how far from the edge it enters, so as not to stand behind the first

    std::vector<Ref<PlayerController>> players, enemies;
    std::vector<Ref<Item>> itens;
    float timeLeft = 0;
    Holds isTimerPaused;
    bool isWon = false;  // its boss falls, or its end is reached: nobody loses it any more
    Ref<Wave> wave_currentWave;
    int i_lastBeatenWave = 0;
    AABBObject CameraBasedWalkableRegion;  // the floor that the camera shows

    // The clock and the pause. Who listens hears of it even when nothing changes. Without a holder it
    // is the hold that the stage's scripts share.
    void TogglePause() { TogglePause(!IsGamePaused.IsShared()); }
    void TogglePause(bool state);
    void TogglePause(bool state, const Object& holder);
    void ToggleTimerPause() { ToggleTimerPause(!isTimerPaused.IsShared()); }
    void ToggleTimerPause(bool state);
    void ToggleTimerPause(bool state, const Object& holder);
    int GetTimeLeft() const;  // whole seconds
    void ResetTime();
    void RPCOnTimeUp();
    void RPCWaveStarted(int id);

    bool IsBoraOn() const { return isBoraOn; }
    void SupressBora(bool p_supressed) { m_isBoraSuppressed = p_supressed; }
    void UseLeftBora(bool p_useLeft) { m_useLeftBora = p_useLeft; }

    // Who is in play.
    void AddRemoveCharacters(PlayerController& player, bool remove);
    void AddRemoveItem(Item& item, bool remove);
    PlayerController* GetControllerByViewID(int viewID) const;
    Item* GetItemByViewID(int viewID) const;

    void InstantiatePlayer(PlayableCharacter& playableCharacter, PlayerSlot& slot,
                           const std::string& aResourcePath,
                           const std::function<void(NormalPlayerController&)>& loadCallback);
    // The enemy comes half a second later; none when it can't, or when another machine brings the enemies.
    // The number calls it off, as that of a routine.
    long InstantiateEnemy(PlayableCharacter& playableCharacter, Vector2 position,
                          std::function<void(Enemy*)> loadCallback);
    virtual void OnLivesEmpty(PlayerSlot& playerSlot, Vector2 deadPos, bool lifeEmpty);
    Vector2 Respawn(Vector2 deadPos) const;  // the nearest place to stand on in the picture

    // False when the wave is to be skipped; it has ended then.
    virtual bool WaveStarted(Wave& wave, int ignoreIDsLessThan);
    virtual void WaveEnded(Wave& wave);
    void KillEnemies();
    void EndFight();  // the wave is over, and its enemies fall

    // Whom to go for. None when everybody has enough enemies about them, or nobody is left.
    NormalPlayerController* GetNewTarget(const PlayerController& controller) const;
    NormalPlayerController* GetClosestPlayer(Vector2 posi) const;
    NormalPlayerController* GetValidClosestPlayer(Vector2 posi) const;  // nobody who lies on the ground
    NormalPlayerController* GetRandomTarget() const;

    void RegisterInShakeCam(PlayerController& controller);
    void Playerkiller(NormalPlayerController& victim, NormalPlayerController* killer);
    void ShowSpark(Vector2 position, int sortingOrder);

    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;

    void Created() override;
    void Started() override;
    void Frame() override;
    void Destroyed() override;
    DESCRIBED

protected:
    void FindSparks();
    void UpdateWalkableRegion();
    void AddSpecialToPlayers(float amount);
    void LeaveWave(Wave& wave);

private:
    static void TellPause();
    void TellTimerPause() const;
    bool RunsClock() const;
    void CountDown();
    Routine BlinkGoArrow();
    Routine WaitWhileWayIsFree(float seconds);
    bool IsWayFree() const;
    void ShowGoArrow(bool show);
    Vector2 EntranceOf(const PlayerSlot& slot) const;
    Routine BringEnemy(std::string path, Vector2 position, std::function<void(Enemy*)> loadCallback);
    bool LooksLeft() const;
    template<class Test>
    NormalPlayerController* Nearest(Vector2 place, Test isCandidate) const;
    int EnemiesAfter(const NormalPlayerController& player) const;

    bool isSendingRPC = false;
    bool isBoraOn = false, m_isBoraSuppressed = false, m_useLeftBora = false;
};
