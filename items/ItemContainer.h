// A crate, barrel or bin: each blow damages it, until it breaks and lets go of what is in it. Its owner's
// machine decides when it breaks.
#pragma once

#include "core/attack/AttackInfo.h"
#include "items/ItemColliderInfo.h"
#include "items/ItemSounds.h"

class NetView;
class SoundSource;
class Sprite;
class SpriteAnimator;
class Wall;
struct SheetClip;

class ItemContainer : public Component {
public:
    // Content.
    Ref<SpriteAnimator> sprAnim_animator;
    std::vector<std::string> list_brokenStates;       // clips after no, one, two blows ...
    std::string str_brokenAnimation;                  // with which it goes
    std::vector<Ref<SpriteAnimator>> list_hitSparks;  // none: blows on it make no sparks
    Ref<Item> item_dropItem;
    Vector2 v2_dropSpeed;
    Ref<SceneObject> go_base, go_dropStart;  // its foot, and where the item comes from
    Ref<ItemColliderInfo> collider_body;
    Ref<Wall> wall_wall;
    Ref<SceneObject> go_lowerLeft, go_upperRight;  // off the screen nothing hits it
    ItemAudioBank::SFX enum_brokenSound = ItemAudioBank::SFX::NONE;
    Ref<SoundSource> audioSource_source;

    bool CheckObjectInLane(Vector2 objectPosition, float min, float max) const;
    // `origin` is the ground point of who strikes; box, sprite and attack may be missing.
    void ReceiveHit(Vector2 origin, TriggerBox* hitCollider, Sprite* spr, const AttackInfo* attack,
                    bool forceBreak, bool blockRpc);
    Vector2 GetBasePosition() const;
    bool CheckBoxInScreen() const;
    Sprite* GetSprite() const;

    void RPCHit(int currentHits, Vector2 hitSparkPosi, int color);
    void RPCBrokenBox();

    void CheckContent(Reading& reading) const override;
    void Created() override;
    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    bool GetItemContainerIsOwner() const;
    bool ShowNextDamage();
    void Break(Vector2 origin);
    bool ShowEnd();
    void DropItem(Vector2 origin);
    Vector2 ShowHitSpark(TriggerBox* hitCollider, const Sprite* spr, HIT_SPARK_COLOR color);
    void HideHitSpark(SpriteAnimator& spark);
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);
    void AnimationCompleted(SpriteAnimator& animator, const SheetClip& clip);

    Ref<NetView> pv_netView;
    int i_totalHits = 0;
    bool b_break = false;
};
