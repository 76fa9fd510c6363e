#include "room/RoomCommads.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "room/GameReconnectController.h"
#include "room/NetWorkerFennor.h"
#include "room/RoomSync.h"

DESCRIBE(RoomJoinResponseCommad, ICommads)
DESCRIBE(RoomJoinPushCommad, ICommads)
DESCRIBE(RoomLeavePushCommad, ICommads)
DESCRIBE(SetUserPushCommad, ICommads)
DESCRIBE(SyncPushCommad, ICommads)
DESCRIBE(SyncPushByLockstepCommad, ICommads)
DESCRIBE(RoomRestorePushCommad, ICommads)
DESCRIBE(RoomRestoreResponseCommand, ICommads)

void RoomJoinResponseCommad::Handle(const Protos::RoomJoinResponse& response) {
    if (RoomSync::GetInstance()->IsOutdated(response.RoomInfo ? response.RoomInfo->SceneId : ""))
        return Log::Info("the user is on the way into another room by now");
    // With a room the answer is a yes, whatever its code: some servers say that the user was there already.
    if (!response.RoomInfo)
        return RoomSync::GetInstance()->Refused(response.Result ? response.Result->Msg : "");
    auto player = OwnPlayer();
    // The avatar stands by itself. On a ride it may have a parent, but walks about with its own body.
    bool isAlone = !player || !player->ThisNode().Parent() || player->HasBody();
    RoomSync::GetInstance()->RoomJoinOk(Create<Protos::RoomInfo>(*response.RoomInfo),
                                        {.issync = isAlone});
}

void RoomJoinPushCommad::Handle(const Protos::RoomJoinPush& push) {
    Log::Info("加入房间推送");
    if (!push.UserInfo || !push.UserInfo->UserInfo)
        return;
    RoomSync::GetInstance()->UserComIn(Create<Protos::RoomUserInfo>(*push.UserInfo));
    Watcher::Dispatch(MessageTypes::roomoffline, push.UserInfo->UserInfo->UserId, 0);
}

void RoomLeavePushCommad::Handle(const Protos::RoomLeavePush& push) {
    Log::Info("离开房间推送:" + push.UserId);
    RoomSync::GetInstance()->UserLevel(push.UserId);
    // For tables, which keep the seat of who leaves in the middle of a game.
    Watcher::Dispatch(MessageTypes::roomoffline, push.UserId, 1);
}

void SetUserPushCommad::Handle(const Protos::SetUserPush& push) {
    if (!push.UserInfo || push.UserId.empty() || push.UserId == OwnId())
        return;
    Protos::UserInfo user = *push.UserInfo;
    user.UserId = push.UserId; // the server's word counts, as the rest comes from the other client
    user.Ext = AiController::GetInstance()->SetUserPush(user);
    NetWorkerFennor::GetInstance()->UserInfoSyncData(user, false);
}

void SyncPushCommad::Handle(const Protos::SyncPush& push) {
    RoomSync::GetInstance()->SyncPush(push);
}

void SyncPushByLockstepCommad::Handle(const Protos::SyncPushByLockstep& push) {
    for (const auto& one : push.Values)
        RoomSync::GetInstance()->SyncPush(one);
}

void RoomRestorePushCommad::Handle(const Protos::RoomRestorePush& push) {
    if (auto game = GameReconnectController::GetInstance())
        game->RoomRestorePush(push);
}

void RoomRestoreResponseCommand::Handle(const Protos::RoomRestoreResponse& response) {
    if (auto game = GameReconnectController::GetInstance())
        game->RoomRestoreResponse(response);
}
