// A street with seats, and enemies who can be called: nip, dollop and hush. They stand where they come in.
#pragma once

#include "core/fighter/PlayableCharacter.h"
#include "enemies/Enemy.h"
#include "engine/log/Log.h"
#include "engine/object/Content.h"
#include "platform/PlatformEnvironment.h"
#include "stage/Stage.h"
#include "stage/session/GameSession.h"
#include "stage/session/LifeManager.h"
#include "tests/support/Playground.h"

// Members are built in their order, so content_ opens the content before street is built, and the
// constructor's body can then add templates and create the session.
class StageWithSeats : public testing::Test {
    struct GameContent {
        GameContent() { Content::Open("content"); }
    } content_;

protected:
    static constexpr int LIVES = LifeManager::LIVES_OF_A_RUN;
    Playground street;
    SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();

    StageWithSeats() {
        RegisterStage();
        RegisterTypes<Enemy>();
        // The templates extend Test/Fighter and differ in name and number alone: nip becomes
        // Fighters/nip with i_characterID 50, by which a test can tell who has come.
        for (const auto& [name, id] : {std::pair{"nip", 50}, {"dollop", 80}, {"hush", 70}})
            Content::AddTemplate("Fighters/" + std::string(name),
                                 R"({"template": "Test/Fighter", "components": {"Enemy": {}, "NetView": {},
                                     "NormalPlayerController": {"b_isEnemy": true, "i_characterID": )" +
                                     std::to_string(id) + "}}}");
        GameSession::Create(GameSession::FreeSeats());
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
    }
    ~StageWithSeats() override {
        // These three are static and outlive the fixture, so a value set by one test would
        // otherwise reach the next.
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
        GameState::isOnline = false;
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
    }

    StageController& Stage() { return street.Stage(); }
    PlayerSlot& Seat(int number) { return *GameSession::Instance->GetPlayer(number); }

    // Takes the seat and brings its fighter in.
    NormalPlayerController& Join(int seat, Vector2 place = {200, 40}) {
        // The seat is also the index in the controller list, so it must be smaller than the number
        // of connected controllers. Seat 0 takes the first device and character 1.
        const PlatformInput& device = PlatformEnvironment::GetConnectedControllerList()[size_t(seat)];
        device->AssociateWithPlayer(seat);
        Seat(seat).JoinGame(PlayableCharacterList::GetCharacter(seat + 1), device);
        Seat(seat).actionDead.Add<&StageController::OnLivesEmpty>(Stage());
        NormalPlayerController& fighter = street.AddFighter(place);
        Seat(seat).CreateVisibleSprite(fighter);
        return fighter;
    }

    // From the last blow to the end of the fall.
    void Kill(PlayerController& fighter) {
        bool isDead = false;
        Object listener;
        // The lambda writes to a local variable, so the method must not return before the wait
        // below is over.
        fighter.DEAD.Add(listener, [&](PlayerController&, Vector2) { isDead = true; });
        fighter.KillPlayer();
        street.WaitUntil([&] { return isDead; });
    }
    void KillEnemies() {
        // Goes through a copy, since the list may change while its members die. A Ref that has
        // become empty by its turn is passed over.
        for (const Ref<PlayerController>& enemy : std::vector(Stage().enemies))
            if (enemy) Kill(*enemy);
        street.Step();
    }
};

// The lines written while it lives.
class LogLines {
public:
    // The callback holds this, which is why the destructor takes it away by the number kept here.
    LogLines()
        : number_(Log::AddListener([this](Log::Type, const std::string& text) { all.push_back(text); })) {}
    ~LogLines() { Log::RemoveListener(number_); }
    // Counts lines, not finds: a line that holds the part twice counts once.
    long Count(const std::string& part) const {
        return std::count_if(all.begin(), all.end(),
                             [&](const std::string& line) { return line.find(part) != std::string::npos; });
    }
    std::vector<std::string> all;

private:
    int number_;
};
