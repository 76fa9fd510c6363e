/*
 * Turns the panel's template actions into calls on the race. Most go through Have to the racer
 * SugarGame knows at that moment; AddRobot turns to the robot manager instead, and FastPass sends
 * an event.
 */
#include "games/race/pages/SugarRobotPanel.h"

#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/robots/SugarRobotManager.h"

DESCRIBE(SugarRobotPanel, Behaviour,
         METHODS(AddRobot, FastPass, Death, Huati, Restore, StartRecord, EndRecord, PlayRecord))

static void Have(void (SugerPlayer::*act)()) {
    if (auto racer = SugarGame::Racer())
        (racer.Get()->*act)();
}

void SugarRobotPanel::AddRobot() { SugarRobotManager::Instance()->CreateRobot(); }
void SugarRobotPanel::FastPass() { Watcher::Dispatch(SugarGameEvent::PlayerEnd); }
void SugarRobotPanel::Death() { Have(&SugerPlayer::Death); }
void SugarRobotPanel::Huati() { Have(&SugerPlayer::StartHuati); }
void SugarRobotPanel::Restore() { Have(&SugerPlayer::Normal); }
void SugarRobotPanel::StartRecord() { Have(&SugerPlayer::StartRecordAction); }
void SugarRobotPanel::EndRecord() { Have(&SugerPlayer::EndRecordAction); }
void SugarRobotPanel::PlayRecord() { Have(&SugerPlayer::PlayRecordAction); }
