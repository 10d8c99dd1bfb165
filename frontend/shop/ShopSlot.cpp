#include "frontend/shop/ShopSlot.h"

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Clock.h"
#include "engine/service/Rooms.h"
#include "frontend/shop/ShopItem.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/MenuKeys.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/NetworkEventManager.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(ShopSlot, Component,
         FIELDS(controller, playerIdx, counter, totalPointsTxt, onlineNicknameText, continueCounter,
                playerLogo, pressAgainLabel, goods, upgradeMenu, confirmMenu, confirmDoneMenu, doneMenu,
                continueMenu, upgradeMenuItems, confirmMenuItems, confirmDoneMenuItems, continueMenuItems,
                buyExtraLivesButton, btnSlotPrev, btnSlotNext, doneButton, doneText, doneTick, shopItems,
                spriteBase, controlsDesc, buySound),
         METHODS(NextItemBtn, PrevItemBtn, OnBlitzPunchBtn, OnBlitzKickBtn, OnComboPunchBtn, OnComboKickBtn,
                 OnExtraLifeBtn, OnDoneBtn, OnConfirmBuyBtn, OnCancelBuyBtn, OnConfirmDoneBtn,
                 OnCancelDoneBtn, OnConfirmContinueBtn, OnCancelContinueBtn, OnActionBtn, MobileBack))

constexpr size_t YES = 0, NO = 1;
constexpr float BLINK_TIME = 0.5f, HOST_WAITS = 10, LONGEST_IDLE = 120;  // seconds

// ---- Coming and going

void ShopSlot::Init() {
    CurrentComboShoInfo.slot = playerIdx;
    if (!GameSession::Instance) Log::Info("No game session, skipping Shop");
    m_player = GameSession::Instance ? GameSession::Instance->GetPlayer(playerIdx) : nullptr;
    const bool watches = m_player && m_player->SlotState() == PlayerSlot::PlayableState::Watching;
    const bool shops = m_player && m_player->m_selectedCharacter && (watches || m_player->IsInGame());
    counter->SetActive(shops);
    if (!shops) return Enter(ViewState::Done);

    m_player->SyncOnlineVars(/*force=*/false);  // before a first stage the other machine has no lives of it
    onlineNicknameText->text = m_player->m_onlineNickName;
    onlineNicknameText->Host().Parent()->SetActive(GameState::isOnline);
    playerLogo->SetActive(!GameState::isOnline);
    for (const Ref<SceneObject>& button : {btnSlotPrev, btnSlotNext, doneButton})
        button->SetActive(IsLocal());
    continueCounter->text = std::to_string(GameState::kContinueTime);
    SpawnFighter();
    Enter(watches ? ViewState::Continue : ViewState::UpgradeMenu);
    PlayItem();
    if (watches && GameState::isOnline && Rooms::IsMaster())
        continueRoutine_ = StartRoutine(TimeoutContinue(/*startCounter=*/true));
}

void ShopSlot::SpawnFighter() {
    constexpr float BESIDE_THE_STAND[] = {180, 426, 362, 488};
    const PlayableCharacter& character = *m_player->m_selectedCharacter;
    forcedPos = spriteBase->Position() + Vector3{BESIDE_THE_STAND[playerIdx], 140, 100};
    NormalPlayerController& fighter =
        *World::Spawn(character.resourcePathShop, forcedPos).Get<NormalPlayerController>();
    m_playerController = &fighter;
    fighter.i_myPlayerIndex = playerIdx;
    fighter.movement.b_limitPlayerInScreenBounds = fighter.movement.b_limitPlayerInGamePlayLane = false;
    fighter.b_disableFidget = true;
    for (SoundSource* sound : fighter.Host().GetAllBelow<SoundSource>()) sound->fromItsPlace = false;
    spriteBase->SetParent(&fighter.Host());
}

void ShopSlot::Enter(ViewState view) {
    if (m_viewState == ViewState::Continue) StopRoutine(continueRoutine_);
    m_viewState = view;
    RefreshHUD();
    ShowWhetherHePlays();
    Ask();
}

void ShopSlot::ChangeViewState(ViewState state) {
    Enter(state);
    MenuSound::Select();
}

void ShopSlot::SetAtShopOwner(bool enable) {
    if (enable) Enter(ViewState::ShopOwner);
}

void ShopSlot::Publish(ViewState state) {
    if (!IsLocal()) return;
    ComboShopInfo& info = CurrentComboShoInfo;
    info.state = state;
    info.totalScore = m_player->m_totalScore;
    info.shopItemIdx = m_selectedItem;
    info.toBuyItem = m_toBuyItem;
    info.confirmBuyItem = int(question_.IsChosen(*confirmMenuItems[NO]) ? NO : YES);
    m_elapsedTimeLastInput = 0;
    OnChangeShopEvent(info);
}

// ---- The frame

void ShopSlot::UpdateState() {
    if (NormalPlayerController* fighter = m_playerController.Get()) {
        fighter->online.b_makeOnlineMove = false;
        fighter->SetTransformPosition({fighter->GetTransformPosition().x, forcedPos.y});
    }
    if (Takes(ViewState::Continue) && !GUIState::IsAllInputBlocked() && !hasOfferedContinue_) {
        hasOfferedContinue_ = true;
        StartContinueCounter(GameState::kContinueTime);
        OnContinueCounterStartedEvent(playerIdx, GameState::kContinueTime);
    }
    RefreshHUD();
    if (m_player) shopItems[size_t(m_selectedItem)]->ShowLives(*m_player);
    m_timeToBlink -= Clock::Delta();
    if (m_timeToBlink < 0) {
        shopItems[size_t(m_selectedItem)]->BlinkIcons();
        m_timeToBlink = BLINK_TIME;
    }
    CountIdleTime();
}

void ShopSlot::ReadKeys(const IPlatformInput& device) {
    if (m_viewState == ViewState::UpgradeMenu) return ReadGoodsKeys(device);
    if (!Answers()) return;
    const Question::Keys keys{.moves = device.DownPressed() || device.UpPressed(),
                              .confirms = MenuKeys::Confirms(device),
                              .goesBack = MenuKeys::GoesBack(device) && m_viewState != ViewState::Continue};
    if (GUIButtonDispatcher* answer = question_.Read(keys)) return answer->SimulateClick();
    if (keys.moves) OnOtherAnswerChosen();
}

void ShopSlot::FollowPointer() {
    if (!IsLocal() || !Answers()) return;
    const GUIButtonDispatcher& yes = *(*Answers())[YES];
    const bool wasYes = question_.IsChosen(yes);
    question_.FollowPointer();
    if (question_.IsChosen(yes) != wasYes) OnOtherAnswerChosen();
}

void ShopSlot::OnOtherAnswerChosen() {
    pressedOnce_ = nullptr;
    if (m_viewState == ViewState::ConfirmBuy) Publish(m_viewState);
}

void ShopSlot::ReadGoodsKeys(const IPlatformInput& device) {
    if (MenuKeys::GoesBack(device))
        OnDoneBtn();
    else if (MenuKeys::Confirms(device))
        OnActionBtn();
    else if (device.DownPressed())
        NextItemBtn();
    else if (device.UpPressed())
        PrevItemBtn();
}

void ShopSlot::OnActionBtn() {
    if (Takes(ViewState::UpgradeMenu))
        upgradeMenuItems[size_t(m_selectedItem)]->SimulateClick();
    else if (IsLocal() && Answers())
        question_.Read({.confirms = true})->SimulateClick();
}

void ShopSlot::MobileBack() {
    if (Takes(ViewState::UpgradeMenu))
        OnDoneBtn();
    else if (Takes(ViewState::ConfirmBuy))
        CancelBuyBtn();
    else if (Takes(ViewState::ConfirmDone))
        CancelBuy();
    else if (Takes(ViewState::Continue))
        CancelContinueBtn();
}

void ShopSlot::CountIdleTime() {
    m_elapsedTimeLastInput += Clock::Delta();
    if (!GameState::isOnline || IsDone() || m_elapsedTimeLastInput <= LONGEST_IDLE) return;
    m_elapsedTimeLastInput = 0;
    if (!NetworkEventManager::instance || !IsLocal() || !m_player->m_playerInput) return;
    Log::Warning("Shopslot timeout: " + m_player->m_playerInput->DisplayName());
    NetworkEventManager::instance->OnInputTimeout(*m_player->m_playerInput);
}

// ---- Questions

const ShopSlot::Buttons* ShopSlot::Answers() const {
    return m_viewState == ViewState::ConfirmBuy    ? &confirmMenuItems
           : m_viewState == ViewState::ConfirmDone ? &confirmDoneMenuItems
           : m_viewState == ViewState::Continue    ? &continueMenuItems
                                                   : nullptr;
}

// Whoever goes on pressing gets what they came for, and loses no more than points.
void ShopSlot::Ask() {
    pressedOnce_ = nullptr;
    const Buttons* answers = Answers();
    if (!answers) return;
    question_.Ask(/*harmless=*/*(*answers)[NO], *(*answers)[YES]);
    question_.Choose(*(*answers)[YES]);
    for (const Ref<GUIButtonDispatcher>& answer : *answers) answer->Get<Button>()->touchable = IsLocal();
}

void ShopSlot::SetConfirmMenuItem(int cursor) {
    if (!question_.WasChosen(*confirmMenuItems[size_t(cursor)])) MenuSound::Move();
}

// Each side remembers its own first press: two players may answer in turn.
bool ShopSlot::IsSecondPress(GUIButtonDispatcher& button) {
    MenuSound::Select();
    const bool isSecond = pressedOnce_ == &button;
    pressedOnce_ = isSecond ? nullptr : &button;
    return isSecond;
}

bool ShopSlot::IsAnswered(ViewState question, size_t answer) {
    if (!Takes(question)) return false;
    MenuSound::Select();
    GUIButtonDispatcher& button = *(*Answers())[answer];
    if (question_.WasChosen(button)) return true;
    pressedOnce_ = &button;
    return false;
}

// ---- The goods

void ShopSlot::PlayItem() {
    for (size_t i = 0; i < shopItems.size(); ++i) shopItems[i]->Host().SetActive(int(i) == m_selectedItem);
    shopItems[size_t(m_selectedItem)]->Play(m_playerController.Get(), *m_player, m_curPosIdx,
                                            CurrentComboShoInfo);
}

void ShopSlot::ChangeItem(int itemSelected) {
    m_selectedItem = itemSelected;
    pressedOnce_ = nullptr;
    MenuSound::Move();
    PlayItem();
}

void ShopSlot::StepItem(int by) {
    if (!Takes(ViewState::UpgradeMenu)) return;
    ChangeItem(MathUtil::Repeat(m_selectedItem + by, int(shopItems.size())));
    Publish(m_viewState);
}

// By the save's level, which the other side may have raised meanwhile for the same fighter.
int ShopSlot::PriceOf(ComboItem item) const {
    return ShopItem::PriceOf(item, ComboShopController::LevelOf(*m_player, item));
}

bool ShopSlot::CanBuy(ComboItem item) const {
    return ComboShopController::CanHaveMore(*m_player, item) && m_player->m_totalScore >= PriceOf(item);
}

bool ShopSlot::IsOffered(size_t item) const {
    return Takes(ViewState::UpgradeMenu) && int(item) == m_selectedItem && CanBuy(shopItems[item]->itemType);
}

void ShopSlot::OnExtraLifeBtn() {
    if (!Takes(ViewState::UpgradeMenu)) return;
    if (!CanBuy(ComboItem::ExtraLife) || IsSecondPress(*buyExtraLivesButton))
        PrepareToBuy(ComboItem::ExtraLife);
}

void ShopSlot::PrepareToBuy(ComboItem item) {
    if (!Takes(ViewState::UpgradeMenu)) return;
    Log::Info(item == ComboItem::ExtraLife
                  ? "Lives: " + std::to_string(m_player->RemainingLives())
                  : NameOf(item) + " lvl. " + std::to_string(ComboShopController::LevelOf(*m_player, item)));
    if (!CanBuy(item)) return MenuSound::Refuse();
    Log::Info("PrepareToBuy: " + std::to_string(int(item)));
    PrepareItemToBy(item);
    Publish(ViewState::ConfirmBuy);
}

void ShopSlot::PrepareItemToBy(ComboItem item) {
    m_toBuyItem = item;
    if (m_viewState != ViewState::ConfirmBuy) ChangeViewState(ViewState::ConfirmBuy);
}

void ShopSlot::OnConfirmBuyBtn() {
    if (IsAnswered(ViewState::ConfirmBuy, YES)) ConfirmBuyBtn();
}

// Nobody pays more than the price on show.
void ShopSlot::ConfirmBuyBtn() {
    const int price = PriceOf(m_toBuyItem);
    const bool isAsOffered = price == shopItems[size_t(m_selectedItem)]->CurPrice();
    if (!isAsOffered || !CanBuy(m_toBuyItem) || !controller->BuyItem(*m_player, m_toBuyItem)) {
        MenuSound::Refuse();
        return CancelBuyBtn();
    }
    m_player->DecreaseScore(price);
    if (m_toBuyItem == ComboItem::ExtraLife && ComboShopController::IsOfMap())
        m_player->paidForLives += price;
    ComboShopController::Save();
    ConfirmBuyItem();
    Publish(ViewState::BoughtItem);
}

void ShopSlot::ConfirmBuyItem() {
    buySound->volume = VolumeSFX();
    buySound->Play();
    Enter(ViewState::UpgradeMenu);
    PlayItem();
}

void ShopSlot::OnCancelBuyBtn() {
    if (IsAnswered(ViewState::ConfirmBuy, NO)) CancelBuyBtn();
}

void ShopSlot::CancelBuyBtn() {
    CancelBuy();
    Publish(ViewState::CancelBuy);
}

void ShopSlot::CancelBuy() {
    ChangeViewState(ViewState::UpgradeMenu);
    PlayItem();
}

// ---- Leaving

void ShopSlot::OnDoneBtn() {
    if (Takes(ViewState::UpgradeMenu)) ChangeViewState(ViewState::ConfirmDone);
}

void ShopSlot::OnConfirmDoneBtn() {
    if (!IsAnswered(ViewState::ConfirmDone, YES)) return;
    Enter(ViewState::Done);
    Publish(ViewState::Done);
}

void ShopSlot::OnCancelDoneBtn() {
    if (IsAnswered(ViewState::ConfirmDone, NO)) CancelBuy();
}

// ---- The offer to continue

void ShopSlot::StartContinueCounter(int seconds) {
    if (m_viewState != ViewState::Continue) return;
    StopRoutine(continueRoutine_);
    continueRoutine_ = StartRoutine(ContinueCounter(seconds));
}

Routine ShopSlot::ContinueCounter(int seconds) {
    for (; seconds > 0; --seconds) {
        continueCounter->text = std::to_string(seconds);
        co_await WaitSeconds{1};
    }
    continueCounter->text = "0";
    if (IsLocal())
        CancelContinueBtn();
    else if (Rooms::IsMaster())
        co_await TimeoutContinue(/*startCounter=*/false);
}

// The host doesn't wait for ever for a machine that says nothing.
Routine ShopSlot::TimeoutContinue(bool startCounter) {
    co_await WaitSeconds{HOST_WAITS};
    if (startCounter)
        co_await ContinueCounter(GameState::kContinueTime);
    else
        CancelContinueBtn();
}

void ShopSlot::OnConfirmContinueBtn() {
    if (!IsAnswered(ViewState::Continue, YES)) return;
    if (m_player->RemainingLives() <= 0) LifeManager::PlayerLives()->AddFreeLife();
    TakeContinue();
    Publish(ViewState::Continue);
}

void ShopSlot::TakeContinue() {
    m_player->ContinuePlayer();
    ChangeViewState(ViewState::UpgradeMenu);
    PlayItem();
}

void ShopSlot::OnCancelContinueBtn() {
    if (IsAnswered(ViewState::Continue, NO)) CancelContinueBtn();
}

void ShopSlot::CancelContinueBtn() {
    ChangeViewState(ViewState::Done);
    Publish(ViewState::Done);
}

// ---- What it shows

void ShopSlot::RefreshHUD() {
    constexpr size_t DIGITS = 9;
    upgradeMenu->SetActive(m_viewState == ViewState::UpgradeMenu);
    goods->SetActive(m_viewState == ViewState::UpgradeMenu || m_viewState == ViewState::ConfirmBuy);
    spriteBase->SetActive(m_viewState == ViewState::UpgradeMenu);
    confirmMenu->SetActive(m_viewState == ViewState::ConfirmBuy);
    confirmDoneMenu->SetActive(m_viewState == ViewState::ConfirmDone);
    continueMenu->SetActive(m_viewState == ViewState::Continue);
    doneMenu->SetActive(m_viewState == ViewState::Done);
    pressAgainLabel->SetActive(bool(pressedOnce_));
    for (size_t i = 0; i < upgradeMenuItems.size(); ++i) upgradeMenuItems[i]->Host().SetActive(IsOffered(i));
    ShowHints();
    if (!m_player) return;
    std::string& points = totalPointsTxt->text;
    points = std::to_string(m_player->m_totalScore);
    points.insert(0, DIGITS - std::min(points.size(), DIGITS), '0');
    if (IsLocal())
        controlsDesc->Listen(
            FreeDevice([this](const IPlatformInput& device) { return controller->SideOf(device) == this; }));
}

void ShopSlot::ShowWhetherHePlays() {
    const bool plays = !m_player || m_player->SlotState() != PlayerSlot::PlayableState::Watching;
    doneText->text = LocalizationTool::GetText(plays ? IDS_UPGRADE_SHOP_DONE : IDS_UPGRADE_SHOP_WATCHES);
    doneTick->SetActive(plays);
}

void ShopSlot::ShowHints() {
    using enum INPUT_TYPE;
    std::vector<ButtonHints::Hint>& hints = controlsDesc->hints;
    const bool shops = Takes(ViewState::UpgradeMenu), isAsked = IsLocal() && Answers();
    hints.clear();
    if (shops || isAsked) hints = {{UP}, {DOWN, IDS_HINT_CHANGE}};
    if (IsOffered(size_t(m_selectedItem))) hints.push_back({GUIACTION, IDS_UPGRADE_SHOP_BUY, "OnActionBtn"});
    if (isAsked) hints.push_back({GUIACTION, IDS_CONFIRM, "OnActionBtn"});
    if (shops) hints.push_back({GUIBACK, IDS_UPGRADE_SHOP_DONE_ITEM, "OnDoneBtn"});
    if (isAsked && m_viewState != ViewState::Continue) hints.push_back({GUIBACK, IDS_NO, "MobileBack"});
}
