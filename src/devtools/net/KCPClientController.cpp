/*
 * Holds one session at a time and raises its messages on NetDispatcher under the names of their
 * opcodes. The first message after Init is raised as Connect, and its own opcode and body are
 * dropped. Init may be called again, as it ends the former session first.
 */
#include "devtools/net/KCPClientController.h"

#include "net/socket/NetDispatcher.h"
#include "net/socket/Session.h"

DESCRIBE(KCPClientController, Behaviour)

using Network::ErrorCode;
using Network::MessageInfo;

void KCPClientController::Init(const std::string& address) {
    Dispose();
    // Without this, a new session's first answer would be raised as an ordinary message.
    mIsConnected = false;
    mSession = Create<Network::Session>(
        address, Callback<>(),
        Callback<ErrorCode>{
            this, [](ErrorCode code) { Log::Warning(Format("KCP error {0}", int(code))); }},
        Callback<MessageInfo>{this, &KCPClientController::OnReceive});
}

void KCPClientController::Send(const MessageInfo& info) {
    if (mSession)
        mSession->Send(info);
}

// The first answer only says that the link is there.
void KCPClientController::OnReceive(const MessageInfo& info) {
    if (!std::exchange(mIsConnected, true))
        NetDispatcher::Dispatch(SocketEvent::NameOf(Network::Opcode::Connect), Any(true));
    else
        NetDispatcher::Dispatch(SocketEvent::NameOf(info.Opcode), info.Body());
}
