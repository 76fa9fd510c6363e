// HousePaths: how people of the server's own walk through the house where one hides: along the lines of games.yaml, which
// meet at their points.
#pragma once

#include "engine/math/Vector.h"

#include <map>
#include <vector>

class HousePaths {
public:
    HousePaths();

    std::vector<engine::Vector3> Way(engine::Vector3 from,
                                     engine::Vector3 to) const; // from the nearest point to `to`
    const std::vector<engine::Vector3>& Ends() const { return ends_; } // where one can hide

private:
    std::size_t Nearest(engine::Vector3 place) const;

    std::vector<engine::Vector3> points_, ends_;
    std::map<std::size_t, std::vector<std::size_t>> next_; // the points that a line leads to
};
