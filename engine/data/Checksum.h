// Checksum: CRC-32/MPEG-2, by which downloads and packages know their files.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

std::uint32_t Checksum(std::string_view bytes); // of "123456789": 0x0376E6E7

} // namespace engine
