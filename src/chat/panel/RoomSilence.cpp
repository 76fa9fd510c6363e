/*
 * Keeps one count for music and one for films of how many objects hold them, shared within a
 * world, and silences either while its count is above zero or the user's setting closes it.
 */
#include "chat/panel/RoomSilence.h"

#include "chat/panel/CommonChatMono.h"
#include "components/music/MusicBinderComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "engine/base/Ending.h"

static PerWorld<Map<int, int>> holders;

void RoomSilence::Hold(int which) {
    const int before = std::exchange(held_, which);
    if (before == which || engine::IsEverythingEnding())
        return;
    // Adds new minus old: from Music (1) to All (3), music gets 0 and films get 1.
    for (int one : {Music, Films})
        (*holders)[one] += bool(which & one) - bool(before & one);
    const auto& settings = *CommonChatMono::roomSystemSetting;
    MusicBinderComponent::BackGroundMusci((*holders)[Music] > 0 || settings.isCloseMusic);
    VideoBinderComponent::VideoSourceState((*holders)[Films] > 0 || settings.isCloseMusicEffect);
}
