// TrafficSystemManager: the trains, buses and big wheels that go through a room by themselves.
#pragma once

#include "core/Singleton.h"

class TrafficSystemManager final : public Singleton<TrafficSystemManager> {
    DESCRIBED(TrafficSystemManager)

    // Seats somebody else's avatar. False when it sits there already.
    bool SyncAiEnterTrafficSystem(const Ref<Node>& avatar, const std::string& trafficId);
    void SyncAiExitTrafficSystem(const Ref<Node>& avatar);
};
