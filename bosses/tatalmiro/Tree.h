// A tree that Gumbo climbs. It shakes and sheds leaves until he is at the top.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "engine/sprite/SpriteAnimator.h"

class Tree : public Component {
public:
    // Content. Without one of the first three it does nothing.
    Ref<SpriteAnimator> sprAnim_tree, sprAnim_treeTop;
    Ref<ParticleSystem> particleSystem_tree;
    std::string str_treeShake, str_treeIdle, str_treeTopShake, str_treeTopIdle;
    Ref<SceneObject> go_target;  // where he stands to climb it

    void Shake();
    void Idle();

    void Frame() override;
    DESCRIBED

private:
    bool IsWhole() const { return sprAnim_tree && sprAnim_treeTop && particleSystem_tree; }
    void Play(const std::string& trunk, const std::string& crown);
};
