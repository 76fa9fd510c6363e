// SKAi: the ways of a player of SKAICtr's through the ship: walks that somebody recorded, shared place by place as people
// share theirs.
#pragma once

#include "games/framework/StepTimer.h"

#include "core/util/Latest.h"

class SKAISocketService;
namespace Protos {
struct PlayerPathRecord;
struct SRobotCreatePush;
} // namespace Protos

class SKAi final : public Behaviour {
    DESCRIBED(SKAi)

    void InitService(const std::string& userid, const Protos::SRobotCreatePush& push);
    void StartGame(); // another walk, in place of the one under way
    void StopTimeLoop();
    bool IsOnWay() const { return isOnWay_; } // it walks, or is about to

private:
    void SetPlayerPath(const Shared<Protos::PlayerPathRecord>& path);
    void ComeFromSeat(Protos::PlayerPathRecord& path) const;
    void UpdatePaht();

    Ref<SKAISocketService> socketService;
    Shared<Protos::PlayerPathRecord> path_;
    std::size_t step_ = 0;
    float interval_ = 0.1f; // seconds between two places
    bool isOnWay_ = false;
    Latest walk_{this};
    StepTimer loopTimer;
};
