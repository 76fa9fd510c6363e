// KtvSongs: the songs of a karaoke room. Whoever sings is asked before, and stands on the stage.
#pragma once

#include "games/singing/SongQueue.h"

class Ai;

class KtvSongs final : public SongQueue {
    DESCRIBED(KtvSongs)
    KtvSongs();

    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;

protected:
    void Ask(const Callback<bool>& answered) override;
    void Begins(const Shared<SongKrcData>& words, const std::string& resourceId) override;
    void Ends() override;
    void Changed() override;
    void Added(const Song& song) override;

private:
    void TellWords(const std::array<std::string, 3>& lines);
    void ShowSinger();
    void OnAvatar(const Ref<Ai>& avatar);

    bool isOnStage_ = false;
    std::string singer_;
};
