// OwnServers: the servers that the client's own settings name, by host and port. They may be anywhere. Every other
// address is somebody's word (a film, a face, a page that leads on) and may be asked in the open internet only: not
// on this device, nor in the user's home.
#pragma once

#include <string>

struct sockaddr;

namespace engine {

class OwnServers {
public:
    static void Add(const std::string& address); // "http://127.0.0.1:8000/api/"
    static void Remove(const std::string& address);

    // `place` is what the name in the address stands for. For any thread.
    static bool MayAsk(const std::string& address, const sockaddr& place);
};

} // namespace engine
