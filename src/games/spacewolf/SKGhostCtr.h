// SKGhostCtr: the ghosts of those who are out, which walk on through the ship.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/staging/LRSGhost.h"

struct SKReset;

class SKGhostCtr final : public CSingletion<SKGhostCtr> {
    DESCRIBED(SKGhostCtr)
    SKGhostCtr();

    static void Register(); // hears where the others' are

    void CreateGhost();   // the user's own, where they lie
    void StartPushPosi(); // for who is out; the others see it walk
    void StopPush() { ghosts_.StopPush(); }
    void OncePush(const Ref<Node>& target = {}); // after it was put there
    void GhostSync(const std::string& values);   // "1002:1.5:0:-3"
    void CreateRobotGhost(const std::string& user_id, Vector3 place);
    void Reset(const SKReset& reset);

private:
    LRSGhosts ghosts_;
};
