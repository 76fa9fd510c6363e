#include "ugc/details/DetailPinLunItem.h"

#include "config/account/MainAccountData.h"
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

DESCRIBE(DetailPinLunItem, Behaviour, FIELDS(icon, pname, contendText, time, zannum, zan, nozan),
         METHODS(ZanClick))

void DetailPinLunItem::SetData(const Shared<CommentData>& comment) {
    commentData = comment;
    if (comment->master) {
        icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(comment->master->user_id)));
        PictureLoader::ShowHead(icon, comment->master->avatar);
        pname->SetText(engine::PeersText(comment->master->nickname));
    }
    contendText->SetText(engine::PeersText(comment->content));
    time->SetText(
        GameTool::TimeOffsetShow(comment->create_time, MainAccountData::Instance()->ServerTime()));
    ShowVotes();
}

void DetailPinLunItem::ShowVotes() {
    zan->SetActive(commentData->stared == 1);
    nozan->SetActive(commentData->stared != 1);
    ConstantUtils::SetLargeNumber(zannum, commentData->zan_num);
}

void DetailPinLunItem::Vote(int vote) {
    commentData->zan_num += int(vote == 1) - int(commentData->stared == 1);
    commentData->stared = vote;
    ShowVotes();
}

void DetailPinLunItem::ZanClick() {
    int before = commentData->stared, now = before == 1 ? 0 : 1;
    Vote(now);
    SceneDetailsController::GetInstance()->PinLunDianzan(
        ThisNode().GetAbove<DetailPinLunPlane>()->SceneId(), commentData->comment_id, now,
        {this, [=, this] { Vote(before); }});
}
