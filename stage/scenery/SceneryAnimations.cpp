/*
 * Small independent components that change what sprites and animators show: by a random parameter,
 * by frames in turn, by clips started on request, or by other materials for a sprite's collection.
 */
#include "stage/scenery/SceneryAnimations.h"

#include "core/Utils.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

DESCRIBE(AnimationRandomizator, Component,
         FIELDS(AnimatorToRandom, ParameterName, PercentageChance, SpecialAnimationDuration), METHODS())
DESCRIBE(AnimateRendererSprites, Component, FIELDS(sprites, spr), METHODS())
DESCRIBE(AnimationChangeSpriteAnimator, Component, FIELDS(spriteAnimators),
         METHODS(ChangeAnimationTalms, ChangeAnimationOkko, ChangeAnimationVelmo, ChangeAnimationGaspy))
DESCRIBE(ChangeSpriteMaterials, Component, FIELDS(level07Materials, level08Materials), METHODS())

Routine AnimationRandomizator::Draw() {
    for (;;) {
        float drawn = float(Random::Range(0, 100));
        if (AnimatorToRandom) AnimatorToRandom->Set(ParameterName, drawn);
        // With a chance of 10, a number above 90 holds the routine for the special duration, and
        // the parameter keeps that number meanwhile.
        if (drawn > 100 - PercentageChance) co_await WaitSeconds{SpecialAnimationDuration};
        // Without this wait the loop would not give control back after an ordinary number.
        co_await NextFrame{};
    }
}

void AnimateRendererSprites::Frame() {
    if (StageController::IsWorldStill() || sprites.empty() || !spr) return;
    // Wraps to the first picture, and also covers a list that has become shorter since the last
    // frame.
    if (frame >= sprites.size()) frame = 0;
    spr->SetFrame(sprites[frame++]);
}

void AnimationChangeSpriteAnimator::Play(size_t character, const std::string& clip) {
    if (spriteAnimators[character]) spriteAnimators[character]->Play(clip);
}

void ChangeSpriteMaterials::Enabled() {
    mainSprite = Get<Sprite>();
    loadedLevel = Utils::IsPlayingInBonusLevel();
    if (IsBonusStage(loadedLevel))
        ApplyMaterial();
    else
        RollbackOriginalMaterials();
}

void ChangeSpriteMaterials::ApplyMaterial() {
    if (!mainSprite || !mainSprite->collection) return;
    if (mainSprite->collection->Name().find("Generic") != std::string::npos) return;
    // A bonus stage other than LevelEX1 takes the second list.
    const auto& names = loadedLevel == Level::LevelEX1 ? level07Materials : level08Materials;
    if (names.empty()) return;
    SpriteCollection::Materials materials;
    for (const std::string& name : names) materials.push_back(Material::Load(name));
    // Set on the collection and not on the sprite, so other sprites that use the same collection
    // are affected too.
    mainSprite->collection->SetMaterials(std::move(materials));
}

void ChangeSpriteMaterials::RollbackOriginalMaterials() {
    if (mainSprite && mainSprite->collection) mainSprite->collection->SetMaterials({});
}
