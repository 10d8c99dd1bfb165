/*
 * Turns the hit counter pale while it covers a fighter's head. In each frame HitCounter guesses a
 * head box for each fighter, carries it over to the camera of the texts and fades all texts
 * together if one of them overlaps it.
 */
#include "gui/hud/SeeThrough.h"

#include "core/fighter/PlayerController.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/render/Camera.h"
#include "engine/sprite/Sprite.h"
#include "stage/StageController.h"

DESCRIBE(HitCounter, Component, FIELDS(texts), METHODS())

Vector2 SeeThrough::OnScreen(Vector2 inStreet, const Component& sign) {
    const Camera *street = Camera::Main(), *screen = Camera::For(sign.Host());
    return street && screen ? screen->ToWorld(street->ToScreen(inStreet)) : inStreet;
}

void SeeThrough::Fade(Color& sign, float opacity, float rate) {
    // At the default rate of 4 a second, the way from 1 to 0.5 takes 0.125 seconds.
    sign.a = MoveTowards(sign.a, opacity, rate * Clock::Delta());
}

bool HitCounter::HidesHead(const PlayerController& fighter) const {
    constexpr float HALF = 14, HEIGHT = 28;
    const Sprite* body = fighter.GetStrikingSprite();
    if (!body) return false;
    const Vector2 crown = SeeThrough::OnScreen({fighter.GetTransformPosition().x, body->Bounds().top}, *this);
    // The box hangs down from the crown and is sized after the mapping, hence in the units of the
    // texts.
    const Rect head{crown.x - HALF, crown.y - HEIGHT, crown.x + HALF, crown.y};
    return std::ranges::any_of(texts, [&](const auto& text) { return head.Overlaps(text->Bounds()); });
}

void HitCounter::Frame() {
    const bool hidesSomebody = StageController::Instance &&
                               std::ranges::any_of(StageController::Instance->players,
                                                   [&](auto& each) { return each && HidesHead(*each); });
    for (const Ref<TextMesh>& text : texts)
        SeeThrough::Fade(text->color, hidesSomebody ? SeeThrough::PALE : 1);
}
