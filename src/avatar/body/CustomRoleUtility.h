// CustomRoleUtility: the bones of a figure by groups, as they are scaled together.
// Not in use yet: UpdateBoneScale, GetNormalAniBonesScale.
#pragma once

#include "avatar/record/PartData.h"

namespace engine {
class Animator;
}

namespace VantaClient {

class CustomRoleUtility {
public:
    // Left before right; a bone that the model lacks is none. Unset for a group that has none.
    static List<Ref<Node>> GetRelativeTransform(const Ref<engine::Animator>& ani,
                                                EditableBodyPart part);
    // In the world, along the axes on which `axes` is 1. What hangs on the bones may keep its size.
    static void UpdateBoneScale(const Ref<engine::Animator>& ani, EditableBodyPart part,
                                Vector3 axes, bool keepChildWorldScale, float value);
    static List<Ref<Node>> Bones(const Ref<engine::Animator>& ani); // all that the model has
    // Adds their scales in the world.
    static void GetNormalAniBonesScale(const Ref<engine::Animator>& ani,
                                       Map<std::string, Vector3>& boneDic);
};

} // namespace VantaClient
