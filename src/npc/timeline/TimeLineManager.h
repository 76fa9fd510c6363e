// TimeLineManager: what happens in the room by itself, step by step, as its scene tells.
#pragma once

#include "core/Singleton.h"

class RoomData;

class TimeLineManager final : public Singleton<TimeLineManager> {
    DESCRIBED(TimeLineManager)

    // Asks for the lines of a scene. They begin with it, or at once with `isAutoPlay`.
    void StartLoad(const std::string& sceneId, bool isAutoPlay, const Shared<RoomData>& roomData);
    void OnPlay(); // those that begin by themselves
    void OnEnd();  // until the next OnPlay
    void Clear();  // ends them, and knows of none any more
};
