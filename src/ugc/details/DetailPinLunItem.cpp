/*
 * Fills the cell of one comment and spreads its votes by event. A press goes to CommentData
 * together with a function that sends the vote and one that dispatches DetailPinLunPlane::Voted.
 * The plane hands that event to its cells, and the one with the same comment id stores the vote
 * and redraws, the pressed cell included. SetData has to come before the first tap or vote, since
 * the other methods read commentData.
 */
#include "ugc/details/DetailPinLunItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "social/feed/CommentData.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownCount.h"

DESCRIBE(DetailPinLunItem, Behaviour,
         FIELDS(icon, pname, contendText, time, zannum, cainum, zhankai, zan, nozan, cai, nocai,
                huifupar, huifu),
         METHODS(ZanClick, CaiClick, ShowMoreHuiFuClick))

void DetailPinLunItem::SetData(const Shared<CommentData>& comment) {
    commentData = comment;
    // Without a master the picture and the name stay as the template has them.
    if (comment->master) {
        PictureLoader::ShowHead(icon, comment->master->avatar, comment->master->user_id);
        pname->SetText(engine::PeersText(comment->master->nickname));
    }
    contendText->SetText(engine::PeersText(comment->content));
    AgeText::Show(time, comment->create_time);
    zhankai->ThisNode().SetActive(comment->replys_num > 0);
    zhankai->SetText(
        engine::Replace(Translated("---展开[0]条回复"), "[0]", ToText(comment->replys_num)));
    ShowVotes();
}

void DetailPinLunItem::ShowMoreHuiFuClick() {
    // One child counts as not yet filled. The answers are copied on the first tap, and later taps
    // only switch the node on and off.
    bool isFilled = huifupar->ChildCount() > 1;
    for (const auto& reply : commentData->replys) {
        if (isFilled || !reply)
            continue;
        auto answer = huifu->Copy(huifupar);
        answer->SetActive(true);
        const std::string name = reply->master ? std::string(reply->master->nickname) : "";
        answer->Get<engine::Label>()->SetText("<b>" + engine::PeersText(name) + "</b> " +
                                              engine::PeersText(reply->content));
    }
    huifupar->SetActive(!huifupar->IsSwitchedOn());
}

void DetailPinLunItem::ShowVotes() {
    // `stared` holds a single value, so at most one of zan and cai is lit; without a vote both
    // nozan and nocai show.
    int vote = commentData->stared;
    zan->SetActive(vote == CommentData::Like);
    nozan->SetActive(vote != CommentData::Like);
    cai->SetActive(vote == CommentData::Dislike);
    nocai->SetActive(vote != CommentData::Dislike);
    for (auto [text, count] :
         {std::pair{zannum, commentData->zan_num}, {cainum, commentData->cai_num}})
        text->SetText(ShownCount(count));
}

void DetailPinLunItem::ZanClick() { Press(CommentData::Like); }
void DetailPinLunItem::CaiClick() { Press(CommentData::Dislike); }

void DetailPinLunItem::Press(int vote) {
    const std::string scene = ThisNode().GetAbove<DetailPinLunPlane>()->SceneId();
    // Both functions hold copies and not `this`: the plane destroys its cells when it shows
    // another scene, and a vote may still be under way then.
    auto tell = [scene, id = std::string(commentData->comment_id)](int vote,
                                                                   const Callback<bool>& answered) {
        SceneDetailsController::GetInstance()->PinLunDianzan(scene, id, vote, answered);
    };
    auto show = [scene, said = commentData] { // the page may have been opened anew meanwhile
        Watcher::Dispatch(DetailPinLunPlane::Voted, scene, said->comment_id, said->stared);
    };
    commentData->Press(vote, tell, show);
    // Spreads the value that `stared` has right after the press; Press got the same function so
    // that a refusal can be spread too.
    show();
}

void DetailPinLunItem::TakeVote(const std::string& id, int vote) {
    if (commentData->comment_id != id)
        return;
    commentData->SetVote(vote);
    ShowVotes();
}
