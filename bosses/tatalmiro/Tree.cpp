/*
 * Plays a tree's trunk and crown clips and its particle system together. Shake starts the
 * particles, Idle stops them, and Frame holds or frees all three with the world.
 */
#include "bosses/tatalmiro/Tree.h"

#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(Tree, Component,
         FIELDS(sprAnim_tree, sprAnim_treeTop, particleSystem_tree, str_treeShake, str_treeIdle,
                str_treeTopShake, str_treeTopIdle, go_target),
         METHODS(Shake, Idle))

void Tree::Shake() {
    // The particle system is used through its pointer below, so a tree that lacks a part has to
    // leave here.
    if (!IsWhole()) return;
    Play(str_treeShake, str_treeTopShake);
    particleSystem_tree->Play();
}

void Tree::Idle() {
    if (!IsWhole()) return;
    Play(str_treeIdle, str_treeTopIdle);
    particleSystem_tree->Stop();
}

void Tree::Play(const std::string& trunk, const std::string& crown) {
    AuthorizeAnimation::TryPlay(sprAnim_tree.Get(), trunk, /*lockedAnimation=*/false);
    AuthorizeAnimation::TryPlay(sprAnim_treeTop.Get(), crown, /*lockedAnimation=*/false);
}

void Tree::Frame() {
    // Assigned anew on each call, so the parts go on by themselves once the world moves again.
    if (IsWhole())
        sprAnim_tree->paused = sprAnim_treeTop->paused = particleSystem_tree->paused =
            StageController::IsWorldStill();
}
