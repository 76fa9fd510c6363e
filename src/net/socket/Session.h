// Session: a link to the game server that sends and receives messages. Bots have one each, beside the
// client's own:
//
//   mSession = Create<Network::Session>(*Networker::address, Callback<>{this, &Bot::Login},
//                                       Callback<ErrorCode>{this, &Bot::OnError},
//                                       Callback<MessageInfo>{this, &Bot::ReadSocketMsg});
//   mSession->Send({Opcode::LoginRequest, request});
//   Destroy(mSession); // ends the link
#pragma once

#include "net/socket/ErrorCode.h"
#include "net/socket/MessageInfo.h"

namespace Network {

class AChannel;

class Session final : public Object {
    DESCRIBED(Session)
    // `error` is called once, then the session is gone.
    Session(const std::string& address, const Callback<>& connect, const Callback<ErrorCode>& error,
            const Callback<MessageInfo>& read);

    // A mark for HasArrived; none while there is no link, when the message is dropped.
    std::optional<std::uint32_t> Send(const MessageInfo& info);
    bool HasArrived(std::uint32_t mark) const;
    void SendNow(); // before the client stands still, which else sends in each step

private:
    void OnRead(const std::string& bytes);
    void Read(const MessageInfo& info);
    void OnError(ErrorCode code);
    void Ending() override;

    Ref<AChannel> channel;
    Callback<ErrorCode> ErrorCallback;
    Callback<MessageInfo> ReadCallback;
    std::string byteList; // what has come of a frame that is not whole yet
};

} // namespace Network
