// WebServer: the launch gateway, the API and the content server, all at one address.
//
//   /config/launch   the gateway
//   /api/...         the API, see Answers
//   /content/...     files, see ContentFiles
//   /webgames/...    games that are web pages
//   /trouble/...     makes one of the others go wrong, see Trouble
#pragma once

#include <memory>
#include <mutex>
#include <thread>

namespace httplib {
class Server;
}

class WebServer {
public:
    // On a free port, or the given one. Answers come one at a time, with `lock` held.
    WebServer(std::mutex& lock, int port);
    ~WebServer();

private:
    std::unique_ptr<httplib::Server> server_;
    std::thread thread_;
};
