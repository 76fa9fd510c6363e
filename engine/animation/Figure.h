// Figure: where the bones of a person are among the nodes of a model. Which node is which bone stands
// in a file of content/animators, shared by all models of one skeleton:
//
//   bones: {Hips: Bip_01, Spine: Spine_01, Head: Head, LeftHand: Hand_L}
//   face: {x: 0, y: 0, z: 1} # out of the face, in the space of the head's bone
//   gaze: {x: 0, y: 1, z: 0} # out of the eye, in that of an eye's
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Map.h"
#include "engine/files/Content.h"
#include "engine/scene/Node.h"

#include <array>

namespace engine {

ENUM(HumanBone, Hips, Spine, Chest, UpperChest, Neck, Head, LeftEye, RightEye, LeftShoulder,
     LeftUpperArm, LeftLowerArm, LeftHand, RightShoulder, RightUpperArm, RightLowerArm, RightHand,
     LeftUpperLeg, LeftLowerLeg, LeftFoot, LeftToes, RightUpperLeg, RightLowerLeg, RightFoot,
     RightToes)

class Skeleton final : public Object {
    DESCRIBED(Skeleton)
    // For FindAsset: "person-bones".
    static Result<Ref<Object>> Load(const std::string& name, const ContentFile& file);

    Map<HumanBone, std::string> bones;
    Vector3 face = Vector3::Forward, gaze = Vector3::Forward;
};

class Figure {
public:
    Figure() = default;
    Figure(const Node& top, const Ref<Skeleton>& skeleton); // bones that the model lacks are none

    const Ref<Node>& operator[](HumanBone bone) const { return bones_[int(bone)]; }
    Ref<Node>& operator[](HumanBone bone) { return bones_[int(bone)]; }
    std::vector<Ref<Node>> All() const; // that it has, in the order of HumanBone

    // How much of the way to a target is looked, and who turns: 0 to 1 each.
    struct Look {
        float weight = 1;
        float body = 0, head = 1, eyes = 0;
        float limit = 0.5f; // 0 looks all round, 1 only straight ahead
    };
    // `ahead` is where the figure as a whole faces.
    void LookAt(Vector3 target, Vector3 ahead, Vector3 up, const Look& look) const;

    Vector3 face = Vector3::Forward, gaze = Vector3::Forward;

private:
    std::array<Ref<Node>, int(HumanBone::RightToes) + 1> bones_;
};

} // namespace engine
