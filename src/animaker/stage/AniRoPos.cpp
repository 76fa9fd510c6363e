#include "animaker/stage/AniRoPos.h"

#include <cmath>
#include <map>

AniRoPos::AniRoPos(const AniRoPos& from, const AniRoPos& to, float t)
    : pos(Vector3::Lerp(from.pos, to.pos, std::clamp(t, 0.0f, 1.0f))),
      ro(Quaternion::Slerp(from.ro, to.ro, t)) {}

AniKeys::AniKeys(std::vector<AniKey> keys) : keys_(std::move(keys)) {
    if (std::ranges::adjacent_find(keys_, std::greater_equal(), &AniKey::time) == keys_.end())
        return; // as they mostly come
    std::map<int, AniRoPos> sorted;
    for (const AniKey& key : keys_)
        sorted.emplace(key.time, key.pose);
    keys_.clear();
    for (const auto& [time, pose] : sorted)
        keys_.push_back({time, pose});
}

const AniRoPos* AniKeys::GetAniRoPos(int time) const {
    const AniKey* key = Before(time);
    return key && key->time == time ? &key->pose : nullptr;
}

const AniKey* AniKeys::Before(int time) const {
    auto after = std::ranges::upper_bound(keys_, time, {}, &AniKey::time);
    return after == keys_.begin() ? nullptr : &*std::prev(after);
}

const AniKey* AniKeys::After(int time) const {
    auto after = std::ranges::upper_bound(keys_, time, {}, &AniKey::time);
    return after == keys_.end() ? nullptr : &*after;
}

std::optional<AniRoPos> AniKeys::GetBoneRo(int time) const {
    const AniKey *before = Before(time), *after = After(time);
    if (!before || !after) {
        const AniKey* key = before ? before : after;
        return key ? std::optional(key->pose) : std::nullopt;
    }
    return AniRoPos(before->pose, after->pose,
                    float(time - before->time) / float(after->time - before->time));
}

void AniKeys::Set(int time, const AniRoPos& pose) {
    auto place = std::ranges::lower_bound(keys_, time, {}, &AniKey::time);
    if (place != keys_.end() && place->time == time)
        place->pose = pose;
    else
        keys_.insert(place, {time, pose});
}

bool AniKeys::Remove(int time) {
    auto place = std::ranges::lower_bound(keys_, time, {}, &AniKey::time);
    if (place == keys_.end() || place->time != time)
        return false;
    keys_.erase(place);
    return true;
}

AniKeys AniKeys::Scaled(float factor) const {
    AniKeys scaled;
    scaled.Reserve(size());
    for (const AniKey& key : keys_) {
        int time = int(std::nearbyint(factor * float(key.time)));
        if (scaled.empty() || scaled.LastTime() != time)
            scaled.keys_.push_back({time, key.pose});
    }
    return scaled;
}
