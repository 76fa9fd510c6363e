// LRSGhostCtr: who is out goes on as a ghost, which the others see.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/staging/LRSGhost.h"

class LRSGhostCtr final : public CSingletion<LRSGhostCtr> {
    DESCRIBED(LRSGhostCtr)
    LRSGhostCtr();

    static void Register(); // hears where the others' are

    void CreateGhost(bool isreconnect); // the user's own; it was there before
    void CreateRobotGhost(const std::string& user_id, Vector3 place);
    void GhostSync(const std::string& values); // "1002:1.5:-3"
    void Reset(bool isdestory);

private:
    void Walk(); // the user may, and the others see it

    LRSGhosts ghosts_;
};
