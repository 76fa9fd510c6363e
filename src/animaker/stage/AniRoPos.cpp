/*
 * Keeps the poses of a bone sorted by time, each time once, which the binary searches in Before,
 * After, Set and Remove rely on. Copies share one vector; Own gives an object its own before a
 * change, so the others don't see it.
 */
#include "animaker/stage/AniRoPos.h"

#include <cmath>
#include <map>

AniRoPos::AniRoPos(const AniRoPos& from, const AniRoPos& to, float t)
    : pos(Vector3::Lerp(from.pos, to.pos, std::clamp(t, 0.0f, 1.0f))),
      ro(Quaternion::Slerp(from.ro, to.ro, t)) {}

const std::vector<AniKey> AniKeys::None;

AniKeys::AniKeys(std::vector<AniKey> keys) {
    // Finds a time that is not greater than the one before it. Only then are the keys sorted,
    // where emplace keeps the first of equal times.
    if (std::ranges::adjacent_find(keys, std::greater_equal(), &AniKey::time) != keys.end()) {
        std::map<int, AniRoPos> sorted; // they mostly come in their order
        for (const AniKey& key : keys)
            sorted.emplace(key.time, key.pose);
        keys.clear();
        for (const auto& [time, pose] : sorted)
            keys.push_back({time, pose});
    }
    // Without keys the pointer stays null, so two such objects count as the same in IsSame.
    if (!keys.empty())
        keys_ = std::make_shared<std::vector<AniKey>>(std::move(keys));
}

// To be called before each change. Pointers got from Before, After or GetAniRoPos may not outlive
// one.
std::vector<AniKey>& AniKeys::Own() {
    if (!keys_ || keys_.use_count() > 1)
        keys_ = std::make_shared<std::vector<AniKey>>(All());
    return *keys_;
}

const AniRoPos* AniKeys::GetAniRoPos(int time) const {
    const AniKey* key = Before(time);
    return key && key->time == time ? &key->pose : nullptr;
}

const AniKey* AniKeys::Before(int time) const {
    auto after = std::ranges::upper_bound(All(), time, {}, &AniKey::time);
    return after == begin() ? nullptr : &*std::prev(after);
}

const AniKey* AniKeys::After(int time) const {
    auto after = std::ranges::upper_bound(All(), time, {}, &AniKey::time);
    return after == end() ? nullptr : &*after;
}

std::optional<AniRoPos> AniKeys::GetBoneRo(int time) const {
    const AniKey *before = Before(time), *after = After(time);
    if (!before || !after) {
        const AniKey* key = before ? before : after;
        return key ? std::optional(key->pose) : std::nullopt;
    }
    // Between keys at 10 and 20, time 15 gives 0.5. Times are unique, so the divisor is at least
    // 1.
    return AniRoPos(before->pose, after->pose,
                    float(time - before->time) / float(after->time - before->time));
}

void AniKeys::Set(int time, const AniRoPos& pose) {
    auto& keys = Own();
    auto place = std::ranges::lower_bound(keys, time, {}, &AniKey::time);
    if (place != keys.end() && place->time == time)
        place->pose = pose;
    else
        keys.insert(place, {time, pose});
}

bool AniKeys::Remove(int time) {
    // Asked first, so that a miss neither copies the keys nor ends the sharing.
    if (!GetAniRoPos(time))
        return false;
    auto& keys = Own();
    keys.erase(std::ranges::lower_bound(keys, time, {}, &AniKey::time));
    return true;
}

AniKeys AniKeys::Scaled(float factor) const {
    std::vector<AniKey> scaled;
    scaled.reserve(size());
    for (const AniKey& key : All()) {
        // Halves go to the even number: at 0.5 the times 0, 1, 2, 3 become 0, 0, 1, 2, and the
        // second key is dropped.
        int time = int(std::nearbyint(factor * float(key.time)));
        if (scaled.empty() || scaled.back().time != time)
            scaled.push_back({time, key.pose});
    }
    return AniKeys(std::move(scaled));
}
