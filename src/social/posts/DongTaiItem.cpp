/*
 * Fills a row of a list with a post and answers the taps on it. Rows are reused, so InitData may
 * bring another post while the film of the last one still plays. A film is either a still picture
 * or playing: StartAutoPlay begins it, and StopAutoPlay puts the picture back, also when
 * HeardAlone calls it. Taps lead to the feed, to DongTaiController or out as messages.
 */
#include "social/posts/DongTaiItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "media/album/FilmScreen.h"
#include "media/recording/AnimsLine.h"
#include "social/feed/DongTaiNewController.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiProxy.h"
#include "ui/mvc/ScriptPages.h"
#include "ui/widgets/HeardAlone.h"

DESCRIBE(DongTaiItem, PostBlock, FIELDS(paihangBtn, screen),
         METHODS(BgClick, PaiHangClick, HePaiBtnClcik, BuySameBtnClick, StartAutoPlay))

void DongTaiItem::InitData(const Shared<CircleData>& post, DongTaiType type, int index) {
    // Compares with the post shown so far, so it has to come before PostBlock::InitData. The same
    // post again, as after a new like, leaves its film running.
    if (roomData != post) { // the old film stops before the new picture fades in
        screen->Stop();
        ShowStill(*post);
    }
    PostBlock::InitData(post, type, index);
    constexpr int places = 20;
    // Ranks 1 to 20 show the badge; 0 and 21 hide it.
    paihangBtn->SetActive(post->rank >= 1 && post->rank <= places);
    // The badge may just have been hidden, so the search has to include inactive nodes.
    ShowTranslated(paihangBtn->GetBelow<engine::Label>(Inactive::Include), "图片占据排行榜第{0}名",
                   {ToText(post->rank)});
}

// -- Taps ----------------------------------------------------------------------------------------------------------

void DongTaiItem::BgClick() {
    StopAutoPlay();
    DongTaiNewController::GetInstance()->OpenPost(roomData, dongTaiType);
}

void DongTaiItem::PinLunClick() {
    TellAnalytics("click_pl_dt");
    SendMessage(GameCustomEvent::OPen_PinLun_View, std::string(roomData->post_id));
}

void DongTaiItem::ShowClick() {
    TellAnalytics("click_dongtaiimg");
    StopAutoPlay();
    if (roomData->type != CircleData::Show)
        return PostBlock::ShowClick();
    if (!ScriptPages::Has(GameCustomEvent::OPEN_ANIMRECORD_VIEW))
        return StepInside(); // without that page the hall plays it
    // Holds nothing of this row, which may show another post when the answer comes. A text that
    // can't be read as a recording opens nothing.
    auto play = [](const std::string& show) {
        if (auto record = engine::FromJson<AnimationsPlayer::RecordData>(show))
            SendMessage(GameCustomEvent::OPEN_ANIMRECORD_VIEW, record);
    };
    DongTaiProxy::GetShow(roomData->show_id, play);
}

void DongTaiItem::PaiHangClick() {
    DongTaiController::GetInstance()->DongTaiToPaiHang(roomData->rank_type, roomData->album_id);
}
void DongTaiItem::HePaiBtnClcik() {
    DongTaiController::GetInstance()->DongtaiToHePai(roomData->show_id, roomData->master->user_id);
}
void DongTaiItem::BuySameBtnClick() {
    DongTaiController::GetInstance()->DongTaiToBuy(roomData->post_id);
}

// -- Its film ------------------------------------------------------------------------------------------------------

void DongTaiItem::StartAutoPlay() {
    // HeardAlone learns how to stop this film before it starts.
    HeardAlone::Begin({this, &DongTaiItem::StopAutoPlay});
    screen->Btn_VideoPlay();
}

void DongTaiItem::StopAutoPlay() { ShowStill(*roomData); }
// Takes the post as an argument because InitData calls it while roomData is still the old one.
void DongTaiItem::ShowStill(const CircleData& post) {
    if (post.IsFilm())
        screen->ShowFilm(post.album_url, post.album_url_show);
}
