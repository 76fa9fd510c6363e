// PostComments: a list of what people say about a post. It keeps up with what the user says, answers and likes on other
// pages, where the same comments may stand, too.
#pragma once

#include "social/feed/CommentData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class PostComments : public GrowingList {
public:
    DESCRIBED(PostComments)

protected:
    void Created() override;
    int Count() const override { return int(pages_.rows.size()); }
    virtual std::string PostId() const { return ""; } // no post's, if they are about something else
    virtual void OnCounted(int) {}                    // the post has so many
    virtual void OnAnswered(const std::string&, const Shared<ReplyData>&) {} // a comment's id
    virtual void OnVoted(const std::string&, int) {} // the id of what was said
    // Whether the comment's number of replies has this one in it already.
    virtual bool IsCounted(const std::string&, const ReplyData&) const { return false; }
    Shared<CommentData> Find(const std::string& commentId) const;

    ListPages<CommentData> pages_;

private:
    bool IsAbout(const std::string& postId) const { return !postId.empty() && PostId() == postId; }
    void TakeCount(const std::string& postId, const int& comments);
    void Add(const std::string& postId, const Shared<CommentData>& comment);
    void AddReply(const std::string& postId, const std::string& commentId,
                  const Shared<ReplyData>& reply);
    void TakeVote(const std::string& postId, const std::string& saidId, const int& vote);
};
