/*
 * Gives the scene's robot, if one is set, an id made of a time stamp and GetUnip's value.
 */
#include "games/spacewolf/bots/SpaceWolfRobotMain.h"

#include "util/GameTool.h"

DESCRIBE(SpaceWolfSocketService, WolfRobot, METHODS(ConnectAndLogin))
DESCRIBE(SpaceWolfRobotMain, Behaviour, FIELDS(socketservice))

void SpaceWolfRobotMain::FirstRun() {
    robotid = Format("uid:{0}{1}", GameTool::GetTimeStamp(), RobotSocketService::GetUnip());
    if (socketservice)
        socketservice->Init(robotid);
}
