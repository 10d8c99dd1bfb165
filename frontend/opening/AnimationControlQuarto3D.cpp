#include "frontend/opening/AnimationControlQuarto3D.h"

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "stage/session/SceneNames.h"

DESCRIBE(AnimationControlQuarto3D, Component, FIELDS(sceneAudio), METHODS())

Routine AnimationControlQuarto3D::Linger() {
    Loop::StaysAwake.Set(true, *this);
    if (AudioPlayerMenus::Instance) AudioPlayerMenus::Instance->StopBGM();
    sceneAudio->volume = VolumeBGM();
    sceneAudio->Play();
    co_await WaitSeconds{10};
    co_await WaitUntil{[this] { return !sceneAudio->IsPlaying(); }};
    co_await WaitSeconds{2};
    Scenes::Load(SceneName::Splashes);
}
