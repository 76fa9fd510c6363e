// DongTainewDetailhuifuPlane: all replies to one comment, over the page of its post. What one writes meanwhile answers
// the comment.
#pragma once

#include "social/feed/SaidRow.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class DongTainewDetailhuifuList final : public GrowingList {
    DESCRIBED(DongTainewDetailhuifuList)

    void ShowList(const Shared<CircleData>& circleData, const Shared<CommentData>& commentData);
    void AddReply(const Shared<ReplyData>& replyData); // a new one
    bool Has(const ReplyData& reply) const;
    void TakeVote(const std::string& replyId, int vote);

protected:
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return !commentData || pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    Shared<CircleData> circleData;
    Shared<CommentData> commentData;
    ListPages<ReplyData> pages_;
};

class DongTainewDetailhuifuPlane final : public Behaviour {
    DESCRIBED(DongTainewDetailhuifuPlane)

    void Init() { SetActive(false); }
    void SetActive(bool isshow) { ThisNode().SetActive(isshow); }
    void InitData(const Shared<CircleData>& circleData, const Shared<CommentData>& commentData);
    bool IsAbout(const std::string& commentId) const; // also while another page covers it
    bool Has(const ReplyData& reply) const { return dongTainewDetailhuifuList->Has(reply); }
    void AddReply(const Shared<ReplyData>& replyData);
    void TakeVote(const std::string& saidId, int vote); // a vote that the user gave elsewhere
    void ClosePlane();
    void RefreshHuifuTarget(); // the next text answers the comment
    void ShowTitle();          // how many they are
    std::string CommentId() const {
        return commentData1 ? std::string(commentData1->comment_id) : "";
    }

private:
    Ref<engine::Label> title;
    Ref<DongtainewDetailpinlunitem> dongtainewDetailpinlunitem;
    Ref<DongTainewDetailhuifuList> dongTainewDetailhuifuList;
    Shared<CommentData> commentData1;
};
