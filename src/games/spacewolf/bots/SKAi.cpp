/*
 * Walks a player along a recorded path, one place per timer tick. StartGame asks SKAICtr for a
 * path, SetPlayerPath puts a stretch from the player's present place in front of it, and
 * UpdatePaht then shares the places through the socket service until they run out and the task is
 * committed. InitService has to come first, since the later steps use socketService.
 */
#include "games/spacewolf/bots/SKAi.h"

#include "config/tables/DataController.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/bots/SKAICtr.h"
#include "games/spacewolf/bots/SKAISocketService.h"
#include "proto/clients.pb.h"

#include <cmath>

DESCRIBE(SKAi, Behaviour)

void SKAi::InitService(const std::string& userid, const Protos::SRobotCreatePush& push) {
    socketService = ThisNode().Add<SKAISocketService>();
    socketService->Init(userid, push);
}

void SKAi::StartGame() {
    // Drops the earlier walk before isOnWay_ is set, because StopTimeLoop clears that flag.
    StopTimeLoop();
    isOnWay_ = true;
    SKAICtr::Instance()->GetData(walk_.IfWanted(this, &SKAi::SetPlayerPath));
}

void SKAi::StopTimeLoop() {
    walk_.Next();
    isOnWay_ = false;
    loopTimer.Close();
}

void SKAi::SetPlayerPath(const Shared<Protos::PlayerPathRecord>& path) {
    if (!path || path->SyncUserPositions.empty()) {
        Log::Warning("SkAi:路径不存在");
        return StopTimeLoop();
    }
    // At least one place a second, so a setting of 0 cannot divide by zero. ComeFromSeat needs
    // this interval, so it is set first.
    interval_ = 1.f / float(std::max(DataController::CustomArg->tcp_sync_pre_second, 1));
    ComeFromSeat(*path);
    path_ = path;
    step_ = 0;
    loopTimer.Repeat(interval_, {this, &SKAi::UpdatePaht});
}

// Of the table round which all stand; none without seats.
static std::optional<Vector3> FindMiddle() {
    Vector3 sum;
    int seats = 0;
    // Seats count from 1, and the first number without a chair ends the search.
    while (auto seat = SKReadyGameCtr::Instance()->GetChairs(seats + 1)) {
        sum += seat->Position();
        ++seats;
    }
    return seats == 0 ? std::nullopt : std::optional(sum * (1.f / float(seats)));
}

// Walks begin beside the table. It goes there along its edge, not across it.
void SKAi::ComeFromSeat(Protos::PlayerPathRecord& path) const {
    const auto middle = FindMiddle();
    if (!middle)
        return;
    struct Polar {
        explicit Polar(Vector3 at) : far(std::hypot(at.x, at.z)), angle(std::atan2(at.x, at.z)) {}
        float far, angle;
    };
    auto& places = path.SyncUserPositions;
    // Refers into the list that is extended below, so it must not be used after the insert.
    const Protos::SyncUserPosition& first = places.front();
    Polar from(socketService->Place() - *middle), to(Vector3{first.X, first.Y, first.Z} - *middle);
    constexpr float nearby = 8, pace = 2; // metres, a second
    if (from.far > nearby || to.far > nearby)
        return;
    // Takes the shorter way round: from 170 to -170 degrees is a turn of 20, not -340.
    float turn = std::remainder(to.angle - from.angle, 2 * std::numbers::pi_v<float>);
    float length = std::hypot(to.far - from.far, turn * std::max(from.far, to.far));
    // Example: a quarter turn at 3 metres is about 4.71 metres long; at 0.1 seconds a place covers
    // 0.2 metres, which gives 23 steps. With 0 steps nothing is added.
    int steps = int(length / (pace * interval_));
    std::vector<Protos::SyncUserPosition> way;
    Vector3 last = socketService->Place();
    for (int i = 1; i <= steps; ++i) {
        float part = float(i) / float(steps);
        // Angles are measured from the z axis, hence sine for x and cosine for z below. The last
        // part is 1, which ends at the first recorded place.
        float far = std::lerp(from.far, to.far, part), angle = from.angle + turn * part;
        Vector3 next = *middle + Vector3{far * std::sin(angle), 0, far * std::cos(angle)};
        auto& place = way.emplace_back();
        place.X = next.x;
        place.Y = first.Y;
        place.Z = next.z;
        place.RY = std::atan2(next.x - last.x, next.z - last.z) * engine::RadiansToDegrees;
        place.Ani = "walk";
        last = next;
    }
    places.insert(places.begin(), way.begin(), way.end());
}

void SKAi::UpdatePaht() {
    const auto& places = path_->SyncUserPositions;
    if (step_ == places.size()) {
        Log::Info("路线走完了");
        // Stopped before the commit, so that IsOnWay is already false when the service goes on.
        StopTimeLoop();
        return socketService->STaskCommitRequest();
    }
    const auto& place = places[step_++];
    if (step_ == 1 || !(place == places[step_ - 2])) // a place is told only when it changes
        socketService->Walk({place.X, place.Y, place.Z}, place.RY, place.Ani);
}
