// RaceRuns: how robots get over the courses of the obstacle race: as people have recorded it, or along the ways of games.yaml.
#pragma once

#include <string>
#include <vector>

class RaceRuns {
public:
    static const std::vector<std::string>& Courses(); // scenes, in the order of a race
    // A PlayerPathRecord in Base64. Each seat runs differently, and some are too slow.
    static std::string Run(const std::string& course, unsigned seat);
};
