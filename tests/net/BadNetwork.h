// BadNetwork: stands between clients and a server on this machine and passes their datagrams on
// late, in another order, twice or not at all. The caller turns its clock.
#pragma once

#include "engine/net/UdpSocket.h"

#include <map>
#include <random>

struct Faults {
    double loss = 0;  // of each datagram, 0 to 1
    double twice = 0; // how many come again
    int delay = 0;    // milliseconds
    int disorder = 0; // up to so many milliseconds more, each its own
};

// One direction.
class BadLine {
public:
    BadLine(const Faults& faults, unsigned seed) : faults_(faults), random_(seed) {}

    void Put(std::uint32_t now, std::string_view datagram) {
        for (int copies = Happens(faults_.twice) ? 2 : 1; copies > 0; --copies)
            if (!Happens(faults_.loss))
                onTheWay_.emplace(now + faults_.delay + random_() % (faults_.disorder + 1),
                                  datagram);
    }
    std::optional<std::string> Take(std::uint32_t now) {
        if (onTheWay_.empty() || onTheWay_.begin()->first > now)
            return std::nullopt;
        return std::move(onTheWay_.extract(onTheWay_.begin()).mapped());
    }

private:
    bool Happens(double chance) { return random_() < chance * random_.max(); }
    Faults faults_;
    std::mt19937 random_;
    std::multimap<std::uint32_t, std::string> onTheWay_;
};

class BadNetwork {
public:
    BadNetwork(const engine::UdpAddress& server, const Faults& faults, unsigned seed = 1)
        : server_(server), faults_(faults), seed_(seed) {}

    // Where clients find the server.
    engine::UdpAddress Address() const { return front_.Local(); }

    void Update(std::uint32_t now) {
        engine::UdpAddress from;
        while (auto datagram = front_.Receive(from))
            PathOf(from).toServer.Put(now, *datagram);
        for (auto& [client, path] : paths_) {
            while (auto datagram = path.socket.Receive(from))
                path.toClient.Put(now, *datagram);
            while (auto datagram = path.toServer.Take(now))
                (void)path.socket.Send(server_, *datagram);
            while (auto datagram = path.toClient.Take(now))
                (void)front_.Send(client, *datagram);
        }
    }

private:
    struct Path {
        engine::UdpSocket socket;
        BadLine toServer, toClient;
    };
    static engine::UdpSocket Open() {
        return std::move(*engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0")));
    }
    Path& PathOf(const engine::UdpAddress& client) {
        auto found = paths_.find(client);
        if (found == paths_.end()) {
            Path path{Open(), {faults_, seed_}, {faults_, seed_ + 1}};
            seed_ += 2;
            found = paths_.emplace(client, std::move(path)).first;
        }
        return found->second;
    }

    engine::UdpAddress server_;
    Faults faults_;
    unsigned seed_;
    engine::UdpSocket front_ = Open();
    std::map<engine::UdpAddress, Path> paths_;
};
