#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/UIAnimationMaker.h"

void AnimationControl::SaveBodyKFun(EAniBodyPart part) {
    uIAnimationMaker->ReadAndChangeAniKeyInFo(nowKey, part, true);
    uIAnimationMaker->RefeshKey();
    maxKey = uIAnimationMaker->MaxPlayNum();
}

void AnimationControl::FaceChange(EAniBlenderShapes shape, float value) {
    if (aniManager)
        aniManager->SetFaceData(shape, nowKey, value * 100, true);
}

static bool IsOf(const AniManager& avatar, const std::string& bone,
                 const AnimationControl::Parts& parts) {
    return std::ranges::find(parts, avatar.EAniBodyPartByName(bone)) != parts.end();
}

void AnimationControl::RemoveAll_N(int time, const Parts& parts) {
    if (!aniManager)
        return;
    auto segment = aniManager->SegmentAt(time);
    for (auto& [bone, keys] : segment.data)
        if (IsOf(*aniManager, bone, parts))
            keys.Remove(segment.time);
}

void AnimationControl::RemoveAll_N(int time) {
    if (!aniManager)
        return;
    auto segment = aniManager->SegmentAt(time);
    for (auto& [bone, keys] : segment.data)
        keys.Remove(segment.time);
}

AnimationControl::Poses AnimationControl::GetKeyDicRoPos(int time, const Parts& parts) const {
    Poses poses;
    if (aniManager)
        for (const auto& mark : aniManager->bonePicTarget)
            if (const std::string& bone = mark.keys->boneName; IsOf(*aniManager, bone, parts))
                if (auto pose = aniManager->RoChange(time, bone))
                    poses[bone] = *pose;
    return poses;
}

AnimationControl::Poses AnimationControl::GetKeyDicRoPosAll(int time) const {
    Poses poses;
    if (!aniManager)
        return poses;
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

// -- The bones' own keys -------------------------------------------------------------------------------------------

void AnimationControl::RemoveAll(int time, const Parts& parts) {
    if (!aniManager)
        return;
    for (const auto& mark : aniManager->bonePicTarget)
        if (IsOf(*aniManager, mark.bone->Name(), parts)) {
            mark.keys->dicRo.erase(time);
            mark.keys->pos.erase(time);
        }
    if (std::ranges::find(parts, EAniBodyPart::Face) != parts.end())
        aniManager->DelectFaceData(time);
}

template <class T>
static Map<std::string, T> KeysAt(const Ref<AniManager>& avatar, int time,
                                  const AnimationControl::Parts& parts,
                                  std::map<int, T> AniRoByTime::* keys) {
    Map<std::string, T> found;
    if (avatar)
        for (const auto& mark : avatar->bonePicTarget)
            if (const auto& own = (*mark.keys).*keys;
                own.contains(time) && IsOf(*avatar, mark.bone->Name(), parts))
                found[mark.bone->Name()] = own.at(time);
    return found;
}

template <class T>
static void SetKeysAt(const Ref<AniManager>& avatar, int time, const Map<std::string, T>& values,
                      bool all, std::map<int, T> AniRoByTime::* keys) {
    if (!avatar)
        return;
    for (const auto& mark : avatar->bonePicTarget)
        if (const T* value = values.Get(mark.bone->Name()))
            ((*mark.keys).*keys)[time] = *value;
        else if (all)
            ((*mark.keys).*keys).erase(time);
}

AnimationControl::Places AnimationControl::GetKeyDicPos(int time, const Parts& parts) const {
    return KeysAt(aniManager, time, parts, &AniRoByTime::pos);
}
AnimationControl::Turns AnimationControl::GetKeyDicRo(int time, const Parts& parts) const {
    return KeysAt(aniManager, time, parts, &AniRoByTime::dicRo);
}
void AnimationControl::SetAllKeyDicPos(int time, const Places& places, bool all) {
    SetKeysAt(aniManager, time, places, all, &AniRoByTime::pos);
}
void AnimationControl::SetAllKeyDicRo(int time, const Turns& turns, bool all) {
    SetKeysAt(aniManager, time, turns, all, &AniRoByTime::dicRo);
}

std::vector<AnimationControl::RoPos> AnimationControl::GetDicAniDates(int index) const {
    std::vector<RoPos> bones;
    if (index >= 0 && index < int(aniManagerList.size()))
        for (const auto& mark : aniManagerList[std::size_t(index)]->bonePicTarget)
            if (!mark.keys->dicRo.empty())
                bones.push_back({mark.keys->boneName, mark.keys->dicRo, mark.keys->pos});
    return bones;
}

std::optional<AnimationControl::RoPos> AnimationControl::GetCameraKey_N() const {
    if (cameraKeys.empty())
        return std::nullopt;
    RoPos keys{.name = "Camera", .ro = {}, .pos = {}};
    for (const auto& [time, pose] : cameraKeys) {
        keys.ro[time] = pose.ro;
        keys.pos[time] = pose.pos;
    }
    return keys;
}

Map<std::string, std::vector<AnimationControl::RoPos>> AnimationControl::GetSaveKey() const {
    Map<std::string, std::vector<RoPos>> saved;
    for (int i = 0; i < int(aniManagerList.size()); ++i)
        saved["P" + ToText(i)] = GetDicAniDates(i);
    if (auto camera = GetCameraKey_N())
        saved["Camer"] = {*camera};
    return saved;
}

Map<std::string, AniClips> AnimationControl::GetSaveKey_N() const {
    Map<std::string, AniClips> saved;
    for (int i = 0; i < maxPlayerNum; ++i)
        if (auto avatar = InPlace(AniCharacter(i + 1)))
            saved["P" + ToText(i)] = avatar->SaveClips();
    return saved;
}
