// What gives a stage its small life: things that pass, turn, follow and blink by themselves.
#pragma once

#include "engine/sprite/Sprite.h"

// Keeps a second copy of a long piece on that side of it which the picture shows.
class ReflectionCameraFollow : public Component {
public:
    Ref<SceneObject> anchorL, anchorR;  // the ends of the piece
    Ref<SceneObject> SideObject;        // the copy
    Ref<SceneObject> Limit;             // the copy rests when the piece reaches it

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    Ref<SceneObject> stageLeft, stageRight;
    float offset = 0;
};

// Runs to the left without end, one tile after the other.
class Environment_Scroll : public Component {
public:
    float scrollSpeed = 0;  // units a second
    float tileSize = 0;

    void Started() override { startPosition = Host().LocalPosition(); }
    void Frame() override;
    DESCRIBED

private:
    Vector3 startPosition;
};

class SimpleMoveObject : public Component {
public:
    Ref<SceneObject> StartLocation, TargetLocation;
    float Speed = 0;  // units a second

    void Enabled() override;
    void Frame() override;
    DESCRIBED
};

// Turns while it is seen.
class ArteRotator : public Component {
public:
    Vector3 RotatorSpeed;  // degrees a second; a turn about x or y shows as a flat picture shows it

    void Created() override { scale_ = Host().LocalScale(); }
    void Frame() override;
    DESCRIBED

private:
    Vector3 angles_;
    Vector2 scale_;
};

// Shows one picture of a sprite's collection after the other: the pattern in a cone of light, a screen.
class PictureSequence : public Component {
public:
    float framesPerSecond = 10;

    void Frame() override;
    DESCRIBED

protected:
    virtual const std::vector<std::string>& Pictures() const = 0;
};

class AnimatedLightCookie : public PictureSequence {
public:
    std::vector<std::string> CookieFrames;
    DESCRIBED

protected:
    const std::vector<std::string>& Pictures() const override { return CookieFrames; }
};

class PlayTextureSequence : public PictureSequence {
public:
    std::vector<std::string> frames;
    DESCRIBED

protected:
    const std::vector<std::string>& Pictures() const override { return frames; }
};

// Gives a sprite the colour that a StateAnimator changes here.
class ColorAnimator : public Component, public Tinted {
public:
    Color AnimatedColor;
    Ref<Sprite> ColorToSync;

    Color& Tint() override { return AnimatedColor; }
    void AfterFrame() override;
    DESCRIBED
};
