// TrackManager: the train of a scene.
#pragma once

#include "core/Singleton.h"

namespace Track {

class TrackManager final : public Singleton<TrackManager> {
    DESCRIBED(TrackManager)

    void SetRoomroomSceneDetail(const Json& reply); // which tells where it goes
};

} // namespace Track
