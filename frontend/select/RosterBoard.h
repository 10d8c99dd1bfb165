// All fighters at a glance, with a frame for each seat round the one that its column shows.
#pragma once

#include "frontend/select/CharSelectGUI.h"

class RosterBoard : public Component {
public:
    // Content.
    Ref<CharSelectGUI> screen;
    std::string tileTemplate;
    Vector2 step;                           // to the next tile; they go from side to side
    std::vector<Ref<SceneObject>> cursors;  // by seat

    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    void AddTile(const PlayableCharacter& character);
    void ColourFaces();
    void OnTouch(int characterID);

    std::vector<Ref<SceneObject>> tiles_;  // in the roster's order
};
