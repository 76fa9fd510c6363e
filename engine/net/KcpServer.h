// KcpServer: the other end of many KCP conversations, on one UDP port. Whoever owns it calls Update
// every few milliseconds; its callbacks run inside.
//
//   KcpServer server(std::move(*UdpSocket::Open(*UdpAddress::Parse("127.0.0.1:7002"))));
//   server.received = [](KcpServer::Client& client, std::string_view message) {
//       client.Send("you said " + std::string(message));
//   };
#pragma once

#include "engine/net/Kcp.h"
#include "engine/net/UdpSocket.h"

#include <map>
#include <memory>

namespace engine {

class KcpServer {
public:
    // Stays in its place until `left` has returned.
    class Client {
    public:
        const UdpAddress& Address() const { return address_; }
        bool Send(std::string_view message) { return kcp_.Send(message); } // see Kcp::Send
        void SendBeside(std::string_view data); // may get lost, see Kcp::Beside
        void Close() { isClosed_ = true; }      // not told to the other end: KCP has no farewell

    private:
        friend class KcpServer;
        Client(KcpServer& server, const UdpAddress& address, std::uint32_t conversation);
        KcpServer& server_;
        UdpAddress address_;
        std::uint32_t conversation_;
        Kcp kcp_;
        std::uint32_t heardAt_ = 0;
        bool isClosed_ = false;
    };

    explicit KcpServer(UdpSocket socket, const Kcp::Settings& settings = {});
    KcpServer(const KcpServer&) = delete;

    std::function<void(Client&, std::string_view message)> received;
    std::function<void(Client&, std::string_view data)> passed; // beside the conversation
    std::function<void(Client&)> left;                          // closed, or silent for too long
    int patience = 30000; // milliseconds of silence until a client counts as gone

    UdpAddress Address() const { return socket_.Local(); }
    void Update(std::uint32_t now); // a clock in milliseconds

private:
    void TakeBeside(const UdpAddress& from, const Kcp::Beside& beside, std::uint32_t now);
    // Whose datagram it is; none when nobody can have sent it.
    Client* Take(const UdpAddress& from, std::string_view datagram);

    UdpSocket socket_;
    Kcp::Settings settings_;
    // By who sends and in which conversation.
    std::map<std::pair<UdpAddress, std::uint32_t>, std::unique_ptr<Client>> clients_;
};

} // namespace engine
