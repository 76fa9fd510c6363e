// DongTainewDetailpinlunPlane: what people say about a post, on its page, and where one says something, too. Whatever
// is tapped there says by `dongtaipinglunbytype` what the next text answers:
//
//   COMMENT  the post              REPLY1, REPLY3  a comment: its id
//   REPLY2   a reply: the ids of its comment and its own
//   REPLY4   a reply among all to a comment: the name of who wrote it, and its id
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/PostComments.h"

class DongTainewDetailhuifuPlane;
enum class DONGTAICMMENTYPE : int;
namespace engine {
class Label;
class Toggle;
} // namespace engine

class DongTainewDetailpinlunPlane final : public PostComments {
    DESCRIBED(DongTainewDetailpinlunPlane)

    void Init(const Ref<DongTainewDetailhuifuPlane>& replies);
    // A notice may lead to one comment, or to the reply to it: then that stands first.
    void InitData(const Shared<CircleData>& circleData, const Shared<CommentData>& commentData = {},
                  const Shared<ReplyData>& replyData = {});
    void SuggestAndNewClick(const bool& suggested); // the best first, or the newest

protected:
    void Enabled() override;
    void Disabled() override;
    bool IsComplete() const override { return !circleData || pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    std::string PostId() const override;
    void OnCounted(int comments) override;
    void OnAnswered(const std::string& commentId, const Shared<ReplyData>& reply) override;
    bool IsCounted(const std::string& commentId, const ReplyData& reply) const override;
    void OnVoted(const std::string& saidId, int vote) override;

private:
    void Listen(bool on);
    void RequestCom(const Shared<CircleCommentList>& comments);
    void PutFirst();

    void DongtaipingLunOrHuiFu(const DONGTAICMMENTYPE& kind, const std::string& commentOrName,
                               const std::string& replyId);
    void InputFaSong(const std::string& value);
    void ReplyCom(const std::string& commentId);
    Routine ShowLastReply(Shared<CommentData> comment);
    void LookMoreHuiFu(const Shared<CommentData>& comment);
    std::string NameOf(const std::string& commentId, const std::string& replyId) const;

    Ref<engine::Label> title;
    Ref<engine::Toggle> suggestObj;
    Ref<DongTainewDetailhuifuPlane> dongTainewDetailhuifuPlane;

    Shared<CircleData> circleData;
    bool isSuggested_ = true;
    Shared<CommentData> messagecommentData; // until the first page has come
    Shared<ReplyData> messagereplyData;

    struct Target { // what the next text answers: a reply, else a comment, else the post
        std::string commentid1, replay2id;
        std::string draft; // its key
    } target_;
};
