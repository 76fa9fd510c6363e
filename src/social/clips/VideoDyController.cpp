/*
 * Opens and closes the film feed on messages, fetches its pages, and leads from a film into a room
 * with its scene. Init sets the static instance through which the view and its rows reach these
 * methods, so it has to run before them. dyView is handed to UIManager for opening and closing,
 * and also tells a late reply whether its view is still the open one.
 */
#include "social/clips/VideoDyController.h"

#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "social/CloseForRooms.h"
#include "social/clips/VideoDyView.h"
#include "social/feed/DongTaiNewController.h"
#include "ugc/SceneDetailsController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(VideoDyController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void VideoDyController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OpenVideoDyView, {this, &VideoDyController::OnOpenView});
    BindMsg(GameCustomEvent::CloseVideoDyView, {this, &VideoDyController::CloseDongTai});
    CloseInRooms(*this, {this, &VideoDyController::CloseDongTai});
}

void VideoDyController::OnOpenView() {
    Log::Info("动态 OnOpenView");
    UIManager::Open(dyView, EnumUIView::VideoDyView);
}

void VideoDyController::CloseDongTai() {
    Log::Info("动态 CloseDongTai");
    UIManager::Close(dyView);
}

void VideoDyController::GetVideoDyData(Tab tab, int page, const Callback<Shared<CircleList>>& came,
                                       const Callback<>& refused) {
    constexpr int films = 2;
    auto take = [came](const Shared<CircleList>& posts) {
        // The rows read post->master without a test, so posts lacking it are dropped before anyone
        // sees them.
        std::erase_if(posts->list, [](const auto& post) { return !post || !post->master; });
        DongTaiNewController::GetInstance()->CatchUp(posts->list);
        came(posts);
    };
    // Only the first page counts as busy; later ones are fetched while films play.
    SharedCall::Ask(
        tab == Followed ? PROTOCOLS::circlecircleFollow : PROTOCOLS::circlecircleRecommend,
        {{"type", films}, {"page", page}},
        SharedCall::Read("post_list", Callback<Shared<CircleList>>(take)),
        [refused](const Json&) { refused(); }, SharedCall::BusyIf(page == 1));
}

void VideoDyController::JumpToScene(const std::string& scene_id) {
    auto enter = [this, view = dyView](const Shared<RoomData>& room) {
        // Compares with the view of the moment of the tap, so a room that arrives after closing,
        // or after closing and opening again, pulls nobody away.
        if (view != dyView)
            return; // the user has left
        SendMessage(GameCustomEvent::CloseVideoDyView);
        SceneDetailsController::GetInstance()->JumpToRefreshScene(room, 1);
    };
    RoomDoors::Ask(PROTOCOLS::roomDataBySceneId, {{"scene_id", scene_id}},
                   SharedCall::Read("room_data", Callback<Shared<RoomData>>(this, enter)));
}
