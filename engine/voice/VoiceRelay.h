// VoiceRelay: the server's side of VoiceLink. It passes what people say on to all others in their channel, and
// knows by the way it came who says it, never by what it says. Whoever owns it turns its clock.
//
//   VoiceRelay relay(std::move(*UdpSocket::Open(address)));
//   relay.admit = [](const std::string& ticket) { return Find(ticket); };
//   relay.mayTalk = [](const VoiceRelay::Guest& guest) { return !IsMuted(guest); };
#pragma once

#include "engine/data/Json.h"
#include "engine/net/KcpServer.h"

namespace engine {

class VoiceRelay {
public:
    struct Guest {
        std::string user, channel;
    };
    explicit VoiceRelay(UdpSocket socket);

    std::function<std::optional<Guest>(const std::string& ticket)> admit; // none: a wrong one
    std::function<bool(const Guest&)> mayStay, mayTalk; // asked again and again; unset: yes

    UdpAddress Address() const { return server_.Address(); }
    void Update(std::uint32_t now); // in milliseconds

private:
    using Client = KcpServer::Client;
    struct Person {
        Guest guest;
        int number = 0;
        bool publishes = false;
        int packets = 0; // in this second
    };
    void Read(Client& client, std::string_view message);
    void Admit(Client& client, const Json& message);
    void Pass(Client& client, std::string_view data);
    void Leave(Client& client);
    void SendAway();
    void ToOthers(const Client& client, const std::function<void(Client&)>& tell);
    static Json About(const Person& person);

    KcpServer server_;
    std::map<Client*, Person> people_;
    std::uint16_t newest_ = 0;
    std::uint32_t second_ = 0;
};

} // namespace engine
