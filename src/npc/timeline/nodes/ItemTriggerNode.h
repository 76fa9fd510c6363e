// ItemTriggerNode: goes on if the user has something in the bag or in a hand, or if not.
#pragma once

#include "npc/timeline/TriggerNodeBase.h"

class ItemTriggerNodeData final : public NodeData {
    DESCRIBED(ItemTriggerNodeData)
    int isHave = 0;      // in a hand: 0 it is there, 1 it isn't
    int itemGroup = 1;   // 0: in the bag, 1: in a hand
    int itemHoldKey = 0; // which place of the body
    Text itemId = "";
    int bagTypeId = 0, itemCount = 0;
    int compOp = 0; // in the bag: 0 there are as many, else there aren't
};

class ItemTriggerNode final : public TriggerNodeBase {
    DESCRIBED(ItemTriggerNode)
    void OnStart(const Any&) override;
    bool CheckTrigger(const Any&) override { return false; } // it waits for the server

private:
    bool HoldsIt() const;
    void AskForBag();
    void Judge(bool isSo);
};
