// Something on the floor of a stage that a fighter can pick up. It lies where it was placed, or stays hidden
// until something lets it fall; food and tickets are gone once they are taken.
#pragma once

#include "engine/service/NetView.h"
#include "items/FallingObject.h"

class ItemColliderInfo;
class NormalPlayerController;
class Shadow;
class Sprite;
class SpriteAnimator;

enum class ITEM_TYPE { NONE, WEAPON, FOOD, GAME, TRON, PAPER };  // the last two: tickets to bonus stages
NAMED_VALUES(ITEM_TYPE, NONE, WEAPON, FOOD, GAME, TRON, PAPER)

class Item : public FallingObject {
public:
    // Content.
    ITEM_TYPE enum_type = ITEM_TYPE::NONE;
    Ref<SpriteAnimator> sprAnim_animator;
    Ref<Shadow> shadow_shadow;
    bool b_startInScene = false;
    bool b_authorizeThrow = false;
    std::string str_inGroundAnimation, str_dropAnimation;  // lying, and in the air
    float f_blinkTime = 0.1f;

    Ref<NetView> pv_netView;
    bool b_itemInScene = false;  // to be seen and touched
    bool b_inUse = false;
    bool b_blockUse = false;  // can't be taken any more
    bool b_thrown = false;    // flies level, and hurts
    bool b_inDrop = false;
    Ref<NormalPlayerController> controller_myOwner;  // who holds it or, while it flies, threw it

    Item() { b_right = true; }

    // Falls, with its own speed or another one; `blockRPC`: the other machines know. Nothing when it falls
    // already.
    virtual void DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                          bool blockRPC);
    virtual void DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                          Vector2 speed, bool blockRPC);
    void ThrowItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, float xSpeed,
                   float xSpeedMin, float xSpeedDrag);

    void SetItemInScene(bool inScene);
    void StartHidden();  // in a box, or in the sky
    virtual void SetItemInUse(bool inUse) { b_inUse = inUse; }
    void ComeToHand(Vector2 hand) { hand_ = hand; }      // its picture does, in this frame
    void SetPlayerOwner(NormalPlayerController* owner);  // the item then belongs to that one's machine
    bool GetItemIsOwner() const;
    void GiveTo(NormalPlayerController& fighter);  // unless somebody else has it

    void StartBlink(float time);  // then it is gone
    void RemoveItemFromGame();    // by its owner
    void RPCSendDestroy();

    void RPCGenericItemDrop(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight);
    void RPCGenericItemDrop2(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                             Vector2 speed);
    void RPCReachedBy(int fighterView);
    void RPCDestroyItem() { RemoveItemFromGame(); }

    void MovimentationProcessor() override;

    void CheckContent(Reading& reading) const override;
    void Created() override;
    void Started() override;
    void AfterFrame() override;
    void Destroyed() override;
    DESCRIBED

protected:
    virtual bool Fall(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed);
    virtual void Land();
    virtual const std::string& CurrentAnimation() const;
    virtual bool CanBeTouched() const;
    virtual bool HitsAnewInEachFrame() const { return false; }

    void UpdateAnimation();
    void AdjustCollider();
    void MoveAndShow();
    void StopBlink();
    bool IsBlinking() const { return blink_ != 0; }
    Sprite* GetSprite() const;
    template<class... T>
    void Tell(const char* method, const T&... arguments) const {
        if (MayTell()) pv_netView->Send(To::Others, method, arguments...);
    }

private:
    bool MayTell() const;
    void Appear(Vector2 position, Vector2 groundPosition, bool orientationIsRight);
    Vector2 FlySpeed();
    Vector2 CalculateValidPoint(Vector2 point) const;
    void SwitchBoxesOff();
    void StrikeAlongArm();
    void FollowHand();
    Routine Blink();

    std::vector<Ref<ItemColliderInfo>> list_colliders;  // those below its object
    const void* sprAnimFrame_lastFrame = nullptr;       // the step of a clip whose boxes are in place
    bool wasRight_ = true;
    float f_forcedXSpeed = 0, f_forcedXSpeedMin = 0, f_forcedXSpeedDrag = 0;
    std::optional<Vector2> hand_;  // that reaches for it
    float f_wayAlongArm = 0;       // by which its blow is still behind its picture
    float f_currentTimeToFinishBlink = 0;
    long blink_ = 0;
};
