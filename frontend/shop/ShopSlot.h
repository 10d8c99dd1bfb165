// One player's side of the shop: the goods, the questions that follow, and for who is out of the run the
// offer to continue. A side that is played elsewhere takes no input; NetworkComboShop replays it.
#pragma once

#include "core/fighter/NormalPlayerController.h"
#include "engine/sound/SoundSource.h"
#include "frontend/shop/ComboShopController.h"
#include "gui/menu/Question.h"
#include "gui/widgets/ButtonHints.h"
#include "stage/session/PlayerSlot.h"

class ShopItem;

class ShopSlot : public Component {
public:
    using ViewState = ShopView;
    using Buttons = std::vector<Ref<GUIButtonDispatcher>>;

    // Of the sides that are played here.
    static inline Event<const ComboShopInfo&> OnChangeShopEvent;
    static inline Event<int, int> OnContinueCounterStartedEvent;  // seat, seconds

    // Content.
    Ref<ComboShopController> controller;
    int playerIdx = 0;
    Ref<SceneObject> counter;  // all that is seen of the side
    Ref<TextMesh> totalPointsTxt, onlineNicknameText, continueCounter;
    Ref<SceneObject> playerLogo, pressAgainLabel;
    Ref<SceneObject> goods;  // the items; they stay to be read while the shop asks whether to buy
    Ref<SceneObject> upgradeMenu, confirmMenu, confirmDoneMenu, doneMenu, continueMenu;
    Buttons upgradeMenuItems;                                           // in the order of shopItems
    Buttons confirmMenuItems, confirmDoneMenuItems, continueMenuItems;  // yes, no
    Ref<GUIButtonDispatcher> buyExtraLivesButton;
    Ref<SceneObject> btnSlotPrev, btnSlotNext, doneButton;
    Ref<TextMesh> doneText;
    Ref<SceneObject> doneTick;
    std::vector<Ref<ShopItem>> shopItems;
    Ref<SceneObject> spriteBase;  // goes along with the fighter
    Ref<ButtonHints> controlsDesc;
    Ref<SoundSource> buySound;

    ComboShopInfo CurrentComboShoInfo;

    ViewState CurrentViewState() const { return m_viewState; }
    bool IsDone() const { return m_viewState == ViewState::Done; }
    PlayerSlot* CurrentPlayerSlot() const { return m_player.Get(); }
    NormalPlayerController* PlayerController() const { return m_playerController.Get(); }
    int SelectedItem() const { return m_selectedItem; }

    void Init();
    void UpdateState();  // once a frame
    void ReadKeys(const IPlatformInput& device);
    void FollowPointer();
    void SetAtShopOwner(bool enable);
    void ChangeViewState(ViewState state);
    void MobileBack();

    // Its buttons. A finger's first tap on an answer only chooses it.
    void NextItemBtn() { StepItem(1); }
    void PrevItemBtn() { StepItem(-1); }
    void OnBlitzPunchBtn() { PrepareToBuy(ComboItem::BlitzPunch); }
    void OnBlitzKickBtn() { PrepareToBuy(ComboItem::BlitzKick); }
    void OnComboPunchBtn() { PrepareToBuy(ComboItem::ComboPunch); }
    void OnComboKickBtn() { PrepareToBuy(ComboItem::ComboKick); }
    void OnExtraLifeBtn();
    void OnDoneBtn();
    void OnConfirmBuyBtn();
    void OnCancelBuyBtn();
    void OnConfirmDoneBtn();
    void OnCancelDoneBtn();
    void OnConfirmContinueBtn();
    void OnCancelContinueBtn();
    void OnActionBtn();  // buys what is on show, or gives the chosen answer

    // What happens, by this machine's player or as a replay.
    void ChangeItem(int itemSelected);
    void PrepareItemToBy(ComboItem item);
    void SetConfirmMenuItem(int cursor);
    void ConfirmBuyItem();
    void CancelBuy();
    void TakeContinue();
    void StartContinueCounter(int seconds);

    DESCRIBED

private:
    bool IsLocal() const { return m_player && !m_player->IsRemote(); }
    bool Takes(ViewState view) const { return IsLocal() && m_viewState == view; }
    void Enter(ViewState view);
    void SpawnFighter();
    void PlayItem();
    void Publish(ViewState state);

    void ReadGoodsKeys(const IPlatformInput& device);
    const Buttons* Answers() const;  // null without a question
    void Ask();
    void OnOtherAnswerChosen();
    bool IsSecondPress(GUIButtonDispatcher& button);
    bool IsAnswered(ViewState question, size_t answer);
    void StepItem(int by);
    bool CanBuy(ComboItem item) const;
    bool IsOffered(size_t item) const;  // now, to whoever shops here
    int PriceOf(ComboItem item) const;
    void PrepareToBuy(ComboItem item);
    void ConfirmBuyBtn();
    void CancelBuyBtn();
    void CancelContinueBtn();
    Routine ContinueCounter(int seconds);
    Routine TimeoutContinue(bool startCounter);
    void CountIdleTime();
    void RefreshHUD();
    void ShowWhetherHePlays();
    void ShowHints();

    Ref<PlayerSlot> m_player;
    Ref<NormalPlayerController> m_playerController;
    ViewState m_viewState = ViewState::ShopOwner;
    int m_selectedItem = 0, m_curPosIdx = 0;
    ComboItem m_toBuyItem = ComboItem::BlitzPunch;
    Question question_;
    Ref<GUIButtonDispatcher> pressedOnce_;
    Vector3 forcedPos;
    float m_timeToBlink = 0, m_elapsedTimeLastInput = 0;
    long continueRoutine_ = 0;  // the countdown, or the host's wait for it
    bool hasOfferedContinue_ = false;
};
