#include "inventory/events/ChipCollectController.h"

#include "commerce/payment/Purse.h"
#include "inventory/events/ChipCollectView.h"
#include "net/http/Order.h"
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
    SharedCall::Ask("activity/pieceCollectEnter", {{"activity_id", activityId}},
                    SharedCall::Read("", callback), &SharedCall::Ignore);
}
void ChipCollectProxy::PieceCollectReward(const std::string& activityId,
                                          const Callback<Shared<RewardData>>& callback,
                                          const Callback<Json>& refused) {
    const SharedCall::Form form{{"activity_id", activityId}};
    auto rewarded = [callback](const Json& reply) {
        if (!reply.Has("reward"))
            Purse::Refresh(); // the lost answer told what it cost
        callback(engine::FromJson<RewardData>(reply["reward"]));
    };
    auto find = [](const Json& reply) {
        return reply["status"].AsInt() == ChipCollectData::Owned ? reply : Json::Object();
    };
    Order::Send(PROTOCOLS::pieceCollectReward, form,
                Order::In("pieces " + activityId, "activity/pieceCollectEnter", form, find),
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
    const auto parts = payload.As<std::vector<Any>>();
    const auto id = parts.at(0).As<std::string>();
    const auto left = parts.at(1).As<std::chrono::seconds>();
    auto came = [=, this, asked = ++asked_](const Shared<ChipCollectData>& data) {
        if (asked == asked_)
            Show(id, left, data);
    };
    ChipCollectProxy::GetPieceCollectEnter(
        id, RoomDoors::IfStill(Callback<Shared<ChipCollectData>>(this, came)));
}

void ChipCollectController::Show(const std::string& activityId, std::chrono::seconds left,
                                 const Shared<ChipCollectData>& data) {
    UIManager::Open(view, EnumUIView::ChipCollectView);
    view->Frame()->Get<ChipCollectMono>()->Init(left, activityId, data);
}

void ChipCollectController::CloseView() {
    ++asked_; // what still comes is for nobody
    UIManager::Close(view);
}
