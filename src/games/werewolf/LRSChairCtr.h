// LRSChairCtr: the chairs of a game of werewolves, by their seats' numbers.
#pragma once

#include "core/Singleton.h"

class LRSChair final : public Behaviour {
    DESCRIBED(LRSChair)

    bool ishavebody = false; // somebody sits there
    Ref<Node> sittran;       // where
};

class LRSChairCtr final : public CSingletion<LRSChairCtr> {
    DESCRIBED(LRSChairCtr)

    Map<int, Ref<LRSChair>> chairDic() const; // in the order in which they stand
    Ref<LRSChair> GetChairById(int sit) const;
};
