// InteractionBase: a part of a thing's template with a trigger box, in which people can do something: where they go for
// that, what their limbs hold on to, and the button that begins it.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "proto/records/TargetBindNode.h"

class ScreenUIIconSet2;

class InteractionBase : public Behaviour, public engine::ContactHandler {
    DESCRIBED(InteractionBase)

protected:
    // How far each limb comes to the child of MountPoint that is named after it, in the space of `thing`.
    List<Shared<TargetBindNode>> DropPoint(const Node& thing, float body, float leftHand,
                                           float rightHand, float leftFoot, float rightFoot) const;

    Ref<ScreenUIIconSet2> SetUUI; // once somebody came near
    Ref<Node> MovePoint;          // the child "movepoint"
    Ref<Node> MountPoint;
};
