/*
 * Gives the user one thing or takes it away, chosen by weight from the node's items. For the bag,
 * the server is asked and its answer ends the node. Taking from a hand is done at once in PutDown.
 * Giving into a hand goes through FindElement, LoadModel and TakeInHand, where each starts the
 * next once its data or model is there.
 */
#include "npc/timeline/nodes/CreateItemActionNode.h"

#include "assets/download/DownLoadController.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "engine/data/Cipher.h"
#include "inventory/BagItemData.h"
#include "net/http/SharedCall.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "npc/timeline/TimeLineUtil.h"
#include "player/PlayerSet.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementManager.h"

DESCRIBE(CreateItem_ItemData, Record, FIELDS(bagTypeId, itemId, count, weight))
DESCRIBE(CreateItemActionNodeData, NodeData, FIELDS(items, actionType, itemGroup))
DESCRIBE(CreateItemActionNode, ActionNodeBase)

void CreateItemActionNode::OnStart(const Any&) {
    using D = CreateItemActionNodeData;
    const auto& about = About<D>();
    std::vector<float> weights;
    for (const auto& item : about.items)
        weights.push_back(item->weight);
    // Holds one place in about.items, or none when there are no items, which the test below turns
    // into GiveUp.
    auto chosen = TimeLineUtil::WeightRandom(weights, 1);
    bool gives = about.actionType == int(D::Does::Gives);
    // Other actions are refused here, so from now on `gives` being false means that the thing is
    // taken.
    if (chosen.empty() || (!gives && about.actionType != int(D::Does::Takes)))
        return GiveUp("nothing to give or take");
    const auto& item = *about.items[std::size_t(chosen[0])];
    if (about.itemGroup == int(D::Place::Bag))
        ChangeBag(item, gives);
    else if (about.itemGroup != int(D::Place::Hand))
        GiveUp("no such place for things");
    else
        gives ? FindElement(item.itemId) : PutDown(item.itemId);
}

void CreateItemActionNode::ChangeBag(const CreateItem_ItemData& item, bool gives) {
    std::string bag = BagItemData::Write(item.bagTypeId, item.itemId, item.count);
    Log::Info((gives ? "timeline createitem 创建 data:" : "timeline createitem 销毁 data:") + bag);
    SharedCall::Ask(gives ? PROTOCOLS::bagObtain : PROTOCOLS::bagDestroy, {{"bag", bag}},
                    Now([this](const Json&) { End(); }), Now([this](const Json& refusal) {
                        if (refusal.IsNull()) // no answer, but the server has most likely done it
                            return End();
                        SharedCall::SayRefused(refusal);
                        GiveUp("the bag didn't change");
                    }));
}

// -- In a hand --------------------------------------------------------------------------------------------------------

static std::string KindOf(const Ref<SceneElement>& element) {
    return element ? std::string(element->buildsData->id) : "";
}

void CreateItemActionNode::PutDown(const std::string& id) {
    auto named = TimeLineManager::GetInstance()->GetObjectByTid(id);
    auto element = named ? named->Get<SceneElement>() : nullptr;
    // The id can be the tid of a thing in the room or the id of a kind. Kinds are compared and not
    // guids, because TakeInHand gives each thing a new guid.
    const std::string wanted = element ? KindOf(element) : id;
    auto hands = OwnPlayerSet();
    for (const std::string& guid : hands ? hands->RetHoldString() : List<std::string>()) {
        auto held = SceneElement::Find(guid);
        Log::Info(Format("target:{0} find:{1}", wanted, KindOf(held)));
        auto hold = held && KindOf(held) == wanted ? held->Get<HoldObjectComponent>() : nullptr;
        if (!hold)
            continue;
        hold->Stop();
        timeLine->ForgetCopy("player");
        // One is enough: if both hands hold this kind, the other keeps its own.
        break;
    }
    // Reached, too, when no hand held such a thing: the line goes on.
    End();
}

void CreateItemActionNode::FindElement(const std::string& id) {
    // An element that is already known needs no call to the server.
    if (ElementManager::Instance()->GetElement(id))
        return LoadModel(id);
    const Callback<Shared<ElementData>> came = Now([this, id](const auto& element) {
        // Stored first, as LoadModel and TakeInHand look it up by its id.
        ElementManager::Instance()->AddElementData(element);
        LoadModel(id);
    });
    SharedCall::Ask(PROTOCOLS::sceneMineTimelineElement, {{"element_id", id}},
                    SharedCall::Read("element_info", came),
                    Now([this](const Json&) { Fail("thing not known"); }));
}

void CreateItemActionNode::LoadModel(const std::string& id) {
    auto element = ElementManager::Instance()->GetElement(id);
    // Still nothing under this id, even after the server's answer.
    if (!element)
        return Fail("no thing " + id);
    // The callback keeps the id, and TakeInHand looks the element up again after the wait.
    DownLoadController::GetInstance()->Download(
        element->model_prefab,
        Now([this, id](bool isThere) { isThere ? TakeInHand(id) : Fail("no model"); }),
        DownType::SceneDef, true);
}

void CreateItemActionNode::TakeInHand(const std::string& id) {
    auto scene = Node::FindBehaviour<RefreshSceneSpawn>();
    // With a guid of its own, the same element can be given more than once.
    auto record = ElementManager::GetBuildsDataByElementData(
        ElementManager::Instance()->GetElement(id), engine::NewGuid());
    // Without a spawner or a floor nothing is placed, and the node fails below.
    auto placed = scene && scene->amountfloor() > 0 ? scene->CreateElement(record, 1) : nullptr;
    auto hold = placed ? placed->Get<HoldObjectComponent>() : nullptr;
    if (!hold) {
        // A thing that was placed but can't be held mustn't stay behind in the room.
        if (placed)
            engine::Destroy(&placed->ThisNode());
        return Fail("nothing that one can hold");
    }
    hold->Play();
    timeLine->ForgetCopy("player");
    // Hidden and not destroyed: PutDown later finds it by its guid and needs its
    // HoldObjectComponent.
    placed->ThisNode().SetActive(false); // the user holds a copy of it
    End();
}
