// A part in the pictures of a super that its fighter plays: its face across the screen, or itself.
#pragma once

#include "engine/object/Component.h"

class PlayerController;

class SpecialActor : public Component {
public:
    bool isFace = false;

    void Play(const PlayerController& fighter);             // the clip that the animator beside it names
    static void ReadFace(const PlayerController& fighter);  // while nobody minds the wait

    DESCRIBED
};

// Makes the pictures of a super from their template, and starts them with this fighter in its parts.
SceneObject& ShowSuperPictures(const std::string& name, SceneObject& screen, const PlayerController& fighter,
                               float level);
