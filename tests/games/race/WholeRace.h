// WholeRace: the fixture of tests that run the obstacle race in the whole client, with the server's robots.
#pragma once

#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "tests/games/NextRoom.h"

class WholeRace : public NextRoom {
protected:
    WholeRace() { server->Make("games", "rate=4"); }

    static void EnterRace() { GoTo("obstacle-race"); }
    static void AwaitStage(unsigned stage) {
        Await([=] {
            auto race = SugarGame::Running();
            return race && race->GameInfo && race->GameInfo->Round == stage && SugarGame::Racer() &&
                   Node::FindInWorld("jishi");
        });
    }
};
