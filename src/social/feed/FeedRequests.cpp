// What DongTaiNewController asks the server for. Its records come whole: nobody's posts and comments are left out.
#include "room/RoomDoors.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/FeedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

using FeedCall::AskFor, FeedCall::AskForPage, FeedCall::KeepWritten, FeedCall::Undone;

// -- Pages of posts -------------------------------------------------------------------------------------------

// The server goes on from what was seen, so it is always the first page.
void DongTaiNewController::GetCircleFind(const Callback<Shared<CircleList>>& action,
                                         const Callback<>& refused, const std::string& exposure,
                                         bool isload, int defcount) {
    // Posts without an author are dropped from the answer, so a page may hold fewer than
    // `defcount`.
    AskForPage(PROTOCOLS::circlecircleRecommend,
               {{"page", 1}, {"exposure", exposure}, {"pageSize", defcount}}, "post_list", action,
               refused, SharedCall::BusyIf(isload));
}
void DongTaiNewController::GetCircleFollow(const Callback<Shared<CircleList>>& action,
                                           const Callback<>& refused, bool isload, int page) {
    AskForPage(PROTOCOLS::circlecircleFollow, {{"page", page}}, "post_list", action, refused,
               SharedCall::BusyIf(isload));
}
void DongTaiNewController::GetOther(const Callback<Shared<CircleList>>& action,
                                    const Callback<>& refused, const std::string& userid,
                                    bool isload, int page) {
    // Without a user there is nothing to ask for: `refused` runs at once, before this returns, and
    // no request goes out.
    if (userid.empty()) {
        Log::Error(" Dong Tai UserId Not Exist");
        return refused();
    }
    AskForPage(PROTOCOLS::user_userCircle, {{"uid", userid}, {"page", page}}, "post_list", action,
               refused, SharedCall::BusyIf(isload));
}

// -- What people do with posts ----------------------------------------------------------------------------------

void DongTaiNewController::FollowFriend(const std::string& userid) {
    MakingFriendProxy::ConcernFriend(userid, MakingFriendProxy::Feed);
}
void DongTaiNewController::CancelFollowFriend(const std::string& userid) {
    MakingFriendProxy::CancelConcernFriend(userid);
}

// Brings a post's like and count to the given values and announces both, even if neither has
// changed. Only a real change reaches the author's total: from 0 to 1 sends +1, from 1 to 0 sends
// -1, and the same value again sends nothing. The count never falls below zero.
static void Tell(CircleData& post, int stared, int likes) {
    const int change = stared - std::exchange(post.stared, stared);
    if (change != 0 && post.master) // some posts come without their author
        Watcher::Dispatch(CircleData::AuthorLiked, post.master->user_id, change);
    post.star_num = std::max(0, likes);
    Watcher::Dispatch(DongTaiNewController::dongtaidianzan, post.post_id, post.stared);
    Watcher::Dispatch(DongTaiNewController::dongtaidianzannum, post.post_id, post.star_num);
}
static void Toggle(CircleData& post) {
    // Whatever isn't 1 counts as not liked. A liked post with 7 likes goes to 0 and 6, another
    // with 7 to 1 and 8.
    bool likes = post.stared != 1;
    Tell(post, likes, post.star_num + (likes ? 1 : -1));
}

// The same request likes a post and takes that back, so the server gets one at a time.
void DongTaiNewController::DianZan(const Shared<CircleData>& post) {
    // The post changes before the server hears of it, so that the tap shows at once. `liking_`
    // holds by post what the user wants last, and an entry there means that a request is under
    // way. Hence `contains` has to be asked before the entry is written; the other way round, no
    // request would ever start. Later taps only change the entry, and TellLike looks at it when
    // its answer comes.
    Toggle(*post);
    const bool isUnderWay = liking_.contains(post->post_id);
    liking_[post->post_id] = post->stared == 1;
    if (!isUnderWay)
        TellLike(post);
}

// Carries one wish to the server and goes on until the answer fits the latest one. The entry in
// `liking_` stays through each new round and goes when the rounds end, which lets the next tap
// start a request again.
void DongTaiNewController::TellLike(const Shared<CircleData>& post) {
    const std::string id = post->post_id;
    // Kept apart from the entry, which may turn while the request is out. Comparing the two later
    // shows whether an odd number of taps came in between; after an even number they agree and
    // nothing more is sent.
    const bool told = liking_[id];
    auto done = [=, this](const Json& reply) {
        // A reply that doesn't say how it stands is taken to have done what was asked.
        const bool likes = reply["stared"].AsInt(told) == 1;
        if (likes)
            Deeds::Tell(TaskFunID::ZanDongTai);
        if (liking_[id] != told) // tapped again
            return TellLike(post);
        // Only now do the server's numbers replace those that Toggle guessed. During further
        // rounds they would undo on the screen what the user has just tapped.
        liking_.erase(id);
        if (reply.Has("star_num"))
            Tell(*post, likes, reply["star_num"].AsInt());
    };
    // Tells four cases apart. No answer and a changed wish: ask again. No answer and the same
    // wish: leave the post as it shows. A refusal after the wish has turned: nothing to undo,
    // since the post already shows what it did before the request. A refusal of what still shows:
    // take it back and say why.
    auto refused = [=, this](const Json& refusal) {
        const bool isTurned = liking_[id] != told;
        if (refusal.IsNull() && isTurned)
            return TellLike(post); // the next answer tells whether the lost one was a yes
        liking_.erase(id);
        if (refusal.IsNull() || isTurned)
            return;
        // Runs after the entry is gone and turns the post by one, so a like that was refused at 8
        // goes back to 7.
        Toggle(*post);
        SharedCall::SayRefused(refusal);
    };
    // Switch sends the request once more if the reply shows the opposite of `told`, so `done` may
    // hear the second answer rather than the first.
    FeedCall::Switch(PROTOCOLS::circlecirclePostStar, id, "stared", told, {this, done},
                     {this, refused}, Asking::Quiet);
}

// -- Comments ---------------------------------------------------------------------------------------------------

void DongTaiNewController::GetCircleCommentList(const std::string& post_id,
                                                const Callback<Shared<CircleCommentList>>& action,
                                                int page, int pageSize, int order_type,
                                                const Callback<>& refused) {
    AskForPage(
        PROTOCOLS::circlecirclePostCommentList,
        {{"post_id", post_id}, {"page", page}, {"pageSize", pageSize}, {"order_type", order_type}},
        "comment", action, refused, Asking::Quiet);
}

void DongTaiNewController::DongTaiPingLun(const Shared<CircleData>& post,
                                          const std::string& content,
                                          const Callback<Shared<CommentData>>& action,
                                          const Callback<>& refused) {
    Callback<Shared<CommentData>> done = [=](const Shared<CommentData>& comment) {
        // The new number is counted from the post at hand and not read from the reply. As `post`
        // is shared, whoever else holds the same record sees it, too.
        Watcher::Dispatch(dongtaipinglunnum, post->post_id, ++post->comment_num);
        Deeds::Tell(TaskFunID::CommentDongTai);
        KeepWritten(comment->replys);
        // A comment that came back without its author isn't announced to the lists, but `action`
        // still gets it, so the one who asked hears that it went through.
        if (comment->master)
            Watcher::Dispatch(PostCommented, post->post_id, comment);
        action(comment);
    };
    SharedCall::Ask(PROTOCOLS::circlecirclePostComment,
                    {{"post_id", post->post_id}, {"content", content}},
                    SharedCall::Read("comment", done), Undone(refused));
}

void DongTaiNewController::GetCircleReplyList(const std::string& post_id,
                                              const std::string& comment_id,
                                              const Callback<Shared<CircleReplyList>>& action,
                                              int page, int pageSize, const Callback<>& refused) {
    // Here the replies stand under "comment", whereas a reply just written comes back as
    // "comment_reply".
    AskForPage(
        PROTOCOLS::circlecirclePostCommentReplyList,
        {{"post_id", post_id}, {"comment_id", comment_id}, {"page", page}, {"pageSize", pageSize}},
        "comment", action, refused, Asking::Quiet);
}

void DongTaiNewController::DongTaiHuiFu(const std::string& post_id, const std::string& comment_id,
                                        const std::string& reply_id, const std::string& content,
                                        const Callback<Shared<ReplyData>>& action,
                                        const Callback<>& refused) {
    // Unlike DongTaiPingLun, this leaves the post's number of comments as it is and reports no
    // deed.
    Callback<Shared<ReplyData>> done = [=](const Shared<ReplyData>& reply) {
        if (reply->master)
            Watcher::Dispatch(CommentAnswered, post_id, comment_id, reply);
        action(reply);
    };
    // The server takes what is answered as `comment_id`, be it a comment or a reply. Answering
    // reply 34 below comment 12 sends 34, while CommentAnswered still names 12, the comment under
    // which the new reply belongs.
    SharedCall::Ask(PROTOCOLS::circlecirclePostCommentReply,
                    {{"post_id", post_id},
                     {"comment_id", reply_id.empty() ? comment_id : reply_id},
                     {"content", content}},
                    SharedCall::Read("comment_reply", done), Undone(refused));
}

void DongTaiNewController::DianZanComment(const std::string& post_id, const std::string& comment_id,
                                          int type, const Callback<bool>& answered) {
    // Nothing changes here ahead of the answer, as it does in DianZan. `answered` hears true or
    // false, and the reason for a refusal is shown after that.
    FeedCall::Vote(PROTOCOLS::circlecirclePostCommentStar,
                   {{"post_id", post_id}, {"comment_id", comment_id}, {"type", type}}, answered);
}

// -- Notices ----------------------------------------------------------------------------------------------------

void DongTaiNewController::GetMessageCount() {
    auto tell = [](const Json& reply) {
        Watcher::Dispatch(dongtaimessagecount, reply["msg_noread_circle"].AsInt());
    };
    // An older answer may still count what was read since.
    messageCount_.Ask(PROTOCOLS::messageNoreadCircle, {}, Callback<Json>(tell));
}

void DongTaiNewController::GetMessageList(const Callback<Shared<DongTaiMessageList>>& action,
                                          int page, int pageSize, const Callback<>& refused) {
    // Notices pass through KeepWritten like posts do, so those from nobody are missing from the
    // page.
    AskForPage(PROTOCOLS::messageCircleList, {{"page", page}, {"pageSize", pageSize}},
               "message_list", action, refused, Asking::Quiet);
}

void DongTaiNewController::ClickMessage(int type, const std::string& extend) {
    // The range relies on Mention and Reply being the first and last kinds that lead to a post.
    // OpenRoomOf is asked only for these, and if it says yes, the tap is done with.
    if (type < DongTaiMessage::Mention || type > DongTaiMessage::Reply ||
        MyMessNewsFeedController::OpenRoomOf(extend))
        return;
    auto open = [=, this](const Json& reply) {
        Json circle = reply["circle"];
        // What is removed here decides how deep OpenSpecial goes: a like leads to the post alone,
        // a comment to the post and that comment, a mention or a reply as far as the server's
        // records reach.
        if (type == DongTaiMessage::Like || type == DongTaiMessage::Comment)
            circle.Remove("comment_reply");
        if (type == DongTaiMessage::Like)
            circle.Remove("comment");
        OpenSpecial(circle);
    };
    AskSpecial(extend, {this, open});
}

void DongTaiNewController::AskSpecial(const std::string& extend, const Callback<Json>& open) {
    auto refused = [](const Json& refusal) { SayFailed(refusal, "该动态已不存在"); };
    SharedCall::Ask(PROTOCOLS::circlePostSpecial, {{"extend", extend}}, RoomDoors::IfStill(open),
                    RoomDoors::IfStill(Callback<Json>(refused)));
}

// Checks the records from the outside in. Without a post or its author nothing opens; a comment
// without an author is dropped, and with it the answer, which has no place without its comment.
// Listeners therefore have to expect null for both, but never an answer alone.
void DongTaiNewController::OpenSpecial(const Json& circle) {
    auto post = engine::FromJson<CircleData>(circle["post_data"]);
    if (!post || !post->master)
        return Toast("该动态已不存在");
    auto comment = engine::FromJson<CommentData>(circle["comment"]);
    auto answer = engine::FromJson<ReplyData>(circle["comment_reply"]);
    if (comment && !comment->master)
        comment = nullptr;
    if (!comment || (answer && !answer->master))
        answer = nullptr;
    if (comment)
        KeepWritten(comment->replys);
    // The same like goes in as is there, so the author's total stays untouched while the post's
    // marks and count are sent out.
    Tell(*post, post->stared, post->star_num); // lists may have older numbers of it
    // Opened before the event goes out, so that listeners which sign up during the opening still
    // get it.
    OpenView();
    Watcher::Dispatch(dongtaimessageclicktodetail, post, comment, answer);
}
