// What the walls of a room leave to see. Whatever a camera mustn't look through has the tag "camera_zoom".
#pragma once

#include <optional>

int Surroundings(); // the layers of all but people

// How far a camera may go from there; none: all the way.
std::optional<float> DistanceToWall(Vector3 from, Vector3 to);

// How far one sees, over the width of a picture of somebody taken from there before their eyes: frames and posts cost some
// of the way.
float FreeView(Vector3 eyes, Vector3 way);
