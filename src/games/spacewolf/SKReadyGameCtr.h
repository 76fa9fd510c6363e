// SKReadyGameCtr: the ship's seats: where they are, whose they are, and the button that takes one.
#pragma once

#include "core/Singleton.h"

class SKReadyGameCtr final : public CSingletion<SKReadyGameCtr> {
    DESCRIBED(SKReadyGameCtr)
    SKReadyGameCtr();

    void InitChairs();                                  // of the scene
    Ref<Node> GetChairs(int sit) const;                 // none: there is no such seat
    void SetChairs(const std::string& userid, int sit); // 0: they have none
    int RobotGetSit() const;                            // the first free one; 0: all are taken
    int SeatToAskFor() const; // the first free one, else a bot's, as bots give way

    void ReadyClick(bool isready); // the user wants a seat, or gives theirs back
    void Reset(bool isdestory);

private:
    Map<std::string, int> sitdic;
    Map<int, Ref<Node>> chairdic;
};
