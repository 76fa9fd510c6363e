/*
 * Gives each robot a node with its own RobSongRobotService, which connects and logs in by itself,
 * while closing the room goes through the user's own NetworkController.
 */
#include "games/singing/turns/RobSongRobotController.h"

#include "games/singing/turns/RobSongRobotService.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "server/NetworkController.h"

DESCRIBE(RobSongRobotController, Behaviour, METHODS(AddBot, RemoveRoom))

void RobSongRobotController::AddBot() {
    constexpr std::size_t most = 10;
    if (AiController::GetInstance()->All().size() <= most)
        Create<Node>("RobSongRobot")->Add<RobSongRobotService>()->ConnectAndLogin();
}
void RobSongRobotController::RemoveRoom() { NetworkController::GetInstance()->JieSanRoom(); }
