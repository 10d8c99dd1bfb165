#include "frontend/opening/Opening.h"

#include "frontend/opening/AnimationControlQuarto3D.h"
#include "frontend/opening/OpeningController.h"
#include "frontend/opening/PictureStory.h"
#include "frontend/opening/Splashes.h"

void RegisterOpening() {
    RegisterTypes<AnimationControlQuarto3D, OpeningController, PictureStory, PlayAudioEvent_Intro,
                  SplashesSceneController, SplashesSceneGUI>();
}
