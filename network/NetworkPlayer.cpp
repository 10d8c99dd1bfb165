#include "network/NetworkPlayer.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Clock.h"
#include "engine/service/Rooms.h"
#include "stage/StageController.h"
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
    if (player_ != 0 && Rooms::InRoom() && !Rooms::FindPlayer(player_) && Get<NetView>()->IsMine()) Leave();
    CountHelplessness();
    sinceFlight_ = Flies() ? 0 : sinceFlight_ + Clock::Delta();
    silence_ = player_ != 0 && IsInPlay() ? silence_ + Clock::RealDelta() : 0;
}

void NetworkPlayer::ReadState(ValueStream& in) {
    silence_ = 0;
    NetworkCharacter::ReadState(in);
}

// In the hardest honest fights, over bad lines too, this comes to 3.8 seconds.
void NetworkPlayer::CountHelplessness() {
    using enum PLAYER_STATE;
    constexpr float MOST = 5, RECOVERS = 2.5f;
    if (!controller || StageController::IsWorldStill()) return;
    const bool isHelpless = controller->IsIn(RECEIVE_DAMAGE, STUN, RECOVERY);
    helpless_ = std::max(helpless_ + Clock::Delta() * (isHelpless ? 1 : -RECOVERS), 0.f);
    isSpared_ = helpless_ > (isSpared_ ? 0 : MOST);
}

bool NetworkPlayer::Flies() const {
    return controller && controller->IsIn(PLAYER_STATE::STUN) && controller->hits.b_stunAirDamage;
}

// By the time that it is heard here whom he has hit on the way, he may stand again, or be held.
bool NetworkPlayer::HasJustFlown() const {
    constexpr float LATEST = 2;
    return Flies() || sinceFlight_ < LATEST;
}

void NetworkPlayer::SetSlot(PlayerSlot* slot) {
    if (slot_) slot_->actionDead.Remove<&NetworkPlayer::OnDeath>(*this);
    slot_ = slot;
    if (slot) slot->actionDead.Add<&NetworkPlayer::OnDeath>(*this);
}

// Who is beaten in a match lies there until its end.
void NetworkPlayer::OnDeath(PlayerSlot&, Vector2, bool isDead) {
    const NetView* view = Get<NetView>();
    const bool hasLostMatch =
        GameState::currentPlayMode == Game_Mode::VERSUS && controller && controller->f_currentLife <= 0;
    if (isDead && view && view->IsMine() && !hasLostMatch) Leave();
}

void NetworkPlayer::Leave() {
    if (controller) controller->items.DropItem();
    Rooms::Destroy(Host());
}
