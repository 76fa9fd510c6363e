// RobSongClip: the part of a song that a round of singing in turns is about: fetches it, plays it with its words, and knows
// how well it was sung. It stands beside the words' ReadKRCFile.
#pragma once

#include "chat/voice/SongRecords.h"
#include "core/util/Latest.h"

class ReadKRCFile;

class RobSongClip final : public Behaviour {
    DESCRIBED(RobSongClip)

    void Fetch(const std::string& songId, const Callback<>& ready); // in place of the one before
    void Await(const Callback<>& then); // it is here, or can't be had; not after Stop
    enum class With { Singer, AccompanimentOnly };
    void Play(With with, const Callback<bool>& begun); // false: there is no music
    void Stop();
    bool IsPlaying() const { return plays_; }

    const std::string& Song() const { return songId_; }
    const Shared<SongKrcData>& Lyrics() const { return lyrics_; } // none until it is here
    int LastScore() const;                                        // of the line sung last, 0 to 100

protected:
    void Created() override;
    void Destroyed() override { Stop(); }

private:
    void Fail(const char* why);
    void Arrive();

    Ref<ReadKRCFile> words_;
    std::string songId_, resource_;
    Shared<PointSingInfo> info_;
    Shared<SongKrcData> lyrics_;
    Callback<> ready_, awaited_;
    bool isComing_ = false;
    Latest song_{this}, turn_{this};
    bool plays_ = false;
};
