// A scripted object of a stage. It rests while the game is paused; "Interact" triggers it.
#pragma once

#include "core/object/DynamicObject.h"
#include "engine/object/Event.h"

class AnimatedSpriteObject;
class GameSession;

class DynamicLevelObject : public DynamicObject {
public:
    using SimpleEvent = Event<>;
    using BoolEvent = Event<bool>;

    BoolEvent OnVisibilityChange;
    SimpleEvent OnPause, OnResume, OnTrigger;
    Ref<GameSession> gameSession;

    void Interact() { OnTriggered(); }
    void SetAnimatedSprite(AnimatedSpriteObject* sprite);
    AnimatedSpriteObject* GetAnimatedSprite() const;
    bool TryPlayAnimation(const std::string& name);
    bool CheckPause();
    void GetGameSession();

    virtual void OnStart() {}
    virtual void OnTriggered() { OnTrigger(); }
    virtual void OnPaused() { OnPause(); }
    virtual void OnResumed() { OnResume(); }
    virtual void ChangeVisibility(bool isVisible);

    void AfterFrame() override;
    DESCRIBED

private:
    Ref<AnimatedSpriteObject> _animatedSprite;
    bool _isPaused = false;
};

// Follows a level object: hides, pauses and goes on with it.
class DynamicLevelObjectView : public Component {
public:
    Ref<DynamicLevelObject> ObjetoDinamico;

    virtual void Resumed() {}
    virtual void Paused() {}
    virtual void ChangeVisibility(bool /*value*/) {}

    void Created() override;
    DESCRIBED
};
