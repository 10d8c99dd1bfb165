/*
 * Turns four kinds of record into bytes and back, with one Write and one Read overload for each.
 * Registration hands the pairs to Wire, and the hit list's pair calls the attack's pair for the
 * blow inside each hit. Nothing in the bytes names a field, so a Read must take the same widths in
 * the same order as its Write. Enumeration values out of range are reported through the reader's
 * Fail.
 */
#include "network/NetworkRegisterCustomTypes.h"

#include "core/attack/ActionStruct.h"
#include "core/fighter/NormalPlayerVO.h"
#include "engine/service/Wire.h"
#include "stage/RPCPlayerHit.h"

// The first flag gets the lowest bit: {true, false, true} gives 1 + 4 = 5. The readers test the
// bits by position, so the order in a list must not change, and eight is the most that a byte
// holds.
static int Flags(std::initializer_list<bool> flags) {
    int byte = 0, bit = 1;
    for (bool flag : flags) {
        if (flag) byte |= bit;
        bit <<= 1;
    }
    return byte;
}

// ---- What a fighter does

constexpr size_t LONGEST_CHAIN = 10;

// The number is taken as an index into the enumeration's names: with 5 names, 0 to 4 pass and 5
// fails.
template<class Enumeration>
static Enumeration ReadNamed(ByteReader& in) {
    const int value = in.Byte();
    if (size_t(value) >= NamesOf(Enumeration{}).size()) in.Fail();
    return Enumeration(value);
}

static void Write(ByteWriter& out, const ActionStruct& action) {
    const auto& chain = action.list_attackTypes;
    // Ten bytes go out whatever the chain's length: three attacks are followed by seven zeros, and
    // what lies beyond the tenth is not sent. This keeps i_action at the eleventh byte.
    for (size_t i = 0; i < LONGEST_CHAIN; ++i) out.Byte(i < chain.size() ? int(chain[i]) : 0);
    out.Byte(action.i_action);
    out.Byte(Flags({action.b_clear, action.b_side, action.b_lastHitBoss}));
    out.Int32(action.i_randomNumber);
    out.Float(action.f_timeToCallNextAction);
}

static void Read(ByteReader& in, ActionStruct& action) {
    // Types are appended, so the action has to come in with an empty chain. NONE is left out
    // wherever it stands, and later types move up.
    for (size_t i = 0; i < LONGEST_CHAIN; ++i)
        if (auto type = ReadNamed<ATTACK_TYPE>(in); type != ATTACK_TYPE::NONE)
            action.list_attackTypes.push_back(type);
    action.i_action = in.Byte();
    const int flags = in.Byte();
    action.b_clear = flags & 1;
    action.b_side = flags & 2;
    action.b_lastHitBoss = flags & 4;
    action.i_randomNumber = in.Int32();
    action.f_timeToCallNextAction = in.Float();
}

// ---- What a blow does to who is hit. The rest of an attack only matters to the attacker.

static void Write(ByteWriter& out, const AttackConfigurations& attack) {
    // The sounds go out in this order twice: their types before the flags, their indices after
    // them. Read lists them the same way; swapping two on one side only would exchange their
    // sounds.
    const AttackAudioSetup* sounds[] = {&attack.audioS_hit, &attack.audioS_miss, &attack.audioS_voice};
    out.Byte(int(attack.enum_effect));
    out.Byte(int(attack.enum_hitSpark));
    for (auto* sound : sounds) out.Byte(int(sound->enum_type));
    out.Byte(Flags({attack.b_shakeCam, attack.b_stunAirDamage, attack.b_forceStun}));
    for (auto* sound : sounds) out.Int16(sound->i_sfxIndex);
    out.Float(attack.f_damage);
    out.Float(attack.f_stun);
    out.Float(attack.f_timeToRecoveryFromDamage);
    out.Float(attack.f_enemyHorizontalSpeed);
    out.Float(attack.f_enemyHorizontalMinSpeed);
    out.Float(attack.f_enemyHorizontalDrag);
    out.Float(attack.f_enemyVerticalSpeed);
}

static void Read(ByteReader& in, AttackConfigurations& attack) {
    AttackAudioSetup* sounds[] = {&attack.audioS_hit, &attack.audioS_miss, &attack.audioS_voice};
    attack.enum_effect = ReadNamed<ATTACK_EFFECT>(in);
    attack.enum_hitSpark = ReadNamed<HIT_SPARK_COLOR>(in);
    for (auto* sound : sounds) sound->enum_type = ReadNamed<ATTACK_SFX>(in);
    const int flags = in.Byte();
    attack.b_shakeCam = flags & 1;
    attack.b_stunAirDamage = flags & 2;
    attack.b_forceStun = flags & 4;
    for (auto* sound : sounds) sound->i_sfxIndex = in.Int16();
    attack.f_damage = in.Float();
    attack.f_stun = in.Float();
    attack.f_timeToRecoveryFromDamage = in.Float();
    attack.f_enemyHorizontalSpeed = in.Float();
    attack.f_enemyHorizontalMinSpeed = in.Float();
    attack.f_enemyHorizontalDrag = in.Float();
    attack.f_enemyVerticalSpeed = in.Float();
}

// ---- How a fighter stands

static void Write(ByteWriter& out, const NormalPlayerVO& vo) {
    out.Byte(int(vo.i_playerState));
    out.Byte(vo.i_blitzPunchLevel);
    out.Byte(vo.i_blitzKickLevel);
    out.Byte(vo.i_comboPunchLevel);
    out.Byte(vo.i_comboKickLevel);
    out.Byte(vo.i_bitfieldFlags);
    out.Int16(vo.i_hitCount);
    out.Int32(vo.i_points);
    out.Float(vo.f_currentLife);
    out.Float(vo.f_currentStun);
    out.Float(vo.f_currentSpecial);
    out.Point(vo.v2_walkingSpeed);
    out.Point(vo.v2_runningSpeed);
    out.Point(vo.v2_position);
    out.Point(vo.v2_currentSpeed);
    out.Point(vo.v2_groundReference);
}

static void Read(ByteReader& in, NormalPlayerVO& vo) {
    vo.i_playerState = PLAYER_STATE(in.Byte());
    // This passes every number up to FAKE_SPECIAL_END, so it relies on that being the highest
    // state.
    if (vo.i_playerState > PLAYER_STATE::FAKE_SPECIAL_END) in.Fail();
    vo.i_blitzPunchLevel = uint8_t(in.Byte());
    vo.i_blitzKickLevel = uint8_t(in.Byte());
    vo.i_comboPunchLevel = uint8_t(in.Byte());
    vo.i_comboKickLevel = uint8_t(in.Byte());
    vo.i_bitfieldFlags = uint8_t(in.Byte());
    vo.i_hitCount = int16_t(in.Int16());
    vo.i_points = in.Int32();
    vo.f_currentLife = in.Float();
    vo.f_currentStun = in.Float();
    vo.f_currentSpecial = in.Float();
    vo.v2_walkingSpeed = in.Point();
    vo.v2_runningSpeed = in.Point();
    vo.v2_position = in.Point();
    vo.v2_currentSpeed = in.Point();
    vo.v2_groundReference = in.Point();
}

// ---- Several blows at once

constexpr size_t HIT_SIZE = 89, ROOM_FOR_HIT = 93;  // what is left of it stays 0 at the end

// A hit's 89 bytes are four numbers of 4, one byte of flags, four points of 8 and the 40 of its
// attack: 16 + 1 + 32 + 40. The attack's form is thus part of this one.
static void Write(ByteWriter& out, const RPCPlayerHitList& list) {
    for (const RPCPlayerHit& hit : list.listHits) {
        out.Int32(hit.myControllerId);
        out.Int32(hit.badPlayerId);
        out.Float(hit.originalLife);
        out.Float(hit.originalStun);
        out.Byte(Flags({hit.forceHitSuccess, hit.screenSpecialDamage, hit.ignoreReceiveDamageTest,
                        hit.myOrientation, hit.showFakeSpark}));
        for (Vector2 point :
             {hit.damageOrigin, hit.hitSparkPosi, hit.myGroundPosition, hit.myTransformPosition})
            out.Point(point);
        Write(out, hit.config);
    }
    // The spare bytes of all hits stand together at the end, 93 - 89 = 4 for each: two hits make
    // 178 + 8 = 186 bytes.
    out.Raw(Bytes(list.listHits.size() * (ROOM_FOR_HIT - HIT_SIZE)));
}

static void Read(ByteReader& in, RPCPlayerHitList& list) {
    // No count is sent, it follows from the length: 186 / 93 = 2. So nothing else may come after
    // the list, and no bytes at all give an empty one.
    list.listHits.resize(in.Left() / ROOM_FOR_HIT);
    for (RPCPlayerHit& hit : list.listHits) {
        hit.myControllerId = in.Int32();
        hit.badPlayerId = in.Int32();
        hit.originalLife = in.Float();
        hit.originalStun = in.Float();
        const int flags = in.Byte();
        hit.forceHitSuccess = flags & 1;
        hit.screenSpecialDamage = flags & 2;
        hit.ignoreReceiveDamageTest = flags & 4;
        hit.myOrientation = flags & 8;
        hit.showFakeSpark = flags & 16;
        for (Vector2* point :
             {&hit.damageOrigin, &hit.hitSparkPosi, &hit.myGroundPosition, &hit.myTransformPosition})
            *point = in.Point();
        Read(in, hit.config);
    }
    // Takes the spare bytes, so that nothing is left over after the last hit.
    in.Raw(in.Left());
}

// The type picks the overloads. Its number is as much a part of the agreed form as the bytes, so
// it must neither change nor pass to another record.
void NetworkRegisterCustomTypes::RegisterGameCustomTypes() {
    Wire::Register<ActionStruct>(65, Write, Read);
    Wire::Register<AttackConfigurations>(66, Write, Read);
    Wire::Register<NormalPlayerVO>(67, Write, Read);
    Wire::Register<RPCPlayerHitList>(75, Write, Read);
}
