/*
 * Finds the bones of a figure by body group, and reads or changes their scale in the world.
 * UpdateBoneScale takes its bones from GetRelativeTransform, GetNormalAniBonesScale from Bones.
 * Nothing is kept between calls: the nodes of the model hold all the state.
 */
#include "avatar/body/CustomRoleUtility.h"

#include "engine/animation/Animator.h"

namespace VantaClient {

using engine::Animator, engine::HumanBone;

List<Ref<Node>> CustomRoleUtility::GetRelativeTransform(const Ref<Animator>& ani,
                                                        EditableBodyPart part) {
    using enum HumanBone;
    using Nodes = List<Ref<Node>>;
    // Keeps a place for each bone asked for, even one that is none, so callers have to test the
    // entries.
    auto bones = [&](auto... bone) { return Nodes{ani->Bone(bone)...}; };
    switch (part) {
    case EditableBodyPart::UpperArm: return bones(LeftUpperArm, RightUpperArm);
    case EditableBodyPart::LowerArm: return bones(LeftLowerArm, RightLowerArm);
    case EditableBodyPart::Hand: return bones(LeftHand, RightHand);
    case EditableBodyPart::UpperLeg: return bones(LeftUpperLeg, RightUpperLeg);
    case EditableBodyPart::LowerLeg: return bones(LeftLowerLeg, RightLowerLeg);
    case EditableBodyPart::Foot: return bones(LeftFoot, RightFoot);
    case EditableBodyPart::Shoulder: return bones(LeftShoulder, RightShoulder);
    case EditableBodyPart::All: return bones(Spine);
    case EditableBodyPart::Neck: return bones(Neck);
    case EditableBodyPart::Head: return bones(Head);
    // The two sides are sought by name below the chest bone. Without that bone the list is empty,
    // not two empty places.
    case EditableBodyPart::Chest: {
        auto chest = ani->Bone(Chest);
        return chest ? Nodes{chest->FindDeep("Chest_L"), chest->FindDeep("Chest_R")} : Nodes();
    }
    default: return {};
    }
}

// Turns the wanted world scale into a local one by the ratio of the two. With local 1, world 2 and
// `value` 3, local becomes 1 * 3 / 2 = 1.5.
void CustomRoleUtility::UpdateBoneScale(const Ref<Animator>& ani, EditableBodyPart part,
                                        Vector3 axes, bool keepChildWorldScale, float value) {
    if (value <= 0) // nothing could bring it back
        return;
    for (const auto& bone : GetRelativeTransform(ani, part)) {
        if (!bone)
            continue;
        const Vector3 before = bone->LocalScale(), inWorld = bone->Scale();
        Vector3 scale = before;
        for (auto axis : {&Vector3::x, &Vector3::y, &Vector3::z})
            if (axes.*axis == 1 && inWorld.*axis != 0)
                scale.*axis *= value / inWorld.*axis;
        bone->SetLocalScale(scale);
        // Undoes the bone's change in its direct children: when the bone goes from 1 to 1.5, a
        // child at 3 goes to 2, and the product stays 3. An axis at 0 is skipped, as it can't be
        // divided by.
        for (Node* child : keepChildWorldScale ? bone->Children() : std::vector<Node*>()) {
            Vector3 own = child->LocalScale();
            for (auto axis : {&Vector3::x, &Vector3::y, &Vector3::z})
                if (scale.*axis != 0)
                    own.*axis *= before.*axis / scale.*axis;
            child->SetLocalScale(own);
        }
    }
}

List<Ref<Node>> CustomRoleUtility::Bones(const Ref<Animator>& ani) {
    auto bones = List<Ref<Node>>::Empty();
    for (int i = 0; i <= int(HumanBone::RightToes); ++i)
        if (auto bone = ani->Bone(HumanBone(i)))
            bones.push_back(bone);
    return bones;
}

void CustomRoleUtility::GetNormalAniBonesScale(const Ref<Animator>& ani,
                                               Map<std::string, Vector3>& boneDic) {
    for (const auto& bone : Bones(ani))
        boneDic.emplace(bone->Name(), bone->Scale());
}

} // namespace VantaClient
