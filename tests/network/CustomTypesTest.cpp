// The bytes of records that machines of all versions exchange.
#include <gmock/gmock.h>

#include "core/attack/ActionStruct.h"
#include "core/fighter/NormalPlayerVO.h"
#include "engine/service/Wire.h"
#include "network/NetworkRegisterCustomTypes.h"
#include "stage/RPCPlayerHit.h"

struct CustomTypes : testing::Test {
    // The codes must be known before a record can be written or read, so every test starts by
    // registering them.
    CustomTypes() { NetworkRegisterCustomTypes::RegisterGameCustomTypes(); }

    // A message of one record: how many values, the record's code, how many bytes, and those.
    template<class T>
    static Bytes BytesOf(const T& record, int code) {
        // A record that cannot be written ends up as empty bytes, which tests compare with
        // Bytes{}.
        const Bytes message = Wire::Write({record}).value_or(Bytes{});
        if (message.size() < 9) return {};
        EXPECT_EQ(message[4], code);
        // The nine bytes left out are four for the count, one for the code and four for the
        // length.
        return Bytes(message.begin() + 9, message.end());
    }
    // The reverse of BytesOf: puts the nine leading bytes in front by hand and has the message
    // read. Only the two low bytes of the length are filled, so the record must stay below 65536
    // bytes. Both an unreadable message and a value of another type give nullopt.
    template<class T>
    static std::optional<T> Read(const Bytes& bytes, int code) {
        Bytes message{0, 0, 0, 1, uint8_t(code), 0, 0, uint8_t(bytes.size() >> 8), uint8_t(bytes.size())};
        message.insert(message.end(), bytes.begin(), bytes.end());
        const auto values = Wire::Read(message);
        return values ? values->at(0).As<T>() : std::nullopt;
    }
};

// Turns hex digits into bytes. Scanning skips blanks before a pair, and %n tells how many
// characters were used, blanks included, so the text moves on by that much. The spaces in the
// tests are there for the reader only.
static Bytes Hex(const char* text) {
    Bytes bytes;
    for (int byte, length = 0; std::sscanf(text, "%2x%n", &byte, &length) == 1; text += length)
        bytes.push_back(uint8_t(byte));
    return bytes;
}

TEST_F(CustomTypes, Actions) {
    ActionStruct action;
    action.list_attackTypes = {ATTACK_TYPE::PUNCH, ATTACK_TYPE::KICK, ATTACK_TYPE::BLITZ_KICK};
    action.i_action = 9;
    action.b_side = true;
    action.i_randomNumber = -2;
    action.f_timeToCallNextAction = 1.5f;
    // The attack types fill ten places of one byte each, with zeros after the last one. Then come
    // one byte for the action, one more byte, -2 as ff ff ff fe and 1.5 as 3f c0 00 00, which
    // makes 20 bytes.
    const Bytes bytes = Hex("01 02 0b 00 00 00 00 00 00 00  09 02  ff ff ff fe  3f c0 00 00");
    EXPECT_EQ(BytesOf(action, 65), bytes);
    EXPECT_EQ(Read<ActionStruct>(bytes, 65), action);

    // Twelve attacks do not fit into the ten places, yet the record keeps its 20 bytes.
    action.list_attackTypes.assign(12, ATTACK_TYPE::PUNCH);
    EXPECT_EQ(BytesOf(action, 65).size(), 20u);
    // The action has a single byte, so 256 makes the whole record unwritable rather than being cut
    // to 0.
    action.i_action = 256;
    EXPECT_EQ(BytesOf(action, 65), Bytes{});
    // The first byte, 0c, is not accepted as an attack type, and so nothing of the record is read.
    EXPECT_FALSE(
        Read<ActionStruct>(Hex("0c 00 00 00 00 00 00 00 00 00  09 02  ff ff ff fe  3f c0 00 00"), 65));
}

TEST_F(CustomTypes, OfAnAttackOnlyWhatItsVictimFeels) {
    AttackConfigurations attack;
    attack.enum_effect = ATTACK_EFFECT::BURN;
    attack.enum_hitSpark = HIT_SPARK_COLOR::Spark_Red;
    attack.audioS_hit = {ATTACK_SFX::HARD_HIT, 1};
    attack.audioS_miss = {ATTACK_SFX::SPECIAL_MISS, 300};
    attack.b_shakeCam = attack.b_forceStun = true;
    attack.f_damage = 2;
    attack.f_stun = 3;
    attack.f_enemyHorizontalSpeed = 4;
    attack.f_enemyHorizontalMinSpeed = 5;
    attack.f_enemyHorizontalDrag = 6;
    attack.f_enemyVerticalSpeed = -1;
    // Numbers are written with the high byte first: sound 300 is 01 2c. The sixth byte holds the
    // flags, here 1 for the shaking camera plus 4 for the forced stun. The float 3f 19 99 9a is
    // 0.6, which the test does not set and which therefore comes from the defaults.
    const Bytes bytes =
        Hex("03 0a 08 05 00 05  00 01 01 2c ff ff  40 00 00 00  40 40 00 00  3f 19 99 9a"
            "40 80 00 00  40 a0 00 00  40 c0 00 00  bf 80 00 00");
    EXPECT_EQ(BytesOf(attack, 66), bytes);
    EXPECT_EQ(Read<AttackConfigurations>(bytes, 66), attack);
    // These two members are not sent, so changing them leaves the bytes as they were.
    attack.f_lowerLane = -50;
    attack.i_energyBallIndex = 3;
    EXPECT_EQ(BytesOf(attack, 66), bytes);

    constexpr size_t FLAGS = 5;
    using Flag = std::pair<bool AttackConfigurations::*, int>;
    // Each flag is set alone, which shows its own bit and that reading brings back that flag and
    // no other.
    for (const auto& [flag, bit] : {Flag{&AttackConfigurations::b_shakeCam, 1},
                                    {&AttackConfigurations::b_stunAirDamage, 2},
                                    {&AttackConfigurations::b_forceStun, 4}}) {
        AttackConfigurations flagged;
        flagged.*flag = true;
        EXPECT_EQ(BytesOf(flagged, 66).at(FLAGS), bit);
        EXPECT_EQ(Read<AttackConfigurations>(BytesOf(flagged, 66), 66), flagged) << bit;
    }
}

TEST_F(CustomTypes, AFighter) {
    NormalPlayerVO vo;
    vo.i_playerState = PLAYER_STATE::BLOCK;
    vo.i_blitzPunchLevel = 1;
    vo.i_blitzKickLevel = 2;
    vo.i_comboPunchLevel = 3;
    vo.i_comboKickLevel = 4;
    vo.Set(NormalPlayerVO::b_right, true);
    vo.i_hitCount = -1;
    vo.i_points = 258;
    vo.f_currentLife = 1;
    vo.f_currentStun = 2;
    vo.f_currentSpecial = 3;
    vo.v2_walkingSpeed = {4, 5};
    vo.v2_runningSpeed = {6, 7};
    vo.v2_position = {8, 9};
    vo.v2_currentSpeed = {10, 11};
    vo.v2_groundReference = {12, -13};
    // Six single bytes come first, then the hit count in two bytes and the points in four, where
    // 258 is 00 00 01 02. Life therefore starts at byte 12, followed by the other floats up to -13
    // as c1 50 00 00.
    const Bytes bytes =
        Hex("0f 01 02 03 04 08  ff ff  00 00 01 02  3f 80 00 00  40 00 00 00  40 40 00 00"
            "40 80 00 00 40 a0 00 00  40 c0 00 00 40 e0 00 00  41 00 00 00 41 10 00 00"
            "41 20 00 00 41 30 00 00  41 40 00 00 c1 50 00 00");
    EXPECT_EQ(BytesOf(vo, 67), bytes);
    EXPECT_EQ(Read<NormalPlayerVO>(bytes, 67), vo);

    Bytes stateless = bytes, endless = bytes;
    // The state is the first byte, and 19 is not accepted as one.
    stateless[0] = 19;
    // Turns 3f 80 00 00, which is 1, into 7f 80 00 00. A record with such a number is refused as a
    // whole.
    endless[12] = 0x7f;  // infinite life
    EXPECT_FALSE(Read<NormalPlayerVO>(stateless, 67));
    EXPECT_FALSE(Read<NormalPlayerVO>(endless, 67));
}

TEST_F(CustomTypes, ManyBlows) {
    RPCPlayerHitList list;
    // Each blow gets numbers derived from its id and a different set of flags, so a mix-up between
    // blows or fields shows.
    for (int id : {5, 6, 7}) {
        const auto number = float(id);
        RPCPlayerHit hit;
        hit.myControllerId = id;
        hit.badPlayerId = -id;
        hit.originalLife = 10 * number;
        hit.originalStun = 20 * number;
        hit.forceHitSuccess = id == 5;
        hit.screenSpecialDamage = id == 6;
        hit.ignoreReceiveDamageTest = id != 7;
        hit.myOrientation = id == 7;
        hit.showFakeSpark = id != 6;
        hit.damageOrigin = {number, 1};
        hit.hitSparkPosi = {number, 2};
        hit.myGroundPosition = {number, 3};
        hit.myTransformPosition = {number, 4};
        hit.config.f_damage = number;
        list.listHits.push_back(hit);
    }
    const Bytes bytes = BytesOf(list, 75);
    // Each blow has 93 bytes set aside but uses only 89: 17 for ids, life, stun and flags, 32 for
    // four places and 40 for the attack. Three blows take 267 bytes, and the 12 left over are
    // zeros at the end.
    ASSERT_EQ(bytes.size(), 279u);
    // The second blow starts at byte 89, directly after the first. It has the ids 6 and -6, life
    // 60, stun 120, and two flags set that together give 06.
    EXPECT_EQ(Bytes(bytes.begin() + 89, bytes.begin() + 89 + 25),
              Hex("00 00 00 06  ff ff ff fa  42 70 00 00  42 f0 00 00  06  40 c0 00 00 3f 80 00 00"));
    EXPECT_EQ(Bytes(bytes.end() - 12, bytes.end()), Bytes(12));
    const auto read = Read<RPCPlayerHitList>(bytes, 75);
    ASSERT_TRUE(read && read->listHits.size() == 3);
    EXPECT_EQ(read->listHits[2].myTransformPosition, Vector2(7, 4));
    EXPECT_EQ(read->listHits[1].config.f_damage, 6);
    EXPECT_EQ(BytesOf(*read, 75), bytes);
    // The number of blows follows from the length divided by 93: 92 bytes hold none, and 100 hold
    // one, with the rest ignored.
    EXPECT_TRUE(Read<RPCPlayerHitList>(Bytes(92), 75)->listHits.empty());
    EXPECT_EQ(Read<RPCPlayerHitList>(Bytes(100), 75)->listHits.size(), 1u);
}
