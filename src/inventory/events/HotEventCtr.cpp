/*
 * Shows a pop-up about a running activity when a message names its kind. open_HotEventView checks
 * the kind, fetches the activity list and checks again when it arrives; Show then takes the first
 * activity that fits the kind's row in a fixed table. Unasked has a say in both checks and is told
 * once the page is up. A loaded scene closes the pop-up.
 */
#include "inventory/events/HotEventCtr.h"

#include "commerce/offers/Unasked.h"
#include "hub/activities/MainHomeActivityCenterProxy.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "inventory/events/HotEventView.h"
#include "net/http/WebManager.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/ScriptPages.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

DESCRIBE(HotEventCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

// What each tells of, as lists name it, and the page that its button opens.
struct HotKind {
    // An empty sub type fits whatever the activity has.
    const char *activity_type, *activity_sub_type;
    GameCustomEvent page;
};
static const HotKind& Of(HotType kind) {
    // Rows stand in the order of HotType, whose value is the index; a new kind needs its row at
    // the same place.
    static constexpr HotKind kinds[] = {{"1", "1", GameCustomEvent::EyelessBoxFirstView_Open},
                                        {"3", "", GameCustomEvent::OPEN_INVITEREWARD_VIEW},
                                        {"4", "", GameCustomEvent::ChipCollectView_Open}};
    return kinds[int(kind)];
}

void HotEventCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::Open_HotEventView, {this, &HotEventCtr::open_HotEventView});
    BindMsg(GameCustomEvent::Close_HotEventView, {this, &HotEventCtr::close_HotEventView});
    Unasked::GoWithHub({this, &HotEventCtr::close_HotEventView});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &HotEventCtr::close_HotEventView});
}

// One of their pages is a script's.
bool HotEventCtr::MayShow(HotType kind) const {
    return ScriptPages::Has(Of(kind).page) && Unasked::MayShow(EnumUIView::HotEventView, int(kind));
}

void HotEventCtr::open_HotEventView(const Any& payload) {
    const int kind = payload.As<int>();
    // The payload is a plain number and becomes an array index in Of, so the range is checked
    // before MayShow. The upper bound names the last kind and has to move if one is added behind
    // it.
    if (kind < 0 || kind > int(HotType::ChipCollectView) || !MayShow(HotType(kind)))
        return;
    auto came = [=, this](const List<Shared<MainHomeActivitySub>>& activities) {
        if (MayShow(HotType(kind))) // the user may have gone on meanwhile
            Show(HotType(kind), activities);
    };
    MainHomeActivityCenterProxy::GetActivityList({this, came}, Asking::Quiet);
}

void HotEventCtr::Show(HotType kind, const List<Shared<MainHomeActivitySub>>& activities) {
    const HotKind& wanted = Of(kind);
    // For kind 0 an activity of type "1" with sub type "2" is passed over, while for kind 1 type
    // "3" is enough. Zero time left still fits; a negative one doesn't.
    auto runs = [&](const Shared<MainHomeActivitySub>& one) {
        return one && one->activity_type == wanted.activity_type &&
               (!*wanted.activity_sub_type || one->activity_sub_type == wanted.activity_sub_type) &&
               one->TimeLeft().count() >= 0;
    };
    auto activity = std::ranges::find_if(activities, runs);
    // Leaves before Came, so a kind without a running activity isn't reported as shown.
    if (activity == activities.end())
        return;
    UIManager::Open(hotEventView, EnumUIView::HotEventView);
    hotEventView->InitView(kind, *activity);
    Unasked::Came(EnumUIView::HotEventView, int(kind));
}

void HotEventCtr::close_HotEventView() { UIManager::Close(hotEventView); }

// Raised before it is logged, so the first call writes 1.
void HotEventCtr::returnRoomNumAdd() { Log::Info(Format("第{0}次离开房间", ++returnRoomNum)); }
void HotEventCtr::intoShopNumAdd() { Log::Info(Format("第{0}次进入商城", ++intoShopNum)); }
