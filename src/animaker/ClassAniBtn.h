// What the animation maker remembers between two taps: the chosen key, and the copied ones.
#pragma once

// The part of a figure that a key moves; Camera and Face are kept apart from the body.
ENUM(EAniBodyPart, None, Head, Node, Yao, LeftArm, RightArm, LefftHand, RightHand, LeftLeg,
     RightLeg, All, Camera, Face)

struct AniRoPos {
    Vector3 position;
    Quaternion rotation;
};

struct ClassChooseBtn {
    int time = 0;
    EAniBodyPart eAniBodyPart = EAniBodyPart::None;
};

struct ClassAniBtn {
    int time = 0;
    EAniBodyPart eAniBodyPart = EAniBodyPart::None;
    bool all = false;                 // a whole key, not only the chosen parts
    Map<std::string, Vector3> dicpos; // a camera's, under "Camera"
    Map<std::string, Quaternion> dicro;
    Map<std::string, AniRoPos> dicRoPos; // by the bones' names
    bool hasFaceChange = false;
    int FaceChangeTime = 0; // of the copied face
};
