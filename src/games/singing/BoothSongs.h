// BoothSongs: the songs of a DJ booth. The booth's panel shows the one that plays.
#pragma once

#include "games/singing/SongQueue.h"

class BoothSongs final : public SongQueue {
    DESCRIBED(BoothSongs)
    BoothSongs() : SongQueue(ChatMusicPage::DJB) {}

    static Ref<BoothSongs> Get() { return Of(ChatMusicPage::DJB).As<BoothSongs>(); }
    Listeners<Song> began; // the user's: Playing() has more about it
    Listeners<> ended;

    void RoomLevel() override;

protected:
    void Begins(const Shared<SongKrcData>& words, const std::string& resourceId) override;
    void Ends() override;
};
