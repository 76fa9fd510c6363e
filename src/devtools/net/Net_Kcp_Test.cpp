/*
 * Opens a session at the first run, sends one heartbeat when the session calls back, and logs the
 * opcodes and errors that follow.
 */
#include "devtools/net/Net_Kcp_Test.h"

#include "config/AppSettings.h"
#include "net/socket/Session.h"
#include "proto/user.pb.h"

DESCRIBE(Net_Kcp_Test, Behaviour)

using Network::ErrorCode;
using Network::MessageInfo;

void Net_Kcp_Test::FirstRun() {
    mSession = Create<Network::Session>(
        AppSettings::Get("developer_rooms"), Callback<>{this, &Net_Kcp_Test::SendHeart},
        Callback<ErrorCode>{
            [](ErrorCode code) { Log::Warning(Format("KCP error {0}", int(code))); }},
        Callback<MessageInfo>{[](const MessageInfo& info) {
            Log::Info(Format("client recv opcode:{0}", info.Opcode));
        }});
}

// Runs as the session's callback and uses mSession, which is set only after Create has returned.
void Net_Kcp_Test::SendHeart() {
    Log::Info("client connect");
    Protos::HeartbeatRequest request;
    request.Ping = 1;
    mSession->Send({Network::Opcode::HeartbeatRequest, request});
}
