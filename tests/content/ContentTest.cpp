// Every template and scene can be made, so that mistakes in content are found before a player does.
#include <gtest/gtest.h>

#include "core/attack/SpecialContent.h"
#include "engine/animation/StateAnimator.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Node.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Http.h"
#include "engine/service/Rooms.h"
#include "engine/service/hall/RoomHall.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteCollection.h"
#include "network/OnlineSettings.h"
#include "platform/PlatformEnvironment.h"
#include "start/Game.h"

// Makes every template and runs every scene for a moment, so that a ContentError becomes a test
// failure under the name it came from, and checks that each super's clip suits its pictures.
// Service calls are answered in memory before anything is spawned. Volumes are set to zero before
// a scene loads, and sources that started by themselves are judged after it has run.
static void TurnVolumesDown() {
    SaveData::Preferences& preferences = PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences();
    preferences.SetVolumeBGM(0);
    preferences.SetVolumeSFX(0);
}

// Of what plays by itself.
static void ExpectSilence(const std::string& scene) {
    for (const SoundSource* sound : World::FindAll<SoundSource>()) {
        // Sources that are played by a call are left out: only those with playAtStart must have
        // followed the preferences.
        if (!sound->playAtStart || !sound->IsPlaying()) continue;
        EXPECT_EQ(sound->volume, 0) << sound->Host().Name() << " in " << scene;
    }
}

TEST(Content, TemplatesAndScenesHaveNoMistakes) {
    Game::Start();
    // The service below captures the hall by reference, so Rooms::Reset has to come before this
    // goes out of scope.
    RoomHall hall;  // for the lobbies, which would open a server
    OnlineSettings::askedServer = "127.0.0.1";
    Http::AnswerWith([](const std::string&) { return Http::Answer{}; });
    Rooms::SetService([&](const Rooms::Settings&) { return hall.Open(); });
    // The try is the loop's whole body, so one bad template is reported and the next is still
    // made.
    for (const std::string& name : Content::TemplateNames()) try {
            World::Spawn(name);
            World::Clear(true);
        } catch (const ContentError& error) {
            ADD_FAILURE() << error.what();
        }
    for (const auto& file : std::filesystem::directory_iterator("tests/scenes"))
        Content::AddSceneFile(file.path());
    for (const std::string& name : Content::SceneNames()) try {
            TurnVolumesDown();
            Scenes::Load(name);
            // Half a second, so that errors in the first updates surface too.
            for (int i = 0; i < 30; ++i) Loop::Frame(1 / 60.f);
            ExpectSilence(name);
            World::Clear(true);
        } catch (const ContentError& error) {
            ADD_FAILURE() << error.what();
        }
    Rooms::Reset();
}

TEST(Content, EverySuperFillsTheScreen) {
    Game::Start();
    const SpecialContent& specials = *World::Spawn("Stage/Specials").Get<SpecialContent>();
    const auto screen = SpriteCollection::Load("supers/screen");
    for (const auto* level : {&specials.list_specialLevel1, &specials.list_specialLevel2}) {
        EXPECT_EQ(level->size(), specials.m_animatorPath.size());
        for (const auto& attack : *level) {
            const std::string& clip = attack->GetAttackConfigurations()->str_animation;
            const SheetClip* shown = screen->FindClip(clip);
            // Must stop the test, since the next line reads through the pointer.
            ASSERT_TRUE(shown) << clip;
            // For example 24 steps at 12 a second last 2 seconds, which passes.
            const float seconds = float(shown->steps.size()) / shown->framesPerSecond;
            EXPECT_TRUE(seconds > 1 && seconds < 3) << clip << " " << seconds << ": the fight stands still";
            // The loop variable has to stay a reference: its address gives the index of the
            // pictures.
            const std::string& pictures = specials.m_animatorPath[size_t(&attack - level->data())];
            EXPECT_TRUE(clip.substr(strlen("special_W")).starts_with(pictures.substr(strlen("Supers/W"))))
                << clip << " with " << pictures;
        }
    }
    for (const std::string& pictures : specials.m_animatorPath)
        EXPECT_TRUE(World::Spawn(pictures).Get<StateAnimator>()) << pictures;
    World::Clear(true);
}
