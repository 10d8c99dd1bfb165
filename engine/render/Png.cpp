/*
 * Turns pixels into a PNG file with zlib: the rows are gathered in memory without their alpha,
 * packed as one stream and written in chunks, each with its length in front and its checksum
 * behind.
 */
#include "engine/render/Png.h"

#include <zlib.h>

#include <fstream>
#include <stdexcept>
#include <vector>

// The most significant byte goes first, as PNG has its numbers: 720 becomes 00 00 02 D0.
static void Append(std::string& out, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) out += char(number >> shift);
}

static void WriteChunk(std::ofstream& out, const std::string& kind, const std::string& data) {
    std::string chunk = kind + data, length, sum;
    // The length counts the data alone, while the checksum covers the kind as well.
    Append(length, uint32_t(data.size()));
    Append(sum, uint32_t(crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size()))));
    out << length << chunk << sum;
}

void WritePng(const std::string& file, int width, int height, const uint8_t* rgba) {
    std::string rows, header;
    for (int y = 0; y < height; ++y) {
        rows += '\0';  // no filter
        for (int x = 0; x < width; ++x, rgba += 4) rows.append(reinterpret_cast<const char*>(rgba), 3);
    }
    // This is room for the worst case; compress2 then sets `size` to what it has used, and the
    // rest is cut off.
    uLongf size = compressBound(uLong(rows.size()));
    std::string packed(size, 0);
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
              uLong(rows.size()), 3);
    packed.resize(size);
    Append(header, uint32_t(width));
    Append(header, uint32_t(height));
    header += std::string("\x08\x02\x00\x00\x00", 5);  // eight bits of red, green and blue
    std::ofstream out(file, std::ios::binary);
    out << "\x89PNG\r\n\x1a\n";
    WriteChunk(out, "IHDR", header);
    WriteChunk(out, "IDAT", packed);
    WriteChunk(out, "IEND", "");
    // A stream that couldn't be opened stays failed, so this one test covers opening and writing.
    if (!out.flush()) throw std::runtime_error(file + ": can't be written");
}
