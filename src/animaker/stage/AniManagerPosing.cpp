/*
 * Turns the chosen bones or the avatar itself and has the result written down as keys at the
 * current time. The marks a user picked are held in `chooseImage`; a turn goes to the topmost bone
 * of that chain, then to the body parts it touches, then to the stage's control, and at last the
 * marks are moved after the bones. Dragging shares the same list, and the pick mode told to the
 * control is worked out from whether it is empty. The control may be absent, so calls to it are
 * guarded.
 */
#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AniManager.h"
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Visual.h"

#include <set>

void BonePicTarget::SetChosen(bool chosen) const {
    if (auto dot = pic ? pic->Find("Dot") : nullptr)
        dot->Get<engine::Visual>()->SetColour(
            engine::Theme::Current().colours[chosen ? "diamond" : "accent"]);
}

// The avatar's node can have any name, so it is tested before the fixed table of bone names is
// asked.
EAniBodyPart AniManager::EAniBodyPartByName(std::string_view bone) const {
    return bone == nowAniName ? EAniBodyPart::All : AniPicMgrTool::EAniBodyPartByName(bone);
}

bool AniManager::IsOf(const std::string& bone, const std::vector<EAniBodyPart>& parts) const {
    return std::ranges::find(parts, EAniBodyPartByName(bone)) != parts.end();
}

// The first chosen bone whose parent isn't chosen too. With upper arm, forearm and hand chosen it
// is the upper arm, whatever order they were picked in. Null when nothing is chosen.
const BonePicTarget* AniManager::TopOfChosen() const {
    for (const auto& chosen : chooseImage)
        if (std::ranges::find(chooseImage, chosen.bone->Parent(), &BonePicTarget::bone) ==
            chooseImage.end())
            return &chosen;
    return nullptr;
}

Ref<AniRoByTime> AniManager::KeysOf(const Node& bone) const {
    for (const auto& keys : bones_)
        if (keys->Bone().Get() == &bone)
            return keys;
    return nullptr;
}

// -- Turning and keying --------------------------------------------------------------------------------------------

void AniManager::RoBone(Vector3 degrees) {
    const BonePicTarget* top = TopOfChosen();
    auto keys = top ? KeysOf(*top->bone) : nullptr;
    if (!keys)
        return; // without keys the turn would be lost
    top->bone->Turn(degrees);
    // Only after the turn, because the keying asks the bones whether they have moved.
    SaveKeyByName(keys->boneName);
    FollowBones();
}

void AniManager::RoAvatar(float degrees) {
    Vector3 angles = ThisNode().LocalAngles();
    ThisNode().SetLocalAngles({angles.x, angles.y + degrees, angles.z});
    // The name is only compared with chosen bones and "Spine_03" in there; it adds no part by
    // itself. What gets keyed comes from the chosen marks and from bones that report a move.
    SaveKeyByName("Root");
    FollowBones();
}

// Gathers body parts first, then keys whole parts: with only "Forearm_L" chosen, the hand, upper
// arm and clavicle of that side get a key too, though they may not have moved.
void AniManager::SaveKeyByName(const std::string& name) {
    int now = Now();
    std::set<EAniBodyPart> parts;
    for (const auto& chosen : chooseImage) {
        parts.insert(EAniBodyPartByName(chosen.bone->Name()));
        // An only child would just find itself here, and its part is already in the set.
        if (chosen.bone->Name() == name && chosen.bone->Parent()->ChildCount() > 1)
            for (const Node* sibling : chosen.bone->Parent()->Children())
                parts.insert(EAniBodyPartByName(sibling->Name()));
    }
    // The table counts this bone as Yao, so the neck's part has to be added by hand.
    if (name == "Spine_03")
        parts.insert(EAniBodyPart::Node);
    // Bending also turns bones of other parts: the mark of a finger turns the hand, that of an arm the chest.
    for (const auto& bone : bones_)
        if (bone->HasMoved(now))
            parts.insert(EAniBodyPartByName(bone->boneName));
    // None is shared by the names the table doesn't know. Left in, one such bone would have the
    // others keyed along with it.
    parts.erase(EAniBodyPart::None);

    for (const auto& bone : bones_)
        if (parts.contains(EAniBodyPartByName(bone->boneName)))
            bone->DicAdd(now);
    // After the keys are written, and once for each part, since the set holds no duplicates.
    if (animationControl)
        for (EAniBodyPart part : parts)
            animationControl->SaveBodyKFun(part);
}

// -- Dragging --------------------------------------------------------------------------------------------------------

void AniManager::ForgetChosen() {
    if (auto pad = boneMovePic ? boneMovePic->Get<AniBoneMoveChange>() : nullptr)
        pad->Stop(this);
    // The list is already empty when the marks get their normal colour back, so nothing that looks
    // at it meanwhile finds an old choice.
    for (const auto& chosen : std::exchange(chooseImage, {}))
        chosen.SetChosen(false);
}

void AniManager::MoveBone(bool moves) {
    if (!moves)
        ForgetChosen();
    // Asking to move with nothing chosen still ends in None.
    eIKPickOnButtonStyple =
        chooseImage.empty() ? EIKPickOnButtonStyple::None : EIKPickOnButtonStyple::Move;
    if (animationControl)
        animationControl->SetEIKPickOnButtonStyple(eIKPickOnButtonStyple);
}

void AniManager::SetChoose(const BonePicTarget& target) {
    if (animationControl)
        animationControl->chooseBonePicTarget = target;
}

void AniManager::SetCameraMove(bool moves) {
    if (animationControl)
        animationControl->camera->SetIsPickOnImage(moves);
}

void AniManager::CameraFollow() {
    if (animationControl)
        animationControl->camera->CameraMoveControl(chooseImage.empty());
}

void AniManager::Appear() {
    for (const auto& target : bonePicTarget)
        if (target.pic) {
            // Must come before FollowBones, which skips hidden marks; they have stayed where they
            // were while hidden. The colour is set anew from `chooseImage`, where targets are
            // matched by bone alone.
            target.pic->SetActive(true);
            target.SetChosen(std::ranges::find(chooseImage, target) != chooseImage.end());
        }
    FollowBones();
}

void AniManager::DisAppear() {
    ForgetChosen();
    for (const auto& target : bonePicTarget)
        if (target.pic)
            target.pic->SetActive(false);
}

void AniManager::FollowBones() {
    for (const auto& target : bonePicTarget)
        if (target.pic && target.pic->IsActive())
            AnimationControl::PicMoveFun(target.pic, target.bone->Position());
}
