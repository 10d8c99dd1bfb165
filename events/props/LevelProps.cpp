/*
 * Small scenery behaviours that work independently and share no state: waves that restart on a
 * timer, an island that switches itself off, a bomb that changes its sorting layer by height, and
 * a box that follows visibility.
 */
#include "events/props/LevelProps.h"

#include "engine/contact/TriggerBox.h"
#include "engine/object/Read.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(OndasObject, DynamicLevelObject, FIELDS(waveTime, SeaWave, SandWave), METHODS())
DESCRIBE(IslandObject, DynamicLevelObject, FIELDS(border), METHODS())
DESCRIBE(BombOrderInLayerCalculator, Component,
         FIELDS(m_middleSortingLayer, m_YToChangeSortingLayerFirstTime, m_YToChangeSortingLayerSecondTime),
         METHODS(Interact))
DESCRIBE(EnableCollider, DynamicLevelObjectView, FIELDS(Collider), METHODS())

void OndasObject::MovimentationProcessor() {
    timePassed += GetFrameTime();
    if (timePassed < waveTime) return;
    timePassed = 0;
    for (SpriteAnimator* wave : {SeaWave.Get(), SandWave.Get()})
        if (wave && wave->CurrentClip()) wave->Play(SpriteAnimator::Clip(wave->SharedClip()));
}

void IslandObject::OnTriggered() {
    m_canDisable = true;
    DynamicLevelObject::OnTriggered();
}

bool IslandObject::CheckInsideCamera() const {
    const StageReferences* picture = StageReferences::Main();
    // Without a main picture this is false, so a triggered island then counts as out of sight.
    return picture && picture->Shows(Position().x, border);
}

void IslandObject::MovimentationProcessor() {
    if (m_canDisable && !CheckInsideCamera()) Host().SetActive(false);
}

void BombOrderInLayerCalculator::Started() {
    renderer_ = Get<Renderer>();
    // Kept before any switch, because the second one restores it.
    if (renderer_) m_startSortingLayer = renderer_->sortingLayer;
}

void BombOrderInLayerCalculator::Frame() {
    if (!renderer_) return;
    // With heights of 300 and 500 the bomb is in the middle layer from 300 up to 500, then in its
    // first layer again. Each flag lets its switch happen once, so falling back through a height
    // changes nothing.
    if (!m_changedFirst && Position().y >= float(m_YToChangeSortingLayerFirstTime)) {
        m_changedFirst = true;
        renderer_->sortingLayer = m_middleSortingLayer;
    }
    if (!m_changedSecond && Position().y >= float(m_YToChangeSortingLayerSecondTime)) {
        m_changedSecond = true;
        renderer_->sortingLayer = m_startSortingLayer;
    }
}

void EnableCollider::ChangeVisibility(bool value) {
    if (Collider) Collider->SetEnabled(value);
}
