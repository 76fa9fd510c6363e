/*
 * Works out a bone's pose from keys spread over several clips, and copies, compares, stretches and
 * parts clips. A pose query first finds the clip that plays at the time, then searches outwards
 * from it for the nearest key on each side, and blends the two. Keys count in their clip's own
 * time and are shifted to the common timeline before they are compared. Body parts are told from
 * bone names alone. Nothing is kept between calls except the fixed name table.
 */
#include "animaker/stage/AniPicMgrTool.h"

#include <cmath>
#include <unordered_map>

// -- Bones -----------------------------------------------------------------------------------------------

EAniBodyPart AniPicMgrTool::EAniBodyPartByName(std::string_view bone) {
    using enum EAniBodyPart;
    // Names must match exactly, spaces and capitals included.
    static const std::unordered_map<std::string_view, EAniBodyPart> parts = {
        {"Bip_01", All},
        {"Root", All},
        {"Bip001 HeadNub", Head},
        {"Head", Head},
        {"Neck_01", EAniBodyPart::Node},
        {"Foot_L", LeftLeg},
        {"Calf_L", LeftLeg},
        {"Thigh_L", LeftLeg},
        {"Foot_R", RightLeg},
        {"Calf_R", RightLeg},
        {"Thigh_R", RightLeg},
        {"Hand_R", RightArm},
        {"Forearm_R", RightArm},
        {"UpperArm_R", RightArm},
        {"Clavicle_R", RightArm},
        {"Toe_0_L", RightArm}, // the toes have always gone with the arms
        {"Hand_L", LeftArm},
        {"Forearm_L", LeftArm},
        {"UpperArm_L", LeftArm},
        {"Clavicle_L", LeftArm},
        {"Toe_0_L 1", LeftArm},
        {"Spine_01", Yao},
        {"Pelvis", Yao},
        {"Spine_02", Yao},
        {"Spine_03", Yao},
    };
    if (auto found = parts.find(bone); found != parts.end())
        return found->second;

    // "R Finger0", "R Finger01", "R Finger02" to "R Finger42", and "Bip001 R Finger0Nub".
    bool isTip = bone.starts_with("Bip001 ") && bone.ends_with("Nub");
    // Cuts the 7 characters of "Bip001 " and the 3 of "Nub": "Bip001 R Finger0Nub" becomes "R
    // Finger0".
    if (isTip)
        bone = bone.substr(7, bone.size() - 10);
    if (!bone.starts_with("R Finger") && !bone.starts_with("L Finger"))
        return None;
    std::string_view joint = bone.substr(8);
    // A digit from 0 to 4 for the finger, then perhaps 1 or 2 for the joint. "R Finger02" passes
    // and "R Finger03" doesn't; a tip may have the first digit only.
    bool isFinger = !joint.empty() && joint[0] >= '0' && joint[0] <= '4' &&
                    (joint.size() == 1 ||
                     (joint.size() == 2 && !isTip && (joint[1] == '1' || joint[1] == '2')));
    return !isFinger ? None : bone[0] == 'R' ? RightHand : LefftHand;
}

// -- Poses -----------------------------------------------------------------------------------------------

// What one clip knows of the keys around a time. `start`: when it begins.
static void Look(const BoneClipAniRoPos& clip, int time, int start, BoneAniRoPosTime& last,
                 BoneAniRoPosTime& next) {
    // A clip without this bone adds no key, but its span still counts in Find.
    if (!clip.datas)
        return;
    // `shift` leads from the clip's time to the timeline: `startTime` 3 and a beginning at 10 give
    // 7, so a key at 5 plays at 12. An `endTime` of -1 means the clip has no end.
    int shift = start - clip.startTime, end = clip.endTime == -1 ? INT_MAX : clip.endTime;
    // A side that is already found stays, so the clip nearest to the time wins. The limit to `end`
    // lets a clip that is long over offer its last key in use; keys outside the trimmed range are
    // passed over.
    if (!last.aniRoPos)
        if (auto* key = clip.datas->Before(std::min(time - shift, end));
            key && key->time >= clip.startTime)
            last = {&key->pose, key->time + shift};
    if (!next.aniRoPos)
        if (auto* key = clip.datas->After(std::max(time - shift, clip.startTime - 1));
            key && key->time <= end)
            next = {&key->pose, key->time + shift};
}

// Begins with the clip that plays then; the others count only where it has no key on their side.
template <class ClipAt>
static std::optional<AniRoPos> Find(int count, int here, int start, int time, ClipAt clipAt) {
    // These will point at poses inside the clips' keys, so the keys must stay unchanged until the
    // blend below has copied the result.
    BoneAniRoPosTime last, next;
    auto span = [](const BoneClipAniRoPos& clip) { return clip.endTime - clip.startTime + 1; };
    BoneClipAniRoPos clip = clipAt(here);
    Look(clip, time, start, last, next);
    for (int i = here + 1, at = start + span(clip); i < count && !next.aniRoPos; ++i) {
        BoneClipAniRoPos later = clipAt(i);
        Look(later, time, at, last, next);
        at += span(later);
    }
    for (int i = here - 1, at = start; i >= 0 && !last.aniRoPos; --i) {
        BoneClipAniRoPos earlier = clipAt(i);
        // Walking back, the span comes off first, because Look needs the time at which the earlier
        // clip begins.
        at -= span(earlier);
        Look(earlier, time, at, last, next);
    }
    return AniPicMgrTool::GetBoneRo(last, next, time);
}

std::optional<AniRoPos> AniPicMgrTool::GetAniRo_N(const std::vector<BoneClipAniRoPos>& clips,
                                                  int time) {
    int count = int(clips.size()), here = 0, start = 0;
    if (count == 0)
        return std::nullopt;
    // Stops at the last clip or at one without an end, so `here` stays a valid index and a time
    // past the end still belongs to the last clip.
    for (; here < count - 1 && clips[here].endTime != -1; ++here) {
        int end = start + clips[here].endTime - clips[here].startTime + 1;
        if (time < end)
            break;
        start = end;
    }
    return Find(count, here, start, time, [&](int i) { return clips[i]; });
}

std::optional<AniRoPos> AniPicMgrTool::GetAniRo_N(const AniClips& clips, const AniClipData& base,
                                                  const std::string& bone, int time) {
    int count = int(clips.size()), here = 0, start = 0;
    // `here` may end up equal to `count`: the time then lies in the keys made by hand. Spans of 10
    // and 5 put time 17 at their time 2.
    for (; here < count && time >= start + clips[here]->Span(); ++here)
        start += clips[here]->Span();
    return Find(count + 1, here, start, time, [&](int i) -> BoneClipAniRoPos {
        // The keys made by hand act as one more clip, without an end, behind the others. If they
        // lack this bone, the search goes back into the clips.
        if (i == count)
            return {base.Get(bone), 0, -1};
        return {clips[i]->data.Get(bone), clips[i]->startTime, clips[i]->endTime};
    });
}

std::optional<AniRoPos> AniPicMgrTool::GetBoneRo(const BoneAniRoPosTime& last,
                                                 const BoneAniRoPosTime& next, int time) {
    // Before the first key its pose already holds, and after the last key that one goes on. Only a
    // bone without keys on either side has no pose.
    if (!last.aniRoPos)
        return next.aniRoPos ? std::optional(*next.aniRoPos) : std::nullopt;
    // Equal times would divide by zero below.
    if (!next.aniRoPos || next.time == last.time || time == last.time)
        return *last.aniRoPos;
    // Keys at 10 and 15 give a share of 0.4 at time 12.
    return AniRoPos(*last.aniRoPos, *next.aniRoPos,
                    float(time - last.time) / float(next.time - last.time));
}

// -- Clips -----------------------------------------------------------------------------------------------

Shared<UIAniClipInfo> AniPicMgrTool::Clone(const UIAniClipInfo& clip) {
    return Create<UIAniClipInfo>(clip);
}

// The list gets new clip objects; copying the list alone would share the clips with the original.
AniClips AniPicMgrTool::Clone(const AniClips& clips) {
    AniClips copies;
    for (const auto& clip : clips)
        copies.push_back(Clone(*clip));
    return copies;
}

// Order counts, for clips as for bones. `speed` and `custom` are not compared, so clips that
// differ only there are the same.
bool AniPicMgrTool::AreSame(const AniClips& some, const AniClips& others) {
    auto what = [](const UIAniClipInfo& clip) {
        return std::tie(clip.allTime, clip.startTime, clip.endTime, clip.baseBiLi, clip.path);
    };
    auto isSameBone = [](const auto& one, const auto& other) {
        return one.first == other.first && one.second.IsSame(other.second);
    };
    return std::ranges::equal(some, others, [&](const auto& one, const auto& other) {
        return what(*one) == what(*other) && std::ranges::equal(one->data, other->data, isSameBone);
    });
}

Shared<UIAniClipInfo> AniPicMgrTool::Clone(const UIAniClipInfo& clip, float value) {
    // A value of 2 keeps the times and 4 doubles them.
    float factor = value / 2;
    // Halves go to the even number in the usual rounding mode: at factor 0.5, time 5 becomes 2 and
    // 7 becomes 4.
    auto scaled = [factor](int time) { return int(std::nearbyint(factor * float(time))); };
    auto clone = Create<UIAniClipInfo>();
    clone->speed = clip.speed;
    clone->baseBiLi = clip.baseBiLi;
    clone->custom = clip.custom;
    clone->path = clip.path;
    clone->startTime = scaled(clip.startTime);
    clone->endTime = scaled(clip.endTime);
    clone->allTime = scaled(clip.allTime);
    for (const auto& [bone, keys] : clip.data)
        clone->data[bone] = keys.Scaled(factor);
    return clone;
}

AniClips AniPicMgrTool::SplitUIAniClipInfos(const UIAniClipInfo& clip, int offset) {
    // The tick at `offset` stays in the first piece. Start 3, end 20, length 30 and offset 4 give
    // `last` 7 and `shift` 8: the first runs from 3 to 7, the second from 0 to 12 with length 22,
    // and a key at 8 moves to 0.
    int last = clip.startTime + offset, shift = last + 1; // the second piece counts from 0 again
    auto first = Create<UIAniClipInfo>(), second = Create<UIAniClipInfo>();
    for (const auto& piece : {first, second}) {
        piece->speed = clip.speed;
        piece->baseBiLi = clip.baseBiLi;
        piece->path = clip.path;
    }
    first->startTime = clip.startTime;
    first->endTime = first->allTime = last;
    second->endTime = clip.endTime - shift;
    // The length must not fall below the end, even if the clip's own did.
    second->allTime = std::max(clip.allTime - shift, second->endTime);
    for (const auto& [bone, keys] : clip.data) {
        std::vector<AniKey> before, after;
        // Keys outside the trimmed range are kept too, each in the piece on its side.
        for (const AniKey& key : keys)
            if (key.time <= last)
                before.push_back(key);
            else
                after.push_back({key.time - shift, key.pose});
        first->data[bone] = AniKeys(std::move(before));
        second->data[bone] = AniKeys(std::move(after));
    }
    return {first, second};
}

void AniPicMgrTool::AddAniRoPos(const Map<std::string, AniRoPos>& poses, int time,
                                AniClipData& target, bool all) {
    // Only bones that `target` already has are touched; poses for others are dropped. With `all`,
    // a bone without a pose loses its key at that time.
    for (auto& [bone, keys] : target)
        if (const AniRoPos* pose = poses.Get(bone))
            keys.Set(time, *pose);
        else if (all)
            keys.Remove(time);
}

int AniPicMgrTool::GetAllTimeByAniClipData(const AniClipData& data) {
    // So no keys at all and a single key at 0 both give 0.
    int last = 0;
    for (const auto& [bone, keys] : data)
        last = std::max(last, keys.LastTime());
    return last;
}
