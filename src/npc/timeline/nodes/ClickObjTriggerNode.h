// ClickObjTriggerNode: the user taps the icon of something. If that stays, each tap goes on anew.
#pragma once

#include "npc/timeline/TriggerNodeBase.h"

class TriggerExtendComponent;

class ClickObjTriggerNodeData final : public NodeData {
    DESCRIBED(ClickObjTriggerNodeData)
    Text objId; // a tid
    bool removeAfterClick = false;
};

class ClickObjTriggerNode final : public TriggerNodeBase {
    DESCRIBED(ClickObjTriggerNode)
    void OnStart(const Any&) override;
    void OnDestroy() override;
    bool MayGoOn() const override { return bool(triggerComp); }

private:
    void OnObjClick();
    bool IsAlone() const; // no other line waits for the same thing
    static void TellAll(const Ref<TriggerExtendComponent>& box);

    static PerWorld<std::vector<Ref<ClickObjTriggerNode>>> offered_;

    Ref<TriggerExtendComponent> triggerComp;
};
