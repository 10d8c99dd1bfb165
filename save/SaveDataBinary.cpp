// The save file: always 16,384 bytes.
//
//   4 bytes   09 09 2B 20
//   4 bytes   n, the length of what follows (all numbers: lowest byte first)
//   n bytes   the record's JSON as Base64, each byte lowered by SHIFT
//   2 bytes   checksum of the n bytes; nobody tests it
//   the rest  the n bytes again, as often as needed
#include <algorithm>
#include <stdexcept>

#include "core/Utils.h"
#include "save/SaveData.h"

static constexpr size_t FILE_SIZE = 16384, HEAD = 8, CHECKSUM = 2;
static constexpr uint8_t MAGIC[] = {0x09, 0x09, 0x2b, 0x20};
static constexpr uint8_t SHIFT = 19;

Bytes SaveData::ToBinaryData(const std::string& aBinTxt, bool aForceObfuscateEnabled) {
    if (!ObfuscateDataEnabled && !aForceObfuscateEnabled) return {aBinTxt.begin(), aBinTxt.end()};
    std::string text = Utils::ToBase64String(aBinTxt);
    if (HEAD + text.size() + CHECKSUM > FILE_SIZE) return {};
    Bytes payload(text.size());
    std::transform(text.begin(), text.end(), payload.begin(), [](char c) { return uint8_t(c - SHIFT); });

    Bytes file(MAGIC, MAGIC + sizeof MAGIC);
    for (int shift = 0; shift < 32; shift += 8) file.push_back(uint8_t(payload.size() >> shift));
    file.insert(file.end(), payload.begin(), payload.end());
    uint16_t checksum = Utils::Check32(payload);
    file.push_back(uint8_t(checksum));
    file.push_back(uint8_t(checksum >> 8));
    while (file.size() < FILE_SIZE && !payload.empty())
        file.insert(file.end(), payload.begin(),
                    payload.begin() + long(std::min(payload.size(), FILE_SIZE - file.size())));
    file.resize(FILE_SIZE);
    return file;
}

std::string SaveData::FromBinaryData(const Bytes& aBinData, bool aForceObfuscateEnabled) {
    if (!ObfuscateDataEnabled && !aForceObfuscateEnabled) return {aBinData.begin(), aBinData.end()};
    if (aBinData.size() != FILE_SIZE || !std::equal(MAGIC, MAGIC + sizeof MAGIC, aBinData.begin())) return {};
    uint32_t length = 0;
    for (size_t i = 0; i < 4; ++i) length |= uint32_t(aBinData[4 + i]) << 8 * i;
    if (length > FILE_SIZE - HEAD) return {};
    std::string text(length, ' ');
    std::transform(aBinData.begin() + HEAD, aBinData.begin() + HEAD + length, text.begin(),
                   [](uint8_t byte) { return char(byte + SHIFT); });
    try {
        return Utils::FromBase64String(text);
    } catch (const std::invalid_argument&) {
        return {};
    }
}
