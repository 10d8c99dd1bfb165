/*
 * Runs level objects and the views that follow them. After each frame an object compares the
 * world's stillness with what it last saw, raises pause or resume on a change, and moves only
 * while the world runs. Views subscribe to these events and to visibility.
 */
#include "core/object/DynamicLevelObject.h"

#include "core/object/AnimatedSpriteObject.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

DESCRIBE(DynamicLevelObject, DynamicObject, FIELDS(), METHODS(Interact))
DESCRIBE(DynamicLevelObjectView, Component, FIELDS(ObjetoDinamico), METHODS())

void DynamicLevelObject::AfterFrame() {
    if (!CheckPause()) MovimentationProcessor();
}

// Hooks run only when the state changes: still for three frames gives one OnPaused, then one
// OnResumed when the world moves again.
bool DynamicLevelObject::CheckPause() {
    bool paused = StageController::IsWorldStill();
    if (paused == _isPaused) return paused;
    _isPaused = paused;
    if (paused)
        OnPaused();
    else
        OnResumed();
    return paused;
}

// OnStart runs after the sprite is stored, so an override can already play clips.
void DynamicLevelObject::SetAnimatedSprite(AnimatedSpriteObject* sprite) {
    _animatedSprite = sprite;
    OnStart();
}

AnimatedSpriteObject* DynamicLevelObject::GetAnimatedSprite() const { return _animatedSprite.Get(); }

bool DynamicLevelObject::TryPlayAnimation(const std::string& name) {
    return _animatedSprite && _animatedSprite->TryPlayAnimation(name);
}

void DynamicLevelObject::GetGameSession() { gameSession = GameSession::Instance.Get(); }

void DynamicLevelObject::ChangeVisibility(bool isVisible) {
    if (_animatedSprite)
        for (Renderer* renderer : _animatedSprite->Host().GetAllBelow<Renderer>())
            renderer->visible = isVisible;
    // Raised even without a sprite, so views still follow.
    OnVisibilityChange(isVisible);
}

void DynamicLevelObjectView::Created() {
    if (!ObjetoDinamico) return;
    ObjetoDinamico->OnVisibilityChange.Add(*this, [this](bool value) { ChangeVisibility(value); });
    ObjetoDinamico->OnPause.Add(*this, [this] { Paused(); });
    ObjetoDinamico->OnResume.Add(*this, [this] { Resumed(); });
}
