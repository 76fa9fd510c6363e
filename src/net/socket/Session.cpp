/*
 * Turns the channel's bytes into messages and back. OnRead collects bytes in byteList and hands
 * each whole frame to Read, where a listener's exception is logged and doesn't stop the frames
 * after it. A broken link or frame goes to ErrorCallback, and then the session destroys itself.
 */
#include "net/socket/Session.h"

#include "engine/scene/Frame.h"
#include "net/socket/AChannel.h"
#include "net/socket/MessageCoding.h"

namespace Network {

DESCRIBE(Session, Object)

Session::Session(const std::string& address, const Callback<>& connect,
                 const Callback<ErrorCode>& error, const Callback<MessageInfo>& read)
    : channel(AChannel::Open(address)), ErrorCallback(error), ReadCallback(read) {
    // Nothing is missed before this: an error in the channel's constructor is only told in a later
    // Update.
    channel->ConnectCallback = connect;
    channel->ErrorCallback = {this, &Session::OnError};
    channel->ReadCallback = {this, &Session::OnRead};
}

std::optional<std::uint32_t> Session::Send(const MessageInfo& info) {
    return channel->Send(MessageCoding::EncodeforProto(info));
}
bool Session::HasArrived(std::uint32_t mark) const { return channel->HasArrived(mark); }
void Session::SendNow() { channel->SendNow(); }

void Session::OnRead(const std::string& bytes) {
    Ref<Session> self = this; // whoever hears a message may end the session
    byteList += bytes;
    // One chunk may complete several frames; an unfinished rest stays in byteList for the next
    // call.
    while (self) {
        auto info = MessageCoding::DecodeforProto(byteList);
        if (!info) {
            Log::Error("the game server sent " + info.error());
            return OnError(ErrorCode::ERR_PacketParserError);
        }
        if (!*info)
            return;
        Read(**info);
    }
}

// Whatever goes wrong costs this message only.
void Session::Read(const MessageInfo& info) {
    auto name = [&] { return ToText(info.Opcode) + " " + EnumName(Network::Opcode(info.Opcode)); };
    if (info.type != 1) {
        Log::Error(Format("message {0} is of unknown type {1}", name(), info.type));
        return;
    }
    try {
        ReadCallback(info);
    } catch (...) {
        engine::LogCaught("message " + name());
    }
}

void Session::OnError(ErrorCode code) {
    Ref<Session> self = this;
    ErrorCallback(code);
    DestroyNow(self);
}

// The channel's own Ending calls SendNow, so a last message can still leave.
void Session::Ending() { DestroyNow(channel); }

} // namespace Network
