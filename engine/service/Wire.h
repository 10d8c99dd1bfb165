// Values as bytes and back. A record of the game can travel once it has a code and knows its bytes:
//
//   void Write(ByteWriter& out, const Hit& hit) { out.Int32(hit.victim); out.Float(hit.damage); }
//   void Read(ByteReader& in, Hit& hit) { hit.victim = in.Int32(); hit.damage = in.Float(); }
//   Wire::Register<Hit>(80, Write, Read);
#pragma once

#include <functional>
#include <optional>

#include "engine/object/Value.h"
#include "engine/service/Bytes.h"

namespace Wire {
struct RecordForm {
    int code;  // 32 to 255; those below are the plain values'
    std::type_index type;
    std::function<void(ByteWriter&, const void* record)> write;
    std::function<std::shared_ptr<const void>(ByteReader&)> read;
};
void Register(RecordForm form);  // replaces one of the same code

template<class T>
void Register(int code, void (*write)(ByteWriter&, const T&), void (*read)(ByteReader&, T&)) {
    Register({code, typeid(T),
              [=](ByteWriter& out, const void* record) { write(out, *static_cast<const T*>(record)); },
              [=](ByteReader& in) {
                  auto record = std::make_shared<T>();
                  read(in, *record);
                  return record;
              }});
}

// None, and an error line, when a value can't travel.
std::optional<Bytes> Write(const Values& values);
// None when the bytes are not exactly what Write makes.
std::optional<Values> Read(std::span<const uint8_t> bytes);
size_t SizeOf(const Value& value);  // in bytes, as a message of its own
}  // namespace Wire
