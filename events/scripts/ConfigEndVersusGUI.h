// The end of a match: who has won. The fuller bar decides, for some fighters have more life than others.
#pragma once

#include "events/cutscene/ComplexEvent.h"

class PlayerSlot;

class ConfigEndVersusGUI : public ComplexEvent {
public:
    // Content.
    Ref<SceneObject> winsElement, drawElement;
    std::vector<Ref<SceneObject>> pElement;  // a marker for each seat

    Routine Run() override;
    PlayerSlot* FindWinner() const;  // null for a draw
    DESCRIBED
};
