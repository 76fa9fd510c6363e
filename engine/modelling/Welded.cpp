/*
 * Numbers points by the bits of their coordinates, so that just exact matches share a number:
 * points A, B, A give 0, 1, 0.
 */
#include "engine/modelling/Welded.h"

#include <array>
#include <bit>
#include <cstdint>
#include <unordered_map>

namespace engine {

std::vector<int> Welded(const std::vector<Vector3>& points) {
    using Place = std::array<std::uint32_t, 3>;
    struct Hash {
        std::size_t operator()(const Place& p) const {
            std::size_t hash = p[0];
            for (std::size_t part : {p[1], p[2]})
                hash = (hash ^ (hash >> 29) ^ part) * 0x9E3779B97F4A7C15ull;
            return hash ^ (hash >> 32);
        }
    };
    std::unordered_map<Place, int, Hash> known;
    known.reserve(points.size());
    std::vector<int> numbers;
    numbers.reserve(points.size());
    for (Vector3 p : points) {
        Place place{std::bit_cast<std::uint32_t>(p.x + 0.0f),
                    std::bit_cast<std::uint32_t>(p.y + 0.0f),
                    std::bit_cast<std::uint32_t>(p.z + 0.0f)}; // + 0: -0 is the same
        // A known place stays as it is and returns its number; a new one gets the count so far,
        // which is taken before it is added.
        numbers.push_back(known.emplace(place, int(known.size())).first->second);
    }
    return numbers;
}

} // namespace engine
