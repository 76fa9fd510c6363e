/*
 * Fills a block with a post and answers the taps on it. InitData sets `roomData`, which every
 * other method reads, so it has to come first, with a post that has an author. Marks and author
 * are renewed on each call, text and picture only for another post. Taps go on to controllers or
 * out as messages, mostly with the ids from `roomData`.
 */
#include "social/feed/PostBlock.h"

#include "config/account/MainAccountData.h"
#include "engine/gfx/Texture.h"
#include "engine/layout/LayoutSize.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "platform/PalluPlatformSDK.h"
#include "social/ShareManager.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/VipFrame.h"
#include "social/homepage/frame/PersonPage.h"
#include "ugc/report/AccusationController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownCount.h"

using engine::Theme;

DESCRIBE(PostBlock, Behaviour,
         FIELDS(resImg, picon, vip, pname, createtime, content, diannumText, pinlunNum,
                noguanzhuTip, guanzhuedTip, nodianzanTip, dianzanTip, dianzanani, report, film,
                show, texmaskWidth, texminHeight, texmaxHeight),
         METHODS(ShowClick, ToUserInfo, GuanZhuClick, DianZanClick, PinLunClick, ShareClick,
                 StepInside, JubaoClick))

void PostBlock::InitData(const Shared<CircleData>& post, DongTaiType type, int index) {
    // Compared before `roomData` is replaced, since afterwards the two would always be the same.
    bool isNew = !roomData || roomData->post_id != post->post_id;
    roomData = post;
    dongTaiType = type;
    ShowMarks();
    ShowAuthor();
    if (!isNew)
        return;
    // Reached only when the block turns to another post, so refreshing the same one doesn't count
    // it again.
    if (dongTaiType == DongTaiType::Find)
        DongTaiNewController::GetInstance()->AddDongTaiStatistics(post->post_id, index);

    AgeText::Show(createtime, engine::ToInt(post->create_time));
    content->SetText(engine::PeersText(post->content));
    content->ThisNode().SetActive(!post->content.empty());

    // A show's film counts, too.
    const bool isShow = post->type == CircleData::Show || !post->show_id.empty();
    film->SetActive(post->IsFilm() && !isShow);
    show->SetActive(isShow);
    // Takes the size the post states, so the block has its height before the picture arrives;
    // FadeIn corrects it where none was stated.
    _setTexture(post->width, post->height);
    resImg->SetFill(Theme::Current().MoodOf(engine::ToLong(post->post_id)));
    PictureLoader::Show(resImg, post->album_url_show, DownType::Album, {this, &PostBlock::FadeIn});
}

// Who renames themselves, or becomes VIP, does so with all their posts.
void PostBlock::ShowAuthor() {
    const MasterData& author = *roomData->master;
    // Holds everything of the author that is drawn below. A value that is drawn but missing here
    // would stay old when it alone changes.
    std::vector<std::string> now{author.user_id, author.nickname, author.avatar,
                                 ToText(author.vip_level), ToText(author.vip_etime)};
    if (std::exchange(author_, now) == now)
        return;
    if (report) // a post's own page has this button at its top
        report->SetActive(author.user_id != OwnId());
    pname->SetText(engine::PeersText(author.nickname));
    PictureLoader::ShowHead(picon, author.avatar, author.user_id);
    VipFrame::Show(vip, author.vip_level, author.vip_etime);
}

void PostBlock::ShowMarks() {
    bool isFollowed = MakingFriendProxy::IsFollowed(roomData->master->follow),
         isLiked = roomData->stared == 1;
    // One's own posts show neither mark, others exactly one of the two where following is offered.
    bool mayFollow = MayFollow() && roomData->master->user_id != OwnId();
    noguanzhuTip->SetActive(mayFollow && !isFollowed);
    guanzhuedTip->SetActive(mayFollow && isFollowed);
    nodianzanTip->SetActive(!isLiked);
    dianzanTip->SetActive(isLiked);
    diannumText->SetText(ShownCount(roomData->star_num));
    pinlunNum->SetText(ShownCount(roomData->comment_num));
}

// Works out the height from the width. If `texmaskWidth` is 900, a page of 1080 leaves 900, and a
// picture of 1200 by 800 gets 600; on a page of 1280 it is 1100 wide and about 733 high. Without a
// stated size it is square. The limits come last: with 400 as the least, a picture of 900 by 300
// still gets 400.
void PostBlock::_setTexture(int width, int height) {
    constexpr float PhonesPage = 1080; // tablets' are wider
    const Node& page = engine::Canvas::Of(ThisNode())->Root().ThisNode();
    const float wide = texmaskWidth + page.Rectangle().Width() - PhonesPage;
    const float high = width > 0 && height > 0 ? wide * float(height) / float(width) : wide;
    const Vector2 size{-1, std::clamp(high, texminHeight, texmaxHeight)};
    auto frame = resImg->ThisNode().GetOrAdd<engine::LayoutSize>();
    frame->SetLeast(size); // the template's is too high for wide pictures
    frame->SetPreferred(size);
}

void PostBlock::FadeIn() {
    // Not all posts say how large theirs is.
    if (auto picture = resImg->Texture();
        picture && (roomData->width <= 0 || roomData->height <= 0))
        _setTexture(picture->Width(), picture->Height());
    // An older fade may still be running on this picture, and both would set its colour.
    engine::KillTweens(resImg);
    resImg->SetColour(Colour::White.WithAlpha(0));
    engine::TweenTo(*resImg, &engine::Visual::Colour, &engine::Visual::SetColour, Colour::White,
                    0.6f);
}

// Finishes the fade rather than just stopping it, or a block hidden halfway would come back with a
// pale picture.
void PostBlock::Disabled() { engine::KillTweens(resImg, engine::Tween::End::AtTarget); }

// -- Taps ----------------------------------------------------------------------------------------------

void PostBlock::TellAnalytics(const std::string& event) const {
    PalluPlatformSDK::GetInstance()->TaEvent(event, Json::Object({{"dt_id", roomData->post_id}}));
}

void PostBlock::DianZanClick() {
    TellAnalytics("zan_dongtai");
    // DianZan changes the shared post before it returns, without waiting for the server. The marks
    // and the animation after it depend on that: called earlier, they would show the state before
    // the tap.
    DongTaiNewController::GetInstance()->DianZan(roomData);
    ShowMarks();
    dianzanani->Play(roomData->stared ? "dianzan" : "nodianzan");
}

void PostBlock::GuanZhuClick() {
    auto controller = DongTaiNewController::GetInstance();
    // Which way it goes depends on the author's record at the time of the tap. The marks aren't
    // redrawn here but with the next InitData or like.
    if (MakingFriendProxy::IsFollowed(roomData->master->follow))
        controller->CancelFollowFriend(roomData->master->user_id);
    else
        controller->FollowFriend(roomData->master->user_id);
}

void PostBlock::ShowClick() { DongTaiNewController::GetInstance()->ShowPicture(*roomData); }
void PostBlock::StepInside() { SendMessage(GameCustomEvent::OPEN_DDTC, roomData); }

void PostBlock::ShareClick() {
    ShareManager::GetInstance()->SharePost(roomData->post_id, roomData->master->user_id);
}

void PostBlock::ToUserInfo() {
    // On the author's own page the tap does nothing, as it would open the same page again.
    // Elsewhere there is no PersonPage above, or it belongs to someone else.
    if (auto page = ThisNode().GetAbove<PersonPage>();
        page && page->uid == roomData->master->user_id)
        return;
    DongTaiNewController::GetInstance()->ToUserInfo(roomData->master->user_id);
}

void PostBlock::JubaoClick() {
    // Names both the author and the post, so that a report can tell which of the author's posts it
    // is about.
    SendMessage(GameCustomEvent::ON_OPEN_MORE,
                Accusation::Of(roomData->master->user_id, roomData->post_id));
}
