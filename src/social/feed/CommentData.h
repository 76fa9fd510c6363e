// CommentData: comments on posts, scenes and games, and the replies to them.
#pragma once

#include "proto/records/MasterData.h"

// What comments and replies share.
class SaidData : public Record {
    DESCRIBED(SaidData)

    int ismessage = 0; // 1: a notice led here, or it was just written here
    Text comment_id, content;
    int zan_num = 0, cai_num = 0;    // likes and dislikes
    int stared = 0, create_time = 0; // stared: what the user thinks of it
    Shared<MasterData> master;

    // What the user taps shows at once; once more takes it back. The server hears one vote after the other, since of two
    // that overtake each other the first would count.
    enum Votes { None, Like, Dislike };
    using Tell = Callback<int, Callback<bool>>; // who hears whether the server has agreed
    void Press(int vote, const Tell& tell, const Callback<>& refused);
    void SetVote(int vote); // with its counts
    void CatchUp();         // for a fresh answer: adds the votes that the server didn't know of

private:
    void TellVote(const Tell& tell, const Callback<>& refused);
};

class ReplyData : public SaidData {
    DESCRIBED(ReplyData)

    Shared<MasterData> poster; // who is answered; without an id the comment itself
};

class CommentData : public SaidData {
    DESCRIBED(CommentData)

    int replys_num = 0;
    List<Shared<ReplyData>> replys; // the first ones
};

class CircleCommentList : public Record {
    DESCRIBED(CircleCommentList)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<CommentData>> list;
};

class CircleReplyList : public Record {
    DESCRIBED(CircleReplyList)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<ReplyData>> list;
};
