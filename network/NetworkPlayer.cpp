#include "network/NetworkPlayer.h"

#include "engine/service/Rooms.h"
#include "stage/session/PlayerSlot.h"

DESCRIBE(NetworkPlayer, NetworkCharacter, FIELDS(), METHODS())

void NetworkPlayer::Enabled() {
    NetworkCharacter::Enabled();
    NetView* view = Get<NetView>();
    if (!view) return;
    view->fixedOwner = true;
    player_ = view->IsMine() ? 0 : view->Owner();
}

// Its seat takes it away when its machine goes, unless it had not got that seat yet.
void NetworkPlayer::Frame() {
    if (player_ != 0 && Rooms::InRoom() && !Rooms::FindPlayer(player_) && Get<NetView>()->IsMine())
        Rooms::Destroy(Host());
}

void NetworkPlayer::SetSlot(PlayerSlot* slot) {
    if (slot_) slot_->actionDead.Remove<&NetworkPlayer::OnDeath>(*this);
    slot_ = slot;
    if (slot) slot->actionDead.Add<&NetworkPlayer::OnDeath>(*this);
}

void NetworkPlayer::OnDeath(PlayerSlot&, Vector2, bool isDead) {
    const NetView* view = Get<NetView>();
    if (isDead && view && view->IsMine()) Rooms::Destroy(Host());
}
