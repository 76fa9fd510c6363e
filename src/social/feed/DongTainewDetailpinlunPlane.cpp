/*
 * Lists the comments on a post and sends what the user writes about it. InitData starts the list
 * over; Ask fetches pages of twenty, and RequestCom merges them, passes on the total and has the
 * page scroll to the first ones. Whatever is tapped arrives in DongtaipingLunOrHuiFu, which keeps
 * the choice in target_ and gives InputFaSong to the input as its callback. InputFaSong then sends
 * a comment or a reply according to target_. The panel with all replies to a comment is switched
 * off, opened and informed from here.
 */
#include "social/feed/DongTainewDetailpinlunPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewDetailPlane.h"
#include "social/feed/DongTainewDetailhuifuPlane.h"
#include "social/feed/DongTainewDetailpinglunandhuifuitem.h"
#include "social/feed/InputAndEmojiNode.h"
#include "ui/widgets/Draft.h"
#include "util/ShownCount.h"

using Feed = DongTaiNewController;
using Section = DongTainewDetailpinlunPlane;
using enum DONGTAICMMENTYPE;

DESCRIBE(DongTainewDetailpinlunPlane, PostComments, FIELDS(title, suggestObj),
         METHODS(SuggestAndNewClick))

void Section::Init(const Ref<DongTainewDetailhuifuPlane>& replies) {
    dongTainewDetailhuifuPlane = replies;
    replies->Init();
}

// Taps on comments are heard only while no other post lies over this one.
void Section::Listen(bool on) {
    Hearing change(this, on);
    change(Feed::dongtaipinglunbytype, &Section::DongtaipingLunOrHuiFu);
    change(Feed::dongtaipinglunclicklookmorehuifu, &Section::LookMoreHuiFu);
}
void Section::Enabled() { Listen(true); }
void Section::Disabled() { Listen(false); }

// -- Comments ------------------------------------------------------------------------------------------------------

void Section::InitData(const Shared<CircleData>& post, const Shared<CommentData>& comment,
                       const Shared<ReplyData>& reply) {
    circleData = post;
    // Both are kept until PutFirst takes them, so they must be in place before Restart asks for
    // the first page.
    messagecommentData = comment;
    messagereplyData = reply;
    isSuggested_ = true;
    suggestObj->SetOnSilently(true);
    dongTainewDetailhuifuPlane->SetActive(false);
    // Shows the count the post came with until an answer brings a newer one.
    OnCounted(post->comment_num);
    pages_ = {};
    Restart();
    DongtaipingLunOrHuiFu(COMMENT, "", "");
}

void Section::SuggestAndNewClick(const bool& suggested) {
    // Choosing the same order again would throw away the loaded pages just to fetch them once
    // more.
    if (isSuggested_ == suggested)
        return;
    isSuggested_ = suggested;
    pages_ = {};
    Restart();
    DongtaipingLunOrHuiFu(COMMENT, "", "");
}

std::string Section::PostId() const { return circleData ? std::string(circleData->post_id) : ""; }
void Section::OnCounted(int comments) {
    ShowTranslated(title, TitleOfComments(comments), {ToText(comments)});
}

// A refused request does not touch pages_ or the comment from a notice, so the next try asks for
// the same page and can still put that comment first.
void Section::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 20;
    enum { Suggested = 1, New };
    Callback<Shared<CircleCommentList>> take{this, [=, this](const auto& comments) {
                                                 RequestCom(comments);
                                                 done(true);
                                             }};
    Feed::GetInstance()->GetCircleCommentList(circleData->post_id, IfWanted(take), pages_.page + 1,
                                              pageSize, isSuggested_ ? Suggested : New,
                                              [=] { done(false); });
}

void Section::RequestCom(const Shared<CircleCommentList>& comments) {
    // Read before Add, which moves the page number on. PutFirst also comes before Add, so that the
    // notice's comment leads and its copy in the fetched page is known by its id.
    bool isFirst = pages_.page == 0;
    if (isFirst)
        PutFirst();
    pages_.Add(comments->list, comments->total, &CommentData::comment_id);
    Watcher::Dispatch(Feed::dongtaipinglunnum, circleData->post_id, comments->total);
    // Later pages must not do this, or the view would jump back to the start of the comments while
    // one reads on. Without a comment there is nothing to scroll to.
    if (isFirst && Count() > 0 && ThisNode().IsActive())
        Watcher::Dispatch(DongTainewDetailPlane::updatedongtainewdetailplanesize);
}

// Puts the comment to which a notice led at the top.
void Section::PutFirst() {
    // Taking both out makes this happen once: after a change of order the comment stands wherever
    // the fetched list has it.
    auto comment = std::exchange(messagecommentData, nullptr);
    auto reply = std::exchange(messagereplyData, nullptr);
    if (!comment)
        return;
    pages_.PutFirst(comment, &CommentData::comment_id);
    if (!reply) {
        comment->ismessage = 1;
        return;
    }
    // The mark goes to what the notice was about, here the reply and not its comment.
    reply->ismessage = 1;
    // Removed first, so that the reply does not stand there twice: A, B, C with a notice about B
    // become B, A, C.
    std::erase_if(comment->replys,
                  [&](const auto& other) { return other->comment_id == reply->comment_id; });
    comment->replys.insert(comment->replys.begin(), reply);
}

void Section::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<DongTainewDetailpinglunandhuifuitem>()->InitData(circleData,
                                                              pages_.rows[std::size_t(index)]);
}

void Section::LookMoreHuiFu(const Shared<CommentData>& comment) {
    dongTainewDetailhuifuPlane->InitData(circleData, comment);
}

// -- Writing -------------------------------------------------------------------------------------------------------

std::string Section::NameOf(const std::string& commentId, const std::string& replyId) const {
    // An unknown comment or reply gives an empty name. Replies are sought among those the comment
    // carries, which may lack one that the panel lists; this is why REPLY4 brings the name along.
    auto comment = Find(commentId);
    if (!comment || replyId.empty())
        return comment ? comment->master->nickname : "";
    for (const auto& reply : comment->replys)
        if (reply->comment_id == replyId)
            return reply->master->nickname;
    return "";
}

void Section::DongtaipingLunOrHuiFu(const DONGTAICMMENTYPE& kind, const std::string& commentOrName,
                                    const std::string& replyId) {
    const bool isNamed = kind == REPLY4; // and the comment is the one whose panel is open
    // For REPLY4 the second argument is a name, so the comment's id comes from the panel. With the
    // panel on c3, a name and r7 give the target c3, r7; REPLY2 with c3 and r7 gives the same
    // target but looks the name up.
    std::string commentId = isNamed ? dongTainewDetailhuifuPlane->CommentId() : commentOrName;
    std::string whom = isNamed ? commentOrName : NameOf(commentId, replyId);
    // The draft key tells targets apart: reply r7 to comment c3 of post 12 gives "post 12/c3/r7",
    // the post itself "post 12//".
    target_ = {commentId, replyId, "post " + circleData->post_id + "/" + commentId + "/" + replyId};
    Watcher::Dispatch(InputAndEmojiNode::setInputCallbackandsetPlaceholder,
                      Callback<std::string>{this, &Section::InputFaSong}, true,
                      kind == COMMENT ? Translated("Start your comments...")
                                      : Translated("Reply") + " " + engine::PeersText(whom) + ":");
    Watcher::Dispatch(InputAndEmojiNode::writesAbout, target_.draft);
    // COMMENT and REPLY3 are also set when a page or panel opens or closes, when nobody has asked
    // to write yet. DongTainewDetailitem opens the field itself.
    if (kind != COMMENT && kind != REPLY3)
        Watcher::Dispatch(InputAndEmojiNode::setActivateInputField);
    if (kind == COMMENT)
        Refresh(); // the list of all replies closes with it, and may have counted more of them
}

void Section::InputFaSong(const std::string& value) {
    // Another post may be open when the answer comes.
    auto isOpen = [this, post = circleData] { return circleData == post; };
    // Keeps its own copy of the key, as target_ may have changed by the time of the refusal; the
    // text goes back to the draft it came from.
    const Callback<> refused = [value, draft = target_.draft] { Draft::GiveBack(draft, value); };
    if (target_.commentid1.empty()) {
        Callback<Shared<CommentData>> came{
            this, [=](const auto&) {
                if (isOpen())
                    Watcher::Dispatch(DongTainewDetailPlane::updatedongtainewdetailplanesize);
            }};
        return Feed::GetInstance()->DongTaiPingLun(circleData, value, came, refused);
    }
    Callback<Shared<ReplyData>> came{this, [=, this, commentId = target_.commentid1](const auto&) {
                                         if (isOpen())
                                             ReplyCom(commentId);
                                     }};
    // An empty replay2id means that the text answers the comment and not one of its replies.
    Feed::GetInstance()->DongTaiHuiFu(circleData->post_id, target_.commentid1, target_.replay2id,
                                      value, came, refused);
}

void Section::OnAnswered(const std::string& commentId, const Shared<ReplyData>& reply) {
    if (dongTainewDetailhuifuPlane->IsAbout(commentId))
        dongTainewDetailhuifuPlane->AddReply(reply);
}
bool Section::IsCounted(const std::string& commentId, const ReplyData& reply) const {
    // A reply that the panel fetched came with a total, which its Ask wrote into replys_num.
    return dongTainewDetailhuifuPlane->IsAbout(commentId) && dongTainewDetailhuifuPlane->Has(reply);
}

void Section::OnVoted(const std::string& saidId, int vote) {
    // A closed panel can be left out, since InitData fills it anew when it opens.
    if (dongTainewDetailhuifuPlane->ThisNode().IsSwitchedOn())
        dongTainewDetailhuifuPlane->TakeVote(saidId, vote);
}

void Section::ReplyCom(const std::string& commentId) {
    if (!ThisNode().IsActive()) // the next text is for the post in front
        return;
    // With the panel open, the next text answers its comment again, even if the last one answered
    // a single reply.
    if (dongTainewDetailhuifuPlane->ThisNode().IsActive())
        return dongTainewDetailhuifuPlane->RefreshHuifuTarget();
    // Refreshes the list as well, before the routine below starts waiting for the layout.
    DongtaipingLunOrHuiFu(COMMENT, "", "");
    if (auto comment = Find(commentId); comment && IsRunning())
        StartRoutine(ShowLastReply(comment));
}

// Brings the new reply into sight, which may stand below the screen's end.
Routine Section::ShowLastReply(Shared<CommentData> comment) {
    constexpr int untilLaidOut = 3;
    for (int frame = 0; frame < untilLaidOut; ++frame)
        co_await NextFrame();
    // Sought after the wait, because the rows may have moved or been replaced meanwhile. The
    // search is by pointer, so a list fetched anew ends the routine here.
    const auto at = std::ranges::find(pages_.rows, comment);
    if (at == pages_.rows.end())
        co_return;
    if (auto row = list->Row(int(at - pages_.rows.begin())))
        row->Get<DongTainewDetailpinglunandhuifuitem>()->ScrollToLastReply();
}
