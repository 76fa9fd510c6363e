/*
 * Opens and closes the page of the timed offer on request. Offers that come up by themselves must
 * pass Unasked first and are reported to it. Leaving the hub or loading a scene closes an open
 * page.
 */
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
    // Both events can come without an open page; the check keeps Went from being reported then.
    Callback<> leave = {this, [this] {
                            if (timeActivityView)
                                close_TimeActivityView();
                        }};
    Unasked::GoWithHub(leave);
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, leave);
}

void TimeActivityControl::open_TimeActivityView(const Any& data) {
    const auto [left, offer, isUnasked] = data.As<OfferOpening>();
    // The view reads goods[0] and goods[1] without checking, so this is where that is ensured.
    constexpr std::size_t goods = 2;
    if (!offer || offer->goods.size() < goods) // nobody could buy it
        return;
    // An offer the user asked for skips this and opens in any case.
    if (isUnasked) {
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
