/*
 * Tells the song panel, if there is one, and its own listeners when a booth's song begins and
 * ends.
 */
#include "games/singing/BoothSongs.h"

#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(BoothSongs, SongQueue)

void BoothSongs::Begins(const Shared<SongKrcData>& words, const std::string& resourceId) {
    if (SingDataMono::Instance)
        SingDataMono::Instance->SongBegins(words, resourceId, SingDataMono::Shows::Nothing);
    // Needs a song in the queue, as the front one is passed on.
    began(Songs().front());
}

void BoothSongs::Ends() {
    // Without a playing song, ended isn't raised.
    if (!Playing())
        return;
    if (SingDataMono::Instance)
        SingDataMono::Instance->SongEnds(SingDataMono::Shows::Nothing);
    ended();
}

void BoothSongs::RoomLevel() {
    SongQueue::RoomLevel();
    SendMessage(GameCustomEvent::DJFuncView_Close);
}
