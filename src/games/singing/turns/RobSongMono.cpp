/*
 * Shows the seats, the countdowns, the grab button and the time left to sing, and reports taps and
 * expired time through seatTapped, grabbed and sung. Created must have collected the seats before
 * the seat methods are of use. The countdowns reckon from a Begun, the moment when the step
 * started, so a client that hears of it late gets only the time that remains. ShowGame(false) ends
 * whatever is still running.
 */
#include "games/singing/turns/RobSongMono.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "games/singing/turns/RobSongClip.h"
#include "games/singing/turns/RobSongSettlement.h"
#include "ui/stack/AskedNow.h"

#include <algorithm>

DESCRIBE(RobSongMono, Behaviour,
         FIELDS(Mic, Seats, Rules, Game, Lives, Count, QCCanvas, GrabHint, QC_ingCanvas, News, Who,
                HpValueTran, DurationRpund, hptxt, gameStartTimeTishi, QcText, TStext,
                QcButtonClick, QcfillImage, QcingImage, readKRCFile, clip, gradeSystemUi, result),
         METHODS(Grab, Sung))

constexpr int Countdown = 3;

void RobSongMono::Created() {
    // The order of the children gives the numbers. The size is taken after push_back, so the first
    // child reports seat 1.
    for (Node* seat : Seats->Children()) {
        robHeadMonoUIs.push_back(seat->Get<RobHeadMonoUI>());
        robHeadMonoUIs.back()->tapped.Add(
            {this, [this, sit = int(robHeadMonoUIs.size())](const auto&) { seatTapped(sit); }});
    }
    gradeSystemUi->Follow(readKRCFile);
    // When the ring has run out the button goes away by itself, without word from the server.
    QcfillImage->ended.Add({this, &RobSongMono::EndRobSong});
}

// -- Seats -------------------------------------------------------------------------------------------------------------

void RobSongMono::AddHead(std::uint32_t sit, const std::string& userId,
                          const RobHeadMonoUI::Sitter& sitter) {
    // Seat 0 must stop here: minus 1 it would wrap round to a huge index.
    if (sit < 1 || sit > robHeadMonoUIs.size())
        return;
    // Whoever moves from seat 2 to seat 5 is first taken off seat 2, so nobody sits twice. With an
    // empty id this frees a seat that is free already.
    if (RetrGeadId(userId) != int(sit))
        RemoveHead(userId);
    robHeadMonoUIs[sit - 1]->SetInfo(userId, sitter);
}
void RobSongMono::RemoveHead(const std::string& userId) {
    if (int sit = RetrGeadId(userId))
        robHeadMonoUIs[std::size_t(sit) - 1]->Free();
}
void RobSongMono::ClearAllHead() {
    for (const auto& seat : robHeadMonoUIs)
        seat->Free();
}

int RobSongMono::RetrGeadId(const std::string& userId) const {
    // An empty id matches the first free seat, which is how ReturnSit finds one.
    auto seat = std::ranges::find(robHeadMonoUIs, userId, [](auto& one) { return one->User(); });
    return seat == robHeadMonoUIs.end() ? 0 : int(seat - robHeadMonoUIs.begin()) + 1;
}
int RobSongMono::ReturnSit() const { return RetrGeadId(""); }
// Expects a seat that exists; for others, 0 included, at() throws.
std::string RobSongMono::UserOn(int sit) const {
    return robHeadMonoUIs.at(std::size_t(sit) - 1)->User();
}

void RobSongMono::RoundFinishRus(const std::vector<std::string>& ranking) {
    for (const auto& seat : robHeadMonoUIs) {
        // With the ranking {b, a} the seat of a finds index 1 and shows place 2. Whoever isn't in
        // it gets 0, which hides the place.
        auto place = std::ranges::find(ranking, seat->User());
        seat->SetRanking(place == ranking.end() ? 0 : int(place - ranking.begin()) + 1);
    }
}

// -- A round -----------------------------------------------------------------------------------------------------------

void RobSongMono::RoundText(std::uint32_t round) {
    ShowTranslated(DurationRpund, "第{0}首，共12首", {ToText(round)});
}
void RobSongMono::RoundStart(const Begun& since) {
    Count->SetActive(true);
    auto show = [this](int left) { gameStartTimeTishi->SetText(ToText(left)); };
    // Heard one second late, this counts from 2 instead of 3.
    round_.CountDown(since.Left(Countdown), {this, show}, {this, &RobSongMono::RoundEnd});
}
void RobSongMono::RoundEnd() {
    round_.Close();
    Count->SetActive(false);
}

void RobSongMono::HPFunction(std::uint32_t lives) {
    Lives->SetActive(true);
    hptxt->SetText(ToText(lives));
}
void RobSongMono::ShowGame(bool isOn) {
    // Only when the game was hidden, as a repeated call in a later round must not set the text
    // back to 1.
    if (isOn && !Game->IsActive())
        RoundText(1); // it takes a moment until its first song is told
    Game->SetActive(isOn);
    Rules->SetActive(!isOn);
    if (isOn)
        return;
    // The timers need closing as well as the nodes hiding, or the grab countdown could still open
    // its button after the game.
    Lives->SetActive(false);
    RoundEnd();
    EndRobSong();
    QcingEnd();
}

void RobSongMono::StartRobSong(const Begun& since) {
    // Countdown and grabbing share one start and last 9 seconds together. Heard 5 seconds late,
    // nothing is left of the countdown and 4 seconds remain to grab.
    constexpr int Lasts = Countdown + 6;
    // Comes before the check, so that an event heard too late still clears away an older button.
    EndRobSong();
    if (since.Left(Lasts) == 0)
        return;
    AskedNow::ToAct();
    QCCanvas->SetActive(true);
    QcfillImage->SetValue(1);
    Mic->SetActive(false);
    QcButtonClick->SetInteractable(false);
    // Runs after the countdown and asks for the time left only then; a value taken earlier would
    // still include the countdown's seconds.
    auto open = [this, since] {
        QcText->SetText("");
        Mic->SetActive(true);
        GrabHint->SetActive(true);
        QcButtonClick->SetInteractable(true);
        QcfillImage->RunOut(float(since.Left(Lasts)));
    };
    auto show = [this](int left) { QcText->SetText(ToText(left)); };
    grab_.CountDown(since.Left(Countdown), {this, show}, {this, open});
}
void RobSongMono::EndRobSong() {
    grab_.Close();
    QcfillImage->Stop();
    GrabHint->SetActive(false);
    QCCanvas->SetActive(false);
}
void RobSongMono::Grab() {
    // Stays off until the next StartRobSong, so that one chance sends one grab.
    QcButtonClick->SetInteractable(false);
    grabbed();
}

void RobSongMono::QcingStart(float seconds) {
    QC_ingCanvas->SetActive(true);
    QcingImage->RunOut(seconds);
    singing_.Start(seconds, {this, &RobSongMono::Sung}); // the ring rests below another page
}
void RobSongMono::QcingEnd() {
    singing_.Close();
    QcingImage->Stop();
    QC_ingCanvas->SetActive(false);
}
void RobSongMono::Sung() {
    // Closes the timer before telling, so a user who finishes early isn't reported again when the
    // time runs out.
    QcingEnd();
    sung();
}

// -- News --------------------------------------------------------------------------------------------------------------

void RobSongMono::Tell(const std::string& text, const std::string& userId, bool isLifeLost) {
    constexpr float moment = 2;
    TStext->SetText(text);
    Who->SetActive(!userId.empty());
    if (!userId.empty())
        PlayerNames::ShowHead(*Who, userId);
    HpValueTran->SetActive(isLifeLost);
    News->SetActive(true);
    news_.Start(moment, {this, [this] { News->SetActive(false); }});
}

void RobSongMono::RobSongHint(const std::string& userId) {
    if (userId == OwnId())
        return Tell(Translated("你抢到了，接着唱！"), userId);
    Tell(Translated("{0}抢到了", {PlayerNames::NameOf(userId)}), userId);
}
void RobSongMono::NoneBodyRobSong() { Tell(Translated("没有人抢唱")); }
void RobSongMono::QcFailingORSucceed(bool isGood) {
    Tell(Translated(isGood ? "接唱成功！" : "接唱失败"), "", !isGood);
}
