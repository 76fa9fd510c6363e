/*
 * Keeps the parts with a key as one bit mask per tick, and the user's choice as a list of parts.
 */
#include "animaker/view/AniKeyInfo.h"

#include <algorithm>

// Removing never lengthens the table, nor shortens it: Count() may stay beyond the last key.
void AniKeyInfoMgr::Set(int tick, EAniBodyPart part, bool hasKey) {
    if (tick < 0 || (tick >= Count() && !hasKey))
        return;
    if (tick >= Count())
        parts_.resize(std::size_t(tick) + 1);
    auto& parts = parts_[std::size_t(tick)];
    parts = std::uint16_t(hasKey ? parts | Bit(part) : parts & ~Bit(part));
}

bool HasChooseAniBtn::Has(EAniBodyPart part) const {
    return std::ranges::find(eAniBodyParts, part) != eAniBodyParts.end();
}
void HasChooseAniBtn::Toggle(EAniBodyPart part) {
    if (std::erase(eAniBodyParts, part) == 0)
        eAniBodyParts.push_back(part);
}
