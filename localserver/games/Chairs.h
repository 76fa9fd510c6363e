// Chairs: where one sits in a scene that has `chairs`, by the numbers of their seats.
#pragma once

#include "engine/math/Vector.h"

#include <string>
#include <vector>

struct Chair {
    engine::Vector3 place; // of who sits there
    float yaw;

    engine::Vector3 Behind() const; // where one stands up to
};

std::vector<Chair> ChairsIn(const std::string& roomId); // seat 1 first
