/*
 * Keeps a list of comments in step with what happens to the same post on other pages. Created
 * subscribes to four events of DongTaiNewController, and each handler drops those about another
 * post before it does anything else. New comments, answers and votes change the shared records in
 * pages_ and redraw the list, while counts, answers and votes also reach subclasses through the On
 * hooks.
 */
#include "social/feed/PostComments.h"

#include "social/feed/DongTaiNewController.h"

DESCRIBE(PostComments, GrowingList)

using Feed = DongTaiNewController;

void PostComments::Created() {
    GrowingList::Created();
    Watcher::On(Feed::dongtaipinglunnum, {this, &PostComments::TakeCount});
    Watcher::On(Feed::PostCommented, {this, &PostComments::Add});
    Watcher::On(Feed::CommentAnswered, {this, &PostComments::AddReply});
    Watcher::On(Feed::CommentVoted, {this, &PostComments::TakeVote});
}

Shared<CommentData> PostComments::Find(const std::string& commentId) const {
    for (const auto& comment : pages_.rows)
        if (comment->comment_id == commentId)
            return comment;
    return nullptr;
}

void PostComments::TakeCount(const std::string& postId, const int& comments) {
    if (IsAbout(postId))
        OnCounted(comments);
}

void PostComments::Add(const std::string& postId, const Shared<CommentData>& comment) {
    if (!IsAbout(postId))
        return;
    pages_.PutFirst(comment, &CommentData::comment_id);
    AskAnew();
    Refresh();
}

void PostComments::AddReply(const std::string& postId, const std::string& commentId,
                            const Shared<ReplyData>& reply) {
    auto comment = IsAbout(postId) ? Find(commentId) : nullptr;
    if (!comment)
        return;
    if (std::ranges::count(comment->replys, reply) == 0) { // lists may share the comment
        comment->replys.push_back(reply);
        // IsCounted is turned into 0 or 1: with 4 replies the number becomes 5, but stays 4 if the
        // subclass says this one is in it.
        comment->replys_num += !IsCounted(commentId, *reply);
    }
    Refresh();
    OnAnswered(commentId, reply);
}

void PostComments::TakeVote(const std::string& postId, const std::string& saidId, const int& vote) {
    if (!IsAbout(postId))
        return;
    auto take = [&](SaidData& said) {
        if (said.comment_id != saidId)
            return;
        said.SetVote(vote);
        Refresh();
    };
    // The id may be a comment's or a reply's, so both levels are searched. OnVoted below runs even
    // if no row matched.
    for (const auto& comment : pages_.rows) {
        take(*comment);
        std::ranges::for_each(comment->replys, [&](const auto& reply) { take(*reply); });
    }
    OnVoted(saidId, vote);
}
