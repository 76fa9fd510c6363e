// ReadKRCFile: the words of a song while it plays: the line that is sung, the one before it and the next one. What has
// been sung of the line has another colour. It follows the music of the user's voice service, and scores who sings.
//
// Whoever only listens gets the lines from the singer: SetPushWord, SetPushKRCState. Times are in milliseconds.
// Not in use yet: TimeSenyuTime, AllTimeLenth, RetToatalSongLenth, GetProgressTime.
#pragma once

#include "chat/voice/SongRecords.h"

#include <array>
#include <cstdint>

namespace Protos {
struct OpenKRCPlane;
}
namespace engine {
class Label;
}

class ReadKRCFile final : public Behaviour {
    DESCRIBED(ReadKRCFile)

    void GetKrcData(const Shared<SongKrcData>& song, const std::string& resourceId, bool issorce,
                    bool isCanvas);
    // Of a part of the song, which plays from `songBegin`.
    void GetKrcData(const Shared<SongKrcData>& song, const std::string& resourceId, int songBegin,
                    int songEnd, bool isCanvas, bool issorce);
    void ShowCanvasKRC(bool shows);
    void Clear(bool isStopsorce);

    void AddWordSEvent();                     // follows the music; nobody else does then
    void KrcPrograss(std::uint64_t position); // where that is
    void IetPrograss(int time);               // the line of that time

    // -- For those who listen -----------------------------------------------------------------------------
    void SetPushWord(const std::string& top, const std::string& middle, const std::string& bottom);
    void SetPushKRCState(const Protos::OpenKRCPlane& panel);

    // -- Scores -------------------------------------------------------------------------------------------
    bool PushScore = false; // callBackScore hears of each line
    void StartSorce();
    void StopSorce();
    int GETAllScore() const;
    int GETAverageScore() const;

    // -- Of the song --------------------------------------------------------------------------------------
    // How long it is until the part's second line, and how long the part is; 0 without such a line.
    struct LeadIn {
        int wait = 0;
        long all = 0;
    };
    LeadIn GetCurrentLine() const;
    long TimeSenyuTime(long time) const { return segment_end - time; }
    int AllTimeLenth() const; // until its last word
    int KrcAllLenth() const { return GetSong ? int(GetSong->lines.size()) : 0; } // lines
    int RetToatalSongLenth() const { return GetSong ? GetSong->lenght : 0; }
    std::uint64_t GetProgressTime() const { return progressTime; }

    Listeners<std::array<std::string, 3>> KRCEffect; // the lines that show now
    Listeners<std::uint64_t> KRCPrograss;
    Listeners<int> callBackScore;

protected:
    void Created() override;
    void Destroyed() override;

private:
    void Load(const Shared<SongKrcData>& song, const std::string& resourceId, bool issorce,
              bool isCanvas);
    void ShowTitle(const std::string& song, const std::string& singer);
    void ShowLine(int line);
    void ShowLines();
    void ShowSung(const SongKrcData::KrcLines& line, int time);
    void SetTextLenght(const std::string& line); // the middle one, as large as there is room

    Shared<SongKrcData> GetSong;
    std::string ResourceID; // "": it isn't scored
    int segment_begin = 0, segment_end = 0;
    int CurrenLine = -1, HorLine = -1; // the line that shows, and the one that is being sung
    std::uint64_t progressTime = 0;
    std::array<std::string, 3> shown_;

    // From the template. Sung lies over the start of txtMid.
    Ref<engine::Label> txtUP, txtMid, txtDown, Sung;
    Ref<engine::Label> authorText; // it may have none
};
