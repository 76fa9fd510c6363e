/*
 * Fills a row with a comment or a reply and handles the taps on it. The InitData of each kind
 * keeps its records and calls Show, which draws the author, the time, the text and the likes. A
 * tap on the background ends in the kind's own Answer, which sends an event that names what is
 * answered. A like goes through Press, which has the server told and sends CommentVoted, the event
 * PostComments listens to. InitData has to come before any tap, since the handlers read said_ and
 * roomData unchecked.
 */
#include "social/feed/SaidRow.h"

#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/VipFrame.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownCount.h"

using engine::PeersText;
using Feed = DongTaiNewController;

DESCRIBE(SaidRow, Behaviour,
         FIELDS(arphaImg, picon, vip, pname, createtime, diannumText, content, nodianzanTip,
                dianzanTip),
         METHODS(BgClick, DianZanClick, ToUserInfo))
DESCRIBE(DongtainewDetailpinlunitem, SaidRow)
DESCRIBE(DongtainewDetailhuifuitem, SaidRow)
DESCRIBE(DongtainewDetailhuifuilisttem, DongtainewDetailhuifuitem)

void SaidRow::Show(const Shared<CircleData>& post, const Shared<SaidData>& said,
                   const std::string& before) {
    // Compared before said_ is overwritten. Showing the same record again just updates the texts
    // and leaves a running blink alone.
    bool isNew = said_ != said;
    roomData = post;
    said_ = said;
    const MasterData& author = *said->master;
    PictureLoader::ShowHead(picon, author.avatar, author.user_id);
    VipFrame::Show(vip, author.vip_level, author.vip_etime);
    pname->SetText(PeersText(author.nickname));
    AgeText::Show(createtime, said->create_time);
    // The prefix goes in as it is, because it may bring bold tags of its own. What people typed
    // passes through PeersText.
    content->SetText(before + PeersText(said->content));
    ShowLikes();
    if (!isNew)
        return;
    // The row may have blinked for another record until now, so that is stopped before the new one
    // decides.
    HideAlpha();
    if (said->ismessage == 1)
        ShowAlpha();
}

void SaidRow::ShowLikes() {
    bool isLiked = said_->stared == 1;
    nodianzanTip->SetActive(!isLiked);
    dianzanTip->SetActive(isLiked);
    diannumText->SetText(ShownCount(said_->zan_num));
}

void SaidRow::HideAlpha() {
    engine::KillTweens(arphaImg);
    arphaImg->ThisNode().SetActive(false);
}
void SaidRow::ShowAlpha() {
    arphaImg->ThisNode().SetActive(true);
    // A blink that was stopped halfway leaves the picture faint, so each new one starts again from
    // full white.
    arphaImg->SetColour(Colour::White);
    engine::TweenTo(*arphaImg, &engine::Visual::Colour, &engine::Visual::SetColour,
                    Colour::White.WithAlpha(0.1f), 0.5f)
        .SetLoops(6, engine::TweenLoop::BackAndForth);
}

// -- Taps ---------------------------------------------------------------------------------------------------------

void SaidRow::BgClick() {
    HideAlpha();
    if (said_->master->user_id != OwnId())
        Answer();
}

void SaidRow::ToUserInfo() { Feed::GetInstance()->ToUserInfo(said_->master->user_id); }

void SaidRow::DianZanClick() { Press(SaidData::Like); }

void SaidRow::Press(int vote) {
    // The request function and both ids are taken now, as copies, so sending the vote doesn't need
    // the row or what it shows later.
    auto tell = [request = HowToVote(), about = std::string(roomData->post_id),
                 id = std::string(said_->comment_id)](int vote, const Callback<bool>& answered) {
        request(about, id, vote, answered);
    };
    // Pages below this one hear of a refusal, too, when this one is closed by then.
    auto show = [row = Ref<SaidRow>(this), post = PostId(), said = said_] {
        // ShowLikes reads said_, so a row that shows another record by then draws that record's
        // likes. The event below still speaks of the one voted on.
        if (row)
            row->ShowLikes();
        Watcher::Dispatch(Feed::CommentVoted, post, said->comment_id, said->stared);
    };
    said_->Press(vote, tell, show);
    // Runs once right away, without waiting for the server. SaidData::Press has the same function
    // for later.
    show();
}

void SaidRow::VoteOnPost(const std::string& post, const std::string& said, int vote,
                         const Callback<bool>& answered) {
    Feed::GetInstance()->DianZanComment(post, said, vote, answered);
}

// -- Kinds --------------------------------------------------------------------------------------------------------

void DongtainewDetailpinlunitem::InitData(const Shared<CircleData>& post,
                                          const Shared<CommentData>& comment) {
    commentData = comment;
    Show(post, comment);
}
void DongtainewDetailpinlunitem::Answer() {
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1, commentData->comment_id,
                      "");
}

void DongtainewDetailhuifuitem::InitData(const Shared<CircleData>& post,
                                         const Shared<CommentData>& comment,
                                         const Shared<ReplyData>& reply) {
    commentData = comment;
    replyData = reply;
    // A reply to Ann's reply starts with a bold @Ann. One without a poster, or whose poster has no
    // id, gets no prefix.
    bool answersReply = reply->poster && !reply->poster->user_id.empty();
    Show(post, reply,
         answersReply ? "<b>@" + PeersText(reply->poster->nickname) + "</b>  " : std::string());
}
void DongtainewDetailhuifuitem::Answer() {
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY2, commentData->comment_id,
                      replyData->comment_id);
}

void DongtainewDetailhuifuilisttem::Answer() {
    // Here the first id gives way to the author's nickname, and the reply's id comes second. A
    // listener has to look at the type before it reads the other two.
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY4,
                      replyData->master->nickname, replyData->comment_id);
}
