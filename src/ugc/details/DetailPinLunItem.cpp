#include "ugc/details/DetailPinLunItem.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/feed/CommentData.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(DetailPinLunItem, Behaviour,
         FIELDS(icon, pname, contendText, time, zannum, cainum, zhankai, zan, nozan, cai, nocai,
                huifupar, huifu),
         METHODS(ZanClick, CaiClick, ShowMoreHuiFuClick))

void DetailPinLunItem::SetData(const Shared<CommentData>& comment) {
    commentData = comment;
    agreed_ = comment->stared;
    if (comment->master) {
        icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(comment->master->user_id)));
        PictureLoader::ShowHead(icon, comment->master->avatar);
        pname->SetText(engine::PeersText(comment->master->nickname));
    }
    contendText->SetText(engine::PeersText(comment->content));
    time->SetText(
        GameTool::TimeOffsetShow(comment->create_time, MainAccountData::Instance()->ServerTime()));
    zhankai->ThisNode().SetActive(comment->replys_num > 0);
    ShowTranslated(zhankai, "{0}条回复", {ToText(comment->replys_num)});
    ShowVotes();
}

void DetailPinLunItem::ShowMoreHuiFuClick() {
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
    int vote = commentData->stared;
    zan->SetActive(vote == Like);
    nozan->SetActive(vote != Like);
    cai->SetActive(vote == Dislike);
    nocai->SetActive(vote != Dislike);
    ConstantUtils::SetLargeNumber(zannum, commentData->zan_num);
    ConstantUtils::SetLargeNumber(cainum, commentData->cai_num);
}

void DetailPinLunItem::SetVote(int vote) {
    int before = std::exchange(commentData->stared, vote);
    commentData->zan_num += int(vote == Like) - int(before == Like);
    commentData->cai_num += int(vote == Dislike) - int(before == Dislike);
    ShowVotes();
}

void DetailPinLunItem::ZanClick() { Press(Like); }
void DetailPinLunItem::CaiClick() { Press(Dislike); }

void DetailPinLunItem::Press(int vote) {
    int now = commentData->stared == vote ? None : vote;
    SetVote(now);
    auto answered = [=, this, press = ++presses_](bool isAgreed) {
        if (isAgreed)
            agreed_ = now;
        else if (press == presses_)
            SetVote(agreed_);
    };
    SceneDetailsController::GetInstance()->PinLunDianzan(
        ThisNode().GetAbove<DetailPinLunPlane>()->SceneId(), commentData->comment_id, now,
        {this, answered});
}
