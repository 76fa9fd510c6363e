#include "account/LoginResponseCommad.h"

#include "hub/team/PlayMateType.h"
#include "net/NetworkController.h"
#include "net/socket/ReconnectController.h"
#include "proto/result.pb.h"
#include "room/RoomSync.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(LoginResponseCommad, ICommads)

void LoginResponseCommad::Handle(const Protos::LoginResponse& response) {
    if (response.Result && response.Result->Code != 0) {
        Log::Warning("the game server refuses the login: " + response.Result->Msg);
        ReconnectController::GetInstance()->Reconnect(false); // the user can try again or leave
        return;
    }
    Log::Info("登陆成功");
    NetworkController::GetInstance()->StartHeart();
    NetworkController::GetInstance()->LoginOk();
    RoomSync::GetInstance()->Reconnection();
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(brask::events::GameCustomEvent::RECONNECT_OK);
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
}
