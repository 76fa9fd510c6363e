// TargetBindNode: where a part of an avatar should be, beside the object that it uses: a hand on a handle.
#pragma once

ENUM(AnimatorNodeType, None, Body, Head, FootLeft, FootRight, HandLeft, HandRight)

class NodeStructInfo final : public Record {
    DESCRIBED(NodeStructInfo)
    Text name;
    Vector3 Positon, rotation;                  // in the object's space
    float positionWeigth = 0, rotateWeight = 0; // 0 to 1: how far it gets there
};

class TargetBindNode final : public Record {
    DESCRIBED(TargetBindNode)
    Shared<NodeStructInfo> nodeStructInfo;
    int animatorNodeType = 0; // an AnimatorNodeType
};
