// EffectActionNode: effects, one after the other, in a box of the document.
#pragma once

#include "npc/timeline/NodeBase.h"

class EffectActionNodeData final : public NodeData {
    DESCRIBED(EffectActionNodeData)
    Text boxName;
    std::vector<std::string> effects;
    int playMode = 0; // 1: again and again
    float delay = 0;  // seconds before the first one
};

class EffectActionNode final : public ActionNodeBase {
    DESCRIBED(EffectActionNode)
    void OnStart(const Any&) override;
    bool HoldsUser() const override { return About<EffectActionNodeData>().playMode != 1; }

private:
    Routine PlayEffects();
    Ref<Node> curFx;
    std::optional<bool> isThere_; // what was asked for
};
