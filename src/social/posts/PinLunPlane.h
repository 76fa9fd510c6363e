// PinLunPlane: a sheet with what people say about a post, and a bar to say something, too. Subclasses show what is said
// about other things.
//
//   SendMessage(GameCustomEvent::OPen_PinLun_View, postId); // over whatever is open; see UIPinLunCtr
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/PostComments.h"
#include "social/feed/SaidRow.h"

class PinLunPlane;
class VideoDyInput;

class PinLunItem final : public SaidRow {
    DESCRIBED(PinLunItem)

    void SetData(const Ref<PinLunPlane>& pinLunPlane, const Shared<CircleData>& post,
                 const Shared<CommentData>& commentData);
    void CaiClick(); // dislikes it, or no longer

private:
    void ShowLikes() override;
    VoteRequest HowToVote() const override;
    std::string PostId() const override;
    void Answer() override {} // answers are written on the post's own page

    Ref<PinLunPlane> pinLunPlane;
    Ref<engine::Label> cainum, zhankai; // how many replies there are
    Ref<Node> caiTip, nocaiTip;
};

class PinLunPlane : public PostComments {
public:
    DESCRIBED(PinLunPlane)

    void SetShow(const Shared<CircleData>& post);
    void CloseClick();
    void SetCloseFun(const Callback<>& close) { CloseFun = close; } // of the page that it is

    // -- What it is about: a post ---------------------------------------------------------------------------------
    virtual SaidRow::VoteRequest HowToVote() const { return &SaidRow::VoteOnPost; }
    std::string PostId() const override;

protected:
    static constexpr int PageSize = 20;
    using Came = Callback<Shared<CircleCommentList>>;
    virtual void GetCommentList(int page, const Came& came, const Callback<>& refused);
    // `said` gets null when only the next list has the comment.
    virtual void PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                         const Callback<>& refused);
    virtual void TellCount(int comments);
    virtual void OnSaid() {} // the list shows the new comment

    void Created() override;
    bool IsComplete() const override { return !post_ || pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    void OnCounted(int comments) override;

    Shared<CircleData> post_; // of a game or a scene only its id and number of comments

private:
    std::string DraftAbout() const;
    void FaSongClick(const std::string& text);
    void Add(const Shared<CommentData>& comment);
    void AskForNewest();
    void ShowCount(int comments);

    bool hasSaid_ = false; // the next first page brings the user's comment
    Callback<> CloseFun;
    Ref<engine::Label> pinLunNum;
    Ref<VideoDyInput> inputField;
};
