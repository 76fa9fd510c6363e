// Places and turns as others tell them. None for numbers that are missing, or lead out of the world.
#pragma once

#include <optional>

std::optional<Vector3> PeersPlace(const std::vector<float>& numbers); // also angles
std::optional<Quaternion> PeersTurn(const std::vector<float>& numbers);
