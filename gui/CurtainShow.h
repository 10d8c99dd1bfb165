// "Game over": a curtain falls, two spotlights find the words, they fade away, and the gloves are hung up.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"

struct CurtainShow {
    SceneObject& curtain;
    Sprite& dark;
    SpriteAnimator &leftLight, &rightLight;
    TextMesh &firstWord, &lastWord;
    SpriteAnimator& gloves;

    Routine Play() const;

private:
    void Prepare() const;
    Routine Fall() const;
    Routine FadeWords() const;
};
