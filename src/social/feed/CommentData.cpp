/*
 * Shows a vote at once and tells the server afterwards, with one call per comment at a time. Press
 * puts the wanted vote in `votes` and starts TellVote only if `agreed` has no entry for the
 * comment yet; TellVote then repeats itself until the wanted and the agreed vote are equal.
 */
#include "social/feed/CommentData.h"

#include "net/http/Meanwhile.h"

DESCRIBE(SaidData, Record,
         FIELDS(ismessage, comment_id, content, zan_num, cai_num, stared, create_time, master))
DESCRIBE(ReplyData, SaidData, FIELDS(poster))
DESCRIBE(CommentData, SaidData, FIELDS(replys_num, replys))
DESCRIBE(CircleCommentList, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(CircleReplyList, Record, FIELDS(page, pageSize, total, list))

// By their ids: a page that opens meanwhile has a record of its own.
static PerWorld<Meanwhile<int>> votes;
static PerWorld<Map<std::string, int>> agreed; // what the server has, while it is being told

void SaidData::Press(int vote, const Tell& tell, const Callback<>& refused) {
    const bool isFirst = agreed->emplace(comment_id, stared).second;
    SetVote(stared == vote ? None : vote);
    votes->Expect(comment_id, stared);
    // Like and then None before the answer: the second tap only changes `votes`, and once Like is
    // agreed, TellVote sends None.
    if (isFirst)
        TellVote(tell, refused);
}

void SaidData::CatchUp() { SetVote(votes->Or(comment_id, stared)); }

void SaidData::TellVote(const Tell& tell, const Callback<>& refused) {
    const int vote = *votes->Get(comment_id);
    if (vote == agreed->at(comment_id)) {
        agreed->erase(comment_id);
        return votes->Note(comment_id, vote);
    }
    auto answered = [=, this](bool isAgreed) {
        int& known = agreed->at(comment_id);
        if (isAgreed) {
            known = vote;
        } else if (*votes->Get(comment_id) == vote) {
            SetVote(known);
            // Without this, TellVote would find the refused vote still wanted and send it again.
            votes->Expect(comment_id, known);
            refused();
        }
        TellVote(tell, refused);
    };
    tell(vote, {this, answered});
}

void SaidData::SetVote(int vote) {
    int before = std::exchange(stared, vote);
    // From Like to Dislike, 5 likes and 2 dislikes become 4 and 3.
    zan_num = std::max(0, zan_num + int(vote == Like) - int(before == Like));
    cai_num = std::max(0, cai_num + int(vote == Dislike) - int(before == Dislike));
}
