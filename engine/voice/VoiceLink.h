// VoiceLink: the way to a channel of a VoiceRelay, and what comes from there. It looks for a lost way
// again by itself.
//
//   link = Create<VoiceLink>("127.0.0.1:7100/ticket"); // as a server gave it to this user
//   link->answered = {this, &VoiceEngine::OnAnswer};
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Create.h"
#include "engine/data/Json.h"
#include "engine/net/Kcp.h"
#include "engine/net/UdpSocket.h"
#include "engine/voice/JitterBuffer.h"

namespace engine {

class VoiceLink final : public Object {
    DESCRIBED(VoiceLink)
    explicit VoiceLink(const std::string& ticket);

    Callback<bool> answered; // once: whether the relay lets the user in
    Callback<> closed;       // it did, and doesn't any more
    // Everybody by their user's id: who came or went, who can be heard now or no longer, and what they send.
    Callback<std::string, bool> present, publishes;
    Callback<std::string, VoicePacket> heard;
    Callback<std::string, std::string> said;

    void Publish(bool on); // whether the others may wait for this voice
    void Send(const VoicePacket& packet);
    bool Say(const std::string& text); // to all in the channel, surely; false when there is no way

    bool IsIn() const { return isIn_; }

protected:
    void Ending() override;

private:
    struct Person {
        std::string id;
        bool publishes = false;
    };
    void Begin();
    void Update();
    void Read(const std::string& message);
    void ReadPeople(const Json& people);
    void Set(int number, const Person& person);
    void Remove(int number);
    void Answer(bool isLetIn);
    void Tell(const Json& message);

    UdpAddress relay_;
    std::string secret_;
    std::optional<UdpSocket> socket_;
    std::uint32_t conversation_ = 0;
    std::unique_ptr<Kcp> kcp_;
    bool isIn_ = false, isOver_ = false, publishes_ = false;
    double began_ = 0; // in game time: a phone that sleeps doesn't wait
    double heardAt_ = 0, nextSign_ = 0;
    std::map<int, Person> people_; // by their numbers at the relay
};

} // namespace engine
