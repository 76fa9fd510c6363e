// PageGate: the one way from web pages to the network. What draws them has processes and a network code of its own, so
// they ask everything through this proxy, which leads only where OwnServers lets others' addresses lead.
#pragma once

#include <string>

namespace engine {

class PageGate {
public:
    // "http://127.0.0.1:PORT"; opens with the first call. "" when it can't.
    static const std::string& Address();
};

} // namespace engine
