#include "network/NetworkPlayer.h"

#include "core/NormalPlayerController.h"
#include "core/PlayerInput.h"
#include "engine/service/NetView.h"
#include "engine/service/Rooms.h"
#include "stage/PlayerSlot.h"

DESCRIBE(NetworkPlayer, Component, FIELDS(), METHODS())

void NetworkPlayer::SetSlot(PlayerSlot* slot) {
    if (slot_) slot_->actionDead.Remove<&NetworkPlayer::OnDeath>(*this);
    slot_ = slot;
    if (slot) slot->actionDead.Add<&NetworkPlayer::OnDeath>(*this);
}

void NetworkPlayer::CheckInputs() {
    auto* fighter = Get<NormalPlayerController>();
    if (!fighter) return;
    bool isFollower = !fighter->GetPlayerIsOwner();
    if (fighter->input_playerInput) fighter->input_playerInput->EnableOnlineInputs(isFollower);
    fighter->b_executeActions = isFollower;
}

void NetworkPlayer::OnDeath(PlayerSlot&, Vector2, bool isDead) {
    const NetView* view = Get<NetView>();
    if (isDead && view && view->IsMine()) Rooms::Destroy(Host());
}
