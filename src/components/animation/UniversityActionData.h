// UniversityActionData: one thing that people can do at an object, such as sitting on one of its seats: where, and
// with which clip.
#pragma once

#include "proto/records/TargetBindNode.h"

namespace ObjComponentConfig {

class UniversityActionData final : public Record {
    DESCRIBED(UniversityActionData)

    // All in the object's space. The others are only kept for its editor.
    Vector3 iconPosition, iconLoaclPosition;
    Vector3 Position, Scale, Rotate;
    Vector3 LocalPosition, LocalRotate, LocalScale;
    Vector3 endLocalPosition;    // where people stand up
    bool isEndToDefault = false; // they stand up where they are

    List<Shared<TargetBindNode>> allNodesData; // where hands and feet are
    Text actionName;
    Text actionDesc; // the clip
    Text actionIcon;
    bool isalignHeight = false;
};

} // namespace ObjComponentConfig
