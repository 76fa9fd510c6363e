// RobSongMono: the page of those who sing in turns: who sits where, which song it is, and the button for what one may do now.
// RobSongView tells it what happens.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/singing/turns/RobHeadMonoUI.h"
#include "net/Begun.h"

class GradeSystemUi;
class ReadKRCFile;
class RobSongClip;
class RobSongSettlement;
namespace engine {
class Button;
class Label;
class TimeRing;
} // namespace engine

class RobSongMono final : public Behaviour {
    DESCRIBED(RobSongMono)

    // -- Seats, from 1 on --------------------------------------------------------------------------------------------------
    void AddHead(std::uint32_t sit, const std::string& userId, const RobHeadMonoUI::Sitter& sitter);
    void RemoveHead(const std::string& userId);
    void ClearAllHead();
    int RetrGeadId(const std::string& userId) const;              // 0: they have none
    int ReturnSit() const;                                        // a free one; 0: there is none
    std::string UserOn(int sit) const;                            // "" when it is free
    void RoundFinishRus(const std::vector<std::string>& ranking); // the best first

    // -- A round -----------------------------------------------------------------------------------------------------------
    void RoundText(std::uint32_t round);
    void RoundStart(const Begun& since); // counts down to its song
    void RoundEnd();                     // ends the countdown
    void HPFunction(std::uint32_t lives);
    void ShowGame(bool isOn);
    void StartRobSong(const Begun& since); // counts down, then one may grab for some seconds
    void EndRobSong();
    void QcingStart(float seconds); // the user sings
    void QcingEnd();

    // -- News, for a moment ------------------------------------------------------------------------------------------------
    void RobSongHint(const std::string& userId); // that user sings now
    void NoneBodyRobSong();
    void QcFailingORSucceed(bool isGood); // the user has sung

    Listeners<int> seatTapped;
    Listeners<> grabbed, sung; // the user wants to; has sung, or the time is over

    Ref<ReadKRCFile> readKRCFile;
    Ref<RobSongClip> clip;
    Ref<GradeSystemUi> gradeSystemUi;
    Ref<RobSongSettlement> result;

    // -- For the template --------------------------------------------------------------------------------------------------
    void Grab();
    void Sung();

protected:
    void Created() override;

private:
    void Tell(const std::string& text, const std::string& userId = "", bool isLifeLost = false);

    std::vector<Ref<RobHeadMonoUI>> robHeadMonoUIs;
    Ref<Node> Mic, Seats, Rules, Game, Lives, Count, QCCanvas, GrabHint, QC_ingCanvas, News, Who,
        HpValueTran;
    Ref<engine::Label> DurationRpund, hptxt, gameStartTimeTishi, QcText, TStext;
    Ref<engine::Button> QcButtonClick;
    Ref<engine::TimeRing> QcfillImage, QcingImage;
    StepTimer round_, grab_, singing_, news_;
};
