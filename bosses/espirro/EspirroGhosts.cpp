// What Tigro and his ghosts have to do with each other.
#include "bosses/espirro/EspirroController.h"
#include "bosses/espirro/EspirroGhostController.h"

// ---- Tigro's side

int EspirroController::CountMissingGhosts() const {
    if (b_isGhost || enum_lifeLevel == LIFE_LEVEL::HIGH) return 0;
    return !b_firstGhost + (enum_lifeLevel == LIFE_LEVEL::LOW && !b_secondGhost);
}

void EspirroController::Clone(bool forceFirst, bool forceSecond) {
    const bool isForced = forceFirst || forceSecond;
    const bool first = !b_firstGhost && (isForced ? forceFirst : enum_lifeLevel != LIFE_LEVEL::HIGH);
    const bool second = !b_secondGhost && (isForced ? forceSecond : enum_lifeLevel == LIFE_LEVEL::LOW);
    if (!first && !second) return;
    bool& isOut = first ? b_firstGhost : b_secondGhost;
    isOut = true;

    // Out of turn, the frame on show may have a point for something that flies.
    Vector2 place = GetTransformPosition();
    if (IsIn(CLONE)) boxes.FindPoint("P_BULLET", place);
    if (const auto& ghost = first ? espirroGhost_ghost1 : espirroGhost_ghost2) ghost->StartAction(place);
}

void EspirroController::KillCloneMaster(const EspirroGhostController* ghost) {
    if (ghost && ghost == espirroGhost_ghost1.Get())
        b_firstGhost = false;
    else if (ghost && ghost == espirroGhost_ghost2.Get())
        b_secondGhost = false;
}

void EspirroController::SendGhostsAway() {
    for (EspirroGhostController* ghost : {espirroGhost_ghost1.Get(), espirroGhost_ghost2.Get()})
        if (ghost && ghost->GetGhostInAction()) ghost->StartDeath();
}

// Each machine calls and loses its ghosts by itself, so a copy waits a while before it believes a record.
void EspirroController::FollowGhosts(const EspirroVO& vo) {
    constexpr int RECORDS_IN_A_ROW = 10;
    auto follow = [&](bool isFirst, bool told, int& doubts) {
        doubts = told == (isFirst ? b_firstGhost : b_secondGhost) ? 0 : doubts + 1;
        if (doubts < RECORDS_IN_A_ROW) return;
        doubts = 0;
        const auto& ghost = isFirst ? espirroGhost_ghost1 : espirroGhost_ghost2;
        if (told)
            Clone(/*forceFirst=*/isFirst, /*forceSecond=*/!isFirst);
        else if (ghost && !ghost->GetGhostInDeath())
            ghost->KillGhost();
    };
    follow(/*isFirst=*/true, vo.b_firstGhost, i_ghost1CheckVo);
    follow(/*isFirst=*/false, vo.b_secondGhost, i_ghost2CheckVo);
}

// ---- A ghost's side

void EspirroController::ComeOutAt(Vector2 place) {
    PlaceAt(place, place);
    steering.ForgetOwner();
    StartBattle();
}

void EspirroController::ResetCloneGhost() {
    GetGasporinho();
    DropAttack();
    RemoveShots();
    boxes.SwitchOff();
    Enter(IDLE);
    b_startBattle = b_turnOn = false;
    timers = {};
}

// Where the blow was struck that is judged: elsewhere the ghost may be in its stun a little longer.
bool EspirroController::DiesOfBlow(const Blow& blow) {
    EspirroGhostController* ghost = espirroGhost_myGhost.Get();
    if (!ghost || ghost->GetGhostInDeath()) return false;
    const EspirroController* master = ghost->GetMasterController();
    const bool isOpen = IsIn(STUN) || (master && master->Tuning().b_killGhostInAnyHit);
    if (!(blow.isReplay ? b_killGhost : isOpen)) return false;
    ghost->StartDeath();
    timers.f_currentTimeToRecoveryFromStun = 0;
    return true;
}
