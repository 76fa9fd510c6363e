/*
 * Handles the game server's login reply: a refusal forgets the link and asks the user what to do,
 * while success starts the heartbeat and announces the connection to the rest of the client.
 */
#include "account/LoginResponseCommad.h"

#include "account/SignInWatch.h"
#include "account/link/ReconnectController.h"
#include "hub/team/PlayMateType.h"
#include "proto/result.pb.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(LoginResponseCommad, ICommads)

void LoginResponseCommad::Handle(const Protos::LoginResponse& response) {
    // A reply without a Result counts as success, just as Code 0 does.
    if (response.Result && response.Result->Code != 0) {
        const std::string& why = response.Result->Msg;
        Log::Warning("the game server refuses the login: " + why);
        ReconnectController::ForgetLink(); // another attempt would end in the same way
        return SignInWatch::GetInstance()->Ask("登录失败", why.empty() ? "请重新登录" : why);
    }
    Log::Info("登陆成功");
    NetworkController::GetInstance()->StartHeart();
    NetworkController::GetInstance()->LoginOk();
    RoomSync::GetInstance()->Reconnection();
    SendMessage(GameCustomEvent::RECONNECT_OK);
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
}
