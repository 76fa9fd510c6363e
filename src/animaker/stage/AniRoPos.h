// AniRoPos: where a bone is within its parent, and how it is turned. AniKeys: its poses over time.
// Times are ticks of 1/60 s, here as everywhere in shows.
#pragma once

#include <memory>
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
// all here look them up by halves, and copies share them until one of them changes.
class AniKeys {
public:
    AniKeys() = default;
    explicit AniKeys(std::vector<AniKey> keys); // in any order; of equal times the first counts

    const AniRoPos* GetAniRoPos(int time) const;       // the key of exactly that time, or none
    std::optional<AniRoPos> GetBoneRo(int time) const; // blended; the ends hold
    const AniKey* Before(int time) const;              // the last one at or before, or none
    const AniKey* After(int time) const;               // the first one after, or none
    int LastTime() const { return empty() ? 0 : All().back().time; }

    void Set(int time, const AniRoPos& pose);
    bool Remove(int time);
    AniKeys Scaled(float factor) const; // in time; of those that meet the first stays
    // Neither has changed since one was copied from the other.
    bool IsSame(const AniKeys& other) const { return keys_ == other.keys_; }

    auto begin() const { return All().begin(); }
    auto end() const { return All().end(); }
    std::size_t size() const { return All().size(); }
    bool empty() const { return All().empty(); }

private:
    static const std::vector<AniKey> None;
    const std::vector<AniKey>& All() const { return keys_ ? *keys_ : None; }
    std::vector<AniKey>& Own(); // for a change
    std::shared_ptr<std::vector<AniKey>> keys_;
};

using AniClipData = Map<std::string, AniKeys>; // by the bones' names; "Root" is the whole avatar
