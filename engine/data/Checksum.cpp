/*
 * Computes the checksum a byte at a time, with a table built at compile time.
 */
#include "engine/data/Checksum.h"

#include <array>

namespace engine {

static constexpr auto Table = [] {
    std::array<std::uint32_t, 256> table{};
    for (std::uint32_t i = 0; i < 256; ++i) {
        std::uint32_t rest = i << 24;
        for (int bit = 0; bit < 8; ++bit)
            rest = rest << 1 ^ (rest >> 31 ? 0x04C11DB7 : 0);
        table[i] = rest;
    }
    return table;
}();

std::uint32_t Checksum(std::string_view bytes) {
    // Starting from all ones makes leading zero bytes count; an empty text gives 0xFFFFFFFF.
    std::uint32_t sum = ~0u;
    for (char c : bytes)
        sum = sum << 8 ^ Table[sum >> 24 ^ static_cast<unsigned char>(c)];
    return sum;
}

} // namespace engine
