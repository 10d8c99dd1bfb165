/*
 * Runs the shop scene as a sequence: WelcomeAnim greets, opens the sides and hands over to Frame
 * by setting MainShop; Frame passes input to the sides until all are done; GoodByeAnim then closes
 * up and calls ShopEnd. CurrentViewState gates this, as Frame and OnSeatLeft do nothing outside
 * MainShop. Online, two network events can end a side or the whole scene early.
 */
#include "frontend/shop/ComboShopGUI.h"

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/service/Rooms.h"
#include "frontend/shop/NetworkComboShop.h"
#include "frontend/shop/ShopItem.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "localization/TextNames.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(ComboShopGUI, Component,
         FIELDS(controller, m_networkComboShop, shopSlot, bgFilter, welcomePanel, mainShopPanel, goodByePanel,
                welcomeTxt, npc1, npc2),
         METHODS())

constexpr float FADE_IN = 0.4f, KEEPER_TALKS = 3;  // seconds
constexpr int FEW_LIVES = 7;                       // no more than most people lose in one stage
constexpr float DIMMED = 0.6f, DIMMING_SPEED = 2 / 3.f;

// Online the stage comes from the room, and only while it also holds a next level; offline it
// comes from the owner's saved run. With neither there is no stage, which is Level::None.
static Level StageOfRun() {
    const Properties& room = Rooms::RoomProperties();
    if (GameState::isOnline)
        return room.contains(NetworkSessionManager::KEY_NEXT_LEVEL)
                   ? room.Get<Level>(NetworkSessionManager::KEY_LEVEL).value_or(Level::None)
                   : Level::None;
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    return save ? save->GetContinueData()->InStage() : Level::None;
}

static bool CanAnybodyPayForALife() {
    return std::ranges::any_of(GameSession::Instance->m_players, [](const auto& seat) {
        return seat->m_totalScore >= ShopItem::PriceOf(ComboItem::ExtraLife, 0);
    });
}

void ComboShopGUI::Started() {
    if (NetworkEventManager* network = NetworkEventManager::IfOnline()) {
        network->CurrentOnlineGameState = NetworkEventManager::OnlineGameState::ComboShopScene;
        NetworkEventManager::SEAT_LEFT.Add<&ComboShopGUI::OnSeatLeft>(*this);
        NetworkEventManager::HOST_CHANGED.Add<&ComboShopGUI::OnHostChanged>(*this);
    }
    const Level stage = StageOfRun();
    // An even stage number from Level1 to LevelEX1 brings the second keeper; everything else, odd
    // stages included, brings the first.
    const bool hasSecondKeeper = stage >= Level::Level1 && stage <= Level::LevelEX1 && int(stage) % 2 == 0;
    npc1->Host().SetActive(!hasSecondKeeper);
    npc2->Host().SetActive(hasSecondKeeper);
    // The hint to buy lives first needs both: common lives at FEW_LIVES or below, and a seat whose
    // score covers the price.
    if (GameSession::Instance && LifeManager::PlayerLives()->CommonLives <= FEW_LIVES &&
        CanAnybodyPayForALife()) {
        welcomeTxt->referenceID = IDS_UPGRADE_SHOP_LIVES_FIRST;
        welcomeTxt->RefreshString();
    }
    StartRoutine(WelcomeAnim());
    StartRoutine(hasSecondKeeper ? AnimateNPC(*npc2, "NPC_2_") : AnimateNPC(*npc1, "NPC_1_"));
}

Routine ComboShopGUI::WelcomeAnim() {
    welcomePanel->SetActive(true);
    AchievementPopup::HasRoom.Set(true, *this);  // while the keeper talks
    co_await GUIState::QuickFadeInScreen(*MenuScreen::Instance->screenFade, FADE_IN);
    co_await WaitSeconds{KEEPER_TALKS};
    welcomePanel->SetActive(false);
    AchievementPopup::HasRoom.Set(false, *this);
    co_await GUIState::FadeTo(*bgFilter, DIMMED, DIMMING_SPEED);
    mainShopPanel->SetActive(true);
    for (const Ref<ShopSlot>& side : shopSlot) {
        side->Init();
        side->UpdateState();
    }
    // Comes after the loop because it reads the sides' seats, their view states and whether they
    // are done.
    if (m_networkComboShop) m_networkComboShop->Init(*this);
    co_await NextFrame{};
    CurrentViewState = ViewState::MainShop;
    GUIState::SetAllInputBlocked(false);
}

void ComboShopGUI::Frame() {
    if (CurrentViewState != ViewState::MainShop) return;
    if (!GUIState::IsAllInputBlocked()) {
        for (const Ref<ShopSlot>& side : shopSlot) side->FollowPointer();
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
            if (ShopSlot* side = controller->SideOf(*device)) side->ReadKeys(*device);
    }
    // Runs even while input is blocked, so the sides keep up and the check for the end is still
    // made.
    for (const Ref<ShopSlot>& side : shopSlot) side->UpdateState();
    if (!std::ranges::all_of(shopSlot, [](const Ref<ShopSlot>& side) { return side->IsDone(); })) return;
    // Set before the routine starts, so the next Frame returns at once and the goodbye isn't
    // started twice.
    CurrentViewState = ViewState::GoodBye;
    StartRoutine(GoodByeAnim());
}

Routine ComboShopGUI::GoodByeAnim() {
    GUIState::SetAllInputBlocked(true);
    AchievementPopup::HasRoom.Set(true, *this);
    for (const Ref<ShopSlot>& side : shopSlot) side->SetAtShopOwner(true);
    mainShopPanel->SetActive(false);
    co_await GUIState::FadeTo(*bgFilter, 0, DIMMING_SPEED);
    goodByePanel->SetActive(true);
    if (m_networkComboShop) m_networkComboShop->ClearProperties();
    co_await WaitSeconds{KEEPER_TALKS};
    co_await MenuScreen::Instance->FadeOut(/*endsTune=*/true);
    controller->ShopEnd();
}

Routine ComboShopGUI::AnimateNPC(SpriteAnimator& keeper, std::string prefix) {
    const std::string loop = prefix + "Loop", fidget = prefix + "Fidget";
    for (int counter = 3;; counter = Random::Range(3, 6)) {
        // A counter of n plays the loop n + 2 times: 3 runs through 3, 2, 1, 0 and -1, five plays,
        // and then comes one fidget.
        for (; counter >= -1; --counter) {
            keeper.Play(loop);
            co_await WaitUntil{[&] { return !keeper.IsPlaying(loop); }};
        }
        keeper.Play(fidget);
        co_await WaitUntil{[&] { return !keeper.IsPlaying(fidget); }};
    }
}

void ComboShopGUI::OnSeatLeft(int seat) {
    if (size_t(seat) >= shopSlot.size() || CurrentViewState != ViewState::MainShop) return;
    // Counts as done for the check in Frame, so whoever stays can finish the shop alone.
    shopSlot[size_t(seat)]->ChangeViewState(ShopView::Done);
    shopSlot[size_t(seat)]->counter->SetActive(false);
}

// The map that the shop would lead back to was the host's.
void ComboShopGUI::OnHostChanged() {
    if (!ComboShopController::IsOfMap()) return;
    // Keeps Frame from starting a goodbye; stopping the routines ends one already under way, which
    // would otherwise reach ShopEnd and load the map.
    CurrentViewState = ViewState::Disconnected;
    StopRoutines();
    NetworkEventManager::instance->EndWithoutHost();
}
