/*
 * Brings robots into the werewolf room, seats them one at a time and takes them away again. No
 * list of them is kept here: whoever needs the robots searches the scene for WolfRobot behaviours
 * and goes by their ready, sit and robotid. AddBot creates one, which logs in by itself and then
 * calls back into Ready for a seat. Resets and departures arrive through Watcher once Created has
 * subscribed.
 */
#include "games/werewolf/RobotController.h"

#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/WolfRobot.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/GameExit.h"
#include "util/GameTool.h"

DESCRIBE(RobotController, Singleton<RobotController>)

static constexpr int Players = 12;

void RobotController::Created() {
    Singleton::Created();
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &RobotController::Reset});
    Watcher::On(MessageTypes::RoomLeave, {this, &RobotController::DuanXian});
}

static auto Robots() { return Node::FindBehaviours<WolfRobot>(); }

// -- They come ---------------------------------------------------------------------------------------------

void RobotController::AddBot() {
    // The user holds one of the twelve places, so eleven others fill the table. From then on no
    // robot is created, but one without a seat still gets its turn.
    if (int(AiController::GetInstance()->All().size()) >= Players - 1)
        return Ready();
    auto robot = Create<Node>("robot")->Add<WolfRobot>();
    robot->Come();
    GameExit::GetInstance()->WhenLeft({this, &RobotController::Destoryrobot});
    Log::Info(Format("机器人数量:{0}  robotid:{1}", Robots().size(), robot->robotid));
}

void RobotController::Ready() {
    auto robots = Robots();
    // ready is set when the request goes out, not when it is answered, so a robot still waiting
    // for its answer is not picked twice.
    auto next =
        std::ranges::find_if(robots, [](auto& robot) { return robot->isIn && !robot->ready; });
    if (next == robots.end())
        return Log::Warning("机器人全部就位");
    // If one robot has asked for seat 12 and the chair still looks empty, the next robot must not
    // ask for 12 as well.
    auto isAskedFor = [&](int seat) { // by a robot whose answer is still on its way
        return std::ranges::any_of(robots,
                                   [&](auto& one) { return one->ready && one->sit == seat; });
    };
    int free = 0;
    // There is no break: a later free seat replaces an earlier one. 0 can mean none because seats
    // count from 1.
    for (const auto& [seat, chair] : LRSChairCtr::Instance()->chairDic())
        if (!chair->ishavebody() && !isAskedFor(seat))
            free = seat;
    if (free != 0)
        return (*next)->PrepareRequest(free, true);
    Log::Warning("座位已满");
}

void RobotController::CancelReady() {
    for (const auto& robot : Robots())
        if (robot->ready)
            return robot->PrepareRequest(0, false);
}

// -- And go ------------------------------------------------------------------------------------------------

void RobotController::DuanXian(const std::string& userId) {
    for (const auto& robot : Robots())
        if (robot->robotid == userId)
            Destroy(&robot->ThisNode());
}

void RobotController::Destoryrobot() {
    for (const auto& robot : Robots())
        Destroy(&robot->ThisNode());
}

void RobotController::Reset(const bool& isdestory) {
    *RobotSocketService::unipint = 0;
    // Robots that stay are only marked not ready, so Ready can seat them again for the next round.
    if (isdestory)
        return Destoryrobot();
    for (const auto& robot : Robots())
        robot->Rest();
    for (const auto& [id, avatar] : AiController::GetInstance()->All())
        if (avatar && avatar->IsBot()) // also those of other clients
            avatar->SwitchState("idle");
}

std::string RobotController::LogTimes(std::uint64_t time) {
    using namespace std::chrono;
    auto moment = GameTool::TransTime(time);
    // Whole days are cut off and the hours are left out: a moment at 10:04:07 gives "4分7", without
    // leading zeros.
    hh_mm_ss clock(moment - floor<days>(moment));
    return Format("{0}分{1}", clock.minutes().count(), clock.seconds().count());
}
