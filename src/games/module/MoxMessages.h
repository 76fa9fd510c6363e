// MoxMessages: lets a game hear what the game server says to it, each message with its class:
//
//   static const MoxMessages messages = {
//       Hears<DMMGameMain, Protos::DMMHideResponse>(Opcode::DMMHideResponse, [](auto& game, auto& response) {...})};
//   messages.Listen(true);
//
// The game has a static Instance(), none while it isn't played.
#pragma once

#include "net/socket/NetDispatcher.h"

class MoxMessages {
public:
    using Message = std::pair<Network::Opcode, Callback<Any>>;
    MoxMessages(std::initializer_list<Message> messages) : messages_(messages) {}

    void Listen(bool on) const {
        for (const auto& [id, hear] : messages_)
            if (on)
                NetDispatcher::On<Any>(SocketEvent::NameOf(id), hear);
            else
                NetDispatcher::Off<Any>(SocketEvent::NameOf(id), hear);
    }

    static bool IsGranted(const auto& response) {
        return !response.Result || response.Result->Code == 0;
    }
    // Also if it was refused because an earlier request has got the user's place: the answer names it.
    static bool IsGranted(const auto& response, unsigned place) {
        return IsGranted(response) || place > 0;
    }

private:
    std::vector<Message> messages_;
};

// No body is a message of defaults; a damaged one is logged and nothing else.
template <class G, class M>
MoxMessages::Message Hears(Network::Opcode id, void (*hear)(G& game, const M& message)) {
    return {id, [hear](const Any& body) {
                auto message = M::Parse(body ? body.As<std::string>() : std::string());
                if (!message)
                    return Log::Warning(message.error());
                if (auto game = G::Instance())
                    hear(*game, *message);
            }};
}
