/*
 * Opens and closes the page of rooms on two events, and makes the requests for its lists. Both
 * lists go through AskFor and differ only in their path; a page that arrives goes to act, and a
 * failure calls failed. SceneTo first asks for the room's data and enters the room once that has
 * come.
 */
#include "hub/rooms/CollectionSceneController.h"

#include "hub/MainController.h"
#include "hub/rooms/CollectSceneData.h"
#include "hub/rooms/CollectionSceneView.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CollectionSceneController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void CollectionSceneController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::ON_COLLECTIONSCENE_OPEN,
            {this, &CollectionSceneController::OnOpenCollectView});
    BindMsg(GameCustomEvent::ON_COLLECTIONSCENE_CLOSE,
            {this, &CollectionSceneController::OnCloseView});
}

void CollectionSceneController::OnOpenCollectView() {
    UIManager::Open(mView, EnumUIView::CollectionSceneView);
}

void CollectionSceneController::OnCloseView() {
    // Without a view the event does nothing, and mCloseCall is kept for a later close.
    if (!mView)
        return;
    UIManager::Close(mView);
    // The callback is taken out before it runs, so it runs once and may itself set the next one.
    std::exchange(mCloseCall, {})();
}

void CollectionSceneController::SceneTo(const std::string& room_id, const Callback<>& shut) {
    // An empty id ends here with a toast: nothing is asked, and shut isn't called.
    if (room_id.empty())
        return Toast("房间不存在");
    Callback<Shared<RoomData>> open = [](const auto& room) {
        MainController::GetInstance()->JumpToScene(room);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room_id}}, SharedCall::Read("room_data", open),
                   shut);
}

static void AskFor(const char* path, int page, const CollectionSceneController::Rooms& act,
                   const Callback<>& failed) {
    // The reply to a failed request is dropped, so the caller learns that the page didn't come,
    // but not why.
    SharedCall::Ask(
        path, {{"page", page}, {"pageSize", CollectionSceneController::pageLenth}},
        SharedCall::Read("scene_list", act), [failed](const Json&) { failed(); }, Asking::Quiet);
}
void CollectionSceneController::ResSceneBeenList(int page, const Rooms& act,
                                                 const Callback<>& failed) {
    AskFor(PROTOCOLS::userRoomJoinList, page, act, failed);
}
void CollectionSceneController::ResSceneLikeList(int page, const Rooms& act,
                                                 const Callback<>& failed) {
    AskFor(PROTOCOLS::userStarList, page, act, failed);
}
