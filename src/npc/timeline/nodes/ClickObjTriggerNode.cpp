/*
 * Waits for a tap on the icon of a thing in the room. Nodes that wait for the same thing share one
 * TriggerExtendComponent, so offered_ keeps those that wait, and a tap goes through TellAll to
 * each node with that box. OnObjClick then either ends the wait or hides the icon for a while, and
 * ends the step.
 */
#include "npc/timeline/nodes/ClickObjTriggerNode.h"

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"

DESCRIBE(ClickObjTriggerNodeData, NodeData, FIELDS(objId, removeAfterClick))
DESCRIBE(ClickObjTriggerNode, TriggerNodeBase)

PerWorld<std::vector<Ref<ClickObjTriggerNode>>> ClickObjTriggerNode::offered_;

void ClickObjTriggerNode::OnStart(const Any&) {
    constexpr auto Kind = ComponentClass::TimeLineClickObjSave;
    std::string tid = About<ClickObjTriggerNodeData>().objId;
    auto thing = TimeLineManager::GetInstance()->GetObjectByTid(tid);
    Log::Info("timeline ClickObjTriggerNode target:" + (thing ? thing->Name() : tid));
    auto element = thing ? thing->Get<SceneElement>() : nullptr;
    if (!element)
        return GiveUp("nothing to tap");
    OnDestroy(); // ends an earlier wait of this node
    // Holds the element and not this node, as the tap is meant for all nodes that share the box.
    auto tapped = [element](bool) {
        TellAll(element->ThisNode().GetBelow<TriggerExtendComponent>(Inactive::Include));
    };
    auto icon = element->Settings<ObjComponentConfig::IconPositonSaveData>();
    auto box = TriggerExtendComponent::InitObject(
        Kind, element->Settings<ObjComponentConfig::BoxExtendSaveData>(), element,
        TriggerType::Click, {element, tapped}, icon, "dinj", 0);
    if (!box || !icon)
        return GiveUp("no icon to tap");
    triggerComp = box;
    offered_->push_back(this);
    // CheckTrigger isn't overridden and returns true, so with isStart set OnUpdate would end the
    // node by itself at its 30th call.
    isStart = false; // it only waits from now on
    triggerComp->OfferAgain();
}

bool ClickObjTriggerNode::IsAlone() const {
    return std::ranges::none_of(*offered_, [this](const auto& other) {
        return other && other != this && other->triggerComp == triggerComp;
    });
}

void ClickObjTriggerNode::TellAll(const Ref<TriggerExtendComponent>& box) {
    // Goes over a copy, because OnObjClick can call OnDestroy, which erases from offered_.
    for (const auto& node : std::vector(*offered_))
        if (node && node->triggerComp && node->triggerComp == box)
            node->OnObjClick();
}

void ClickObjTriggerNode::OnDestroy() {
    // Asked while triggerComp is still set, since IsAlone compares by it. The box forgets this use
    // only when no other node waits on it.
    if (triggerComp && IsAlone())
        triggerComp->Forget(ComponentClass::TimeLineClickObjSave);
    triggerComp = nullptr;
    std::erase_if(*offered_, [this](const auto& each) { return !each || each == this; });
}

void ClickObjTriggerNode::OnObjClick() {
    constexpr auto Kind = ComponentClass::TimeLineClickObjSave;
    Log::Info("timeline ClickObjTriggerNode OnObjClick!!!!");
    if (About<ClickObjTriggerNodeData>().removeAfterClick) {
        // Clears triggerComp, so MayGoOn is false from here on; in the other branch it stays, and
        // a later tap ends the step anew.
        OnDestroy();
    } else { // hides the icon until the line lets the user go
        triggerComp->TriggerGameUsedFunction(Kind, true);
        timeLine->taken.Until({triggerComp, [box = triggerComp] {
                                   box->TriggerGameUsedFunction(Kind, false);
                                   box->ExecuteEvent(Kind, false);
                               }});
    }
    End();
}
