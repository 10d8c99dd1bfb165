// Two players in the shop on two machines: whoever is done first needn't stay.
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "frontend/shop/ShopExit.h"
#include "frontend/shop/ShopItem.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "network/NetworkEventManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"
#include "tests/frontend/Reading.h"
#include "tests/support/OnlinePair.h"

class OnlineShop : public testing::Test {
protected:
    static inline const std::vector<std::string> BUY = {"JUMP", "JUMP"}, GET_DONE = {"PUNCH", "JUMP"};

    static void Enter(Side& side, const std::string& leadsTo = "Level01") {
        side.StartRun();
        SaveScreenController::NextLevel = leadsTo;
        GameSession::Instance->GetPlayer(side.seat)->m_totalScore =
            ShopItem::PriceOf(ComboItem::BlitzPunch, BlitzPunch(side));
        side.Load(SceneName::ComboShopScene);
        side.WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
        side.Meet();
    }
    static void Press(Side& side, const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) side.Press(button);
    }
    static void Press(Side& side, int key) {
        Input::Press(key);
        side.Step(3);
        Input::Release(key);
        side.Step(3);
    }
    static void Reach(Side& side, const std::string& scene) {
        side.WaitUntil([&] { return Scenes::Current() == scene; });
        side.Step();
    }

    static bool IsAsked() { return World::FindFirst<ShopExit>()->question->IsActive(); }
    static bool IsToldOfALoss() {
        return NetworkEventManager::instance && NetworkEventManager::instance->m_messagePopup->IsActive();
    }
    static int BlitzPunch(const Side& side) {
        const int character = side.characters[size_t(side.seat)];
        return PlatformEnvironment::GetAppOwnerSaveData()->GetCharacterUpgrades(character)->BlitzPunch();
    }
};

TEST_F(OnlineShop, WhoIsDoneMayLeaveAndTheOtherShopsOn) {
    for (const int leaver : {0, 1})
        OnlinePair().Play([&](Side& side) {
            SCOPED_TRACE(leaver ? "the guest leaves" : "the host leaves");
            Enter(side);
            if (side.seat == leaver) {
                Press(side, BUY);
                Press(side, GET_DONE);
                for (int key : {Keys::Escape, Keys::Left, Keys::Return}) Press(side, key);
                Reach(side, SceneName::TitleScreen);
            } else {
                side.WaitUntil([] { return Rooms::Players().size() == 1; });
                EXPECT_FALSE(World::FindFirst<ComboShopGUI>()->shopSlot[size_t(leaver)]->counter->IsActive());
                Press(side, BUY);
                Press(side, GET_DONE);
                Reach(side, SceneName::LevelTransitionScreen);
            }
            EXPECT_EQ(BlitzPunch(side), 2);
            EXPECT_FALSE(IsToldOfALoss());
        });
}

TEST_F(OnlineShop, OfTheMapIsOverWithoutItsHost) {
    for (const int leaver : {0, 1})
        OnlinePair().Play([&](Side& side) {
            SCOPED_TRACE(leaver ? "the guest leaves" : "the host leaves");
            Enter(side, SceneName::LevelSelectScreen);
            Press(side, BUY);
            if (side.seat == leaver) {
                Press(side, GET_DONE);
                for (int key : {Keys::Escape, Keys::Left, Keys::Return}) Press(side, key);
            } else {
                side.WaitUntil([] { return Rooms::Players().size() == 1 || IsToldOfALoss(); });
                EXPECT_EQ(IsToldOfALoss(), !side.isHost);
                if (side.isHost) Press(side, GET_DONE);
            }
            Reach(side, side.isHost && leaver == 1 ? SceneName::LevelSelectScreen : SceneName::TitleScreen);
            EXPECT_EQ(BlitzPunch(side), 2);
        });
}

TEST_F(OnlineShop, TheQuestionEndsWithTheWait) {
    for (const bool otherLeaves : {false, true})
        OnlinePair().Play([&](Side& side) {
            SCOPED_TRACE(otherLeaves ? "the other one leaves" : "the other one gets done");
            Enter(side);
            const SceneObject& wayOut = *World::FindFirst<ShopExit>()->wayOut;
            if (side.isHost) Press(side, GET_DONE);
            EXPECT_EQ(wayOut.IsActive(), side.isHost) << "named to who waits";
            for (const auto& [key, asks] :  // he stays, and thinks again
                 {std::pair{Keys::Escape, true}, {Keys::Return, false}, {Keys::Escape, true}}) {
                if (side.isHost) Press(side, key);
                EXPECT_EQ(IsAsked(), side.isHost && asks);
            }
            EXPECT_FALSE(wayOut.IsActive());
            side.Meet();
            EXPECT_EQ(IsAsked(), side.isHost);
            if (!side.isHost && otherLeaves) side.Crash();
            if (!side.isHost) Press(side, GET_DONE);
            side.WaitUntil([] { return The("Shop/Goodbye").IsActive(); }, 25);
            EXPECT_FALSE(IsAsked());
            Reach(side, SceneName::LevelTransitionScreen);
        });
}

TEST_F(OnlineShop, WhoDoesNothingForTwoMinutesIsToldThatTheGameGoesOnWithoutHim) {
    OnlinePair().Play([&](Side& side) {
        Enter(side);
        for (int minute = 0; minute < 2; ++minute) {
            EXPECT_FALSE(IsToldOfALoss());
            side.Wait(61);
            if (side.isHost) side.Press("DOWN");
        }
        EXPECT_EQ(IsToldOfALoss(), !side.isHost);
    });
}
