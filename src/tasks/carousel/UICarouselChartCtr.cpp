/*
 * Opens and closes the page of slides and turns the screen for it. A loaded scene, a scene asked
 * for by name and slides handed in by others all end in Open, which allows one page at a time.
 * Only OnOpenView looks up and notes on the device what was seen. How the screen stood is kept on
 * the page itself and restored by OnCloseView.
 */
#include "tasks/carousel/UICarouselChartCtr.h"

#include "config/tables/CfgManager.h"
#include "core/module/MoxEventType.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/carousel/CarouselChartView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(UICarouselChartCtr, brask::uikit::BaseController)
DESCRIBE(UICarouselChartView, AddCanvasGroupBase)

void UICarouselChartView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    carouselChartView = Frame()->Get<CarouselChartView>();
    // Has to be read before the turn, or the page would remember its own wide screen instead of
    // the one to go back to.
    wasWide = *LandScapeChange::isLandscape;
    LandScapeChange::ScreenOrientation(true);
}

void UICarouselChartCtr::Init() {
    BaseController::Init();
    using C = UICarouselChartCtr;
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, {this, &C::OnSceneLoaded});
    Watcher::On(MoxEventType::ShowGuideView, {this, &C::OnOpenView1});
    BindMsg(GameCustomEvent::OPEN_UICAROUSEL_CHART_VIEW, {this, &C::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_UICAROUSEL_CHART_FOROTHER_VIEW, {this, &C::OnOpenViewForOther});
    BindMsg(GameCustomEvent::CLOSE_UICAROUSEL_CHART_VIEW, {this, &C::OnCloseView});
}

void UICarouselChartCtr::OnSceneLoaded() {
    auto guide = NewbieGuideController::GetInstance();
    // The newcomer's guide goes first: while it runs, a room shows no slides and isn't marked as
    // seen.
    if (guide && guide->NewGuideIsUse(GuideType::NewbieGuide))
        return;
    // Sent before the check below, since it may be what starts the MoveGuide that the check looks
    // for.
    SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "MoveGuide");
    if (guide && guide->mDataModel && guide->mDataModel->CheckIsGuide(GuideType::MoveGuide))
        return;
    if (auto room = RoomSync::GetInstance()->GetRoomData()) {
        Log::Info("场景id" + room->scene_id);
        SendMessage(GameCustomEvent::OPEN_UICAROUSEL_CHART_VIEW, std::string(room->scene_id));
    }
}

static Shared<CFG_Vantor_guide_scene> Row(const std::string& sceneId) {
    const auto* row = CfgManager::Instance().dic_vantor_guide_scene.Get(sceneId);
    return row ? *row : nullptr;
}

// True the first time on this device.
static bool MarkSeen(const std::string& id) {
    const std::string key = "Scene_id" + id;
    bool isFirst = !GameTool::HasKey(key);
    // Written at each call, so asking is also marking: a second call with the same id gives false.
    GameTool::SetString(key, "1");
    return isFirst;
}

void UICarouselChartCtr::OnOpenView(const Any& sceneId) {
    const std::string id = sceneId.As<std::string>();
    auto row = Row(id);
    // The row is checked first, so a scene without one is not marked.
    if (!row || !MarkSeen(id))
        return;
    const std::string guide = row->guide_id; // several scenes may share one
    // Scene and guide ids share one set of keys, so the comparison must come first: scene "7" with
    // guide "7" has just marked "7" itself and would otherwise find it seen. If scene "8" has
    // guide "7" too, its own key is new, but "7" is known and nothing opens.
    if (guide == id || MarkSeen(guide))
        Open(row->guide_content, row->guide_type);
}
void UICarouselChartCtr::OnOpenView1(const std::string& sceneId) {
    // Neither reads nor sets the marks, so it opens however often the slides were shown.
    if (auto row = Row(sceneId))
        Open(row->guide_content, row->guide_type);
}
void UICarouselChartCtr::OnOpenViewForOther(const Any& slides) {
    const auto wanted = slides.As<Slides>();
    auto page = Open(wanted.json, CarouselChartView::Pictures);
    // The action waits for the page to close; if no page came up, it isn't called.
    if (page && wanted.seen)
        page->SetAct(wanted.seen);
}

Ref<CarouselChartView> UICarouselChartCtr::Open(const std::string& slides,
                                                const std::string& type) {
    // An earlier page must close first, as this turns the screen back before the new page notes
    // how it stands.
    OnCloseView();
    uICarouselChartView = brask::uikit::UIManager::Inst()
                              ->PushView(EnumUIView::UICarouselChartView)
                              .As<UICarouselChartView>();
    if (!uICarouselChartView)
        return {};
    uICarouselChartView->carouselChartView->SetData(slides, type);
    return uICarouselChartView->carouselChartView;
}

void UICarouselChartCtr::OnCloseView() {
    // With no page open the screen must stay as it is, as there is nothing to restore.
    if (!uICarouselChartView)
        return;
    // Copied before the page that holds it is closed.
    const bool wasWide = uICarouselChartView->wasWide;
    brask::uikit::UIManager::Close(uICarouselChartView);
    LandScapeChange::ScreenOrientation(wasWide);
}
