/*
 * Fills the page of one scene and passes its buttons on to SceneDetailsController. OnCreate
 * connects the buttons, the scroll view and the loading progress. SetData brings the scene and has
 * to come before ShowGoods, which may take back the stamina price that SetData shows, and before a
 * tap on the like or keep button, since ShowMarks reads `data`. SetOnline lists the rooms and
 * chooses the first one. Parts are found by their node names, so the template and this code have
 * to agree on them.
 */
#include "ugc/details/SceneDetailsView.h"

#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "proto/records/gooddata.h"
#include "room/RoomOnlineData.h"
#include "scene/LoadController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/SceneDetailInfo.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/homepage/VipFrame.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailIOnlineItem.h"
#include "ugc/details/DetailImageItem.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ugc/details/SceneDetailCost.h"
#include "ugc/details/ShowVideoImagePlane.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(SceneDetailsView, brask::uikit::BaseView)

using engine::Label;
using engine::Picture;

template <class T>
Ref<T> SceneDetailsView::Find(const char* node) const {
    // Searches below the frame on each call. The name is plain text, so a node renamed in the
    // template shows up only at run time.
    return Frame()->FindDeep(node)->Get<T>();
}

void SceneDetailsView::OnTap(const char* button, const Callback<>& action) {
    Find<engine::Button>(button)->clicked.Add(action);
}

void SceneDetailsView::OnCreate() {
    BaseView::OnCreate();
    auto controller = SceneDetailsController::GetInstance();
    OnTap("bg", {controller, &SceneDetailsController::ClickCloseScene});
    // The id is read at the tap and not now, when ShowMaster may not have set it yet.
    OnTap("masterBtn", {this, [this, controller] { controller->JumpTootherMain(masterids); }});
    OnTap("dianzanBtn", {this, &SceneDetailsView::DianZanBtnClick});
    OnTap("shoucangBtn", {this, &SceneDetailsView::ShouCangBtnClick});
    OnTap("joinBtn", {this, &SceneDetailsView::JoinBtnClick});
    OnTap("buyBtn", {this, &SceneDetailsView::BuyBtnClick});
    OnTap("playericon", {this, &SceneDetailsView::PlayerIconClick});
    playericon = Frame()->FindDeep("playericon");
    downpro = Find<engine::Progress>("downpro");
    scroll_ = Find<engine::ScrollView>("parcontent");
    scroll_->keepsDrags = true; // a short page can be pulled down too
    scroll_->dragEnded.Add({this, &SceneDetailsView::OnPulled});
    scroll_->moved.Add({this, &SceneDetailsView::ShowBar});
    LoadWatcher::On(LoadWatcher::LoadProgressValue, {this, &SceneDetailsView::SetDownPro});
    JoinGuide();
}

// Some steps of the guides for new users take place here.
void SceneDetailsView::JoinGuide() {
    auto guides = NewbieGuideController::GetInstance();
    if (!StartSwitches::Now().IsUseNewGuide || !guides || !guides->mDataModel)
        return;
    // The order matters: the first guide that is running opens and ends the search, so NewbieGuide
    // goes before WorldGuide.
    for (auto guide : {GuideType::NewbieGuide, GuideType::WorldGuide}) {
        if (!guides->mDataModel->CheckIsGuide(guide))
            continue;
        auto config = Create<NewbieGuideConfig>();
        config->mGuideType = guide;
        config->mguide_trigge_pos = Frame()->Name();
        config->mView = Frame();
        return SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
    }
}

// -- What it tells of the scene -------------------------------------------------------------------------------

void SceneDetailsView::SetData(const Shared<SceneDetailInfo>& info,
                               const Shared<CustomSceneInfo>& room) {
    data = info;
    auto translated = [&](const std::string& text) { return engine::PeersText(Translated(text)); };
    for (const char* name : {"sceneName", "PulledName"})
        Find<Label>(name)->SetText(translated(info->scene_name));
    Find<Label>("des")->SetText(translated(info->scene_desc));
    Frame()->FindDeep("des")->SetActive(!info->scene_desc.empty());
    ShowTranslated(Find<Label>("visit_num"), "{0}次到访",
                   {ConstantUtils::SetLargeNumber(info->people_num)});
    // The scene's background stands in where there is no picture of its own for the show.
    const std::string still =
        info->scene_show_image.empty() ? info->scene_bg : info->scene_show_image;
    Find<ShowVideoImagePlane>("showplane")
        ->ShowVideo(info->scene_show_type, info->scene_show, still);
    ShowMaster(*room);
    ShowPictures();
    ShowMarks();
    Find<SceneDetailCost>("Stamina")->Show(engine::ToInt(room->tl_need));
    Find<DetailPinLunPlane>("pinlun")->Show(info->scene_id);
}

void SceneDetailsView::ShowMaster(const CustomSceneInfo& room) {
    Frame()->FindDeep("masterBtn")->SetActive(bool(room.master));
    if (!room.master)
        return;
    // Kept for the tap on masterBtn, which is hidden when there is no master, so an id left from
    // before isn't used.
    masterids = room.master->user_id;
    auto icon = Find<Picture>("mastericon");
    PictureLoader::ShowHead(icon, room.master->avatar, masterids);
    VipFrame::Show(Find<Picture>("vip"), room.master->vip_level, room.master->vip_etime);
    Find<Label>("mastername")->SetText(engine::PeersText(room.master->nickname));
}

void SceneDetailsView::ShowPictures() {
    Frame()->FindDeep("imgList")->SetActive(!data->scene_banner.empty());
    auto cell = Frame()->FindDeep("imgItem");
    for (const auto& picture : data->scene_banner) {
        // The template cell is copied beside itself for each picture. Earlier copies aren't
        // removed here, so a second SetData on the same page would add to them.
        auto copy = cell->Copy(cell->Parent());
        copy->SetActive(true);
        copy->Get<DetailImageItem>()->SetData(picture, {this, &SceneDetailsView::ShowPlayerIcon});
    }
}

void SceneDetailsView::ShowMarks() {
    bool isLiked = data->is_stared == 1, isKept = data->is_collect == 1;
    Frame()->FindDeep("_zan")->SetActive(isLiked);
    Frame()->FindDeep("_nozan")->SetActive(!isLiked);
    ConstantUtils::SetLargeNumber(Find<Label>("dianzan_num"), data->zan_num);
    Frame()->FindDeep("_shoucang")->SetActive(isKept);
    Frame()->FindDeep("_noshoucang")->SetActive(!isKept);
}

void SceneDetailsView::ShowGoods(const Shared<gooddata>& goods, Button foot) {
    goods_ = goods;
    // A price in coins wins if it is above 0. With goods_jb 0 and goods_zs 60, the diamond and the
    // price of 60 show.
    bool isForCoins = engine::ToInt(goods->goods_jb) > 0;
    Frame()->FindDeep("goods")->SetActive(true);
    Frame()->FindDeep("Coin")->SetActive(isForCoins);
    Frame()->FindDeep("Diamond")->SetActive(!isForCoins);
    Find<Label>("goodsPrice")
        ->SetText(MainAccountData::MoneyNumShow(
            engine::ToInt(isForCoins ? goods->goods_jb : goods->goods_zs)));
    // Where the user can enter, joinBtn keeps that task and buyBtn does the buying.
    if (foot == Button::Enters)
        return;
    Frame()->FindDeep("buyBtn")->SetActive(false); // the page's main button buys
    // Also lifts the check in JoinBtnClick, which still runs for this button: a cost of 0 lets
    // CanEnter pass, so too little stamina doesn't stop a purchase.
    Find<SceneDetailCost>("Stamina")->Show(0);
    auto button = Frame()->FindDeep("joinBtn");
    button->GetBelow<engine::Icon>()->SetIcon("cart");
    ShowTranslated(button->GetBelow<Label>(), "买下它");
}

// -- The rooms that show it --------------------------------------------------------------------------------------

void SceneDetailsView::SetOnline(const List<Shared<RoomOnlineData>>& rooms) {
    auto cell = Frame()->FindDeep("onlineItem");
    int people = 0;
    if (rooms.empty()) { // one will be made for the first who comes
        cell->SetActive(true);
        // The template itself serves as the only row. It can do with an empty callback, because a
        // row without a room returns from its tap before calling it.
        detailImageItems.push_back(cell->Get<DetailIOnlineItem>());
        detailImageItems.back()->SetData({}, 0, {});
    }
    for (const auto& room : rooms) {
        auto copy = cell->Copy(cell->Parent());
        copy->SetActive(true);
        detailImageItems.push_back(copy->Get<DetailIOnlineItem>());
        detailImageItems.back()->SetData(room, int(detailImageItems.size()) - 1,
                                         {this, &SceneDetailsView::RefreshOnline});
        people += engine::ToInt(room->online_count);
    }
    ShowTranslated(Find<Label>("onlineNum"), "{0}人在这里", {ToText(people)});
    Frame()->FindDeep("onlineNum")->SetActive(people > 0);
    Frame()->FindDeep("onlineList")->SetActive(true);
    // Chooses the first room as a tap would: SetData left its mark off, so this switches it on,
    // sends the room's id and comes back through RefreshOnline. It needs the rows to be complete;
    // there is at least one, as the empty case has added the template.
    detailImageItems.front()->BtnClick();
}

void SceneDetailsView::RefreshOnline(const int& index) {
    // Each row compares the index with its own, so the old mark goes as the new one comes, and -1
    // clears them all.
    for (const auto& item : detailImageItems)
        item->Refresh(index);
}

// -- Buttons ----------------------------------------------------------------------------------------------------

void SceneDetailsView::DianZanBtnClick() {
    SceneDetailsController::GetInstance()->SceneDetailDianZan();
    // Draws the marks from `data` as the controller has left it by now; no answer from the server
    // is awaited here.
    ShowMarks();
}

void SceneDetailsView::ShouCangBtnClick() {
    SceneDetailsController::GetInstance()->SceneDetailShuoCang();
    ShowMarks();
}

void SceneDetailsView::JoinBtnClick() {
    // While the stamina is still unknown this passes, and the decision is left to the server.
    if (!Find<SceneDetailCost>("Stamina")->CanEnter())
        return Toast("体力不足");
    engine::KeepMemory keep; // the page may end in here
    SceneDetailsController::GetInstance()->ToScene();
    *ImageCard2Proxy::IsLoad = true; // people may have changed by the time the user is back
    SendMessage(GameCustomEvent::ON_COLLECTIONSCENE_CLOSE);
}

void SceneDetailsView::BuyBtnClick() { SceneDetailsController::GetInstance()->OfferCopy(goods_); }

// The bar only grows, and hides when everything is there.
void SceneDetailsView::SetDownPro(const float& num) {
    // This also keeps the hiding below to one time: once the bar stands at 1, another 1 ends here.
    if (num <= downpro->Value())
        return;
    downpro->SetValue(num);
    if (num >= 1)
        engine::CallLater(downpro, 0.5f,
                          {downpro, [bar = downpro] { bar->ThisNode().SetActive(false); }});
}

// Where the room's name has gone up, the bar tells it.
void SceneDetailsView::ShowBar(const Vector2&) {
    auto areaOf = [this](const char* part) {
        return Frame()->FindDeep(part)->Rectangle().AreaIn(*Frame());
    };
    // Both areas are measured in the frame's coordinates, so they can be compared although the
    // name scrolls and has another parent.
    const bool isThere = areaOf("sceneName").Top() > areaOf("Pulled").y;
    // This runs with each movement of the page, so a fade starts only when the state changes; else
    // every movement would start another.
    if (std::exchange(isBarThere_, isThere) != isThere)
        Find<engine::CanvasGroup>("Pulled")->FadeTo(isThere ? 1 : 0, 0.1f);
}

// Pulled down far enough, it leaves.
void SceneDetailsView::OnPulled(const engine::PointerEvent&) {
    constexpr float far = -230;
    // Pulling down makes the offset negative: at -100 the page stays, at -240 it leaves.
    if (scroll_->Offset().y > far)
        return;
    auto& page = Frame()->Rectangle();
    // Scrolling and taps go off before the slide, so that no second pull or button comes in during
    // its 0.3 seconds.
    scroll_->SetEnabled(false);
    Frame()->GetOrAdd<engine::CanvasGroup>()->SetInteractable(false);
    engine::StartTween(
        this, 0.3f,
        [&page, height = page.Height()](float t) { page.SetAnchoredPosition({0, -height * t}); })
        .OnComplete(
            {SceneDetailsController::GetInstance(), &SceneDetailsController::ClickCloseScene});
}

// -- A picture over the whole width --------------------------------------------------------------------------------

void SceneDetailsView::ShowPlayerIcon(const Ref<engine::Texture>& picture) {
    playericon->SetActive(true);
    auto large = playericon->Child(0)->Get<Picture>();
    large->SetTexture(picture);
    float width = Frame()->Rectangle().Width();
    // As wide as the page, with the height in proportion: 800 by 600 on a width of 1000 becomes
    // 1000 by 750.
    Vector2 size = {width, width * float(picture->Height()) / float(picture->Width())};
    // The shrinking from an earlier tap may still run, and two tweens would both set the size.
    engine::KillTweens(large);
    engine::StartTween(large, 0.5f,
                       [large, size](float t) { large->ThisNode().Rectangle().SetSize(size * t); });
}

void SceneDetailsView::PlayerIconClick() {
    auto large = playericon->Child(0)->Get<Picture>();
    engine::KillTweens(large);
    // Shrinks from the size it has now and not from the full one, so a tap while it is still
    // growing makes no jump. The node around it is switched off at the end, when nothing is left
    // to see.
    engine::StartTween(large, 0.5f, [large, size = large->ThisNode().Rectangle().Size()](float t) {
        large->ThisNode().Rectangle().SetSize(size * (1 - t));
    }).OnComplete({playericon, [this] { playericon->SetActive(false); }});
}
