// NPCRoute: the way of somebody who walks by the clock, round after round: where they are at each of its seconds, and
// what they do there. It is the same for everybody who reads the same settings, also the way of those who wander.
#pragma once

#include "npc/ai/NPCRoleAiStateComponentData.h"

class NPCRoute {
public:
    using Settings = ObjComponentConfig::NPCRoleAiStateComponentData;

    NPCRoute() = default;
    NPCRoute(const Settings& settings, Vector3 home);

    struct Moment {
        Vector3 place, way; // `way` is zero while they stay somewhere
        std::string action; // "" leaves them at what they do
        std::string state;  // where they come from, or stay
        double wait = 0;    // how long still
    };
    Moment At(double second) const;
    double Length() const { return length_; } // of a round, in seconds; 0: they never walk
    double InRound(double second) const;

private:
    struct Leg {
        std::string id = {};
        Vector3 from = {}, to = {};
        double wait = 0, walk = 0; // seconds
        std::vector<std::string> waitActions = {}, walkActions = {};
    };
    void AddPlaces(const Settings& settings);
    void AddWandering(const Settings& settings, Vector3 home);
    void Close();

    std::vector<Leg> legs_;
    double length_ = 0;
};
