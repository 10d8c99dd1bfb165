// How a boss stands, as his owner tells it some 15 times a second. A record lists its fields in the order in
// which they travel, and gets its code where the boss's types are registered:
//
//   struct TigerVO : WalkingBossVO {
//       void Fields(auto&& each) {
//           each(i_playerState, i_currentAction, f_currentLife);
//           WalkingBossVO::Fields(each);
//       }
//   };
//   RegisterBossRecord<TigerVO>(74);
#pragma once

#include "engine/object/Describe.h"
#include "engine/service/Wire.h"

// What the records of all walking bosses end with.
struct WalkingBossVO {
    bool b_walkBack = false, b_right = false, b_inAir = false;
    bool b_moveInput = false;  // his stick holds a direction
    Vector2 v2_position, v2_currentSpeed, v2_groundReference;

    void Fields(auto&& each) {
        each(b_walkBack, b_right, b_inAir, b_moveInput, v2_position, v2_currentSpeed, v2_groundReference);
    }
};

// A copy takes his owner's timers, but a record never shortens one of the `pauses` that it is in.
template<class Timers>
void TakeTimers(Timers& own, const std::type_identity_t<Timers>& told,
                std::initializer_list<float Timers::*> pauses) {
    const Timers before = own;
    own = told;
    for (float Timers::*pause : pauses) own.*pause = std::max(own.*pause, before.*pause);
}

// What other machines send may be any number.
template<class Enumeration>
bool IsNamed(Enumeration value) {
    return std::ranges::count(NamesOf(value), int(value), &NamedValue::value) > 0;
}

// Every number takes four bytes. A record with a state or an action that doesn't exist is dropped, and so is
// one that counts further than any fight does.
namespace BossWire {
inline void Write(ByteWriter& out, int value) { out.Int32(value); }
inline void Write(ByteWriter& out, bool value) { out.Int32(value); }
inline void Write(ByteWriter& out, float value) { out.Float(value); }
inline void Write(ByteWriter& out, Vector2 value) { out.Point(value); }
inline void Write(ByteWriter& out, Vector3 value) {
    out.Point(value);
    out.Float(value.z);
}
template<class Enumeration>
requires std::is_enum_v<Enumeration>
void Write(ByteWriter& out, Enumeration value) { out.Int32(int(value)); }

inline void Read(ByteReader& in, int& value) {
    constexpr int MOST = 1000;
    value = in.Int32();
    if (value < -MOST || value > MOST) in.Fail();
}
inline void Read(ByteReader& in, bool& value) { value = in.Int32() > 0; }
inline void Read(ByteReader& in, float& value) { value = in.Float(); }
inline void Read(ByteReader& in, Vector2& value) { value = in.Point(); }
inline void Read(ByteReader& in, Vector3& value) { value = {in.Point(), in.Float()}; }
template<class Enumeration>
requires std::is_enum_v<Enumeration>
void Read(ByteReader& in, Enumeration& value) {
    value = Enumeration(in.Int32());
    if (!IsNamed(value)) in.Fail();
}
}  // namespace BossWire

template<class Record>
void RegisterBossRecord(int code) {
    Wire::Register<Record>(
        code,
        [](ByteWriter& out, const Record& record) {
            Record(record).Fields([&](const auto&... fields) { (BossWire::Write(out, fields), ...); });
        },
        [](ByteReader& in, Record& record) {
            record.Fields([&](auto&... fields) { (BossWire::Read(in, fields), ...); });
        });
}
