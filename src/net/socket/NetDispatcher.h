// NetDispatcher: the event bus of what comes from the game server. A message is raised under the
// name of its id, with its body as a std::string, or with nothing when it has none.
//
//   NetDispatcher::On<Any>(SocketEvent::NameOf(Opcode::DMMHidePush), {this, &DMMSocketMain::OnHide});
#pragma once

#include "core/events/EventBus.h"
#include "net/socket/Opcode.h"

struct SocketEvent {
    static constexpr const char* SOCKET_EVENT = "SocketEvent_";
    static std::string NameOf(std::uint16_t id) { return SOCKET_EVENT + std::to_string(id); }
    static std::string NameOf(Network::Opcode id) { return NameOf(std::uint16_t(id)); }
};

class NetDispatcher : public EventBus<NetDispatcher> {
public:
    // Unlike other buses this one throws when nobody listens to the name.
    template <class... A>
    static void Off(std::string_view name, const std::type_identity_t<EventCallBack<A...>>& call) {
        if (!IsHeard(name))
            throw Error(Format("移除监听错误：没有事件码{0}", name));
        EventBus::Off<A...>(name, call);
    }
};
