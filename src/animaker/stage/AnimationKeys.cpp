/*
 * Reads, sets and removes the keys of the avatar that is edited; without an aniManager these calls
 * do nothing or give no poses. SaveBodyKFun works through the page's rows instead. Where single
 * keys are looked up or removed, SegmentAt first turns the stage's time into a segment and the
 * time within its data.
 */
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/UIAnimationMaker.h"

void AnimationControl::SaveBodyKFun(EAniBodyPart part) {
    uIAnimationMaker->ReadAndChangeAniKeyInFo(nowKey, part, true);
    uIAnimationMaker->RefeshKey();
    // The new key may lie behind the last one, so the end is read again.
    maxKey = uIAnimationMaker->MaxPlayNum();
}

void AnimationControl::FaceChange(EAniBlenderShapes shape, float value) {
    // The slider's 0 to 1 is kept as 0 to 100: 0.5 becomes 50.
    if (aniManager)
        aniManager->SetFaceData(shape, nowKey, value * 100, true);
}

void AnimationControl::RemoveAll_N(int time, const Parts& parts) {
    if (!aniManager)
        return;
    auto segment = aniManager->SegmentAt(time);
    for (auto& [bone, keys] : segment.data)
        if (aniManager->IsOf(bone, parts))
            keys.Remove(segment.time);
}

void AnimationControl::RemoveAll_N(int time) {
    if (!aniManager)
        return;
    auto segment = aniManager->SegmentAt(time);
    for (auto& [bone, keys] : segment.data)
        keys.Remove(segment.time);
}

// RoChange is asked for each bone of the parts, so a bone needs no key at that time; one for which
// it gives nothing is left out.
AnimationControl::Poses AnimationControl::GetKeyDicRoPos(int time, const Parts& parts) const {
    Poses poses;
    if (aniManager)
        for (const auto& mark : aniManager->bonePicTarget)
            if (const std::string& bone = mark.keys->boneName; aniManager->IsOf(bone, parts))
                if (auto pose = aniManager->RoChange(time, bone))
                    poses[bone] = *pose;
    return poses;
}

AnimationControl::Poses AnimationControl::GetKeyDicRoPosAll(int time) const {
    Poses poses;
    if (!aniManager)
        return poses;
    // Unlike GetKeyDicRoPos, this takes only keys at exactly that time.
    auto segment = aniManager->SegmentAt(time);
    for (const auto& [bone, keys] : segment.data)
        if (const AniRoPos* pose = keys.GetAniRoPos(segment.time))
            poses[bone] = *pose;
    return poses;
}

void AnimationControl::SetKeyDicRoPos_N(int time, const Poses& poses, bool all) {
    if (aniManager)
        aniManager->SetPoses(time, poses, all);
}
