/*
 * Both directions go through a function called Number: the writer shifts bytes out of a uint32_t,
 * the reader shifts them back in, and signed and floating types are casts around it. Fields carry
 * no tag or length, so they must be read in the order and widths in which they were written.
 * Failures stick, so a caller can handle a whole record and ask HasFailed once at the end.
 */
#include "engine/service/Bytes.h"

#include <bit>
#include <cmath>

void ByteWriter::Number(uint32_t value, int bytes) {
    constexpr size_t MOST_MESSAGES = 160;  // growing byte by byte is most of what writing would cost
    if (bytes_.empty()) bytes_.reserve(MOST_MESSAGES);
    // Number(0x1234, 2) shifts by 8 and then by 0, which appends 0x12 and 0x34.
    for (int shift = 8 * (bytes - 1); shift >= 0; shift -= 8) bytes_.push_back(uint8_t(value >> shift));
}

void ByteWriter::Byte(int value) {
    failed_ = failed_ || value < 0 || value > 255;
    Number(uint32_t(value), 1);
}
void ByteWriter::Int16(int value) { Number(uint32_t(value), 2); }
void ByteWriter::Int32(int value) { Number(uint32_t(value), 4); }
void ByteWriter::Float(float value) { Number(std::bit_cast<uint32_t>(value), 4); }
void ByteWriter::Point(Vector2 point) {
    Float(point.x);
    Float(point.y);
}

std::span<const uint8_t> ByteReader::Raw(size_t count) {
    if (count > left_.size()) {
        // Fail also empties what is left, so later reads find nothing and give 0 instead of
        // starting in the middle of a field.
        Fail();
        return {};
    }
    std::span<const uint8_t> bytes = left_.first(count);
    left_ = left_.subspan(count);
    return bytes;
}

uint32_t ByteReader::Number(int bytes) {
    uint32_t value = 0;
    for (uint8_t byte : Raw(size_t(bytes))) value = value << 8 | byte;
    return value;
}

float ByteReader::Float() {
    float value = std::bit_cast<float>(Number(4));
    if (std::isfinite(value)) return value;
    Fail();
    return 0;
}

Vector2 ByteReader::Point() {
    float x = Float();
    return {x, Float()};
}
