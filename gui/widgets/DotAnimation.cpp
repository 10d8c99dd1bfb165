#include "gui/widgets/DotAnimation.h"

#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIState.h"

DESCRIBE(DotAnimation, Component, FIELDS(m_playOnEnabled), METHODS(Play))

void DotAnimation::Enabled() {
    if (m_playOnEnabled) Play();
}

void DotAnimation::Play() {
    StopRoutines();
    if (TextMesh* label = Get<TextMesh>()) StartRoutine(GUIState::AnimateLoadingText(*label));
}
