/*
 * Brings a room's train onto its track. SetRoomroomSceneDetail keeps what the reply says,
 * RoomJoinOk checks it against the scene and starts the download, and Build makes the cars once
 * the track has been read. Each car then moves by itself; this manager keeps the cars, to destroy
 * them on leaving, and knows who rides on them. The answers to downloads come later, so visit_
 * tells whether they still belong to the present stay.
 */
#include "vehicles/transport/TrackManager.h"

#include "assets/download/DownLoadController.h"
#include "components/rides/RoleInObjectSyncManager.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/TrafficSystemManager.h"
#include "vehicles/transport/TrackBase.h"
#include "vehicles/transport/TrackInfoList.h"

namespace Track {

DESCRIBE(TrackInfoConfig, Record, FIELDS(model, gap, lines))
DESCRIBE(TrackManager, Singleton<TrackManager>)

// -- Others who ride ---------------------------------------------------------------------------------------------------

bool TrackManager::SyncAiEnterTrafficSystem(const Ref<Node>& avatar, const std::string& trafficId) {
    // An id that is no car of the train may be an object that people ride, so it is passed on.
    return carriers_.Knows(trafficId)
               ? carriers_.Enter(avatar, trafficId)
               : RoleInObjectSyncManager::GetInstance()->SyncAiEnterObjectSyncSystem(avatar,
                                                                                     trafficId);
}
void TrackManager::SyncAiExitTrafficSystem(const Ref<Node>& avatar) {
    if (carriers_.Carries(avatar))
        carriers_.Exit(avatar);
    else
        RoleInObjectSyncManager::GetInstance()->SyncAiExitObjectSyncSystem(avatar);
}

// -- The train -----------------------------------------------------------------------------------------------------------

// It comes as an object, or as the text of one.
void TrackManager::SetRoomroomSceneDetail(const Json& reply) {
    const Json& train = reply["train"];
    // Text that can't be parsed becomes an empty value.
    train_ = train.IsText() ? Json::Parse(train.AsText()).value_or(Json()) : train;
    scene_ = reply["room"]["scene_id"].AsText();
}

// The last reply may be of a scene that the user has only read about, so its id is compared.
void TrackManager::RoomJoinOk(const std::string& sceneId) {
    // Taking the train out means that one reply serves one join; another join without a new reply
    // doesn't build it again.
    auto train = engine::FromJson<TrackInfoConfig>(std::exchange(train_, {}));
    if (train && !train->lines.empty() && (scene_.empty() || scene_ == sceneId))
        LoadConfig(train);
}

void TrackManager::LoadConfig(const Shared<TrackInfoConfig>& train) {
    // `visit` is the number at the time of asking. If the user has left since, visit_ has moved on
    // and the track is dropped, or the train would turn up in the next room.
    auto loaded = [=, this, visit = visit_](const std::string& text) {
        if (visit != visit_)
            return;
        if (auto track = TrackInfoList::Read(text))
            Build(*train, track);
        else
            Log::Error("no train can go on " + train->lines);
    };
    // A failed download is tried again later, but only during the same stay.
    auto lost = [=, this, visit = visit_] {
        if (visit == visit_)
            again_.Later({this, [=, this] { LoadConfig(train); }});
    };
    DownLoadController::GetInstance()->DownLoadBytes(
        DownLoadController::GetDownUrl(DownType::Json) + train->lines,
        Callback<std::string>(this, loaded), false, {this, lost});
}

void TrackManager::Build(const TrackInfoConfig& train, const Shared<TrackInfoList>& track) {
    auto names = engine::Split(engine::ToLower(train.model), ",");
    // No negative gap, and none so big that multiplying it by the number of cars would overflow.
    int gap = std::clamp(engine::ToInt(train.gap), 0, 100'000);
    for (int i = 0; i < int(names.size()); ++i) {
        // The number keeps two cars of the same model apart: "car,car" gives car_0 and car_1.
        std::string id = names[i] + "_" + ToText(i);
        // The first name is the front: three cars with a gap of 5 are 10, 5 and 0 places ahead.
        int ahead = gap * (int(names.size()) - 1 - i);
        TrafficSystemManager::GetInstance()->LoadByAb(names[i], [=, this](const Ref<Node>& car) {
            car->Add<TrackBase>()->InitTrack(track, ahead);
            mTrafficObj.push_back(car);
            // Riders are held by the part with the body. A car without one still drives, but can't
            // be boarded by its id.
            if (auto body = car->GetBelow<engine::RigidBody>())
                carriers_.AddPart(id, &body->ThisNode());
        });
    }
}

void TrackManager::ExitRoomClearTraffic() {
    // Makes downloads under way out of date; again_ is ended for those that wait for another try.
    ++visit_;
    again_.End();
    carriers_.Clear();
    // The list is emptied before the cars in it are destroyed.
    for (const auto& car : std::exchange(mTrafficObj, {}))
        Destroy(car);
}

} // namespace Track
