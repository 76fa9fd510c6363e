/*
 * Each frame, finds the level entry that the song has reached and puts the marker at the share of
 * its span already played.
 */
#include "games/runner/effects/A_MT_Prefab.h"

#include "engine/ui/Rectangle.h"
#include "games/runner/RunBallMgr.h"

#include <algorithm>

DESCRIBE(A_MT_Prefab, Behaviour, FIELDS(rect_now))

void A_MT_Prefab::PerFrame() {
    auto game = GMEditor::RunBallMgr::Instance();
    if (!game || !game->Level())
        return;
    const float songTime = game->SongTime();
    const auto& entries = game->Level()->musicTLDatas;
    // Relies on entries sorted by frontTime. With starts 2, 4 and 7 at second 5, `next` is the 7
    // and the entry before it, 4, is the current one.
    auto next = std::ranges::upper_bound(entries, songTime, {},
                                         [](const auto& one) { return one->frontTime; });
    if (next == entries.begin())
        return;
    const auto& now = **std::prev(next);
    const float span = now.endTime - now.frontTime;
    // An entry without length counts as finished, which also avoids dividing by zero. Past endTime
    // the marker waits at 1.
    const float part = span > 0 ? std::min((songTime - now.frontTime) / span, 1.f) : 1;
    rect_now->Rectangle().SetAnchors({part, 0.5f}, {part, 0.5f});
}
