#include "social/feed/CommentData.h"

DESCRIBE(SaidData, Record,
         FIELDS(ismessage, comment_id, content, zan_num, cai_num, stared, create_time, master))
DESCRIBE(ReplyData, SaidData, FIELDS(poster))
DESCRIBE(CommentData, SaidData, FIELDS(replys_num, replys))
DESCRIBE(CircleCommentList, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(CircleReplyList, Record, FIELDS(page, pageSize, total, list))

void SaidData::Press(int vote, const Tell& tell, const Callback<>& refused) {
    if (!isTelling_)
        agreed_ = stared;
    SetVote(stared == vote ? None : vote);
    if (!isTelling_)
        TellVote(tell, refused);
}

void SaidData::TakeVote(int vote) {
    if (!isTelling_)
        SetVote(vote);
}

void SaidData::TellVote(const Tell& tell, const Callback<>& refused) {
    isTelling_ = stared != agreed_;
    if (!isTelling_)
        return;
    auto answered = [=, this, told = stared](bool isAgreed) {
        if (isAgreed) {
            agreed_ = told;
        } else if (stared == told) {
            SetVote(agreed_);
            refused();
        }
        TellVote(tell, refused);
    };
    tell(stared, {this, answered});
}

void SaidData::SetVote(int vote) {
    int before = std::exchange(stared, vote);
    zan_num = std::max(0, zan_num + int(vote == Like) - int(before == Like));
    cai_num = std::max(0, cai_num + int(vote == Dislike) - int(before == Dislike));
}
