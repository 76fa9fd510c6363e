#include "social/feed/CommentData.h"

DESCRIBE(SaidData, Record,
         FIELDS(ismessage, comment_id, content, zan_num, cai_num, stared, create_time, master))
DESCRIBE(ReplyData, SaidData, FIELDS(poster))
DESCRIBE(CommentData, SaidData, FIELDS(replys_num, replys))
DESCRIBE(CircleCommentList, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(CircleReplyList, Record, FIELDS(page, pageSize, total, list))

void SaidData::SetVote(int vote) {
    int before = std::exchange(stared, vote);
    zan_num = std::max(0, zan_num + int(vote == Like) - int(before == Like));
    cai_num = std::max(0, cai_num + int(vote == Dislike) - int(before == Dislike));
}
