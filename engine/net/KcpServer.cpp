/*
 * Serves many conversations through one UDP socket. Update drains the socket first and hands each
 * datagram to the client found by sender and conversation number, then lets the open clients send
 * what is due, and removes closed and silent ones last. Clients live in the map behind pointers,
 * so they keep their place while others come and go. Closing only sets a flag, which lets
 * callbacks do it while the loops run.
 */
#include "engine/net/KcpServer.h"

namespace engine {

KcpServer::Client::Client(KcpServer& server, const UdpAddress& address, std::uint32_t conversation)
    : server_(server), address_(address), conversation_(conversation),
      kcp_(conversation, server.settings_, [&server, address](auto datagram) {
          server.socket_.Send(address, datagram); // if that fails, its silence will end it
      }) {}

void KcpServer::Client::SendBeside(std::string_view data) {
    (void)server_.socket_.Send(address_, Kcp::Wrap({conversation_, data}));
}

KcpServer::KcpServer(UdpSocket socket, const Kcp::Settings& settings)
    : socket_(std::move(socket)), settings_(settings) {}

// A stranger gets a client only when its datagram begins a conversation and Kcp accepts it. The
// client enters the map after that, so a refused datagram leaves no entry behind.
KcpServer::Client* KcpServer::Take(const UdpAddress& from, std::string_view datagram) {
    auto conversation = Kcp::Conversation(datagram);
    if (!conversation)
        return nullptr;
    std::pair key(from, *conversation);
    if (auto found = clients_.find(key); found != clients_.end())
        return found->second->kcp_.Input(datagram) ? found->second.get() : nullptr;
    if (!Kcp::Begins(datagram))
        return nullptr;
    std::unique_ptr<Client> client(new Client(*this, from, *conversation));
    if (!client->kcp_.Input(datagram))
        return nullptr;
    return clients_.emplace(key, std::move(client)).first->second.get();
}

void KcpServer::TakeBeside(const UdpAddress& from, const Kcp::Beside& beside, std::uint32_t now) {
    auto found = clients_.find({from, beside.conversation});
    if (found == clients_.end() || found->second->isClosed_)
        return;
    // Data beside the conversation also counts as a sign of life, but it never makes a client.
    found->second->heardAt_ = now;
    if (passed)
        passed(*found->second, beside.data);
}

void KcpServer::Update(std::uint32_t now) {
    UdpAddress from;
    while (auto datagram = socket_.Receive(from)) {
        if (auto beside = Kcp::Unwrap(*datagram)) {
            TakeBeside(from, *beside, now);
            continue;
        }
        Client* client = Take(from, *datagram);
        if (!client)
            continue;
        client->heardAt_ = now;
        // The flag is looked at before each message, because `received` may have closed the client
        // during the last one.
        while (auto message = client->isClosed_ ? std::nullopt : client->kcp_.Receive())
            if (received)
                received(*client, *message);
    }
    for (auto& [key, client] : clients_)
        if (!client->isClosed_) // a closed client must not confirm what nobody reads
            client->kcp_.Update(now);
    for (auto place = clients_.begin(); place != clients_.end();) {
        Client& client = *place->second;
        // The unsigned difference survives a wrap of the clock: heard at 4294967290 and now 10
        // gives 16 milliseconds.
        client.isClosed_ |= int(now - client.heardAt_) > patience;
        if (client.isClosed_ && left)
            left(client);
        place = client.isClosed_ ? clients_.erase(place) : std::next(place);
    }
}

} // namespace engine
