/*
 * Describes the fields of each boss bank and gives it a table from its BOSS_SFX values to those
 * fields. BossBank::GetAudioClip reads a table by position, with NONE left out, so entry 0 belongs
 * to the enumerator of value 1. The tables hold pointers to members, not clips, and one table
 * therefore serves all objects of its bank. A new sound needs an enumerator, a field, a place in
 * the DESCRIBE list and an entry at the matching position of the table.
 */
#include "audio/BossAudioBanks.h"

#include "engine/sound/SoundClip.h"

// Names AudioBank as the base and passes over BossBank, which adds no fields of its own. The order
// of this list has no part in finding a sound; that rests on the table below.
DESCRIBE(BigBossAudioBank, AudioBank,
         FIELDS(clip_grab, clip_warCry, clip_falling, clip_createHand, list_jokenpo,
                clip_receiveDamageFingers, clip_receiveDamageHard, clip_death, clip_punch, clip_nuclear,
                clip_charge),
         METHODS())

const std::vector<BigBossAudioBank::Sound>& BigBossAudioBank::Sounds() {
    // Built on the first call and kept until the program ends, so the reference handed out stays
    // good. JOKENPO is 5 and finds list_jokenpo at index 4.
    static const std::vector<Sound> sounds{&BigBossAudioBank::clip_grab,
                                           &BigBossAudioBank::clip_warCry,
                                           &BigBossAudioBank::clip_falling,
                                           &BigBossAudioBank::clip_createHand,
                                           &BigBossAudioBank::list_jokenpo,
                                           &BigBossAudioBank::clip_receiveDamageFingers,
                                           &BigBossAudioBank::clip_receiveDamageHard,
                                           &BigBossAudioBank::clip_death,
                                           &BigBossAudioBank::clip_punch,
                                           &BigBossAudioBank::clip_nuclear,
                                           &BigBossAudioBank::clip_charge};
    return sounds;
}

DESCRIBE(BossAudioBank, AudioBank,
         FIELDS(clip_grab, clip_thrown, clip_areaAttack, clip_whistle, clip_thrownAxe, clip_createAxe,
                list_jump, list_lands, clip_axeHit, clip_axeHide, clip_recovery, clip_block, clip_smile,
                list_receiveDamage),
         METHODS())

const std::vector<BossAudioBank::Sound>& BossAudioBank::Sounds() {
    // The lists stand among the clips because position counts, not type: JUMP is 7 and LANDS 8,
    // which makes indices 6 and 7. RECEIVE_DAMAGE, 14, takes the last place at index 13.
    static const std::vector<Sound> sounds{
        &BossAudioBank::clip_grab,    &BossAudioBank::clip_thrown,       &BossAudioBank::clip_areaAttack,
        &BossAudioBank::clip_whistle, &BossAudioBank::clip_thrownAxe,    &BossAudioBank::clip_createAxe,
        &BossAudioBank::list_jump,    &BossAudioBank::list_lands,        &BossAudioBank::clip_axeHit,
        &BossAudioBank::clip_axeHide, &BossAudioBank::clip_recovery,     &BossAudioBank::clip_block,
        &BossAudioBank::clip_smile,   &BossAudioBank::list_receiveDamage};
    return sounds;
}

DESCRIBE(CyberVelmoAudioBank, AudioBank,
         FIELDS(clip_chargeOne, clip_chargeTwo, clip_death, clip_helmetDrop, clip_laser, clip_wave,
                clip_scanner, clip_stun, clip_teleportingStart, clip_teleportingFinish, clip_shot,
                list_receiveDamage),
         METHODS())

const std::vector<CyberVelmoAudioBank::Sound>& CyberVelmoAudioBank::Sounds() {
    // START of the teleporting pair is 9 and reads index 8, FINISH is 10 and reads index 9. Both
    // entries have the same type, so the compiler would accept them the wrong way round.
    static const std::vector<Sound> sounds{&CyberVelmoAudioBank::clip_chargeOne,
                                           &CyberVelmoAudioBank::clip_chargeTwo,
                                           &CyberVelmoAudioBank::clip_death,
                                           &CyberVelmoAudioBank::clip_helmetDrop,
                                           &CyberVelmoAudioBank::clip_laser,
                                           &CyberVelmoAudioBank::clip_wave,
                                           &CyberVelmoAudioBank::clip_scanner,
                                           &CyberVelmoAudioBank::clip_stun,
                                           &CyberVelmoAudioBank::clip_teleportingStart,
                                           &CyberVelmoAudioBank::clip_teleportingFinish,
                                           &CyberVelmoAudioBank::clip_shot,
                                           &CyberVelmoAudioBank::list_receiveDamage};
    return sounds;
}

DESCRIBE(EspirroAudioBank, AudioBank,
         FIELDS(clip_areaAttack, clip_clone, clip_thrown, clip_claw, clip_fire, list_receiveDamage,
                clip_death, clip_cry, clip_affection, clip_climb, clip_water),
         METHODS())

const std::vector<EspirroAudioBank::Sound>& EspirroAudioBank::Sounds() {
    // RECEIVE_DAMAGE is 6 in this bank, so its list sits at index 5, between fire and death. The
    // same name is 12 for CyberVelmoAudioBank and 14 for BossAudioBank, so entries can't be copied
    // from one table to another by name.
    static const std::vector<Sound> sounds{
        &EspirroAudioBank::clip_areaAttack, &EspirroAudioBank::clip_clone,
        &EspirroAudioBank::clip_thrown,     &EspirroAudioBank::clip_claw,
        &EspirroAudioBank::clip_fire,       &EspirroAudioBank::list_receiveDamage,
        &EspirroAudioBank::clip_death,      &EspirroAudioBank::clip_cry,
        &EspirroAudioBank::clip_affection,  &EspirroAudioBank::clip_climb,
        &EspirroAudioBank::clip_water};
    return sounds;
}

DESCRIBE(HardOkkoAudioBank, AudioBank,
         FIELDS(clip_areaAttack, clip_bathComplete, clip_barrelThrown, clip_barrelExplosion, clip_barrelHit,
                clip_barrelHitGround, list_receiveHit, clip_warCry, clip_spin, clip_death, clip_stun),
         METHODS())

const std::vector<HardOkkoAudioBank::Sound>& HardOkkoAudioBank::Sounds() {
    // Eleven entries match the eleven enumerators after NONE. If one were added at the end of the
    // enum alone, its value 12 would exceed the size and give null; one added in the middle would
    // shift those after it to their neighbours' sounds.
    static const std::vector<Sound> sounds{
        &HardOkkoAudioBank::clip_areaAttack,   &HardOkkoAudioBank::clip_bathComplete,
        &HardOkkoAudioBank::clip_barrelThrown, &HardOkkoAudioBank::clip_barrelExplosion,
        &HardOkkoAudioBank::clip_barrelHit,    &HardOkkoAudioBank::clip_barrelHitGround,
        &HardOkkoAudioBank::list_receiveHit,   &HardOkkoAudioBank::clip_warCry,
        &HardOkkoAudioBank::clip_spin,         &HardOkkoAudioBank::clip_death,
        &HardOkkoAudioBank::clip_stun};
    return sounds;
}

DESCRIBE(TatalmiroAudioBank, AudioBank,
         FIELDS(clip_beatingVoice, clip_beatingNoVoice, clip_fishDamage, clip_exhausted, list_receiveDamage,
                clip_death, clip_thrownFish, clip_nuclearJump, clip_exhaustedJump, clip_recovery, clip_punch,
                clip_getFish, list_climb, clip_stun),
         METHODS())

const std::vector<TatalmiroAudioBank::Sound>& TatalmiroAudioBank::Sounds() {
    // The first two entries answer CHEST_BEATING_VOICE and CHEST_BEATING_NO_VOICE although the
    // fields are named differently, since the pairing rests on place alone. CLIMB is 13 and draws
    // from list_climb at index 12, ahead of the clip for STUN.
    static const std::vector<Sound> sounds{
        &TatalmiroAudioBank::clip_beatingVoice,  &TatalmiroAudioBank::clip_beatingNoVoice,
        &TatalmiroAudioBank::clip_fishDamage,    &TatalmiroAudioBank::clip_exhausted,
        &TatalmiroAudioBank::list_receiveDamage, &TatalmiroAudioBank::clip_death,
        &TatalmiroAudioBank::clip_thrownFish,    &TatalmiroAudioBank::clip_nuclearJump,
        &TatalmiroAudioBank::clip_exhaustedJump, &TatalmiroAudioBank::clip_recovery,
        &TatalmiroAudioBank::clip_punch,         &TatalmiroAudioBank::clip_getFish,
        &TatalmiroAudioBank::list_climb,         &TatalmiroAudioBank::clip_stun};
    return sounds;
}

DESCRIBE(SrWilmaroAudioBank, AudioBank,
         FIELDS(clip_cansado1, clip_cansado2, clip_glitch, clip_recovery, list_receiveDamage, list_jumps,
                list_lands, clip_walk, clip_death),
         METHODS())

const std::vector<SrWilmaroAudioBank::Sound>& SrWilmaroAudioBank::Sounds() {
    // RECEIVE_DAMAGE, JUMP and LAND are 5, 6 and 7, so the three lists lie together at indices 4
    // to 6. DEATH, 9, reads index 8 and is the highest value that finds an entry.
    static const std::vector<Sound> sounds{
        &SrWilmaroAudioBank::clip_cansado1,      &SrWilmaroAudioBank::clip_cansado2,
        &SrWilmaroAudioBank::clip_glitch,        &SrWilmaroAudioBank::clip_recovery,
        &SrWilmaroAudioBank::list_receiveDamage, &SrWilmaroAudioBank::list_jumps,
        &SrWilmaroAudioBank::list_lands,         &SrWilmaroAudioBank::clip_walk,
        &SrWilmaroAudioBank::clip_death};
    return sounds;
}
