/*
 * Brings robots into the room and hands out seats one at a time. AddBot creates a node whose
 * service connects; when that has joined, it calls Ready, which picks a robot without a seat and
 * lets it ask for a free one. No list is kept here: the robots are searched for on each call.
 */
#include "games/spacewolf/bots/SKRobotController.h"

#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/bots/SKRobotSocketService.h"
#include "games/werewolf/LRSCfg.h"
#include "player/others/AiController.h"

#include <algorithm>

DESCRIBE(SKRobotController, Singleton<SKRobotController>)

void SKRobotController::Created() {
    Singleton::Created();
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKRobotController::Reset});
    Watcher::On(MessageTypes::RoomLeave, {this, &SKRobotController::DuanXian});
}

static auto Robots() { return Node::FindBehaviours<SKRobotSocketService>(); }

void SKRobotController::AddBot() {
    // One place is left over: if the table says 10, the ninth is the last to be added, and further
    // calls only seat.
    if (int(AiController::GetInstance()->All().size()) >= LRSCfg::GetPlayerBySk() - 1)
        return Ready();
    auto robot = Create<Node>("robot")->Add<SKRobotSocketService>();
    robot->Come();
    Log::Info(Format("机器人数量:{0}  robotid:{1}", Robots().size(), robot->robotid));
}

void SKRobotController::Ready() {
    auto robots = Robots();
    // It must be in the room and not have asked yet. PrepareRequest sets ready at once, so a
    // second call finds the next robot.
    auto next = std::ranges::find_if(
        robots, [](const auto& robot) { return robot->isIn && !robot->ready; });
    if (next == robots.end())
        return Log::Info("机器人全部就位");
    // Seat 0 means that none is free.
    if (int seat = SKReadyGameCtr::Instance()->RobotGetSit())
        return (*next)->PrepareRequest(seat);
    Log::Warning("座位已满");
}

void SKRobotController::DuanXian(const std::string& userid) {
    for (const auto& robot : Robots())
        if (robot->robotid == userid)
            Destroy(&robot->ThisNode());
}

// They end only when the user leaves: they notice the end of a game by themselves.
void SKRobotController::Reset(const bool& isdestory) {
    if (isdestory)
        for (const auto& robot : Robots())
            Destroy(&robot->ThisNode());
}
