/*
 * Turns the scores of users into averages, an order and letter grades, without keeping any state.
 */
#include "games/singing/turns/RobSongRanking.h"

#include <map>
#include <numeric>

float RobSongRanking::Average(const Protos::GUser& user) {
    const auto& scores = user.Score;
    return scores.empty()
               ? 0
               : std::accumulate(scores.begin(), scores.end(), 0.f) / float(scores.size());
}

// Who hasn't sung comes after who sang badly. Equals keep their order.
std::vector<Protos::GUser> RobSongRanking::Sorted(const std::vector<Protos::GUser>& users) {
    // The map sorts upwards, so averages go in negated: 80 becomes -80 and comes before -60.
    // Without scores the key is 1, behind even an average of 0. The number of successful grabs
    // decides between equal averages.
    std::multimap<std::pair<float, std::uint32_t>, Protos::GUser> places;
    for (const Protos::GUser& user : users)
        places.emplace(std::pair(user.Score.empty() ? 1 : -Average(user), user.GrabNumSuccess),
                       user);
    std::vector<Protos::GUser> sorted;
    for (const auto& [place, user] : places)
        sorted.push_back(user);
    return sorted;
}

const char* RobSongRanking::Grade(float average) {
    // A bound belongs to the grade below it: 85 is an "A", 85.5 an "S".
    if (average > 85 && average <= 100)
        return "S";
    if (average > 70 && average <= 85)
        return "A";
    return average > 40 && average <= 70 ? "B" : "C";
}
