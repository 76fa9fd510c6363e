// LocalServer: runs the local server as a process of its own, on free ports:
//
//   LocalServer server;
//   AppSettings::Set("gateways", server.Web() + "/config/launch");
#pragma once

#include <string>
#include <vector>

class LocalServer {
public:
    // The options of localserver/main.cpp.
    explicit LocalServer(const std::vector<std::string>& options = {});
    ~LocalServer(); // ends it
    LocalServer(const LocalServer&) = delete;

    const std::string& Web() const { return web_; } // "http://127.0.0.1:41234"

private:
    int process_ = 0;
    int input_ = -1; // it ends when this closes
    std::string web_;
};
