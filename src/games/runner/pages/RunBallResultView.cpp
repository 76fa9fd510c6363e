/*
 * Shows the end of a run in two steps: the local score as soon as the view is enabled, then the
 * server's record when its event arrives. The base class does what both endings share, and each
 * derived view names its event through Comes. The win view adds the stars and one of two buttons,
 * for the suggested song or for choosing one. If no record has come after three seconds, the
 * button for choosing appears anyway.
 */
#include "games/runner/pages/RunBallResultView.h"

#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/RunBallGameList.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/RunBallProxy.h"
#include "games/runner/effects/RunBallScore.h"
#include "social/posts/PinLunSp.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

using GMEditor::RunBallMgr;

DESCRIBE(RunBallResultView, Behaviour,
         FIELDS(ballScore, scoretxt, pinLunText, tran_newProgress, likeIcon, facts, hud),
         METHODS(DianZan, PinLunOpen))
DESCRIBE(RunBallWinView, RunBallResultView,
         FIELDS(Image_stars, stars, songIcon, nextName, playNewBtn, chooseBtn), METHODS(PlayNewFun))
DESCRIBE(RunBallFailView, RunBallResultView)

// -- Both ----------------------------------------------------------------------------------------------------------

void RunBallResultView::Enabled() {
    // Comes and SetData are both virtual: the win view listens to its own event and its own
    // SetData runs, though the base class is named here. Disabled has to pass the same pairs to
    // end the listening.
    Watcher::On(Comes(), {this, &RunBallResultView::SetData});
    Watcher::On(PinLunSp2::RunBallCommentNum, {this, &RunBallResultView::PinLunNumShow});
    // Whether this is the best score is known only from the record, so the mark stays off until
    // then.
    ShowScore(ballScore->GetScore(), false);
    facts->SetActive(false);
    hud->SetActive(false);
}
void RunBallResultView::Disabled() {
    if (hud)
        hud->SetActive(true);
    Watcher::Off(Comes(), {this, &RunBallResultView::SetData});
    Watcher::Off(PinLunSp2::RunBallCommentNum, {this, &RunBallResultView::PinLunNumShow});
}

void RunBallResultView::SetData(const Shared<MusicGameWinData>& record) {
    // The record's score replaces the local one; only pass_score_new of exactly 1 marks a new
    // best.
    ShowScore(record->pass_score, record->pass_score_new == 1);
    PinLunNumShow(record->comment_num);
    ShowLikes(record->game_star != 1); // 1: it may be liked
    facts->SetActive(true);
}

void RunBallResultView::ShowScore(int score, bool isBest) {
    scoretxt->SetText(ToText(score));
    tran_newProgress->SetActive(isBest);
}
void RunBallResultView::PinLunNumShow(const int& comments) {
    ConstantUtils::SetLargeNumber(pinLunText, comments);
}
void RunBallResultView::ShowLikes(bool likes) {
    isLiked_ = likes;
    likeIcon->SetIcon(likes ? "like-on" : "like");
}

void RunBallResultView::DianZan() {
    const bool likes = !isLiked_;
    const std::string song = RunBallMgr::Instance()->GetGameId();
    // The icon changes before the request goes out, so the tap is answered at once; takeBack can
    // undo it later.
    ShowLikes(likes);
    auto takeBack = [=, this] { // does nothing if another tap or song has come meanwhile
        if (isLiked_ == likes && RunBallMgr::Instance()->GetGameId() == song)
            ShowLikes(!likes);
    };
    RunBallProxy::MusicGameStarFun(song, likes ? "1" : "2", {this, takeBack});
}
void RunBallResultView::PinLunOpen() {
    SendMessage(GameCustomEvent::OPen_PinLun2_View, RunBallMgr::Instance()->GetGameId());
}

// -- At the end of the song ----------------------------------------------------------------------------------------

const Event<Shared<MusicGameWinData>>& RunBallWinView::Comes() const {
    return GM_EventName::RunBallWinSetData;
}

void RunBallWinView::Enabled() {
    RunBallResultView::Enabled();
    // The stars counted during the run stand in until the record brings pass_star.
    SetStar(
        int(std::ranges::count_if(stars, [](const auto& star) { return star->IsSwitchedOn(); })));
    next_ = {};
    // Both buttons stay off until the record arrives or AwaitNext runs out, since it isn't known
    // yet which one is right.
    playNewBtn->SetActive(false);
    chooseBtn->SetActive(false);
    StartRoutine(AwaitNext());
}
// The server may have nothing to say.
Routine RunBallWinView::AwaitNext() {
    co_await Seconds(3);
    // Leaves a suggestion that has arrived in place. If the record came without one, chooseBtn is
    // on already and this changes nothing.
    chooseBtn->SetActive(!playNewBtn->IsSwitchedOn());
}

// Runs once with the local count and again with the record's. Only stars that were off are
// animated: going from 2 to 3 brings in the third and leaves the others still. Their delays are
// 0.3, 0.6 and 0.9 seconds, so several new ones come up in turn.
void RunBallWinView::SetStar(int count) {
    for (int i = 0; i < int(Image_stars.size()); ++i) {
        const auto& star = Image_stars[std::size_t(i)];
        const bool isNew = i < count && !star->IsSwitchedOn();
        star->SetActive(i < count);
        if (!isNew)
            continue;
        // Shrunk to nothing right away, or the star would stand at full size during its delay.
        star->SetLocalScale({});
        engine::ScaleTo(star, Vector3::One, 0.42f, engine::Ease::OutBack)
            .SetDelay(0.3f + 0.3f * float(i));
    }
}

void RunBallWinView::SetData(const Shared<MusicGameWinData>& record) {
    RunBallResultView::SetData(record);
    SetStar(record->pass_star);
    const auto& next = record->game_new;
    // No suggestion leaves the id empty, which selects chooseBtn below. Past the check for an
    // empty id, `next` is therefore never null.
    next_ = next ? next->game_id : Text();
    // A record that comes after the three seconds still updates the score and stars above; only
    // its suggestion isn't offered.
    if (chooseBtn->IsSwitchedOn()) // a finger may be on its way to it: the buttons stay
        return;
    playNewBtn->SetActive(!next_.empty());
    chooseBtn->SetActive(next_.empty());
    if (next_.empty())
        return;
    nextName->SetText(engine::PeersText(next->game_name));
    songIcon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(next_)));
    PictureLoader::Show(songIcon, next->game_icon, DownType::Texture);
}
// playNewBtn is switched on only while next_ holds an id.
void RunBallWinView::PlayNewFun() { RunBallMgr::Instance()->ReLoad(next_); }

// -- After a fall --------------------------------------------------------------------------------------------------

const Event<Shared<MusicGameWinData>>& RunBallFailView::Comes() const {
    // A separate event from the win view's, so a record for one ending doesn't fill the page of
    // the other.
    return GM_EventName::RunBallFailSetData;
}
