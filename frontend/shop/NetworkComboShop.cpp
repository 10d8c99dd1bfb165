/*
 * Carries each side's changes to the other machine. A local change goes from OnChangeShop into the
 * player's own properties; on the host, OnPlayerPropertiesChanged checks it and writes it to the
 * room; OnRoomPropertiesChanged then stores it in received_, and CatchUp replays it on remote
 * sides. The continue counter takes a shorter way, by RPC. Until Init sets m_gui, arrivals are
 * only stored and OnChangeShop sends nothing.
 */
#include "frontend/shop/NetworkComboShop.h"

#include "engine/object/World.h"
#include "engine/service/NetView.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkSessionManager.h"

DESCRIBE(NetworkComboShop, Component, FIELDS(waitingSigns), METHODS(RPCStartContinueCounter))

static const std::string CHANGE = NetworkSessionManager::KEY_SHOP_PLAYER_SLOT_CHANGE;

static std::string KeyOf(int seat) {
    return NetworkSessionManager::KEY_SHOP_PLAYER_SLOT + std::to_string(seat);
}

static bool Holds(int player, int seat) {
    const NetworkEventManager* network = NetworkEventManager::instance.Get();
    return network && size_t(seat) < network->SlotReserved.size() &&
           network->SlotReserved[size_t(seat)] == player;
}

void NetworkComboShop::Created() {
    if (!GameState::isOnline) return World::Destroy(*this);
    ShopSlot::OnChangeShopEvent.Add<&NetworkComboShop::OnChangeShop>(*this);
    ShopSlot::OnContinueCounterStartedEvent.Add<&NetworkComboShop::OnContinueCounterStarted>(*this);
    Rooms::PLAYER_CHANGED.Add<&NetworkComboShop::OnPlayerPropertiesChanged>(*this);
    Rooms::ROOM_CHANGED.Add<&NetworkComboShop::OnRoomPropertiesChanged>(*this);
    // The room may have been written to before the subscription; m_gui is still null, so this only
    // stores what it finds.
    OnRoomPropertiesChanged(Rooms::RoomProperties());
}

void NetworkComboShop::Frame() {
    for (size_t side = 0; m_gui && side < waitingSigns.size(); ++side)
        waitingSigns[side]->SetActive(!m_gui->shopSlot[1 - side]->IsDone());
}

void NetworkComboShop::Init(ComboShopGUI& gui) {
    m_gui = &gui;
    for (const Ref<ShopSlot>& side : gui.shopSlot) {
        const PlayerSlot* seat = side->CurrentPlayerSlot();
        // Sides that are done are skipped before seat is used; the others must have one.
        if (side->IsDone()) continue;
        ComboShopInfo& info = side->CurrentComboShoInfo;
        info.totalScore = seat->m_totalScore;
        info.local = seat->IsRemote() ? 0 : 1;
        info.state = seat->IsRemote() ? side->CurrentViewState() : ShopView::Init;
        if (info.IsPlayerLocal()) OnChangeShop(info);
    }
    // Only the host gets past the first checks there; it picks up what the others may have sent
    // before this shop was open.
    for (const RoomPlayer& other : Rooms::Others()) OnPlayerPropertiesChanged(other, other.properties);
    CatchUp();
}

void NetworkComboShop::ClearProperties() {
    Rooms::ChangeMe({{CHANGE, Value()}});
    if (Rooms::IsMaster()) Rooms::ChangeRoom({{KeyOf(0), Value()}, {KeyOf(1), Value()}});
}

// ---- Sending

void NetworkComboShop::OnChangeShop(const ComboShopInfo& info) {
    Log::Info("OnChangeShop: Enviando: " + info.ToString());
    if (m_gui) Rooms::ChangeMe({{CHANGE, info.ToString()}});
}

void NetworkComboShop::OnContinueCounterStarted(int seat, int seconds) {
    Get<NetView>()->Send(To::Others, "RPCStartContinueCounter", seat, seconds);
}

void NetworkComboShop::OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties& changed) {
    const auto text = changed.Get<std::string>(CHANGE);
    if (!text || !Rooms::IsMaster()) return;
    const int sender = player.id;
    if (const auto info = ComboShopInfo::Parse(*text); info && Holds(sender, info->slot))
        Rooms::ChangeRoom({{KeyOf(info->slot), *text}});
    else
        Log::Warning("Dropped a change of the shop from player " + std::to_string(sender));
    // Cleared whether taken or dropped, so that a later pass such as the one in Init doesn't
    // handle it again.
    Rooms::ChangePlayer(sender, {{CHANGE, Value()}});
}

// ---- Receiving

void NetworkComboShop::OnRoomPropertiesChanged(const Properties& changed) {
    for (int seat = 0; seat < GameState::kMaxPlayerSlots; ++seat) {
        const auto text = changed.Get<std::string>(KeyOf(seat));
        if (!text) continue;
        Log::Info("OnRoomPropertiesChanged: " + *text);
        // The slot inside the text must match its key, or one seat's state would show on the
        // other.
        if (const auto info = ComboShopInfo::Parse(*text); info && info->slot == seat)
            received_[size_t(seat)] = info;
    }
    CatchUp();
}

void NetworkComboShop::RPCStartContinueCounter(int seat, int seconds) {
    // Holds comes first: it also turns away seats out of range before one is used as an index.
    // Zero seconds is refused because CatchUp reads 0 as no counter.
    if (!Holds(Rooms::Sender(), seat) || seconds < 1 || seconds > GameState::kContinueTime) return;
    m_startCounter[size_t(seat)] = seconds;
    CatchUp();
}

// Changes in between may have been missed, so each one is shown from whatever the side shows now.
static void Replay(ShopSlot& side, ComboShopInfo info) {
    using enum ShopView;
    const bool isNew = !info.Equals(side.CurrentComboShoInfo);
    if (!isNew || side.IsDone() || side.CurrentViewState() == ShopOwner) return;
    info.local = 0;
    side.CurrentComboShoInfo = info;
    side.CurrentPlayerSlot()->m_totalScore = info.totalScore;
    if (info.state == Done) return side.ChangeViewState(Done);
    if (info.state == ShopOwner || info.state == ConfirmDone) return;
    // A state past Init means the other player has continued, so the side leaves the counter
    // before anything else is shown.
    if (info.state != Init && side.CurrentViewState() == Continue) side.TakeContinue();
    if (info.state == Init || info.state == UpgradeMenu || info.shopItemIdx != side.SelectedItem())
        side.ChangeItem(info.shopItemIdx);
    if (info.state == BoughtItem) side.ConfirmBuyItem();
    if (info.state == CancelBuy) side.CancelBuy();
    if (info.state != ConfirmBuy) return;
    // Going from item 0 to ConfirmBuy on item 2 with the cursor at 1 runs ChangeItem(2), then
    // PrepareItemToBy, then SetConfirmMenuItem(1).
    side.PrepareItemToBy(info.toBuyItem);
    side.SetConfirmMenuItem(info.confirmBuyItem);
}

void NetworkComboShop::CatchUp() {
    if (!m_gui) return;
    for (size_t seat = 0; seat < received_.size(); ++seat) {
        ShopSlot& side = *m_gui->shopSlot[seat];
        // Emptied even for a side played here, whose own changes come back from the room and are
        // not replayed.
        const auto info = std::exchange(received_[seat], std::nullopt);
        const int seconds = std::exchange(m_startCounter[seat], 0);
        if (!side.CurrentPlayerSlot() || !side.CurrentPlayerSlot()->IsRemote()) continue;
        // Started before the replay, which may take the continue at once.
        if (seconds > 0) side.StartContinueCounter(seconds);
        if (info) Replay(side, *info);
    }
}
