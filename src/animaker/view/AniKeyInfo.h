// AniKeyInfoMgr: which parts of the avatar that is edited have a key at which time, for the rows of the timeline.
#pragma once

#include "animaker/ClassAniBtn.h"

#include <cstdint>

class AniKeyInfoMgr {
public:
    bool Has(int tick, EAniBodyPart part) const {
        return tick >= 0 && tick < Count() && parts_[std::size_t(tick)] & Bit(part);
    }
    void Set(int tick, EAniBodyPart part, bool hasKey);
    void RemoveInfos() { parts_.clear(); }
    int Count() const { return int(parts_.size()); } // no key is at that time or later

private:
    static std::uint16_t Bit(EAniBodyPart part) { return std::uint16_t(1u << unsigned(part)); }
    std::vector<std::uint16_t> parts_; // by their times
};

// The keys of one time that the user chose.
struct HasChooseAniBtn {
    int time = 0;
    std::vector<EAniBodyPart> eAniBodyParts;
    bool Has(EAniBodyPart part) const;
    void Toggle(EAniBodyPart part);
};
