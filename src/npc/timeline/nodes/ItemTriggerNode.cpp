/*
 * Settles at its start whether the timeline goes on, by a thing in the user's hand or in the bag.
 * A hand is looked at on the spot; the bag is asked of the server, so that verdict comes later in
 * a callback. Both ways lead to Judge, which ends the node or gives it up.
 */
#include "npc/timeline/nodes/ItemTriggerNode.h"

#include "components/framework/SceneElement.h"
#include "inventory/BagItemData.h"
#include "net/http/SharedCall.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/PlayerSet.h"
#include "scene/document/BuildsData.h"

DESCRIBE(ItemTriggerNodeData, NodeData,
         FIELDS(isHave, itemGroup, itemHoldKey, itemId, bagTypeId, itemCount, compOp))
DESCRIBE(ItemTriggerNode, TriggerNodeBase)

void ItemTriggerNode::OnStart(const Any&) {
    const auto& about = About<ItemTriggerNodeData>();
    // For a hand, isHave turns the answer round: with 0 a held thing gives true != false and
    // passes, with 1 it gives true != true and gives up.
    if (about.itemGroup == 0)
        AskForBag();
    else if (about.itemGroup == 1)
        Judge(HoldsIt() != (about.isHave == 1));
    else
        GiveUp("no such place for things");
}

void ItemTriggerNode::Judge(bool isSo) { isSo ? End() : GiveUp(); }

bool ItemTriggerNode::HoldsIt() const {
    const auto& about = About<ItemTriggerNodeData>();
    auto hands = OwnPlayerSet();
    std::string guid = hands ? hands->GetHoldObjGuid(about.itemHoldKey) : "";
    if (guid.empty())
        return false;
    const std::string tid = TimeLineManager::GetInstance()->GetTidByGuid(guid),
                      wanted = about.itemId;
    // An empty tid must not match an empty wanted id. Without a match here, the element's own id
    // decides.
    if (!tid.empty() && tid == wanted)
        return true;
    auto element = SceneElement::Find(guid);
    std::string kind = element ? element->buildsData->id : "";
    Log::Info(Format("TimeLine ItemTrigger elementId:{0} {1} {2}", kind, wanted, tid));
    return element && kind == wanted;
}

void ItemTriggerNode::AskForBag() {
    const auto& about = About<ItemTriggerNodeData>();
    std::string bag = BagItemData::Write(about.bagTypeId, about.itemId, about.itemCount);
    Log::Info("timeline itemtrigger data:" + bag);
    const Callback<List<Shared<BagItemData>>> came = Now([this](const auto& items) {
        if (items.empty())
            return GiveUp("no answer about the bag");
        // Reads the first item alone. With compOp 1 and enough 0, false == false passes.
        Judge((items[0]->enough == 1) == (About<ItemTriggerNodeData>().compOp == 0));
    });
    SharedCall::Ask(PROTOCOLS::bagCheck, {{"bag", bag}}, SharedCall::Read("bag_list", came),
                    Now([this](const Json& refusal) {
                        SharedCall::SayRefused(refusal);
                        GiveUp("bag not known");
                    }));
}
