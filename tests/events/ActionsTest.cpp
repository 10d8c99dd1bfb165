/*
 * Runs nearly every kind of cutscene step in a real scene and checks its effect, how long it holds
 * the list up and what it leaves behind. Steps are put together as JSON text, loaded together with
 * the objects they name, then played while simulated frames pass. Measured times leave out pauses,
 * which shows what stands still in them and what goes on. The later part has one or two players
 * walk, line up and step apart, with a boss, a wall or the edge of the picture in their way.
 */
#include "audio/AudioPlayer.h"
#include "audio/AudioSFX.h"
#include "audio/Volumes.h"
#include "core/walk/Wall.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/Walk.h"
#include "gui/InGameGUI.h"
#include "gui/hud/BossHUD.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/loading/TempLoadAsync.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "tests/events/Mishaps.h"
#include "tests/events/setpieces/FeltPad.h"

using ActionsTest = CutsceneTest;

// Notes what it is told.
class Ear : public Component {
public:
    // Holds only the last message as text, so that one string can be compared whatever type the
    // value had.
    std::string heard;
    void Flag(bool value) { heard = value ? "yes" : "no"; }
    void Number(int value) { heard = std::to_string(value); }
    // Turned into whole percent, so 0.5 reads "50%" and can't be mistaken for the whole number's
    // text.
    void Share(float value) { heard = std::to_string(int(value * 100)) + "%"; }
    void Word(const std::string& value) { heard = value; }
    void Nothing() { heard = "nothing"; }
    DESCRIBED
};
// A message finds its method by name through this list, so a method added above has to be named
// here too.
DESCRIBE(Ear, Component, FIELDS(), METHODS(Flag, Number, Share, Word, Nothing))

static const std::string THINGS = R"(
    {"name": "Box"}, {"name": "There", "position": [300, 40]}, {"name": "Above", "position": [0, 100]},
    {"name": "Lamp", "components": {"StateAnimator": {"states": [{"name": "Hangs"}, {"name": "Swings", "seconds": 1}]}}},
    {"name": "Rook", "components": {"Sprite": {"collection": "sprites/rook"}, "SpriteAnimatorTimeControled": {}}})";

TEST_F(ActionsTest, WhatTakesTimeStandsStillInAPause) {
    // The seconds each step holds its list up. MoveObject, for example, has about 303 units to go
    // at 100 a second, hence 3; the smooth one goes 100 upwards at a steady 50, hence 2.
    const std::pair<std::string, float> cases[] = {
        {R"("WaitForSeconds", "m_amountTime": 2)", 2},
        {R"("ScrollCamera", "m_target": "/There")", 2},
        {R"("ScrollCameraSmooth", "m_target": "/There", "m_endSpeed": 30, "m_floorToIntPositions": true)", 4},
        {R"("MoveObject", "m_obj": "/Box", "m_targetPos": "/There", "m_speed": 100)", 3},
        {R"("MoveObjectSmooth", "m_obj": "/Box", "m_targetPos": "/Above", "m_isY": true, "m_speed": 50,
            "m_endSpeed": 50)",
         2},
        {R"("SFXPitchControl", "m_audioPlayer": "/Music", "m_operation": "PitchChange", "m_fadeAmount": 1)",
         1},
        {R"("SetVibration", "breakVibrationTime": 1, "m_waitCompletion": true)", 1},
        {R"("CameraShake", "m_shakeTime": 1, "m_waitCompletion": true)", 1},
        {R"("SpriteAnimationSpeed", "m_spriteAnimator": "/Rook", "m_animationName": "idle", "m_duration": 1)",
         1},
    };
    for (const auto& [step, seconds] : cases) {
        SCOPED_TRACE(step);
        Cutscene& list = Write(R"({"do": )" + step + "}", THINGS);
        list.Interact();
        Pass(0.5f);
        PauseFor(5);
        // The 5 seconds of pause are not added, and they are longer than the longest step. One
        // that ran on through the pause would be over already and come out at 0.5.
        EXPECT_NEAR(0.5f + PassUntil([&] { return !list.IsRunning(); }), seconds, 0.1f);
    }
}

// Each of these changes something at once that hasn't been so before.
TEST_F(ActionsTest, ASingleStepDoesWhatItSays) {
    struct Case {
        const char* step;
        // Asked twice, before the step and after it, and has to turn from false to true.
        std::function<bool()> isDone;
    };
    // The lookups are functions because the table is built before the scene is opened, and because
    // some steps switch or move what they find.
    const auto box = [] { return World::Find("Box"); };
    const auto camera = [] { return CameraController::Main(); };
    const auto bar = [] { return InGameGUI::Instance->bossHUDReference->IsActive(); };
    // The name compared is the English one. The second boss takes the bar over while it still
    // shows the first.
    const auto barIsOf = [](const char* boss, const char* name, BossHUD::BossType type) {
        const auto& his = *InGameGUI::Instance->bossHUDReference->Get<BossHUD>();
        return his.playerController == &The<PlayerController>(boss) && his.characterName->text == name &&
               his.bossType == type;
    };
    const auto music = []() -> SoundSource& { return The<SoundSource>("Music"); };
    const auto horn = [] { return The<AudioSFX>("Horn").IsPlayingSFX(); };
    // All steps run in one scene in this order, and many need what the step before has left: Box
    // is switched off before it can be switched on, and the music is paused before it resumes.
    // Once Box hangs under There it is no longer found by its bare name, so steps that look for it
    // that way belong further up.
    const Case cases[] = {
        {R"("EnableSceneObject", "m_object": "/Box")", [&] { return !box()->IsActive(); }},
        {R"("EnableSceneObject", "m_object": "/Box", "m_enabled": true)", [&] { return box()->IsActive(); }},
        {R"("SendMessage", "linkedObject": "/Box", "messageToSend": "TurnOff")",
         [&] { return !box()->IsActive(); }},
        {R"("SendMessage", "linkedObject": "/Box", "messageToSend": "TurnOn")",
         [&] { return box()->IsActive(); }},
        {R"("CopyTransform", "m_sourceObj": "/There", "m_targetObj": "/Box")",
         [&] { return box()->Position() == Vector3(300, 40) && box()->IsTurned(); }},
        {R"("SetParent", "m_target": "/Box", "m_parent": "/There")",
         [] { return World::Find("There/Box") != nullptr; }},
        {R"("SetParent", "m_target": "/There/Leaf")", [] { return World::Find("Leaf") != nullptr; }},
        {R"("EnableBehaviour", "m_class": {"object": "/Rook", "type": "Sprite"})",
         [] { return !The<Sprite>("Rook").IsEnabled(); }},
        {R"("PlayAnimatorState", "m_animator": "/Lamp", "m_clipName": "Rises")",
         [] { return The("Lamp").Position().y > 10; }},
        {R"("SpriteInvertLook", "m_sprite": "/Rook")", [] { return The("Rook").IsTurned(); }},
        {R"("SpriteInvertLook", "m_sprite": "/Rook", "m_lookingRight": true)",
         [] { return !The("Rook").IsTurned(); }},

        {R"("PauseTimer")", [] { return bool(Stage().isTimerPaused); }},
        {R"("ResumeTimer")", [] { return !Stage().isTimerPaused; }},
        {R"("PauseGame")", [] { return StageController::IsGamePaused && Stage().isTimerPaused; }},
        {R"("ResumeGame")", [] { return !StageController::IsGamePaused && !Stage().isTimerPaused; }},
        {R"("SetupBossHud", "Boss": "/Nip", "bossType": "Hardko", "bossName_EN": "ONE", "bossName_BR": "UM")",
         [&] { return bar() && barIsOf("Nip", "ONE", BossHUD::BossType::Hardko); }},
        {R"("SetupBossHud", "Boss": "/Hush", "bossType": "BigBoss", "bossName_EN": "TWO", "bossName_BR": "DOIS")",
         [&] { return barIsOf("Hush", "TWO", BossHUD::BossType::BigBoss); }},
        {R"("HideBossHud")", [&] { return !bar(); }},
        {R"("ShowBossHud")", bar},

        {R"("FadeCamera", "m_fadeObj": "/Curtain", "m_mode": "FadeOut")",
         [&] {
             // It is the picture that fades out, so the curtain ends up opaque. It starts at x 900
             // and must also have been brought to the middle.
             return The("Curtain").IsActive() && The<Sprite>("Curtain").color.a == 1 &&
                    The("Curtain").Position() == Vector3{};
         }},
        {R"("SetCameraPosition", "m_targetPosition": "/There")",
         [&] { return camera()->Position().x == 300; }},
        {R"("SetCameraLimits", "m_leftLimits": 250, "m_rightLimits": 900)",
         [&] { return camera()->f_limitLeft == 250 && camera()->f_limitRight == 900; }},
        {R"("LockPlayersInScreen")",
         [] {
             // Without m_lock the step unlocks, and both limits have to go together.
             const FighterMovement& his = Fighter(1).movement;
             return !his.b_limitPlayerInScreenBounds && !his.b_limitPlayerInGamePlayLane;
         }},
        {R"("LockPlayersInScreen", "m_lock": true)",
         [] {
             const FighterMovement& his = Fighter(1).movement;
             return his.b_limitPlayerInScreenBounds && his.b_limitPlayerInGamePlayLane;
         }},
        {R"("SetPlayerPosition", "m_targetPos": ["/Near", "/There"])",
         [] {
             // The targets are dealt out in the order of the seats.
             return Fighter(0).v2_groundReference == Vector2{-60, 20} &&
                    Fighter(1).v2_groundReference == Vector2{300, 40};
         }},
        {R"("SetPlayerLookDirection", "m_character": "/Two")", [] { return !Fighter(1).b_right; }},

        {R"("BGMControl", "m_operation": "Pause")", [&] { return !music().IsPlaying(); }},
        {R"("BGMControl", "m_operation": "Resume")", [&] { return music().IsPlaying(); }},
        {R"("BGMControl", "m_operation": "VolumeChange", "m_targetVol": 0.5)",
         [&] { return music().volume == VolumeBGM() / 2; }},
        {R"("BGMControl", "m_operation": "LoopChange", "m_loop": false)",
         [&] { return !music().loop && music().volume == VolumeBGM() / 2; }},
        {R"("BGMControl", "m_audioClip": "boss")", [&] { return music().clip == SoundClip::Load("boss"); }},
        {R"("BGMControl", "m_audioClip": "warning", "m_shouldTransition": true)",
         [&] { return music().clip == SoundClip::Load("warning"); }},
        {R"("BGMControl", "m_operation": "Stop")", [&] { return !music().IsPlaying(); }},
        {R"("PlaySFX", "m_audio": "/Horn")", horn},
        {R"("SFXPitchControl", "m_audioSFX": "/Horn", "m_operation": "Stop")", [&] { return !horn(); }},
        {R"("SFXPitchControl", "m_audioSFX": "/Horn", "m_audioClip": "ship_horn")", horn},
        {R"("StopSFX", "m_audio": "/Horn")", [&] { return !horn(); }},
    };
    std::string objects = R"({"name": "Near", "position": [-60, 20]}, {"name": "Box"},
        {"name": "Curtain", "template": "Cutscenes/Cover", "position": [900, 0]},
        {"name": "There", "position": [300, 40], "turned": true, "children": [{"name": "Leaf"}]},
        {"name": "Nip", "template": "Fighters/nip", "active": false},
        {"name": "Hush", "template": "Fighters/hush", "active": false},
        {"name": "Lamp", "components": {"StateAnimator": {"states": [{"name": "Hangs"},
            {"name": "Rises", "seconds": 1, "tracks": [{"value": "Y", "keys": [[0, 10], [1, 50]]}]}]}}},
        {"name": "Horn", "components": {"AudioSFX": {}, "SoundSource": {"clip": "ship_horn"}}},
        {"name": "Rook", "components": {"Sprite": {"collection": "sprites/rook"}}})";
    for (size_t i = 0; i < std::size(cases); ++i)
        objects += "," + Named(std::to_string(i), R"({"do": )" + std::string(cases[i].step) + "}");
    StartRun(2);
    Open(objects);
    for (size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(cases[i].step);
        // Guards the table itself: a step whose effect was there before would pass without doing
        // anything.
        EXPECT_FALSE(cases[i].isDone()) << "already";
        Play(The<Cutscene>(std::to_string(i)));
        // One more frame, for effects that show only when the components have run again.
        Pass(FRAME);
        EXPECT_TRUE(cases[i].isDone());
    }
}

TEST_F(ActionsTest, AMessageTakesItsValueAlong) {
    RegisterTypes<Ear>();
    // All three values are present in each message, so what arrives shows that the send flags
    // choose and not the mere presence of a value. There is no bool among them: a flag sent
    // without customBoolValue arrives as false.
    const std::string all = R"(, "customValue": 7, "customFloatValue": 0.5, "customStringValue": "hum")";
    for (const auto& [message, heard] :
         {std::pair{R"("Nothing")", "nothing"},
          {R"("Flag", "sendValue": true, "sendBoolValue": true, "customBoolValue": true)", "yes"},
          {R"("Flag", "sendValue": true, "sendBoolValue": true)", "no"},
          {R"("Number", "sendValue": true, "sendIntValue": true)", "7"},
          {R"("Share", "sendValue": true, "sendFloatValue": true)", "50%"},
          {R"("Word", "sendValue": true, "sendStringValue": true)", "hum"}}) {
        Play(Write(R"({"do": "SendMessage", "linkedObject": "/Ear", "customMessage": )" +
                       std::string(message) + all + "}",
                   R"({"name": "Ear", "components": {"Ear": {}}})"));
        EXPECT_EQ(The<Ear>("Ear").heard, heard);
    }
}

TEST_F(ActionsTest, ASmoothMoveBeginsAndEndsAtItsSpeeds) {
    const std::pair<std::string, const char*> cases[] = {
        {R"("MoveObjectSmooth", "m_obj": "/Box", "m_targetPos": "/There")", "Box"},
        {R"("ScrollCameraSmooth", "m_target": "/There")", "Camera"}};
    for (const auto& [step, moved] : cases)
        for (const auto& [speed, endSpeed] : {std::pair{240, 60}, {60, 240}}) {
            Cutscene& list = Write(R"({"do": )" + step + R"(, "m_speed": )" + std::to_string(speed) +
                                       R"(, "m_endSpeed": )" + std::to_string(endSpeed) + "}",
                                   THINGS);
            std::vector<float> places;
            list.Interact();
            PassUntil([&] {
                // The condition is asked in each frame, which makes it the place to record the
                // path.
                places.push_back(The(moved).Position().x);
                return !list.IsRunning();
            });
            // Speed in x from two neighbouring frames. Box also has 40 to climb on its way of 300,
            // so its 240 show as about 238 here, well within the 20 allowed.
            const auto speedAt = [&](size_t frame) { return (places[frame] - places[frame - 1]) / FRAME; };
            // A few frames away from both ends, where a step may cover only part of a frame's
            // distance.
            EXPECT_NEAR(speedAt(3), speed, 20) << step;
            EXPECT_NEAR(speedAt(places.size() - 5), endSpeed, 20) << step;
        }
}

// Half the way there.
TEST_F(ActionsTest, ASmoothMoveKeepsItsSpeedForLongerAsItIsEased) {
    std::map<std::string, float> speeds;
    for (const char* ease : {"In", "Linear", "Out"}) {
        Write(
            R"({"do": "MoveObjectSmooth", "m_obj": "/Box", "m_targetPos": "/There", "m_speed": 240, "m_endSpeed": 60,
                  "ease": ")" +
                std::string(ease) + R"("})",
            THINGS)
            .Interact();
        const auto x = [] { return The("Box").Position().x; };
        // Box starts at 0 and There is at 300, so 150 is half the way. The speed is falling from
        // 240 to 60, and at this point the ease decides how much of it is left: most with Out,
        // least with In.
        PassUntil([&] { return x() >= 150; });
        const float middle = x();
        Pass(FRAME);
        speeds[ease] = (x() - middle) / FRAME;
    }
    EXPECT_GT(speeds["Out"], speeds["Linear"] + 10);
    EXPECT_LT(speeds["In"], speeds["Linear"] - 10);
}

TEST_F(ActionsTest, AShakeKeepsToItsDirectionAndStrength) {
    for (bool isAcross : {false, true}) {
        const std::string still = isAcross ? "Y" : "X", shaken = isAcross ? "X" : "Y";
        // The letter completes the field names: with isAcross false the text says m_shakeInX false
        // and m_shakeStrengthInY 9, so only the height may change.
        Cutscene& list = Write(R"({"do": "CameraShake", "m_shakeIn)" + still +
                                   R"(": false, "m_shakeStrengthIn)" + shaken + R"(": 9, "m_shakeTime": 1})",
                               THINGS);
        const Vector2 place = Camera::Main()->Position();
        Vector2 farthest;
        list.Interact();
        // 50 frames are less than the second the shake lasts, so it is measured only while it is
        // going on. The largest distance counts, as a single frame may catch the camera near its
        // place.
        for (int frame = 0; frame < 50; ++frame) {
            Pass(FRAME);
            const Vector2 now = Camera::Main()->Position();
            farthest.x = std::max(farthest.x, std::abs(now.x - place.x));
            farthest.y = std::max(farthest.y, std::abs(now.y - place.y));
        }
        EXPECT_NEAR(isAcross ? farthest.x : farthest.y, 9, 3) << shaken;
        // Exactly 0: the direction switched off must not get even a trace of the shake.
        EXPECT_EQ(isAcross ? farthest.y : farthest.x, 0) << still;
    }
}

TEST_F(ActionsTest, BothPadsRumbleAsTheyAreToldAndRestAfterwards) {
    StartRun(2);
    Cutscene& list = Write(R"({"do": "SetVibration", "breakVibrationTime": 1, "m_waitCompletion": true,
        "breakVibrationTimeintensityX": 0.6, "breakVibrationTimeintensityY": 0.3})");
    const std::array pads{std::make_shared<FeltPad>(), std::make_shared<FeltPad>()};
    // The pads are exchanged before the list starts, so they feel the rumble from its beginning. X
    // drives the left motor and Y the right one.
    for (int seat : {0, 1}) Seat(seat).m_playerInput = pads[size_t(seat)];
    list.Interact();
    Pass(0.5f);
    for (const auto& pad : pads) EXPECT_EQ(std::pair(pad->leftMotor, pad->rightMotor), std::pair(0.6f, 0.3f));
    PassUntil([&] { return !list.IsRunning(); });
    for (const auto& pad : pads) EXPECT_TRUE(pad->Rests());
}

TEST_F(ActionsTest, WhatHasNothingToWaitForEndsAtOnce) {
    // Some have nothing to do, such as a wait of -1 seconds, a character who isn't in the game or
    // a message without a receiver; others are simply not asked to wait. The smooth move goes by x
    // unless m_isY is set, and Above has the same x as Box, so there is no way to go.
    for (const std::string step : {
             R"("WaitForSeconds", "m_amountTime": -1)",
             R"("WaitScenarioLoopEnded")",
             R"("ControlPlayerInput", "m_character": "/Two")",
             R"("MoveCharacter", "m_character": "/Two", "m_targetPos": "/There")",
             R"("CameraShake", "m_shakeInX": false, "m_shakeInY": false, "m_waitCompletion": true)",
             R"("FadeCamera", "m_fadeObj": "/Rook", "m_duration": 0)",
             R"("MoveObjectSmooth", "m_obj": "/Box", "m_targetPos": "/Above", "m_speed": 9, "m_endSpeed": 9)",
             R"("InstantiateCharacter", "SpawnPosition": "/One")",
             R"("SendMessage", "constantID": 7, "messageToSend": "Interact")",
             R"("PlaySpriteAnimation", "m_spriteAnimator": "/Rook", "m_clipName": "punch_1")",
             R"("PlayAnimatorState", "m_animator": "/Lamp", "m_clipName": "Swings")",
             R"("CameraShake")",
             R"("SetVibration", "breakVibrationTime": 1)",
         })
        EXPECT_EQ(Play(Write(R"({"do": )" + step + "}", THINGS)), 0) << step;
}

TEST_F(ActionsTest, RampsAndFadesTakeTheirTimeAndEndExactlyAtTheirGoal) {
    const float took = Play(Write(
        R"({"do": "SFXPitchControl", "m_audioPlayer": "/Music", "m_operation": "PitchChange", "m_targetVol": 2},
                  {"do": "FadeCamera", "m_fadeObj": "/Rook"},
                  {"do": "PlayAnimatorState", "m_animator": "/Lamp", "m_clipName": "Swings", "m_waitAnimationEnd": true},
                  {"do": "MoveObject", "m_obj": "/Box", "m_targetPos": "/There", "m_speed": 170})",
        THINGS));
    // The pitch change and the fade, which name no time, take 0.3 seconds together, the lamp 1,
    // and the walk of about 303 units at 170 a second 1.78: some 3.1 in all.
    EXPECT_NEAR(took, 0.1f + 0.2f + 1 + Distance({0, 0}, {300, 40}) / 170, 0.1f);
    // Compared without tolerance, here and below: the last frame has to set the goal itself and
    // not stop just before or behind it.
    EXPECT_EQ(The<SoundSource>("Music").pitch, 2);
    EXPECT_EQ(The<Sprite>("Rook").color.a, 0);
    EXPECT_EQ(The("Box").Position(), Vector3(300, 40));
}

TEST_F(ActionsTest, AllNoiseFadesAndWhatBeginsMeanwhileGoesOn) {
    const auto sound = [](const std::string& name, const std::string& fields) {
        return R"({"name": ")" + name + R"(", "components": {"AudioSFX": {}, "SoundSource": {)" + fields +
               "}}}";
    };
    const std::string loop = R"("clip": "ambience_street", "loop": true)";
    // No player or noise is named, so the step concerns all of them: Street loops and plays, Lift
    // loops but is still silent, Horn plays once.
    Cutscene& list = Write(R"({"do": "SFXPitchControl", "m_operation": "Stop", "m_fadeAmount": 1})",
                           sound("Street", loop + R"(, "playAtStart": true)") + "," + sound("Lift", loop) +
                               "," + sound("Horn", R"("clip": "ship_horn", "playAtStart": true)"));
    const float full = The<SoundSource>("Street").volume;
    // The list ends at once while the fade goes on without it.
    EXPECT_EQ(Play(list), 0);
    Pass(0.5f);
    // Begins in the middle of the fade and must be neither made quieter nor stopped by it.
    The<AudioSFX>("Lift").PlaySFX();
    const float faded = The<SoundSource>("Street").volume;
    EXPECT_TRUE(faded > 0 && faded < full) << "it fades: " << faded << " of " << full;
    // Horn is no loop and keeps its volume.
    EXPECT_EQ(The<SoundSource>("Horn").volume, full);
    // Only 0.6 seconds of the fade's one pass outside the pause. That Street is silent afterwards
    // shows that sound goes on fading while the game is paused.
    PauseFor(2);
    Pass(0.1f);
    EXPECT_FALSE(The<SoundSource>("Street").IsPlaying());
    EXPECT_TRUE(The<SoundSource>("Lift").IsPlaying());
    EXPECT_EQ(The<SoundSource>("Lift").volume, full);
}

TEST_F(ActionsTest, ATuneOrNoiseFadesBeforeTheNextOneBegins) {
    for (const auto& [step, source] :
         {std::pair{R"("BGMControl")", "Music"}, {R"("SFXPitchControl", "m_audioSFX": "/Noise")", "Noise"}}) {
        SCOPED_TRACE(source);
        Cutscene& list = Write(
            R"({"do": )" + std::string(step) +
                R"(, "m_audioClip": "warning", "m_shouldTransition": true, "m_fadeAmount": 1})",
            R"({"name": "Noise", "components": {"AudioSFX": {}, "SoundSource": {"clip": "ambience_street", "loop": true,
                "playAtStart": true}}})");
        const SoundSource& heard = The<SoundSource>(source);
        // Clip and volume are noted before the step. The same source plays both sounds, so the new
        // clip has to get back the full volume the fade has taken away.
        const auto before = heard.clip;
        const float full = heard.volume;
        EXPECT_EQ(Play(list), 0);
        // Half of the fade: still the old clip, but quieter. The clip changes only when the fade
        // is through.
        Pass(0.5f);
        EXPECT_TRUE(heard.clip == before) << "it fades first";
        EXPECT_TRUE(heard.volume > 0 && heard.volume < full)
            << "it fades: " << heard.volume << " of " << full;
        Pass(2);
        EXPECT_TRUE(heard.IsPlaying() && heard.clip == SoundClip::Load("warning"));
        EXPECT_NEAR(heard.volume, full, 0.01f);
    }
}

TEST_F(ActionsTest, AMoveEndsWhenItsObjectGoes) {
    Cutscene& list =
        Write(R"({"do": "MoveObject", "m_obj": "/Box", "m_targetPos": "/There", "m_speed": 1})", THINGS);
    list.Interact();
    World::Destroy(The("Box"));
    Pass(0.1f);
    EXPECT_FALSE(list.IsRunning());
}

TEST_F(ActionsTest, AClipIsWaitedForAndItsObjectRemoved) {
    Cutscene& list =
        Write(R"({"do": "PlaySpriteAnimation", "m_spriteAnimator": "/Rook", "m_clipName": "punch_1",
        "m_overrideFPS": 2, "m_playReversed": true, "m_waitAnimationEnd": true, "m_removeOnFinish": true})",
              THINGS);
    const size_t pictures = The<SpriteAnimator>("Rook").FindClip("punch_1")->steps.size();
    // At 2 pictures a second the clip lasts half a second for each of them, whatever its own speed
    // is, and backwards as long as forwards.
    EXPECT_NEAR(Play(list), float(pictures) / 2, 0.1f);
    EXPECT_FALSE(The("Rook").IsActive());
}

TEST_F(ActionsTest, AClipSpeedsUpWhileItPlays) {
    Write(R"({"do": "SpriteAnimationSpeed", "m_spriteAnimator": "/Rook", "m_animationName": "walk",
        "m_iniTime": 4, "m_endTime": 40, "m_duration": 2})",
          THINGS)
        .Interact();
    // A pace that rises evenly from 4 to 40 pictures a second would show about 13 in the first
    // second and 31 in the next, hence more than double.
    std::array<int, 2> pictures{};  // in each second
    for (int& shown : pictures)
        for (int frame = 0; frame < 60; ++frame) {
            const int before = The<SpriteAnimator>("Rook").CurrentStep();
            Pass(FRAME);
            // Counts the frames in which the picture has changed. At 60 frames a second a pace of
            // 40 leaves no change uncounted.
            shown += The<SpriteAnimator>("Rook").CurrentStep() != before;
        }
    EXPECT_GT(pictures[0], 5);
    EXPECT_GT(pictures[1], 2 * pictures[0]);
}

TEST_F(ActionsTest, AMarkedPictureStartsACutsceneOnce) {
    Play(
        Write(R"({"do": "SpriteAnimationTriggerCutscene", "m_spriteAnimator": "/Rook", "m_cutscene": "/Other",
                   "m_eventInfoToListen": "BANG"})",
              THINGS + "," + Named("Other", R"({"do": "Note", "text": "X"})")));
    // The clip loops, so the marked picture comes round again, and yet the cutscene may start only
    // once. The mark is in small letters while the step listens for capitals: case makes no
    // difference.
    SheetClip clip{"any", 10, SheetClip::Wrap::Loop, 0, {{0, "hush"}, {0, "bang"}}};
    The<SpriteAnimator>("Rook").Play(std::make_shared<SheetClip>(clip));
    // The first picture carries another mark, so nothing has started yet.
    EXPECT_EQ(notes, "");
    Pass(1);
    EXPECT_EQ(notes, "X");
}

TEST_F(ActionsTest, ALockedPlayerIsWalkedAndStaysLocked) {
    Play(Write(R"({"do": "ControlPlayerInput", "m_character": "/One", "m_lock": true},
                  {"do": "MoveCharacter", "m_character": "/One", "m_targetPos": "/There"})",
               THINGS));
    // The walk has to work in spite of the lock and may end up to 10 units from the goal.
    // Afterwards the player is still locked, and the inputs that walked him are off again.
    EXPECT_LE(Distance(Fighter().v2_groundReference, {300, 40}), 10);
    EXPECT_TRUE(Fighter().input_playerInput->b_inputLocked);
    EXPECT_FALSE(Fighter().input_playerInput->b_animInputs);
}

TEST_F(ActionsTest, ASceneLetsEverybodyComeToStandFirst) {
    struct Case {
        const char* who;
        std::function<void()> happens;
    };
    for (const Case& each : {Case{"who jumps", [] { Tap(0, "JUMP"); }},
                             {"who strikes", [] { Tap(0, "KICK"); }},
                             {"who picks something up",
                              [] {
                                  // The knife lies at the player's feet and gets a moment to be
                                  // there before the punch, which then picks it up instead of
                                  // striking.
                                  World::Spawn("Items/Knife", Fighter().v2_groundReference);
                                  Pass(0.1f);
                                  Tap(0, "PUNCH");
                              }},
                             {"who is knocked down",
                              [] {
                                  AttackConfigurations blow;
                                  blow.b_forceStun = true;
                                  Fighter().ReceiveHit(nullptr, nullptr, nullptr, AttackInfo::Of(blow), {},
                                                       /*forceHitSuccess=*/true, /*blockRPC=*/false);
                              }},
                             {"who dies", [] { Fighter().KillPlayer(); }}}) {
        SCOPED_TRACE(each.who);
        // Life is asked for too, so whoever has died must be back in the game before the scene
        // goes on.
        const auto stands = [] {
            return Fighter().IsIn(PLAYER_STATE::IDLE) && !Fighter().b_attackInAction &&
                   Fighter().f_currentLife > 0;
        };
        Cutscene& list = Write(R"({"do": "HoldPlayers"}, {"do": "Note", "text": "a"})");
        EXPECT_TRUE(stands());
        each.happens();
        // Without waiting for the player to leave his stand, the list might begin while he is
        // still idle and prove nothing.
        PassUntil([&] { return !stands(); });
        list.Interact();
        // The note follows HoldPlayers in the list, so it falls at the moment the hold lets go,
        // and everybody has to be standing right then.
        PassUntil([this] { return notes == "a"; });
        EXPECT_TRUE(stands());
    }
}

TEST_F(ActionsTest, WhoRunsIsThereSooner) {
    const std::string walk = R"({"do": "HoldPlayers"}, {"do": "WalkPlayers", "m_targetPos": "/There")";
    const float walking = Play(Write(walk + "}", THINGS));
    // Both walks cover the same way from the same start; running has to save at least a fifth of
    // the time.
    EXPECT_LT(Play(Write(walk + R"(, "m_run": true})", THINGS)), walking * 0.8f);
}

TEST_F(ActionsTest, WhoIsStuckOnAWalkIsPutAtItsGoal) {
    Cutscene& list =
        Write(R"({"do": "MoveCharacter", "m_character": "/One", "m_targetPos": "/There"})", THINGS);
    // Keeps the player from moving at all, so that he can't get nearer to the goal.
    Fighter().b_stopMovimentationProcessor = true;
    list.Interact();
    // The pause comes straight after the start and must not count as being stuck: the whole of
    // longestStall is still to pass afterwards.
    PauseFor(10);
    EXPECT_NEAR(PassUntil([&] { return !list.IsRunning(); }), Gait{}.longestStall, 0.1f);
    EXPECT_EQ(Fighter().v2_groundReference, (Vector2{300, 40}));
}

TEST_F(ActionsTest, AWalkEndsThoughItsGoalLiesBeyondThePicture) {
    Cutscene& list =
        Write(R"({"do": "MoveCharacter", "m_character": "/One", "m_targetPos": "/There"})", THINGS);
    // Moved to where the picture doesn't reach, so the player can't arrive there. The walk has to
    // give up on its own.
    The("There").SetPosition({-200, 40});
    list.Interact();
    EXPECT_LT(PassUntil([&] { return !list.IsRunning(); }), 9);
}

using WinnersTest = MishapTest;

TEST_F(WinnersTest, WalkIntoARowInWhichWhoIsAheadStaysAhead) {
    struct Case {
        const char *where, *more;
        // The seat of the one who is ahead in the walking direction; he takes the place itself and
        // the other stands behind him.
        int foremost;
        float from, itsPlace;
    };
    // To the right, seats 0 and 1 begin at 100 and 110, so seat 1 leads and ends at 300. To the
    // left they begin at 380 and 390, and seat 0 leads. With aroundIt the row has its middle at
    // the goal, which puts the leader 31 beyond it.
    for (const Case& each : {Case{"to the right", "", 1, 100, 300},
                             {"to the left", R"(, "orientationIsRight": false)", 0, 380, 300},
                             {"into a wide door", R"(, "aroundIt": true)", 1, 100, 331}}) {
        SCOPED_TRACE(each.where);
        Cutscene& list = Write(R"({"do": "HoldPlayers"}, {"do": "WalkPlayers", "m_targetPos": "/There")" +
                                   std::string(each.more) + "}",
                               THINGS);
        Join();
        for (int seat : {0, 1}) PlaceFighter(Fighter(seat), {each.from + 10 * float(seat), 40});
        list.Interact();
        // Waits for the one behind to set off. He may do so only when the leader is already a full
        // gap of 56 ahead, though they began 10 apart.
        PassUntil([&] { return Fighter(1 - each.foremost).IsIn(PLAYER_STATE::WALK); });
        EXPECT_GE(Fighter(1).v2_groundReference.x - Fighter(0).v2_groundReference.x, 56) << "too early";
        PassUntil([&] { return !list.IsRunning(); });
        EXPECT_NEAR(Fighter(each.foremost).v2_groundReference.x, each.itsPlace, 3);
        EXPECT_GE(Fighter(1).v2_groundReference.x - Fighter(0).v2_groundReference.x, 56);
        for (int seat : {0, 1}) EXPECT_EQ(Fighter(seat).b_right, each.foremost == 1);

        NormalPlayerController& first = Fighter(each.foremost);
        // The leader is put 40 beyond his place, so he walks back against the row's direction and
        // has to be turned again at the end.
        PlaceFighter(first, {each.itsPlace + (each.foremost == 1 ? 40.f : -40.f), 40});
        Play(list);
        EXPECT_EQ(first.b_right, each.foremost == 1) << "who has come back from beyond it turns round again";
    }
}

TEST_F(WinnersTest, StandInARowAlsoWhereThePictureHasLeftItsPlaceBehind) {
    Cutscene& list =
        Write(R"({"do": "HoldPlayers"}, {"do": "WalkPlayers", "m_targetPos": "/There"})", THINGS);
    World::Find("There")->SetPosition({20, 40});
    Join();
    // The goal is at x 20, so one standing 56 behind it would be at -36. The row has to be shifted
    // instead of sending him where he can't go.
    for (int seat : {0, 1}) PlaceFighter(Fighter(seat), {100 + 70 * float(seat), 40});
    EXPECT_LT(Play(list), 5) << "somebody treads on the spot";
    EXPECT_GE(Fighter(1).v2_groundReference.x - Fighter(0).v2_groundReference.x, 56);
}

TEST_F(WinnersTest, StepOutOfEachOtherAsFarAsThePlaceLetsThem) {
    struct Case {
        const char* where;
        float first, second;  // their x
    };
    // The wall object is 40 wide around x 270, so its near side is at 250. If either number
    // changes, this one has to follow.
    constexpr float WALL = 250, EDGE = 4;
    // At the wall there is room only to the left and at the edge only to the right, so one player
    // has to go the whole way. The last pair is 60 apart already, more than the 55 needed, and
    // must stay.
    for (const Case& each : {Case{"in the open", 150, 152},
                             {"in one spot", 150, 150},
                             {"beside a wall", WALL - 2, WALL - 8},
                             {"at the picture's edge", EDGE, EDGE + 3},
                             {"apart", 80, 140}}) {
        SCOPED_TRACE(each.where);
        Cutscene& list = Write(
            R"({"do": "HoldPlayers"}, {"do": "SpreadPlayers"})",
            R"({"name": "Wall", "position": [270, 50], "components": {"Wall": {}, "TriggerBox": {"size": [40, 200]}}})");
        Join();
        Pass(2);
        const Vector2 before[] = {{each.first, 50}, {each.second, 52}};
        for (int seat : {0, 1}) PlaceFighter(Fighter(seat), before[seat]);
        Pass(0.1f);
        EXPECT_LT(Play(list), 1.2f);
        EXPECT_GT(std::abs(Fighter(0).v2_groundReference.x - Fighter(1).v2_groundReference.x), 55);
        for (int seat : {0, 1}) {
            EXPECT_TRUE(Fighter(seat).b_right);
            if (each.second - each.first > 55) {
                // Exactly the same place, height included: who stands far enough apart isn't moved
                // at all.
                EXPECT_EQ(Fighter(seat).v2_groundReference, before[seat]);
            }
        }
    }
}

TEST_F(WinnersTest, StepOutOfABeatenBossTheShortestWayAndStayThere) {
    // The first makes sure the boss's picture is broad enough to be in the way, the second is the
    // room a player needs beside it, on top of the picture's own edge.
    constexpr float WIDE = 40, HALF_A_WINNER = 15;
    struct Case {
        const char* where;
        float boss;
        float first, second;  // their x
        bool areOnHisRight[2];
        bool isBeaten = true, walk = true;
    };
    // At x 200 the player at 190 leaves to the left and the one at 215 to the right; from one spot
    // they go to different sides. A boss at 60 or 370 leaves no room between him and the edge, so
    // both go to the same side. In the last two cases nobody walks.
    for (const Case& each : {Case{"each to the nearer side", 200, 190, 215, {false, true}},
                             {"in one spot", 200, 205, 205, {false, true}},
                             {"at the picture's left edge", 60, 40, 90, {true, true}},
                             {"at its right edge", 370, 380, 340, {false, false}},
                             {"beside him", 200, 120, 320, {false, true}, true, false},
                             {"before the fight", 200, 190, 250, {false, true}, false, false}}) {
        SCOPED_TRACE(each.where);
        Cutscene& list = Write(R"({"do": "HoldPlayers"}, {"do": "SpreadPlayers"})",
                               R"({"name": "Boss", "template": "Fighters/gristle", "active": false})");
        Join();
        NormalPlayerController& boss = The<NormalPlayerController>("Boss");
        boss.Host().SetActive(true);
        // Stops the boss's own processing, so that he stays where he is put and doesn't fight.
        boss.b_stopUpdateProcessor = true;
        boss.SetTransformPosition({each.boss, 40});
        boss.v2_groundReference = {each.boss, 40};
        // The life is 0 in all cases, so it can't be what tells a beaten boss from one still to
        // come; that hangs on the flag set next.
        boss.f_currentLife = 0;  // also before he comes
        boss.b_deadActionStartCalled = each.isBeaten;
        Stage().bosses = {&boss};
        const Vector2 before[] = {{each.first, 60}, {each.second, 20}};
        for (int seat : {0, 1}) PlaceFighter(Fighter(seat), before[seat]);
        Pass(0.1f);
        EXPECT_LT(Play(list), 2.5f);
        // Measured after the steps, from the sprite as it lies there, because its width decides
        // how far they had to go.
        const Rect his = boss.GetStrikingSprite()->Bounds();
        EXPECT_GT(his.Width(), WIDE);
        Vector2 after[2];
        for (int seat : {0, 1}) {
            after[seat] = Fighter(seat).v2_groundReference;
            if (!each.walk) {
                EXPECT_EQ(after[seat], before[seat]);
            } else if (each.areOnHisRight[seat]) {
                EXPECT_GT(after[seat].x, his.right + HALF_A_WINNER);
            } else {
                EXPECT_LT(after[seat].x, his.left - HALF_A_WINNER);
            }
            // Beside a beaten boss they turn towards him: right from his left side, left from his
            // right. Before the fight both look right.
            EXPECT_EQ(Fighter(seat).b_right, !each.isBeaten || !each.areOnHisRight[seat]);
        }
        EXPECT_GT(std::abs(after[0].x - after[1].x), 55);
        // Played once more from where they stand now: the places found must count as good ones, or
        // they would wander with each repetition.
        Play(list);
        for (int seat : {0, 1}) EXPECT_EQ(Fighter(seat).v2_groundReference, after[seat]) << "again";
    }
}

TEST_F(WinnersTest, StepInForAPictureOfTheBeatenBossAndAreNeverDragged) {
    Cutscene& list = Write(R"({"do": "HoldPlayers"}, {"do": "SpreadPlayers"})",
                           R"({"name": "Boss", "template": "Fighters/gristle", "active": false})");
    Join();
    NormalPlayerController& boss = The<NormalPlayerController>("Boss");
    boss.Host().SetActive(true);
    boss.b_stopUpdateProcessor = boss.b_deadActionStartCalled = true;
    // The boss lies at the right and the second player begins far to the left, at 50, so the
    // picture can't take in all of the boss without leaving that player behind.
    boss.SetTransformPosition({420, 40});
    Stage().bosses = {&boss};
    PlaceFighter(Fighter(0), {340, 30});
    PlaceFighter(Fighter(1), {50, 50});
    Pass(0.5f);
    list.Interact();
    for (int frame = 0; frame < 240; ++frame) {
        const float before = Fighter(1).v2_groundReference.x;
        Pass(1 / 60.f);
        // In each frame his x may change only while he is walking. A push by the moving edge of
        // the picture would change it in another state.
        EXPECT_TRUE(Fighter(1).v2_groundReference.x == before || Fighter(1).IsIn(PLAYER_STATE::WALK));
    }
    // In the end the whole boss is in the picture, and the player is at least 20 inside its left
    // edge.
    EXPECT_GT(StageReferences::Main()->maximumPosition.x, boss.GetStrikingSprite()->Bounds().right);
    EXPECT_LT(StageReferences::Main()->minimumPosition.x, Fighter(1).v2_groundReference.x - 20);
}

TEST_F(ActionsTest, AnEnemyWhoPlaysAPartStandsStillUntilHeIsLetLoose) {
    Cutscene& list = Write(R"(
        {"do": "InstantiateCharacter", "SpawnPosition": "/Part", "Enemy_Normal": "/Nip"},
        {"do": "EnableEnemyAI", "m_enemyContainer": "/Part", "m_enabled": false},
        {"do": "SetPlayerLookDirection", "m_character": "/Part", "orientationIsRight": true},
        {"do": "MoveObject", "m_obj": "/Part", "m_targetPos": "/There", "m_speed": 100},
        {"do": "WaitForSeconds", "m_amountTime": 1},
        {"do": "SetParent", "m_character": "/Part"},
        {"do": "ControlPlayerInput", "m_character": "/Part", "m_setInEvent": false},
        {"do": "EnableEnemyAI", "m_enemyContainer": "/Part"})",
                           THINGS + R"(, {"name": "Nip", "template": "Fighters/nip", "active": false},
        {"name": "Part", "position": [400, 40], "components": {"PlayerControllerContainer": {}}})");
    NormalPlayerController& nip = The<NormalPlayerController>("Nip");
    list.Interact();
    // Part goes from 400 to 300 at 100 a second, then waits one more. At 1.5 seconds the enemy is
    // therefore in the middle of the wait, with his own will switched off, and nobody has been
    // hurt.
    Pass(1.5f);
    EXPECT_TRUE(nip.Host().IsActive() && nip.b_right);
    EXPECT_EQ(Fighter().f_currentLife, Fighter().f_maxLife);
    // That he hurts the player shows that the last step has given him his will back.
    PassUntil([] { return Fighter().f_currentLife < Fighter().f_maxLife; });
    // Found by his bare name, so he has been taken out of the container that moved him.
    EXPECT_EQ(World::Find("Nip"), &nip.Host()) << "he hangs on nothing any more";
}

TEST_F(ActionsTest, TheCameraComesBackWhenTheLastScriptLetsGo) {
    Write("");
    // Both hold the camera at the same time. Held by pointers, they can be let go one by one, and
    // the camera must stay taken until the last is gone.
    auto first = std::make_unique<CameraTakeover>(), second = std::make_unique<CameraTakeover>();
    first.reset();
    EXPECT_TRUE(The<CameraController>("Camera").b_ignoreAnyProcessing);
    second.reset();
    EXPECT_FALSE(The<CameraController>("Camera").b_ignoreAnyProcessing);
    // The target controller has to be released along with the camera, or the camera would follow a
    // target that stands still.
    EXPECT_FALSE(The<CameraTargetController>("CameraTarget").IgnoreProcessing);
}

TEST_F(ActionsTest, LeavingCarriesTheClockOverOnlyWhenAsked) {
    Cutscene& list =
        Write(R"({"do": "LoadLevelStaticScene", "m_loadLevel": "Test", "m_persistPlayerStatus": true})");
    Stage().timeLeft = 41.5f;
    list.Interact();
    EXPECT_EQ(LoadingLevel::nextLevel, "Test");
    EXPECT_TRUE(GameSession::Instance->PersistPlayerStatus);
    // 41.5 seconds are carried over as 42 and not cut off to 41.
    EXPECT_EQ(GameSession::Instance->RemainingStageTime, 42);
    // The goal is noted at once, but the scene changes only with the next frame.
    Pass(FRAME);
    EXPECT_EQ(Scenes::Current(), "Loading");

    Play(Write(R"({"do": "LoadLevelAsync", "m_loadLevel": "Test"})"));
    EXPECT_EQ(TempLoadAsync::LevelName(), "Test");
    Pass(FRAME);
    EXPECT_EQ(Scenes::Current(), "LoadingAsync");

    Write(R"({"do": "LoadLevelSelectionScreen"})");
    PlatformEnvironment::GetAppOwnerSaveData()->GetContinueData()->SetCurStage(Level::Level4);
    The<Cutscene>("Cutscene").Interact();
    // The first step had set this to true. A step that doesn't ask for it has to clear it, or the
    // old state would go along.
    EXPECT_FALSE(GameSession::Instance->PersistPlayerStatus);
    // Two stages: the ordinary loading screen leads to the asynchronous one, and that one to the
    // shop.
    EXPECT_EQ(LoadingLevel::nextLevel, "LoadingAsync");
    EXPECT_EQ(TempLoadAsync::LevelName(), "ComboShopScene");
}
