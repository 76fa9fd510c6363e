// LocalServer: runs the local server as a process of its own, on free ports:
//
//   LocalServer server;
//   AppSettings::Set("gateways", server.Web() + "/config/launch");
//   server.Make("room/roomList", "refuse=7&times=1"); // see localserver/Trouble.h
#pragma once

#include <string>
#include <vector>

class LocalServer {
public:
    // The options of localserver/main.cpp.
    explicit LocalServer(const std::vector<std::string>& options = {});
    ~LocalServer(); // ends it
    LocalServer(const LocalServer&) = delete;

    // Seconds since this was called last, for a frame of the client, and as many for the rooms of all local servers. At
    // most 0.02: on a busy machine both are slow, and neither runs ahead of the other.
    static double TimePasses();
    static bool KeepUp(); // none is busy with what came before the last few frames

    const std::string& Web() const { return web_; } // "http://127.0.0.1:41234"
    std::string Api() const { return web_ + "/api/"; }
    void Make(const std::string& path, const std::string& trouble) const; // "" makes it well again

private:
    int process_ = 0;
    int input_ = -1; // it ends when this closes
    std::string web_;
};
