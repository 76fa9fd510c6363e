/*
 * Turns lists of numbers into vectors and rotations, or into nullopt if they can't be used.
 */
#include "room/PeersPlace.h"

#include <algorithm>

// NaN fails as well, since it compares false. Surplus numbers are also checked.
static bool AreSane(const std::vector<float>& numbers, std::size_t count) {
    return numbers.size() >= count &&
           std::ranges::all_of(numbers, [](float number) { return std::abs(number) < 1e5f; });
}

std::optional<Vector3> PeersPlace(const std::vector<float>& numbers) {
    if (!AreSane(numbers, 3))
        return {};
    return Vector3{numbers[0], numbers[1], numbers[2]};
}

std::optional<Quaternion> PeersTurn(const std::vector<float>& numbers) {
    if (!AreSane(numbers, 4))
        return {};
    const Quaternion turn{numbers[0], numbers[1], numbers[2], numbers[3]};
    // A length near zero can't be normalised; (0, 0, 0, 2) becomes (0, 0, 0, 1).
    return Quaternion::Dot(turn, turn) < 1e-6f ? std::nullopt : std::optional(turn.Normalised());
}
