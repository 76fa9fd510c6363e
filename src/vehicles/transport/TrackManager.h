// TrackManager: the train of a scene: a row of cars that go round on a track, and who rides in them.
#pragma once

#include "components/rides/Carriers.h"
#include "core/Singleton.h"
#include "core/timers/Retry.h"

namespace Track {

class TrackInfoList;

class TrackInfoConfig final : public Record { // of the scene's reply
    DESCRIBED(TrackInfoConfig)
    Text model; // of the cars, with commas, the front one first
    Text gap;   // from one to the next, in places of the track
    Text lines; // the track's file on the content server
};

class TrackManager final : public Singleton<TrackManager> {
    DESCRIBED(TrackManager)

    void SetRoomroomSceneDetail(const Json& reply); // of the scene that the user will enter
    void RoomJoinOk(const std::string& sceneId);
    void ExitRoomClearTraffic();

    bool SyncAiEnterTrafficSystem(const Ref<Node>& avatar, const std::string& trafficId);
    void SyncAiExitTrafficSystem(const Ref<Node>& avatar);

private:
    void LoadConfig(const Shared<TrackInfoConfig>& train);
    void Build(const TrackInfoConfig& train, const Shared<TrackInfoList>& track);

    Json train_;
    std::string scene_;                 // the scene that the train belongs to
    std::vector<Ref<Node>> mTrafficObj; // the cars
    Carriers carriers_;
    int visit_ = 0;
    Retry again_{this, 5}; // for the track
};

} // namespace Track
