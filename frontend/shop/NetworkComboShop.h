// Shows each side of the shop on the other machine too. A side's changes go into its player's properties, the
// host copies them into the room's, and from there they are replayed.
#pragma once

#include "engine/service/Rooms.h"
#include "frontend/shop/ComboShopGUI.h"

class NetworkComboShop : public Component {
public:
    std::vector<Ref<SceneObject>> waitingSigns;  // content: for each side that is done before the other

    void Init(ComboShopGUI& gui);
    void ClearProperties();
    void RPCStartContinueCounter(int seat, int seconds);

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    void OnChangeShop(const ComboShopInfo& info);
    void OnContinueCounterStarted(int seat, int seconds);
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties& changed);
    void OnRoomPropertiesChanged(const Properties& changed);
    void CatchUp();

    Ref<ComboShopGUI> m_gui;
    // By seat: what has come and isn't shown yet. The other machine may have opened its shop earlier.
    std::array<std::optional<ComboShopInfo>, GameState::kMaxPlayerSlots> received_;
    std::array<int, GameState::kMaxPlayerSlots> m_startCounter{};
};
