/*
 * Turns the children of a mount node into targets for an avatar's limbs: five fixed limbs are
 * looked up by name, and the place of each one found is stored relative to the thing, with the
 * weight that the caller gave for it.
 */
#include "components/furniture/InteractionBase.h"

DESCRIBE(InteractionBase, Behaviour, FIELDS(MountPoint))

List<Shared<TargetBindNode>> InteractionBase::DropPoint(const Node& thing, float body,
                                                        float leftHand, float rightHand,
                                                        float leftFoot, float rightFoot) const {
    const struct {
        const char* name;
        AnimatorNodeType part;
        float weight;
    } limbs[] = {{"Body", AnimatorNodeType::Body, body},
                 {"LeftHand", AnimatorNodeType::HandLeft, leftHand},
                 {"RightHand", AnimatorNodeType::HandRight, rightHand},
                 {"LeftFoot", AnimatorNodeType::FootLeft, leftFoot},
                 {"RightFoot", AnimatorNodeType::FootRight, rightFoot}};
    List<Shared<TargetBindNode>> targets;
    for (const auto& limb : limbs) {
        // Without a mount node, or without a child of that name, the limb gets no target. The list
        // can therefore hold from none to five entries, and animatorNodeType, not the position in
        // the list, tells which limb is meant.
        auto at = MountPoint ? MountPoint->Find(limb.name) : nullptr;
        if (!at)
            continue;
        auto target = Create<TargetBindNode>();
        target->animatorNodeType = int(limb.part);
        target->nodeStructInfo = Create<NodeStructInfo>();
        target->nodeStructInfo->Positon = thing.PointToLocal(at->Position());
        target->nodeStructInfo->positionWeigth = limb.weight;
        targets.push_back(target);
    }
    return targets;
}
