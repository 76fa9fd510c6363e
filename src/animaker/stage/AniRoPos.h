// AniRoPos: where a bone is within its parent, and how it is turned. AniKeys: its poses over time.
// Times are ticks of 1/60 s, here as everywhere in shows.
#pragma once

#include <optional>

struct AniRoPos {
    AniRoPos() = default;
    AniRoPos(Vector3 position, Quaternion rotation) : pos(position), ro(rotation) {}
    AniRoPos(const AniRoPos& from, const AniRoPos& to, float t); // in between; t from 0 to 1

    Vector3 pos;
    Quaternion ro;
};

struct AniKey {
    int time = 0;
    AniRoPos pose;
};

// In the order of their times, each time once. A show has tens of thousands of keys for each bone:
// all here look them up by halves.
class AniKeys {
public:
    AniKeys() = default;
    explicit AniKeys(std::vector<AniKey> keys); // in any order; of equal times the first counts

    const AniRoPos* GetAniRoPos(int time) const;       // the key of exactly that time, or none
    std::optional<AniRoPos> GetBoneRo(int time) const; // blended; the ends hold
    const AniKey* Before(int time) const;              // the last one at or before, or none
    const AniKey* After(int time) const;               // the first one after, or none
    int LastTime() const { return keys_.empty() ? 0 : keys_.back().time; }

    void Set(int time, const AniRoPos& pose);
    bool Remove(int time);
    void Reserve(std::size_t count) { keys_.reserve(count); }
    AniKeys Scaled(float factor) const; // in time; of those that meet the first stays

    auto begin() const { return keys_.begin(); }
    auto end() const { return keys_.end(); }
    std::size_t size() const { return keys_.size(); }
    bool empty() const { return keys_.empty(); }

private:
    std::vector<AniKey> keys_;
};

using AniClipData = Map<std::string, AniKeys>; // by the bones' names; "Root" is the whole avatar
