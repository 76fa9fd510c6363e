/*
 * Lets the comment sheet follow an id that comes as an event, and redirects its requests for games
 * and scenes. ShowPostId wraps the id in a new CircleData, and SetShow takes over from there.
 * PinLunSp2 and PinLunSp3 override asking, sending, voting and counting together, since all four
 * must mean the same subject. Their count event carries only the number, not the id.
 */
#include "social/posts/PinLunSp.h"

#include "social/posts/DongTaiProxy.h"
#include "social/posts/UIPinLunCtr.h"
#include "ugc/SceneDetailsController.h"

DESCRIBE(PinLunSp, PinLunPlane)
DESCRIBE(PinLunSp2, PinLunSp)
DESCRIBE(PinLunSp3, PinLunSp)

void PinLunSp::Created() {
    PinLunPlane::Created();
    Watcher::On(UIPinLunCtr::PinLunId, {this, &PinLunSp::ShowPostId});
}

void PinLunSp::ShowPostId(const std::string& id) {
    // Only the id is known here; the number of comments comes with the first page.
    auto about = Create<CircleData>();
    about->post_id = id;
    SetShow(about);
}

// The first page holds at most PageSize comments: a count of 45 tells 20, a count of 7 tells 7.
void PinLunSp::OnSaid() { Watcher::Dispatch(DDTPingLunRefresh, std::min(PageSize, Count())); }

// -- About a music game --------------------------------------------------------------------------------------------

void PinLunSp2::GetCommentList(int page, const Came& came, const Callback<>& refused) {
    DongTaiProxy::GetMusicGameCommentList(post_->post_id, came, page, PageSize, refused);
}
void PinLunSp2::PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                        const Callback<>& refused) {
    // Null makes Add start the list over, and the first page then brings the comment.
    DongTaiProxy::MusicGamePingLun(post_->post_id, text, [said] { said(nullptr); }, refused);
}
// Being different from VoteOnPost, this also makes PostId put the type in front of the id.
SaidRow::VoteRequest PinLunSp2::HowToVote() const { return &DongTaiProxy::DianZanMusicGameComment; }
void PinLunSp2::TellCount(int comments) { Watcher::Dispatch(RunBallCommentNum, comments); }

// -- About a scene -------------------------------------------------------------------------------------------------

void PinLunSp3::GetCommentList(int page, const Came& came, const Callback<>& refused) {
    SceneDetailsController::GetInstance()->GetScenePinLunList(post_->post_id, came, page, PageSize,
                                                              refused);
}
void PinLunSp3::PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                        const Callback<>& refused) {
    auto reload = [said](const Shared<CommentData>&) { said(nullptr); }; // the next list has it
    SceneDetailsController::GetInstance()->ScenePinLun(post_->post_id, text, reload, refused);
}
SaidRow::VoteRequest PinLunSp3::HowToVote() const {
    // Captures nothing and looks the controller up when the vote is cast.
    return [](const std::string& scene, const std::string& comment, int vote,
              const Callback<bool>& answered) {
        SceneDetailsController::GetInstance()->PinLunDianzan(scene, comment, vote, answered);
    };
}
void PinLunSp3::TellCount(int comments) { Watcher::Dispatch(RunBallCommentNum, comments); }
