// CreateItemActionNode: the user gets something, or it is taken away: in the bag, or in a hand.
#pragma once

#include "npc/timeline/NodeBase.h"

class CreateItem_ItemData final : public Record {
    DESCRIBED(CreateItem_ItemData)
    int bagTypeId = 0;
    Text itemId;
    int count = 1;
    float weight = 0; // chance gives one of several
};

class CreateItemActionNodeData final : public NodeData {
    DESCRIBED(CreateItemActionNodeData)
    ENUM_INSIDE(Does, Gives, Takes)
    ENUM_INSIDE(Place, Bag, Hand)

    List<Shared<CreateItem_ItemData>> items;
    int actionType = 0; // Does
    int itemGroup = 0;  // Place
};

class CreateItemActionNode final : public ActionNodeBase {
    DESCRIBED(CreateItemActionNode)
    void OnStart(const Any&) override;

private:
    void ChangeBag(const CreateItem_ItemData& item, bool gives);
    void PutDown(const std::string& id);
    void FindElement(const std::string& id);
    void LoadModel(const std::string& id);
    void TakeInHand(const std::string& id);
};
