/*
 * Packs bytes as one LZ4 block and unpacks them again; the block doesn't tell its unpacked length,
 * so whoever unpacks has to set a limit.
 */
#include "engine/service/hall/Packing.h"

#include <lz4.h>

Bytes Pack(const Bytes& bytes) {
    Bytes packed(size_t(LZ4_compressBound(int(bytes.size()))));
    packed.resize(size_t(LZ4_compress_default(reinterpret_cast<const char*>(bytes.data()),
                                              reinterpret_cast<char*>(packed.data()), int(bytes.size()),
                                              int(packed.size()))));
    return packed;
}

std::optional<Bytes> Unpack(const Bytes& packed, size_t most) {
    Bytes bytes(most);
    // Negative for a broken block and also for one that needs more than most bytes.
    const int size =
        LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()),
                            reinterpret_cast<char*>(bytes.data()), int(packed.size()), int(most));
    if (size < 0) return {};
    bytes.resize(size_t(size));
    return bytes;
}
