// The fighter of players and common enemies. This class tells the story of its frame and its states; how it
// moves, strikes, suffers and so on is told by its parts.
#pragma once

#include "core/animation/FighterBoxes.h"
#include "core/attack/FighterAttacks.h"
#include "core/attack/FighterHits.h"
#include "core/attack/FighterSpecials.h"
#include "core/fighter/FighterCalls.h"
#include "core/fighter/FighterGrabs.h"
#include "core/fighter/FighterItems.h"
#include "core/fighter/FighterMovement.h"
#include "core/fighter/FighterOnline.h"
#include "core/fighter/PlayerController.h"

class GameSession;
class PlayerInput;
class StageReferences;
enum class ITEM_TYPE;

class NormalPlayerController : public PlayerController {
public:
    Event<NormalPlayerController&, NormalPlayerController*> MY_KILLER;  // begins to die; who hit it last
    Event<NormalPlayerController&, ITEM_TYPE> GET_ITEM;
    Event<NormalPlayerController&, int> FAKE_SPECIAL;

    // Content.
    int i_characterID = 0;
    PlayerAnchorsInfo info_anchors;
    PlayerAnimationsInfo info_animations;
    Ref<SceneObject> go_waiting;       // the box of somebody who waits for the other machine
    Ref<SpriteAnimator> sprAnim_anim;  // the icon above its head
    float f_fidgetTime = 3;

    FighterMovement movement{*this};
    FighterAttacks attacks{*this};
    FighterHits hits{*this};
    FighterGrabs grabs{*this};
    FighterItems items{*this};
    FighterBoxes boxes{*this};
    FighterOnline online{*this};
    FighterSpecials specials{*this};

    // Other components of its object.
    Ref<PlayerInput> input_playerInput;
    Ref<FighterCalls> calls;

    int i_myPlayerIndex = 0;  // the seat
    bool b_inEvent = false;   // a stage script holds it
    bool b_disableFidget = false;
    bool b_waitingBox = false;

    // Back into play, dropping in from `distance` above.
    void ResetPlayer(Vector2 position, float invincibility, bool stopUpdateProcessor, float distance,
                     bool blockRpc);
    void ResetToIdle();
    void FullReset();
    void UpdateState();

    void Enter(PLAYER_STATE state) { enum_playerState = state; }
    PLAYER_STATE GetPlayerState() const { return enum_playerState; }
    bool IsIn(auto... states) const { return IsOneOf(enum_playerState, states...); }
    bool GetInFidget() const { return f_currentTimeToFidget <= 0; }
    void ResetFidgetTime() { f_currentTimeToFidget = f_fidgetTime; }

    void ShowHeadIcon(PLAYER_HEAD_ICON icon, bool forceSet);
    void ShowMyPlayerIcon();
    void ShowWaitingBox2(bool show);

    void AddPlayerInGlobalList();
    void RemovePlayerInGlobalList();
    StageController* GetStageController() override;
    StageReferences* GetStageReferences();
    GameSession* GetGameSession();

    void CheckContent(Reading& reading) const override;
    void Created() override;
    void Enabled() override;
    void AfterFrame() override;
    void Disabled() override;

    void LifeProcessor() override;
    void AnimationProcessor() override;
    void AnimationCompleted(SpriteAnimator* animator, const SheetClip* clip) override;
    void KillPlayer() override { f_currentLife = 0; }

    void MovimentationProcessor() override { movement.MovimentationProcessor(); }
    void AttackProcessor() override { attacks.AttackProcessor(); }
    void ActionProcessor() override { attacks.ActionProcessor(); }
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override {
        attacks.AnimationEventTriggered(animator, clip, step);
    }
    void AdjustCollidersAndPivos() override { boxes.AdjustCollidersAndPivos(); }
    void GrabPlayer(PlayerController* captured, bool blockRpc) override {
        grabs.GrabPlayer(captured, blockRpc);
    }
    void CapturedByPlayer(PlayerController* captor) override { grabs.CapturedByPlayer(captor); }
    void BreakGrab(bool selfCall, bool blockRpc) override { grabs.BreakGrab(selfCall, blockRpc); }

    bool GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                Vector2 otherGround) override {
        return hits.GenericHitConfirmation(attack, friendlyFire, isEnemy, otherGround);
    }
    void ConfirmHit(TriggerBox* mine, TriggerBox* its, PlayerController* other, bool playSound) override {
        hits.ConfirmHit(mine, its, other, playSound, /*validHit=*/true);
    }
    void ConfirmHit(TriggerBox* mine, TriggerBox* its, PlayerController* other, bool playSound,
                    bool validHit) override {
        hits.ConfirmHit(mine, its, other, playSound, validHit);
    }
    void ConfirmHit(TriggerBox* mine, TriggerBox* its, PlayerController* other, bool playSound, bool validHit,
                    bool stop) override {
        hits.ConfirmHit(mine, its, other, playSound, validHit, stop);
    }
    bool ReceiveHit(TriggerBox* mine, TriggerBox* its, PlayerController* hitMe, const Attack& attack,
                    Vector3 origin, bool forceHitSuccess, bool blockRPC) override {
        return hits.ReceiveHit(mine, its, hitMe, attack, origin, forceHitSuccess, blockRPC);
    }
    float Weight() const override { return hits.Weight(); }
    void GameOverHit(PlayerController* hitMe) override { hits.GameOverHit(hitMe); }
    void PlayConfirmHitSound(const AttackInfo* attack) override { hits.PlayConfirmHitSound(attack); }
    void PlayReceiveHitSound() override { hits.PlayReceiveHitSound(); }
    void DeadStart() override { hits.DeadStart(); }
    void DeadFinish() override { hits.DeadFinish(); }
    void SpecialStart() override { specials.SpecialStart(); }
    void SpecialEnd() override { specials.SpecialEnd(); }

    DESCRIBED

private:
    void ForceOnlineDeath();
    void ChooseHeadIcon();
    void FollowEventFlag();
    bool FollowsItsOwner() const;
    void CountFidget();
    void ClearWhatHasEnded();

    void StartDeath();
    void AttackCompleted();
    void StateClipCompleted();
    void SortGrabbedFighter();

    PLAYER_STATE enum_playerState = PLAYER_STATE::IDLE;
    PLAYER_HEAD_ICON enum_currentIcon = PLAYER_HEAD_ICON::NONE;
    bool b_addPlayerInList = false;
    float f_currentTimeToFidget = 0;
    float f_forceDeath = 0;
    bool wasInEvent_ = false;
};
