// The players walk into the baths, Captain Suds is shown in his tub, and the fight begins. Stands at the left
// edge of the arena.
#pragma once

#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/scripts/SegmentWalks.h"

class CameraTakeover;

class ParqueEndEvent : public SegmentWalk {
public:
    // Content. Whatever is missing is left out of the show.
    Ref<SpriteAnimator> cyberVelmo;  // something that moves until then
    Ref<SpriteAnimator> hardOkko;    // his figure
    Ref<Sprite> bossIntroBar;        // grows
    Ref<Sprite> bossIntroBG;         // flashes
    Ref<Sprite> bossIntroBG2, bossIntroLata, bossSombra, foamAtEnds;
    Ref<TextMesh> bossTitle;   // gets the name that the boss's bar has
    Ref<SceneObject> zoomCam;  // with its camera below it; at (-24.5, 120) from here it shows the arena
    Ref<SceneObject> mainCam;
    Ref<AudioPlayer> audioPlayer;  // none: the stage's
    std::shared_ptr<SoundClip> bossBGM, warningSound, introFail;
    Ref<SceneObject> bossController;  // is switched on and told "StartBattle"
    DESCRIBED

private:
    Routine Run() override;
    Routine ReachArena(CameraTakeover& camera);
    Routine ShowHisFace();
    Routine Zoom(Vector2 goal, float direction);
    Routine ShowHisName();
    void PlayMusic(const std::shared_ptr<SoundClip>& clip, bool loops);
};
