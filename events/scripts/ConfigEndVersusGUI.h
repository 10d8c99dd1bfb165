// The end of a match: who has won, and cheers. The fuller bar decides, for some fighters have more life than
// others.
#pragma once

#include "events/cutscene/ComplexEvent.h"

class NormalPlayerController;
class PlayerSlot;

class ConfigEndVersusGUI : public ComplexEvent {
public:
    // Content.
    Ref<SceneObject> winsElement, drawElement;
    std::vector<Ref<SceneObject>> pElement;  // a marker for each seat

    Routine Run() override;
    PlayerSlot* FindWinner() const;  // null for a draw
    DESCRIBED

private:
    static void LetCheer(NormalPlayerController& winner);
};
