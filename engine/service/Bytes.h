// Numbers as bytes, the most significant first: how the game's records travel between machines.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Vector.h"

using Bytes = std::vector<uint8_t>;

class ByteWriter {
public:
    void Byte(int value);   // fails outside 0 to 255
    void Int16(int value);  // the low 16 bits
    void Int32(int value);
    void Float(float value);
    void Point(Vector2 point);
    void Raw(std::span<const uint8_t> bytes) { bytes_.insert(bytes_.end(), bytes.begin(), bytes.end()); }

    bool HasFailed() const { return failed_; }
    void Fail() { failed_ = true; }
    const Bytes& Written() const { return bytes_; }

private:
    void Number(uint32_t value, int bytes);
    Bytes bytes_;
    bool failed_ = false;
};

// Past the end, and for a number that is none, it fails and everything reads as 0.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : left_(bytes) {}

    int Byte() { return int(Number(1)); }
    int Int16() { return int16_t(Number(2)); }
    int Int32() { return int32_t(Number(4)); }
    float Float();
    Vector2 Point();
    std::span<const uint8_t> Raw(size_t count);

    size_t Left() const { return left_.size(); }
    bool HasFailed() const { return failed_; }
    void Fail() {
        failed_ = true;
        left_ = {};
    }

private:
    uint32_t Number(int bytes);
    std::span<const uint8_t> left_;
    bool failed_ = false;
};
