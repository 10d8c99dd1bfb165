#include "network/NetworkPlayer.h"

#include "engine/service/Rooms.h"
#include "stage/session/PlayerSlot.h"

DESCRIBE(NetworkPlayer, NetworkCharacter, FIELDS(), METHODS())

void NetworkPlayer::SetSlot(PlayerSlot* slot) {
    if (slot_) slot_->actionDead.Remove<&NetworkPlayer::OnDeath>(*this);
    slot_ = slot;
    if (slot) slot->actionDead.Add<&NetworkPlayer::OnDeath>(*this);
}

void NetworkPlayer::OnDeath(PlayerSlot&, Vector2, bool isDead) {
    const NetView* view = Get<NetView>();
    if (isDead && view && view->IsMine()) Rooms::Destroy(Host());
}
