/*
 * Shows the busy sign from Come until the question of the seat is settled: by the answer in
 * PrepareResponse, by Failed, or in Joined when Ready made no request for this robot.
 */
#include "games/spacewolf/bots/SKRobotSocketService.h"

#include "games/spacewolf/bots/SKRobotController.h"

DESCRIBE(SKRobotSocketService, SKRobot)

void SKRobotSocketService::Created() {
    SKRobot::Created();
    tei = *unipint;
}

void SKRobotSocketService::Come() {
    isAwaited_.Set(true);
    ConnectAndLogin();
}

void SKRobotSocketService::Joined() {
    SKRobotController::GetInstance()->Ready();
    if (!ready) // the ship is full, or another one was first
        isAwaited_.Set(false);
}

void SKRobotSocketService::Failed() {
    SKRobot::Failed();
    isAwaited_.Set(false);
}

void SKRobotSocketService::PrepareResponse(const Protos::Result& result) {
    isAwaited_.Set(false);
    SKRobot::PrepareResponse(result);
}
