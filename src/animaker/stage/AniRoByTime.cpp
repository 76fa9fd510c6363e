/*
 * Reads and sets the pose of one bone and compares it with the avatar's keys. Init must run first,
 * since it finds the bone and stores the rest pose that RoFun, HasMoved and the blending fall back
 * on. Apart from the avatar's keys, dicRo and pos hold rotations and places of its own.
 */
#include "animaker/stage/AniRoByTime.h"

#include "animaker/stage/AniManager.h"

DESCRIBE(AniRoByTime, Behaviour)

void AniRoByTime::Init() {
    const std::string& name = ThisNode().Name();
    allBody = aniManager->EAniBodyPartByName(name) == EAniBodyPart::All;
    bone_ = allBody ? Ref<Node>(&ThisNode()) : ThisNode().Parent();
    // The avatar's own node is keyed as "Root", whatever the avatar is called.
    boneName = name == aniManager->NowAniName() ? "Root" : bone_->Name();
    initRo = bone_->LocalRotation();
    if (allBody)
        initPos = bone_->LocalPosition();
}

AniRoPos AniRoByTime::Pose() const { return {bone_->LocalPosition(), bone_->LocalRotation()}; }

void AniRoByTime::RoFun(const AniRoPos* pose) {
    bone_->SetLocalRotation(pose ? pose->ro : initRo);
    if (allBody)
        bone_->SetLocalPosition(pose ? pose->pos : initPos);
}

void AniRoByTime::DicAdd(int time) {
    // The key goes into the segment that covers this time, at the time counted within it.
    auto segment = aniManager->SegmentAt(time);
    segment.data[boneName].Set(segment.time, Pose());
}

bool AniRoByTime::HasMoved(int time) const {
    auto keyed = aniManager->RoChange(time, boneName);
    AniRoPos now = Pose(), then = keyed ? *keyed : AniRoPos(initPos, initRo);
    // Fingers turn bones by less than the comparison of rotations tells apart.
    auto apart = [&](float sign) {
        float x = now.ro.x - sign * then.ro.x, y = now.ro.y - sign * then.ro.y,
              z = now.ro.z - sign * then.ro.z, w = now.ro.w - sign * then.ro.w;
        return x * x + y * y + z * z + w * w;
    };
    // A quaternion and its negative are the same turn, so the nearer of both counts. The distance
    // is squared: a turn of 0.01 degrees gives about 7.6e-9 and is noticed.
    return std::min(apart(1), apart(-1)) > 1e-9f ||
           (allBody && Vector3::Distance(now.pos, then.pos) > 1e-4f);
}

// -- Keys of its own -----------------------------------------------------------------------------------------------

template <class T, class Blend>
static T ValueAt(const std::map<int, T>& keys, int time, const T& rest, Blend blend) {
    // A single key holds at all times, before and after it.
    if (keys.size() < 2)
        return keys.empty() ? rest : keys.begin()->second;
    auto next = keys.upper_bound(time);
    // With keys at 0 and 60, time 30 is halfway between them, but 60 itself is already at rest.
    if (next == keys.end())
        return rest;
    auto before = next == keys.begin() ? keys.find(-1) : std::prev(next);
    if (before == keys.end())
        return next->second;
    return before->first == -1
               ? before->second
               : blend(before->second, next->second,
                       float(time - before->first) / float(next->first - before->first));
}

void AniRoByTime::DicClear() {
    dicRo.clear();
    pos.clear();
}

// With places at 0 and 30 and rotations at 0 and 60, the rotation at 30 is blended halfway, and
// the place at 60 is the one at rest, being past the last.
void AniRoByTime::KeyRefuse() {
    for (const auto& [time, place] : pos)
        if (!dicRo.contains(time))
            dicRo[time] = GetQuaternionByTime(time);
    for (const auto& [time, rotation] : dicRo)
        if (!pos.contains(time))
            pos[time] = GetVectorByTime(time);
}

Quaternion AniRoByTime::GetQuaternionByTime(int time) const {
    return ValueAt(dicRo, time, initRo, &Quaternion::Slerp);
}

Vector3 AniRoByTime::GetVectorByTime(int time) const {
    return ValueAt(pos, time, initPos, &Vector3::Lerp);
}

void AniRoByTime::RoChangeFun(int time) {
    if (dicRo.size() > 1 && time >= dicRo.rbegin()->first)
        return; // it stays as it was
    AniRoPos pose{GetVectorByTime(time), GetQuaternionByTime(time)};
    RoFun(&pose);
}
