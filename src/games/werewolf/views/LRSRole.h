// LRSRole: what a card says. Texts are to be translated, the picture is of the atlas UISpriteAtlas/lrs,
// and stands before the mood.
#pragma once

#include "games/werewolf/LRSTypes.h"

struct LRSRole {
    const char *name = "", *picture = "", *skill = "", *goal = "", *mood = "mood_sky";
    bool IsKnown() const { return *name; }

    void ShowPicture(const Node& place) const; // in its /Thing; no card leaves it empty

    static const LRSRole& Of(eLRSIdentity identity); // an empty one for who has no card
};
