// The one controller of a stage: who and what is in play, and whether the world stands still.
#pragma once

#include "core/CollisionMap.h"
#include "engine/object/Event.h"

class Item;
class MasterAudioBank;
class NormalPlayerController;
class PlayerController;
class StageReferences;

class StageController : public Component {
public:
    static Ref<StageController> Instance;
    static inline bool IsGamePaused = false;
    static inline bool SpecialInAction = false;  // a super special fills the screen
    static bool IsWorldStill() { return IsGamePaused || SpecialInAction; }

    static Event<> OnGamePause, OnGameResume, SHAKE_CAM;

    // Content.
    Ref<StageReferences> stageRef_stageReferences;
    Ref<CollisionMap> map_collision;
    Ref<MasterAudioBank> masterAudioBank_audiBank;
    std::vector<Ref<PlayerController>> bosses;

    bool isTimerPaused = false;
    std::vector<Ref<PlayerController>> players, enemies;
    std::vector<Ref<Item>> itens;

    void AddRemoveCharacters(PlayerController& player, bool remove);
    void AddRemoveItem(Item& item, bool remove);
    PlayerController* GetControllerByViewID(int viewID) const;
    Item* GetItemByViewID(int viewID) const;

    void RegisterInShakeCam(PlayerController& controller);
    void Playerkiller(NormalPlayerController& victim, NormalPlayerController* killer);
    void ShowSpark(Vector2 position, int sortingOrder);
    void TogglePause(bool state);

    void Created() override;
    void Destroyed() override;
    DESCRIBED
};
