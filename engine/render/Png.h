#pragma once

#include <cstdint>
#include <string>

// Opaque RGB from RGBA pixels, rows from top to bottom. Throws when the file can't be written.
void WritePng(const std::string& file, int width, int height, const uint8_t* rgba);
