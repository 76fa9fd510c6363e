/*
 * Shows slides from a JSON list one page at a time, as pictures or as clips. SetData reads them,
 * ShowBanner makes a copy of the template for each, and ShowPage sets dots, buttons and text and
 * starts the clip if there is one. The arrows and the finger only move scrollRect, whose changed
 * event leads back to ShowPage. CloseFun ends the clip and sends the message on which the page is
 * closed.
 */
#include "tasks/carousel/CarouselChartView.h"

#include "engine/controls/ItemStops.h"
#include "engine/controls/PageDots.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/YoutuBeController.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(CarouslChatData, Record, FIELDS(pic, str))
DESCRIBE(CarouselChartView, Behaviour,
         FIELDS(bannerGrid, bannerobj, scrollRect, dianGrid, btn_finish, tran_close, btn_left,
                btn_right, txt_desc),
         METHODS(LeftFun, RightFun, CloseFun))

void CarouselChartView::Created() {
    bannerobj->SetActive(false);
    scrollRect->changed.Add({this, &CarouselChartView::ShowPage});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &CarouselChartView::CloseFun});
}
// The page can also go without CloseFun, and the player must be given back then too.
void CarouselChartView::Destroyed() { StopClip(); }

void CarouselChartView::SetData(const std::string& slides, const std::string& guideType) {
    guide_type = guideType;
    guideData.clear();
    auto json = Json::Parse(slides);
    // Text that is no JSON array leaves guideData empty; the page still opens, with its finish
    // button and no slide.
    if (json && json->IsArray())
        for (const Json& item : json->Items())
            if (auto slide = engine::FromJson<CarouslChatData>(item))
                guideData.push_back(slide);
    if (guideData.empty())
        Log::Warning("a carousel without slides: " + slides);
    ShowBanner();
}

void CarouselChartView::ShowBanner() {
    for (const auto& data : guideData) {
        // Copies are only added here, so SetData is meant for a newly opened page.
        auto slide = bannerobj->Copy(bannerGrid);
        slide->SetActive(true);
        if (guide_type == Pictures)
            PictureLoader::Show(slide->GetBelow<engine::Picture>(), data->pic, DownType::Texture);
    }
    Log::Info("播放引导视频*****" + ToText(guideData.size()));
    dianGrid->SetCount(int(guideData.size()));
    dianGrid->ThisNode().SetActive(guideData.size() > 1);
    ShowPage(0);
}

void CarouselChartView::ShowPage(const int& index) {
    // With 3 slides last is 2: page 0 has the right arrow, page 1 both, page 2 the left one and
    // the finish button. A single slide has neither arrows nor tran_close. Without slides last is
    // -1, so only the finish button shows and the method returns before it reads a slide.
    const int last = int(guideData.size()) - 1;
    dianGrid->SetPage(float(index));
    btn_left->SetActive(index > 0);
    btn_right->SetActive(index < last);
    btn_finish->SetActive(index >= last);
    tran_close->SetActive(last > 0);
    txt_desc->ThisNode().SetActive(index <= last && !guideData[std::size_t(index)]->str.empty());
    if (index > last)
        return;
    ConstantUtils::SetMultipleLanguageText(txt_desc, guideData[std::size_t(index)]->str);
    if (guide_type == Videos)
        PlayClip(index);
}

// All slides share one player, whose last picture stays until the next clip begins.
void CarouselChartView::PlayClip(int index) {
    auto player = YoutuBeController::GetInstance();
    isPlaying_ = true;
    silence_.Hold(RoomSilence::All);
    // The slide before has to let go of the shared texture, or it would show the next clip as
    // well.
    if (film_)
        film_->SetTexture(nullptr);
    film_ = bannerGrid->Child(index + 1)->GetBelow<engine::Picture>(); // after the template
    auto show = [player, onto = film_] { onto->SetTexture(player->GetRenderTexture()); };
    player->Play(guideData[std::size_t(index)]->pic, {film_, show},
                 &YoutuBeController::SayIfFailed);
}

void CarouselChartView::StopClip() {
    silence_.Free();
    auto player = YoutuBeController::GetInstance();
    // CloseFun and Destroyed both come here; the exchange lets only the first of them stop the
    // player and give it back.
    if (!std::exchange(isPlaying_, false) || !player)
        return;
    player->Stop();
    player->GiveBack();
}

void CarouselChartView::LeftFun() { scrollRect->GoTo(scrollRect->Current() - 1); }
void CarouselChartView::RightFun() { scrollRect->GoTo(scrollRect->Current() + 1); }

// The step counts from the page where the finger came: from page 2, step 1 leads to 3 and step 0
// back to 2, wherever the scroll stands when the finger leaves.
void CarouselChartView::OnBeginDrag() { page_ = scrollRect->Current(); }
void CarouselChartView::OnEndDrag(int step) { scrollRect->GoTo(page_ + step); }

void CarouselChartView::CloseFun() {
    StopClip();
    // Emptied before it is called, so a second CloseFun, even one that the action itself sets off,
    // can't run it again.
    std::exchange(closeAct, {})();
    SendMessage(GameCustomEvent::CLOSE_UICAROUSEL_CHART_VIEW);
}
