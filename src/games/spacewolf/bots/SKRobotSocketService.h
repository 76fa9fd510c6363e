// SKRobotSocketService: a robot of SKRobotController's: it stands on the ship and does no tasks.
#pragma once

#include "games/spacewolf/bots/SKRobot.h"
#include "ui/stack/UILoading.h"

class SKRobotSocketService final : public SKRobot {
    DESCRIBED(SKRobotSocketService)

    void Come(); // the busy sign stays until it has a seat, or gets none

protected:
    void Created() override;
    void Joined() override;
    void Failed() override;
    void PrepareResponse(const Protos::Result& result) override;
    float Watches() const override { return 0.3f * float(tei); } // one after the other

private:
    int tei = 1;        // its number
    Awaited isAwaited_; // until it has a seat
};
