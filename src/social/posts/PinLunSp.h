// PinLunSp: the comments of whatever UIPinLunCtr::PinLunId names: a post, a music game (PinLunSp2) or the scene of a
// room (PinLunSp3).
#pragma once

#include "core/events/Watcher.h"
#include "social/posts/PinLunPlane.h"

class PinLunSp : public PinLunPlane {
public:
    DESCRIBED(PinLunSp)

    // The user has said something: so many comments are on the first page now.
    static constexpr Event<int> DDTPingLunRefresh{"DDTPingLunRefresh"};
    // How much is said about a game or a scene in all.
    static constexpr Event<int> RunBallCommentNum{"GM_RUNBALLCOMMENTNUM"};

    void ShowPostId(const std::string& id);

protected:
    void Created() override;
    void OnSaid() override;
};

class PinLunSp2 final : public PinLunSp {
    DESCRIBED(PinLunSp2)
    SaidRow::VoteRequest HowToVote() const override;

protected:
    void GetCommentList(int page, const Came& came, const Callback<>& refused) override;
    void PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                 const Callback<>& refused) override;
    void TellCount(int comments) override;
};

class PinLunSp3 final : public PinLunSp {
    DESCRIBED(PinLunSp3)
    SaidRow::VoteRequest HowToVote() const override;

protected:
    void GetCommentList(int page, const Came& came, const Callback<>& refused) override;
    void PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                 const Callback<>& refused) override;
    void TellCount(int comments) override;
};
