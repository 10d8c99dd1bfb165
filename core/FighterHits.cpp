/*
 * Describes the hit settings and gives the stages of a blow their definitions. The two that
 * answer, GenericHitConfirmation and ReceiveHit, return false for every input, and the rest have
 * empty bodies.
 */
#include "core/FighterHits.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE_RECORD(FighterHits, info_damage, f_highLifeMeter, f_normalLifeMeter)

bool FighterHits::GenericHitConfirmation(const AttackInfo&, bool, bool, Vector2) const { return false; }
bool FighterHits::ReceiveHit(TriggerBox*, TriggerBox*, PlayerController*, const Attack&, Vector3, bool,
                             bool) {
    return false;
}
void FighterHits::ConfirmHit(TriggerBox*, TriggerBox*, PlayerController*, bool, bool) {}
// Differs from the overload above only by a sixth argument, so the number of bools picks the
// method.
void FighterHits::ConfirmHit(TriggerBox*, TriggerBox*, PlayerController*, bool, bool, bool) {}
void FighterHits::GameOverHit(PlayerController*) {}
void FighterHits::PlayConfirmHitSound(const AttackInfo*) {}
void FighterHits::PlayReceiveHitSound() {}
void FighterHits::EnergyBallConfirmHit(EnergyBall&) {}
void FighterHits::DeadStart() {}
void FighterHits::DeadFinish() {}
void FighterHits::KnockBack(const AttackConfigurations&, float) {}
void FighterHits::Reset() {}
