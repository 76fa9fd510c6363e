/*
 * Passes the panel's calls on: robots come from RobotController, the chosen number goes to LRSSync
 * as a role, and OnClick toggles scrollRect.
 */
#include "games/werewolf/RobotUiTest.h"

#include "games/werewolf/LRSSync.h"
#include "games/werewolf/RobotController.h"

DESCRIBE(RobotUiTest, Behaviour, FIELDS(scrollRect), METHODS(AddBot, Play, OnClick))

void RobotUiTest::AddBot() { RobotController::GetInstance()->AddBot(); }
void RobotUiTest::Play(int identity) { LRSSync::Want(eLRSIdentity(identity)); }
void RobotUiTest::OnClick() { scrollRect->SetActive(!scrollRect->IsSwitchedOn()); }
