/*
 * Turns what the server says about the link, rooms and rewards into calls and events on the
 * client. A typed message reaches its command parsed, in Handle, and a plain one as an Any, in
 * Execute. The link's start leads to the login, and a heartbeat's answer sets the server's time
 * for those who go by it. Who is online and what was won goes on over Watcher, while the answers
 * about leaving, dismissing and restoring are just logged or counted.
 */
#include "server/commands/LinkCommads.h"

#include "core/events/MessageTypes.h"
#include "net/ServerDay.h"
#include "npc/ai/NPCRoleAiStateController.h"
#include "platform/PalluPlatformSDK.h"
#include "server/NetworkController.h"

DESCRIBE(ConnectCommad, ICommads)
DESCRIBE(HeartbeatResponeCommad, ICommads)
DESCRIBE(RoomLeaveResponseCommad, ICommads)
DESCRIBE(RoomOnlinePushCommad, ICommads)
DESCRIBE(RoomOfflinePushCommad, ICommads)
DESCRIBE(RoomDismissResponseCommad, ICommads)
DESCRIBE(RoomDismissPushCommad, ICommads)
DESCRIBE(RoomrRestoreCancelResponseCommad, ICommads)
DESCRIBE(RoomGameRewardPushCommad, ICommads)

void ConnectCommad::Execute(const Any& body) {
    // The body holds a bool. False starts nothing here.
    if (body.As<bool>())
        NetworkController::GetInstance()->Login();
}

void HeartbeatResponeCommad::Handle(const Protos::HeartbeatResponse& response) {
    ServerDay::Hear(response.NowTime);
    NetworkController::GetInstance()->RepeatingCheckHart();
    NPCRoleAiStateController::UpdateNPCRoleAiList(response.NowTime);
}

void RoomLeaveResponseCommad::Execute(const Any&) {
    Log::Info("离开房间");
    PalluPlatformSDK::GetInstance()->TaEvent("levelroom_request_com");
}

void RoomOnlinePushCommad::Handle(const Protos::RoomOnlinePush& push) {
    Log::Info("用户上线通知");
    // One event serves both directions, so listeners must look at the number: 0 is for a user who
    // came online, 1 for one who went offline.
    Watcher::Dispatch(MessageTypes::roomoffline, push.UserId, 0);
}

void RoomOfflinePushCommad::Handle(const Protos::RoomOfflinePush& push) {
    Log::Info("用户下线推送");
    Watcher::Dispatch(MessageTypes::roomoffline, push.UserId, 1);
}

void RoomDismissResponseCommad::Handle(const Protos::Result& result) {
    Log::Info(Format("解散房间返回...{0}  {1}", result.Code, result.Msg));
}

void RoomDismissPushCommad::Execute(const Any&) { Log::Info("解散房间推送"); }

void RoomrRestoreCancelResponseCommad::Handle(const Protos::Result& result) {
    Log::Info(Format("取消进入房间成功...{0}  {1}", result.Code, result.Msg));
}

void RoomGameRewardPushCommad::Handle(const Protos::RoomGameRewardPush& push) {
    Log::Info("领取奖励推送:" + push.Reward);
    Watcher::Dispatch(MessageTypes::Open_Reward, push.Reward);
}
