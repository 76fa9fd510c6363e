// MessageInfo: a message to or from the game server, with its id.
//
//   Networker::GetInstance()->Send({Opcode::RoomLeaveRequest, request});
#pragma once

#include "net/socket/Opcode.h"

namespace Protos {
class Message;
}

namespace Network {

struct MessageInfo {
    MessageInfo() = default;
    explicit MessageInfo(Network::Opcode id) : Opcode(std::uint16_t(id)) {}
    MessageInfo(Network::Opcode id, const Protos::Message& message);

    // As NetDispatcher hands it over: none for an empty one.
    Any Body() const { return Message.empty() ? Any() : Any(Message); }

    std::uint16_t Opcode = 0;
    std::uint8_t type = 1; // how the body is encoded; there is no other way
    std::string Message;   // the body; "" when all fields are at their defaults
};

} // namespace Network
