/*
 * Opens and closes the page of collected pieces and makes its two server calls. An open message
 * first fetches the data, and the page appears when the reply arrives, so a failed request shows
 * nothing. Opening and closing both advance asked_, which makes replies to earlier requests void;
 * a scene change closes the page as well.
 */
#include "inventory/events/ChipCollectController.h"

#include "hub/activities/MainHomeActivitySub.h"
#include "inventory/events/ChipCollectView.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "room/RoomDoors.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PieceListData, Record, FIELDS(piece_id, piece_name, piece_icon, piece_icon_nohave, count))
DESCRIBE(ChipCollectData, Record, FIELDS(one, status, icons, piece_list))
DESCRIBE(ChipCollectController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void ChipCollectProxy::GetPieceCollectEnter(const std::string& activityId,
                                            const Callback<Shared<ChipCollectData>>& callback) {
    // A failure goes to Ignore and not to the callback, so a caller must not wait for an answer in
    // each case.
    SharedCall::Ask("activity/pieceCollectEnter", {{"activity_id", activityId}},
                    SharedCall::Read("", callback), &SharedCall::Ignore);
}
void ChipCollectProxy::PieceCollectReward(const std::string& activityId,
                                          const Callback<Shared<RewardData>>& callback,
                                          const Callback<Json>& refused) {
    auto rewarded = [callback](const Json& reply) {
        callback(engine::FromJson<RewardData>(reply["reward"]));
    };
    SharedCall::Ask(PROTOCOLS::pieceCollectReward, {{"activity_id", activityId}},
                    Callback<Json>(rewarded), refused);
}

void ChipCollectController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::ChipCollectView_Open, {this, &ChipCollectController::OpenView});
    BindMsg(GameCustomEvent::ChipCollectView_Close, {this, &ChipCollectController::CloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &ChipCollectController::CloseView});
}

void ChipCollectController::OpenView(const Any& payload) {
    const auto page = payload.As<PiecesOpening>();
    asked_.Next();
    // The lambda copies page, as the payload may be gone when the reply comes. IfWanted drops the
    // reply if another open or close came in between.
    const Callback<Shared<ChipCollectData>> came =
        asked_.IfWanted([=, this](const auto& data) { Show(page, data); });
    ChipCollectProxy::GetPieceCollectEnter(page.activityId, RoomDoors::IfStill(came));
}

void ChipCollectController::Show(const PiecesOpening& page, const Shared<ChipCollectData>& data) {
    // Open has to come first, since it sets view, which the next line uses.
    UIManager::Open(view, EnumUIView::ChipCollectView);
    view->Frame()->Get<ChipCollectMono>()->Init(page.left, page.activityId, data);
}

void ChipCollectController::CloseView() {
    // Without this, a reply still on its way would open the page again after it was closed.
    asked_.Next();
    UIManager::Close(view);
}
