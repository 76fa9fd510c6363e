#include "commerce/offers/TimeActivityControl.h"

#include "commerce/offers/TimeActivityView.h"
#include "commerce/offers/Unasked.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "scene/RefreshSceneController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(TimeActivityControl, brask::uikit::BaseController)

using brask::uikit::UIManager;

void TimeActivityControl::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::Open_TimeActivityView,
            {this, &TimeActivityControl::open_TimeActivityView});
    BindMsg(GameCustomEvent::Close_TimeActivityView,
            {this, &TimeActivityControl::close_TimeActivityView});
    Callback<> leave = {this, [this] {
                            if (timeActivityView)
                                close_TimeActivityView();
                        }};
    Unasked::GoWithHub(leave);
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, leave);
}

void TimeActivityControl::open_TimeActivityView(const Any& data) {
    const auto parts = data.As<std::vector<Any>>();
    const auto left = parts.at(0).As<std::chrono::seconds>();
    const auto offer = parts.at(1).As<Shared<MainHomeActivitySubExtend>>();
    const bool isTapped = parts.at(2).As<int>() != ByItself;
    constexpr std::size_t goods = 2;
    if (!offer || offer->goods.size() < goods) // nobody could buy it
        return;
    if (!isTapped) {
        if (!Unasked::MayShow(EnumUIView::TimeActivityView))
            return;
        Unasked::Came(EnumUIView::TimeActivityView);
    }
    UIManager::Open(timeActivityView, EnumUIView::TimeActivityView);
    timeActivityView->InitData(left, offer);
}

void TimeActivityControl::close_TimeActivityView() {
    Unasked::Went(EnumUIView::TimeActivityView);
    UIManager::Close(timeActivityView);
}
