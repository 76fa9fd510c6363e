/*
 * Fills one row of the comment list with a comment, the replies that came with it and a button
 * that announces a wish to see the rest. Reply rows are copied from a template and reused as the
 * list row gets other comments.
 */
#include "social/feed/DongTainewDetailpinglunandhuifuitem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"
#include "social/feed/DongTaiNewController.h"

DESCRIBE(DongTainewDetailpinglunandhuifuitem, Behaviour,
         FIELDS(dongtainewDetailpinlunitem, dongtainewDetailhuifuitemObj, moreBtn, moreNum),
         METHODS(MoreClick))

void DongTainewDetailpinglunandhuifuitem::InitData(const Shared<CircleData>& post,
                                                   const Shared<CommentData>& comment) {
    constexpr int fewReplies = 2;
    commentData = comment;
    dongtainewDetailpinlunitem->InitData(post, comment);
    auto& rows = dongtainewDetailhuifuitems;
    // Rows are added but not removed: with three from before and one reply now, the second and
    // third are switched off.
    while (rows.size() < comment->replys.size())
        rows.push_back(dongtainewDetailhuifuitemObj->Copy(dongtainewDetailhuifuitemObj->Parent())
                           ->Get<DongtainewDetailhuifuitem>());
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i]->ThisNode().SetActive(i < comment->replys.size());
        if (i < comment->replys.size())
            rows[i]->InitData(post, comment, comment->replys[i]);
    }
    moreBtn->SetLastSibling();
    // Goes by the total, not by the replies at hand: a total of 2 hides the button, 3 shows it.
    moreBtn->SetActive(comment->replys_num > fewReplies);
    moreNum->SetText(Translated("查看全部{0}条回复", {ToText(comment->replys_num)}));
}

void DongTainewDetailpinglunandhuifuitem::MoreClick() {
    Watcher::Dispatch(DongTaiNewController::dongtaipinglunclicklookmorehuifu, commentData);
}

void DongTainewDetailpinglunandhuifuitem::ScrollToLastReply() {
    auto scroll = ThisNode().GetAbove<engine::ScrollView>();
    // Indexed by replies, since switched-off rows may follow the last one.
    if (!commentData->replys.empty() && !scroll->IsDragged())
        scroll->ScrollTo(dongtainewDetailhuifuitems[commentData->replys.size() - 1]->ThisNode());
}
