/*
 * Puts a fighter's own sprites into the pictures of a super. ShowSuperPictures spawns the template
 * below the screen, dresses the SpecialActors in it from the fighter's body sprite, and only then
 * triggers the state animator, so that the pictures start with the right fighter in them.
 */
#include "gui/SpecialActor.h"

#include "audio/Volumes.h"
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/PlayerController.h"
#include "engine/animation/StateAnimator.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sound/SoundSource.h"

DESCRIBE(SpecialActor, Component, FIELDS(isFace), METHODS())

static const Sprite* BodyOf(const PlayerController& fighter) {
    const PlayerAnimation* animation = fighter.animation_playerAnimation.Get();
    const Sprite* body = animation ? animation->spr_base.Get() : nullptr;
    return body && body->collection ? body : nullptr;
}

static std::shared_ptr<SpriteCollection> FaceOf(const Sprite& body) {
    const std::string& name = body.collection->Name();
    // Only the last part of the body's name counts: "fighters/hero" gives "cutins/hero". Without a
    // slash rfind returns npos, which plus one wraps to 0, so the whole name is taken.
    const std::string face = "cutins/" + name.substr(name.rfind('/') + 1);
    return SpriteCollection::Exists(face) ? SpriteCollection::Load(face) : nullptr;
}

void SpecialActor::ReadFace(const PlayerController& fighter) {
    if (const Sprite* body = BodyOf(fighter)) FaceOf(*body);
}

void SpecialActor::Play(const PlayerController& fighter) {
    const Sprite* body = BodyOf(fighter);
    auto* animator = Get<SpriteAnimator>();
    auto* sprite = Get<Sprite>();
    if (!body || !animator || !sprite) return;
    sprite->palette = body->palette;
    // The face is null for a fighter without a collection under cutins/.
    animator->collection = isFace ? FaceOf(*body) : body->collection;
    animator->Play(animator->clip);
}

SceneObject& ShowSuperPictures(const std::string& name, SceneObject& screen, const PlayerController& fighter,
                               float level) {
    SceneObject& pictures = World::Spawn(name, screen.Position(), &screen);
    pictures.SetLayer(screen.Layer(), /*alsoBelow=*/true);
    for (SpecialActor* actor : pictures.GetAllBelow<SpecialActor>()) actor->Play(fighter);
    // Scales the template's volume instead of replacing it, so the sounds keep their balance.
    for (SoundSource* sound : pictures.GetAllBelow<SoundSource>()) sound->volume *= VolumeSFX();
    if (auto* animator = pictures.Get<StateAnimator>()) {
        animator->Set("Level", level);
        animator->Trigger("Start");
    }
    return pictures;
}
