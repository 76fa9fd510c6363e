// How much of a person shows, from 0 to 1, when the camera stands there. While it follows somebody, whoever would fill the
// picture goes, and whoever hides the one who is watched becomes a ghost. Where a picture is staged, only the inside of
// a head is no sight.
#pragma once

#include <optional>

float ShownFrom(Vector3 feet, Vector3 camera, std::optional<Vector3> watched);
constexpr Vector3 FarCamera{0, 1e6f}; // from there everybody shows wholly

void SetShown(const Node& node, float shown); // with all below it, switched on or not
