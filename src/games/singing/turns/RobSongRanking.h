// RobSongRanking: who sings best: by their average, and with the same by fewer grabs.
#pragma once

#include "proto/grabsing.pb.h"

class RobSongRanking {
public:
    static std::vector<Protos::GUser> Sorted(const std::vector<Protos::GUser>& users);
    static float Average(const Protos::GUser& user); // 0 for who hasn't sung
    static const char* Grade(float average);         // "S" to "C"
};
