// SKRobot: one that plays on the starship without being a person, whoever asked for it. It stands at its seat while all
// meet, says nothing, accuses nobody, and lies where it was put to sleep.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/framework/robots/RobotSocketService.h"

class SKEvent;
namespace Protos {
struct Result;
struct SVoteStartPush;
} // namespace Protos

class SKRobot : public RobotSocketService {
    DESCRIBED(SKRobot)

    void PrepareRequest(int seat);
    void Walk(Vector3 place, float yaw, const std::string& clip); // all see it there
    Vector3 Place() const { return place_; }
    bool IsOut() const { return isOut_; } // asleep, or sent away

    int sit = 0;        // 0: none
    bool ready = false; // it has asked for one

protected:
    MSceneType RoomType() const override { return MSceneType::TAIKONGSHA; }
    void ReadSocketMsg(const Network::MessageInfo& info) override;
    // Overrides of these call them, too.
    virtual void PrepareResponse(const Protos::Result& result);
    virtual void EventPush(const SKEvent& event);
    virtual void GameFinish();
    void Failed() override;

    virtual float Watches() const { return 0; } // seconds of the story

private:
    void GoToSeat();
    void LieDown();
    void Vote(const Protos::SVoteStartPush& push);

    Vector3 place_;
    float yaw_ = 0;
    bool isOut_ = false;
    StepTimer fall_;
};
