/*
 * Runs the end of a stage as one sequence: label on, stage music out, jingle, picture out, then
 * the next scene. Each step waits for the one before it.
 */
#include "events/scripts/StageClearEvent.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/scripts/StageRouting.h"
#include "gui/menu/GUIState.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/session/GameSession.h"

DESCRIBE(StageClearEvent, ComplexEvent,
         FIELDS(StageClearText, DelayTime, audioPlayer, stageClearBGM, FadeObj, Duration), METHODS())

void StageClearEvent::Started() {
    if (!audioPlayer) audioPlayer = World::FindFirst<AudioPlayer>();
}

Routine StageClearEvent::Run() {
    StageClearText->SetActive(true);
    audioPlayer->PauseBGM(true, 1);
    co_await GUIState::QuickFadeInScreen(*FadeObj, Duration);
    FadeObj->Host().SetActive(false);
    // The fade of the music runs on its own clock, so it is waited for here; otherwise the jingle
    // would cut into it.
    co_await WaitUntil{[this] { return !audioPlayer->IsPlayingBGM(); }};
    co_await WaitSeconds{0.2f};

    audioPlayer->CutToBGM(stageClearBGM, /*loops=*/false);
    co_await WaitSeconds{DelayTime};

    FadeObj->Host().SetActive(true);
    audioPlayer->StopBGM(Duration);
    co_await GUIState::QuickFadeOutScreen(*FadeObj, Duration);
    if (GameSession::Instance)
        GameSession::Instance->PersistPlayerStatus = false;  // a new clock, a whole life
    // Besides answering the scene, this records the clear where that is still due and saves the
    // run, so it must come before the load.
    const std::string next = StageRouting::LeadOn();
    TouchJoystickInput::ShowControls(false);
    Rooms::SetPaused(true);
    Scenes::Load(next);
}
