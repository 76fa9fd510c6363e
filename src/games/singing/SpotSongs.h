// SpotSongs: the songs of the karaoke spots that people placed in their rooms. All spots share them, and who sings stands
// at the first one.
#pragma once

#include "games/singing/SongQueue.h"

class SpotSongs final : public SongQueue {
    DESCRIBED(SpotSongs)
    SpotSongs() : SongQueue(ChatMusicPage::Component) {}

protected:
    void Begins(const Shared<SongKrcData>& words, const std::string& resourceId) override;
    void Ends() override;
};
