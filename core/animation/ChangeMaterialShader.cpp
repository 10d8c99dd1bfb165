#include "core/animation/ChangeMaterialShader.h"

DESCRIBE(ChangeMaterialShader, Component, FIELDS(newTexture, newShader), METHODS())

void ChangeMaterialShader::Started() {
    sprite = Get<Sprite>();
    if (sprite) sprite->blend = newShader;
}

void ChangeMaterialShader::AfterFrame() {
    if (!sprite || !newTexture) return;
    sprite->blend = newShader;
    sprite->collection = newTexture;  // the animator puts its own back with each frame
}
