/*
 * Hands the calls of the template straight to the robot manager and keeps no state of its own, so
 * there is nothing to keep in step here.
 */
#include "games/whoisspy/views/UIWISRobotPanel.h"

#include "games/whoisspy/WISRobotManager.h"

DESCRIBE(UIWISRobotPanel, Behaviour, METHODS(Add, Remove, Ready, RemoveAll))

using WhoIsSpy::WISRobotManager;

void UIWISRobotPanel::Add() { WISRobotManager::Instance()->CreateRobot(); }
void UIWISRobotPanel::Remove() { WISRobotManager::Instance()->RemoveOneRobot(); }
void UIWISRobotPanel::Ready() { WISRobotManager::Instance()->RobotReady(); }
void UIWISRobotPanel::RemoveAll() { WISRobotManager::Instance()->RemoveAllRobot(); }
