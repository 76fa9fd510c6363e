// ClassAniBtn: the keys that the user copied in the animation maker.
#pragma once

#include "animaker/stage/AniRoPos.h"
#include "animaker/stage/FaceShapesData.h"

// The part of a figure that a key moves; Camera and Face are kept apart from the body.
ENUM(EAniBodyPart, None, Head, Node, Yao, LeftArm, RightArm, LefftHand, RightHand, LeftLeg,
     RightLeg, All, Camera, Face)

struct ClassAniBtn {
    bool all = false;                    // a whole key, not only the chosen parts
    Map<std::string, AniRoPos> dicRoPos; // by the bones' names
    std::optional<FaceShapesData> face;
    std::optional<AniRoPos> camera;
};
