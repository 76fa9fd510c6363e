/*
 * Shows the comments on a post page by page and sends new ones. SetShow clears the paging and
 * restarts the list, Ask adds what comes to pages_, and ShowRow reads its rows from there by
 * index. A sent text goes from FaSongClick through PingLun to Add, which either renews the top of
 * the list or starts it over. Asking, sending, voting and telling the count are virtual, so
 * subclasses change the subject and keep this flow.
 */
#include "social/posts/PinLunPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "platform/PalluPlatformSDK.h"
#include "social/clips/VideoDyInput.h"
#include "social/feed/DongTaiNewController.h"
#include "ui/widgets/Draft.h"
#include "util/ShownCount.h"

#include <ranges>

DESCRIBE(PinLunItem, SaidRow, FIELDS(cainum, zhankai, caiTip, nocaiTip), METHODS(CaiClick))
DESCRIBE(PinLunPlane, PostComments, FIELDS(pinLunNum, inputField), METHODS(CloseClick))

using Feed = DongTaiNewController;

// -- A comment ---------------------------------------------------------------------------------------------------

void PinLunItem::SetData(const Ref<PinLunPlane>& panel, const Shared<CircleData>& post,
                         const Shared<CommentData>& comment) {
    // HowToVote and PostId go through the panel, so it is set before the comment is shown.
    pinLunPlane = panel;
    Show(post, comment);
    zhankai->ThisNode().SetActive(comment->replys_num > 0);
    ShowTranslated(zhankai, "{0}条回复", {ToText(comment->replys_num)});
}

void PinLunItem::ShowLikes() {
    SaidRow::ShowLikes();
    // Exactly one of the two nodes is active, depending on the user's vote.
    bool isDisliked = Said().stared == SaidData::Dislike;
    caiTip->SetActive(isDisliked);
    nocaiTip->SetActive(!isDisliked);
    cainum->SetText(ShownCount(Said().cai_num));
}

void PinLunItem::CaiClick() { Press(SaidData::Dislike); }
SaidRow::VoteRequest PinLunItem::HowToVote() const { return pinLunPlane->HowToVote(); }
std::string PinLunItem::PostId() const { return pinLunPlane->PostId(); }

// -- All of them ---------------------------------------------------------------------------------------------------

void PinLunPlane::Created() {
    PostComments::Created();
    inputField->send = {this, &PinLunPlane::FaSongClick};
}

void PinLunPlane::SetShow(const Shared<CircleData>& post) {
    ThisNode().SetActive(true);
    // The exchange stores the new post and gives back the old one, so the same line tells whether
    // the subject has changed.
    const bool isOther = std::exchange(post_, post) != post;
    // DraftAbout reads post_, so this has to follow the exchange. Opened again for the same post,
    // the field is left as it was.
    if (isOther)
        inputField->WriteAbout(DraftAbout());
    pages_ = {};
    // Otherwise a comment sent about the previous post would trigger OnSaid when this one's first
    // page comes.
    hasSaid_ = false;
    pinLunNum->SetText(""); // until the number is known
    if (post->comment_num > 0)
        ShowCount(post->comment_num);
    Restart();
}

// Games and scenes have ids of their own.
std::string PinLunPlane::DraftAbout() const {
    // The type's name in front keeps the drafts about a game 15 and a scene 15 apart.
    return std::string(GetType().ShortName()) + " " + post_->post_id;
}

void PinLunPlane::CloseClick() {
    inputField->InputMask();
    ThisNode().SetActive(false);
    // Comes last, since the owner may close the whole page here, as UIPinLunView does.
    CloseFun();
}

std::string PinLunPlane::PostId() const {
    if (!post_)
        return "";
    // The way to vote tells whether this is about a post. Games and scenes get the name with their
    // type in front, so their ids can't be taken for a post's.
    return HowToVote() == &SaidRow::VoteOnPost ? std::string(post_->post_id) : DraftAbout();
}
void PinLunPlane::OnCounted(int comments) {
    if (pages_.page > 0) // the first page brings the number itself
        ShowCount(comments);
}
void PinLunPlane::ShowCount(int comments) {
    // Kept in post_ as well, because Add counts on from it when an answer brings no comment.
    post_->comment_num = comments;
    ShowTranslated(pinLunNum, TitleOfComments(comments), {ToText(comments)});
}

void PinLunPlane::Ask(const Callback<bool>& done) {
    Came take{this, [=, this](const Shared<CircleCommentList>& page) {
                  pages_.Add(page->list, page->total, &CommentData::comment_id);
                  ShowCount(page->total);
                  TellCount(page->total);
                  done(true);
                  // Runs after done(true), as OnSaid may count on the new rows. The exchange
                  // clears the mark, so later pages don't report the comment again.
                  if (std::exchange(hasSaid_, false))
                      OnSaid();
              }};
    // After a reset this asks for page 1. A refusal leaves pages_ and hasSaid_ alone, so the same
    // page can be asked for again.
    GetCommentList(pages_.page + 1, IfWanted(take), [done] { done(false); });
}

void PinLunPlane::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<PinLunItem>()->SetData(this, post_, pages_.rows[std::size_t(index)]);
}

// The text stays in its field until the server has it.
void PinLunPlane::FaSongClick(const std::string& text) {
    // Holds the post that was open on sending. If SetShow has brought another since, the answer
    // must not touch that one's field or list.
    auto isOpen = [this, post = post_] { return post_ == post; };
    Callback<Shared<CommentData>> show{this, [=, this](const auto& comment) {
                                           if (!isOpen())
                                               return;
                                           inputField->Sent(text);
                                           Add(comment);
                                       }};
    // The draft's name is made now, because post_ may be another one when the answer comes.
    auto said = [=, about = DraftAbout()](const Shared<CommentData>& comment) {
        show(comment);
        Draft::Forget(about, text); // also when this page is closed by then
    };
    Callback<> refused{this, [=, this] {
                           if (isOpen())
                               inputField->Refused();
                       }};
    PingLun(text, said, refused);
}

void PinLunPlane::Add(const Shared<CommentData>& comment) {
    // If the comment is among the loaded rows already, they are kept and only the newest page is
    // fetched. In other cases the list starts over, also when there is no comment in the answer or
    // no page yet.
    if (pages_.page > 0 && comment && Find(comment->comment_id)) {
        list->MoveTo(0);
        OnSaid();
        return AskForNewest();
    }
    if (pages_.page > 0 && !comment) // told here, since the panel may close before the list comes
        TellCount(post_->comment_num + 1);
    pages_ = {};
    // Set after the reset, for Ask to call OnSaid once the first page is there.
    hasSaid_ = true;
    Restart();
}

// Others may have said something meanwhile.
void PinLunPlane::AskForNewest() {
    Came take{this, [this](const Shared<CircleCommentList>& page) {
                  // Each one goes to the front, so the last has to go first: of A, B, C the steps
                  // are C, B, A, which leaves A on top.
                  for (const auto& comment : std::views::reverse(page->list)) {
                      // A comment that is loaded already keeps its object instead of being
                      // replaced by the new copy.
                      auto known = Find(comment->comment_id);
                      pages_.PutFirst(known ? known : comment, &CommentData::comment_id);
                  }
                  ShowCount(page->total);
                  TellCount(page->total);
                  Refresh();
              }};
    GetCommentList(1, IfWanted(take), {});
}

// -- About a post --------------------------------------------------------------------------------------------------

void PinLunPlane::GetCommentList(int page, const Came& came, const Callback<>& refused) {
    // AskForNewest relies on this order: page 1 has to bring the latest comments.
    constexpr int newest = 2;
    Feed::GetInstance()->GetCircleCommentList(post_->post_id, came, page, PageSize, newest,
                                              refused);
}
void PinLunPlane::PingLun(const std::string& text, const Callback<Shared<CommentData>>& said,
                          const Callback<>& refused) {
    PalluPlatformSDK::GetInstance()->pinlun_dt(post_->post_id);
    Feed::GetInstance()->DongTaiPingLun(post_, text, said, refused);
}
void PinLunPlane::TellCount(int comments) {
    Watcher::Dispatch(Feed::dongtaipinglunnum, post_->post_id, comments);
}
