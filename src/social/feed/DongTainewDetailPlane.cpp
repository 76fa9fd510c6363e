/*
 * Runs the page of a single post, which lies over the feed. Both SetPost forms go through Open,
 * which stores the post, draws it and resets the scrolling, and then hand the post to the comment
 * section. Events about follows, stars and counts arrive through Watcher and change the stored
 * circleData; all but the star flag also draw the post again. When the comment section reports a
 * change, UpdateListSize starts a countdown, and LateFrame scrolls to the comments once it has run
 * out.
 */
#include "social/feed/DongTainewDetailPlane.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewDetailitem.h"
#include "social/feed/DongTainewDetailpinlunPlane.h"
#include "ugc/report/AccusationController.h"
#include "ui/mvc/GameCustomEvent.h"

using Feed = DongTaiNewController;
using Page = DongTainewDetailPlane;

DESCRIBE(DongTainewDetailPlane, Behaviour,
         FIELDS(detailtitle, dongTainewDetailitem, dongTainewDetailpinlunPlane, scrollRect, report),
         METHODS(DetailbackClick, DetailjubaoClick))

void Page::Init(const Ref<DongTainewDetailhuifuPlane>& replies) {
    // The handlers below are registered here and not in Enabled, so they also run while the page
    // is closed, and before the first Open, when circleData is still null.
    SetActive(false);
    dongTainewDetailpinlunPlane->Init(replies);
    Watcher::On(MessageTypes::friendFollow, {this, &Page::UpdateFollow});
    Watcher::On(Feed::dongtaidianzan, {this, &Page::UpdateStared});
    Watcher::On(Feed::dongtaidianzannum, {this, &Page::UpdateDianZan});
    Watcher::On(Feed::dongtaipinglunnum, {this, &Page::UpdatePinglun});
    Watcher::On(updatedongtainewdetailplanesize, {this, &Page::UpdateListSize});
}

// -- Opening and closing -------------------------------------------------------------------------------------------

void Page::Open(const Shared<CircleData>& post, DongTaiType kind) {
    engine::Pointers::Forget(*ThisNode().Parent()); // a finger on the feed meant what was there
    SetActive(true);                                // switched on first, since its parts begin then
    circleData = post;
    shownAs_ = kind;
    report->SetActive(post->master->user_id != OwnId());
    if (kind == DongTaiType::Find || kind == DongTaiType::GuanZhu)
        ShowTranslated(detailtitle, kind == DongTaiType::Find ? "Discover" : "Following");
    else // opened from somebody's page
        detailtitle->SetText(engine::PeersText(post->master->nickname));
    Watcher::Dispatch(Feed::showinputandemoji, true);
    dongTainewDetailitem->InitData(post, kind, 0);
    // A tween left over from the previous post would go on setting the offset after the reset, so
    // it ends first.
    engine::KillTweens(scrollRect);
    scrollRect->Stop();
    scrollRect->SetOffset({0, 0});
    toComments_ = 0;
}

void Page::SetPost(const Shared<CircleData>& post, DongTaiType kind) {
    // Open goes first because it clears toComments_; the comments that InitData asks for may set
    // it again through UpdateListSize.
    Open(post, kind);
    dongTainewDetailpinlunPlane->InitData(post);
}
void Page::SetPost(const Shared<CircleData>& post, const Shared<CommentData>& comment,
                   const Shared<ReplyData>& reply) {
    // A notice has no feed of its own, so the page takes the title "Following", and ShowAgain
    // later draws with the same kind.
    Open(post, DongTaiType::GuanZhu);
    dongTainewDetailpinlunPlane->InitData(post, comment, reply);
}

void Page::DetailbackClick() {
    SetActive(false);
    Watcher::Dispatch(Feed::showinputandemoji, false);
}

void Page::DetailjubaoClick() {
    SendMessage(GameCustomEvent::ON_OPEN_MORE,
                Accusation::Of(circleData->master->user_id, circleData->post_id));
}

// -- What becomes of the post --------------------------------------------------------------------------------------

void Page::ShowAgain() { dongTainewDetailitem->InitData(circleData, shownAs_, 0); }

void Page::UpdateFollow(const std::string& userid, const int& follow) {
    // Matched by author and not by post, since following concerns the person.
    if (!circleData || circleData->master->user_id != userid)
        return;
    circleData->master->follow = follow;
    ShowAgain();
}
void Page::UpdateStared(const std::string& post_id, const int& stared) {
    // Stores the flag without drawing; ShowAgain runs when UpdateDianZan gets the count.
    if (circleData && circleData->post_id == post_id)
        circleData->stared = stared;
}
void Page::UpdateDianZan(const std::string& post_id, const int& count) {
    if (!circleData || circleData->post_id != post_id)
        return;
    circleData->star_num = count;
    ShowAgain();
}
void Page::UpdatePinglun(const std::string& post_id, const int& count) {
    if (!circleData || circleData->post_id != post_id)
        return;
    circleData->comment_num = count;
    ShowAgain();
}

// -- To the comments -----------------------------------------------------------------------------------------------

void Page::UpdateListSize() {
    if (!ThisNode().IsActive()) // the event is about the post that lies over this one
        return;
    constexpr int untilLaidOut = 3;
    toComments_ = untilLaidOut;
}

float Page::PlaceOfComments() const {
    // The distance from the content's top down to the comments, capped by how far the view can
    // scroll. With the top at 0, the comments at -600 and room for 400, the result is 400.
    const Node& comments = dongTainewDetailpinlunPlane->ThisNode();
    float start = comments.Rectangle().AreaIn(*scrollRect->content).Top();
    float top = scrollRect->content->Rectangle().Area().Top();
    return std::min(top - start, scrollRect->Room().y);
}

void Page::LateFrame() {
    // A finger on the page wins: it ends a running move and calls off one still waiting.
    if (scrollRect->IsDragged()) {
        engine::KillTweens(scrollRect);
        toComments_ = 0;
    }
    // After UpdateListSize sets 3, two frames count down to 1 and return, and the third reaches 0
    // and goes on. Later frames stop at the first test, so one event starts one move.
    if (toComments_ == 0 || --toComments_ > 0 || PlaceOfComments() <= 0)
        return;
    scrollRect->Stop(); // it may be springing back from a list that had more rows
    // Their rows may turn out larger on the way, and leave more room.
    auto move = [this, from = scrollRect->Offset().y](float part) {
        scrollRect->SetOffset({0, engine::Mix(from, PlaceOfComments(), part)});
    };
    engine::StartTween(scrollRect, 0.42f, move).SetEase(engine::Ease::OutCubic);
}
