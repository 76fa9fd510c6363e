// SaidRow: a comment or a reply: who wrote it, when, and who likes it. A tap on it answers.
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class SaidRow : public Behaviour {
public:
    DESCRIBED(SaidRow)

    // Tells the server of a vote: about what somebody said something, the id of that, one of SaidData::Votes, and
    // who hears whether the server has agreed.
    using VoteRequest = void (*)(const std::string&, const std::string&, int,
                                 const Callback<bool>&);
    static void VoteOnPost(const std::string& post, const std::string& said, int vote,
                           const Callback<bool>& answered);
    virtual void ShowLikes();

protected:
    void Show(const Shared<CircleData>& post, const Shared<SaidData>& said,
              const std::string& before = ""); // the text
    virtual void Answer() = 0;
    virtual VoteRequest HowToVote() const { return &VoteOnPost; }
    virtual std::string PostId() const { return roomData->post_id; } // see PostComments

    void BgClick();
    void DianZanClick();
    void Press(int vote); // one of SaidData::Votes; once more takes it back
    void ToUserInfo();
    const SaidData& Said() const { return *said_; }

    Shared<CircleData> roomData;

private:
    void HideAlpha();
    void ShowAlpha();

    Ref<engine::Picture> arphaImg; // what a notice led to blinks
    Ref<engine::Picture> picon, vip;
    Ref<engine::Label> pname, createtime, diannumText, content;
    Ref<Node> nodianzanTip, dianzanTip;
    Shared<SaidData> said_;
};

class DongtainewDetailpinlunitem final : public SaidRow { // a comment
    DESCRIBED(DongtainewDetailpinlunitem)
    void InitData(const Shared<CircleData>& roomData, const Shared<CommentData>& commentData);

private:
    void Answer() override;
    Shared<CommentData> commentData;
};

class DongtainewDetailhuifuitem : public SaidRow { // a reply below it
public:
    DESCRIBED(DongtainewDetailhuifuitem)
    void InitData(const Shared<CircleData>& roomData, const Shared<CommentData>& commentData,
                  const Shared<ReplyData>& replyData);

protected:
    void Answer() override;
    Shared<CommentData> commentData;
    Shared<ReplyData> replyData;
};

class DongtainewDetailhuifuilisttem final
    : public DongtainewDetailhuifuitem { // where all replies are
    DESCRIBED(DongtainewDetailhuifuilisttem)

private:
    void Answer() override;
};
