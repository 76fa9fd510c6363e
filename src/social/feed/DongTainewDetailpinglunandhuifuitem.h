// DongTainewDetailpinglunandhuifuitem: a comment with the first replies to it, and the way to all of them.
#pragma once

#include "social/feed/SaidRow.h"

class DongTainewDetailpinglunandhuifuitem final : public Behaviour {
    DESCRIBED(DongTainewDetailpinglunandhuifuitem)

    void InitData(const Shared<CircleData>& circleData, const Shared<CommentData>& commentData);
    void MoreClick();
    void ScrollToLastReply();

private:
    Ref<DongtainewDetailpinlunitem> dongtainewDetailpinlunitem;
    Ref<Node> dongtainewDetailhuifuitemObj; // the template of a reply
    Ref<Node> moreBtn;
    Ref<engine::Label> moreNum;
    std::vector<Ref<DongtainewDetailhuifuitem>> dongtainewDetailhuifuitems; // some may be off
    Shared<CommentData> commentData;
};
