// SingDataMono: the panel of who sings: it picks songs, shows the list of what comes, and has the words, grades and
// buttons of the song that plays. The queue of each kind of singing speaks to it, if there is one.
#pragma once

#include "chat/voice/SongRecords.h"

#include <array>

namespace engine {
class Icon;
class Toggle;
} // namespace engine
class GradeSystemUi;
class MusicHnitSong;
class MusicProSettlementUI;
class ReadKRCFile;
class SongPicker;

ENUM(ChatMusicPage, None, MusicA, DJB, Component) // whose queue of songs

class SingDataMono final : public Behaviour {
    DESCRIBED(SingDataMono)

    static inline Ref<SingDataMono> Instance; // none while there is no panel
    // Whose songs it picks: SongQueue::Of(that).
    static inline PerWorld<ChatMusicPage> chatMusicPage;

    void SetCanvasShow(bool isactive); // the buttons for the song that plays
    void OpenPicker();
    void OpenSongs();   // for the karaoke, whatever one has picked for last
    void ClosePicker(); // all of it

    // -- For the queues -----------------------------------------------------------------------------------------
    void UpdataHeadUI();   // the people who sing next
    void UpDataSingList(); // one of the lists has changed
    // Whether the user wants to sing now; yes, if they say nothing for so long.
    void AskForTurn(float seconds, const Callback<bool>& answered);
    void TakeBackTurn();                      // it is over before they have answered
    enum class Shows { Everything, Nothing }; // Nothing: it is only scored
    void SongBegins(const Shared<SongKrcData>& words, const std::string& resourceId, Shows shows);
    void SongEnds(Shows shows); // with its results

    void ChangePauseSprite(bool isPaused);
    Ref<ReadKRCFile> readKRCFile; // the words of the song

protected:
    void Created() override;
    void Destroyed() override;

private:
    void ShowButtons();
    void Words(const std::array<std::string, 3>& lines);
    void ShowTools();
    void Pause();
    void Next();
    void ChangeVoice();
    void HearMyself(const bool& hears);
    void ChangeOriAndAccom(const bool& isOri); // with the song's singer, or without

    bool IsPause = false;
    bool hasButtons_ = true; // false while something covers them

    // From the template.
    Ref<Node> SingLayout, Heads, PauseButton, nextSing, PrestCanvas;
    Ref<engine::Icon> PauseIcon;
    Ref<engine::Toggle> CHANGEYCorBC;
    Ref<SongPicker> AllCanvas;
    Ref<GradeSystemUi> gradeSystemUi;
    Ref<MusicProSettlementUI> musicProSettlementUI;
    Ref<MusicHnitSong> musicHnitSong;
};
