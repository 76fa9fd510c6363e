/*
 * Shows the replies to one comment in a panel over the post's page. InitData hands the comment to
 * the title, to the item at the top and to the list, which fetches its replies in pages of ten.
 * Panel and list hold the same comment object, so a total that the list writes into it shows up in
 * the title. Opening and closing the panel also announce what the next text answers.
 */
#include "social/feed/DongTainewDetailhuifuPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "social/feed/DongTaiNewController.h"

using Feed = DongTaiNewController;

DESCRIBE(DongTainewDetailhuifuList, GrowingList)
DESCRIBE(DongTainewDetailhuifuPlane, Behaviour,
         FIELDS(title, dongtainewDetailpinlunitem, dongTainewDetailhuifuList), METHODS(ClosePlane))

void DongTainewDetailhuifuPlane::InitData(const Shared<CircleData>& post,
                                          const Shared<CommentData>& comment) {
    SetActive(true);
    // Set before the calls below, since ShowTitle and RefreshHuifuTarget read it without a null
    // check.
    commentData1 = comment;
    ShowTitle();
    dongtainewDetailpinlunitem->InitData(post, comment);
    dongTainewDetailhuifuList->ShowList(post, comment);
    RefreshHuifuTarget();
}

void DongTainewDetailhuifuPlane::ShowTitle() {
    ShowTranslated(title, "Reply all ({0})", {ToText(commentData1->replys_num)});
}

void DongTainewDetailhuifuPlane::RefreshHuifuTarget() {
    // REPLY3 with an empty reply id aims at the comment itself, and the comment section does not
    // open the input field for it.
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY3,
                      commentData1->comment_id, "");
}

bool DongTainewDetailhuifuPlane::IsAbout(const std::string& commentId) const {
    // commentData1 outlives ClosePlane, so the id alone would still match a closed panel.
    return ThisNode().IsSwitchedOn() && CommentId() == commentId;
}

void DongTainewDetailhuifuPlane::AddReply(const Shared<ReplyData>& reply) {
    // The title reads replys_num as it stands; nothing here raises it for the new reply.
    ShowTitle();
    dongTainewDetailhuifuList->AddReply(reply);
}

void DongTainewDetailhuifuPlane::TakeVote(const std::string& saidId, int vote) {
    dongtainewDetailpinlunitem->ShowLikes(); // the vote may be for the comment at the top
    dongTainewDetailhuifuList->TakeVote(saidId, vote);
}

void DongTainewDetailhuifuPlane::ClosePlane() {
    SetActive(false);
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::COMMENT, "", "");
}

// -- The list -------------------------------------------------------------------------------------------------------

void DongTainewDetailhuifuList::ShowList(const Shared<CircleData>& post,
                                         const Shared<CommentData>& comment) {
    circleData = post;
    commentData = comment;
    // Drops the rows and the page number of the previous comment, so that the next Ask begins with
    // page 1.
    pages_ = {};
    Restart();
}

// Needs both the post and the comment; IsComplete returns true while there is no comment. Either
// answer ends in done, and a failed one leaves pages_ alone, so the same page is asked for next
// time.
void DongTainewDetailhuifuList::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 10;
    Callback<Shared<CircleReplyList>> take{
        this, [=, this](const auto& replies) {
            pages_.Add(replies->list, replies->total, &ReplyData::comment_id);
            // Overwrites the count in the shared comment, so it must come before ShowTitle. The
            // panel is looked up through the node tree, hence the list has to stand below it
            // there.
            commentData->replys_num = replies->total;
            ThisNode().GetAbove<DongTainewDetailhuifuPlane>()->ShowTitle();
            done(true);
        }};
    Feed::GetInstance()->GetCircleReplyList(circleData->post_id, commentData->comment_id,
                                            IfWanted(take), pages_.page + 1, pageSize,
                                            [=] { done(false); });
}

void DongTainewDetailhuifuList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<DongtainewDetailhuifuilisttem>()->InitData(circleData, commentData,
                                                        pages_.rows[std::size_t(index)]);
}

bool DongTainewDetailhuifuList::Has(const ReplyData& reply) const {
    // Compares ids and not pointers, as the same reply may come as another object, and looks only
    // through the rows loaded so far.
    return std::ranges::any_of(
        pages_.rows, [&](const auto& row) { return row->comment_id == reply.comment_id; });
}

void DongTainewDetailhuifuList::AddReply(const Shared<ReplyData>& reply) {
    // The row goes in before Refresh because Count reads pages_.rows.
    pages_.PutFirst(reply, &ReplyData::comment_id);
    AskAnew();
    Refresh();
    list->MoveTo(0);
}

void DongTainewDetailhuifuList::TakeVote(const std::string& replyId, int vote) {
    for (const auto& reply : pages_.rows)
        if (reply->comment_id == replyId)
            reply->SetVote(vote);
    Refresh();
}
