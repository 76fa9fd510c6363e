/*
 * Numbers the seat nodes of the scene from 1 and records which user id holds which seat. A click
 * takes its seat number from these records and sends it through SKSync; nothing is marked as taken
 * here until SetChairs is called. InitChairs has to run before GetChairs can find a node.
 */
#include "games/spacewolf/SKReadyGameCtr.h"

#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/bots/SKAICtr.h"
#include "games/werewolf/LRSCfg.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(SKReadyGameCtr, CSingletion<SKReadyGameCtr>)

SKReadyGameCtr::SKReadyGameCtr() {
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKReadyGameCtr::Reset});
}

void SKReadyGameCtr::InitChairs() {
    chairdic.clear();
    // Seats follow the order of the children: the third one named bornpos becomes seat 3. Without
    // a scene node the map stays empty.
    auto scene = Node::FindInWorld("scenenode");
    for (const auto& place : scene ? scene->Children() : std::vector<Node*>())
        if (place->Name() == "bornpos")
            chairdic[int(chairdic.size()) + 1] = place;
}

Ref<Node> SKReadyGameCtr::GetChairs(int sit) const {
    const auto* place = chairdic.Get(sit);
    return place ? *place : nullptr;
}

void SKReadyGameCtr::SetChairs(const std::string& userid, int sit) {
    if (sit == 0)
        sitdic.erase(userid);
    else
        sitdic[userid] = sit;
}

int SKReadyGameCtr::RobotGetSit() const {
    auto isTaken = [&](int sit) {
        return std::ranges::any_of(sitdic, [&](const auto& one) { return one.second == sit; });
    };
    for (int sit = 1; sit <= LRSCfg::GetPlayerBySk(); ++sit)
        if (!isTaken(sit))
            return sit;
    return 0;
}

int SKReadyGameCtr::SeatToAskFor() const {
    // With seats 1 and 2 of 3 taken this gives 3; with all three taken, the result is the seat of
    // the first bot found, or 0 if there is none.
    if (int free = RobotGetSit())
        return free;
    auto bot =
        std::ranges::find_if(sitdic, [](const auto& one) { return SKAICtr::IsBot(one.first); });
    return bot == sitdic.end() ? 0 : bot->second;
}

void SKReadyGameCtr::ReadyClick(bool isready) {
    if (!isready) {
        if (auto user = SKUserCtr::Instance()->selfUser)
            SKSync::Instance()->PrepareRequest(user->Sit, false);
    } else if (int sit = SeatToAskFor()) {
        SKSync::Instance()->PrepareRequest(sit, true);
    } else {
        Toast("座位已经满了");
    }
}

void SKReadyGameCtr::Reset(bool isdestory) {
    sitdic.clear();
    if (isdestory)
        chairdic.clear();
}
