/*
 * Passes texts and voices on between the clients of a channel. A ticket makes a client a guest
 * with a number in people_, where it stays until it leaves, is sent away or the same user comes in
 * again. Read() takes the messages and Pass() the voice packets, which go to the others as they
 * are, with the speaker's number in front. Once a second Update() begins a new count of packets
 * and asks again who may stay.
 */
#include "engine/voice/VoiceRelay.h"

#include "engine/voice/JitterBuffer.h"

#include <algorithm>

namespace engine {

VoiceRelay::VoiceRelay(UdpSocket socket) : server_(std::move(socket)) {
    server_.patience = 6000; // clients give a sign every second
    server_.received = [this](Client& client, std::string_view text) { Read(client, text); };
    server_.passed = [this](Client& client, std::string_view data) { Pass(client, data); };
    server_.left = [this](Client& client) { Leave(client); };
}

void VoiceRelay::Update(std::uint32_t now) {
    server_.Update(now);
    if (now / 1000 == second_)
        return;
    second_ = now / 1000;
    for (auto& [client, person] : people_)
        person.packets = 0;
    SendAway();
}

// The client must be in people_ already, as looking it up would add it otherwise. `tell` must not
// add or remove anybody while this loop runs.
void VoiceRelay::ToOthers(const Client& client, const std::function<void(Client&)>& tell) {
    const std::string& channel = people_[const_cast<Client*>(&client)].guest.channel;
    for (auto& [other, person] : people_)
        if (other != &client && person.guest.channel == channel)
            tell(*other);
}

Json VoiceRelay::About(const Person& person) {
    return Json::Object(
        {{"number", person.number}, {"user", person.guest.user}, {"publishes", person.publishes}});
}

// -- Coming and going ---------------------------------------------------------------------------------

void VoiceRelay::Admit(Client& client, const Json& message) {
    // Without `admit` nobody gets in; without `mayStay` everybody admitted may stay.
    auto guest = admit ? admit(message["ticket"].AsText()) : std::nullopt;
    if (!guest || (mayStay && !mayStay(*guest)))
        return void(client.Send(Json::Object({{"refused", "this ticket isn't good"}}).Write()));
    for (auto& [other, person] : people_) // a way of the same user that is lost
        if (person.guest.user == guest->user && person.guest.channel == guest->channel) {
            // Leave() erases from people_, which ends the use of this loop's iterator, so the
            // break has to follow.
            Leave(*other);
            break;
        }
    Person& person = people_[&client];
    person.guest = *guest;
    // The new person is counted too, so 1 means that the number is free and more means trying the
    // next.
    do {
        person.number = ++newest_;
    } while (std::ranges::count_if(
                 people_, [&](const auto& p) { return p.second.number == person.number; }) > 1);
    person.publishes = message["publishes"].AsBool();
    Json people = Json::Array();
    // One walk serves both sides: the newcomer's list grows while the others hear of the newcomer.
    ToOthers(client, [&](Client& other) {
        people.Append(About(people_[&other]));
        other.Send(About(person).Write());
    });
    // `publishes` goes back so that the client can see whether its wish has changed since.
    client.Send(Json::Object({{"people", people}, {"publishes", person.publishes}}).Write());
}

void VoiceRelay::Leave(Client& client) {
    auto person = people_.find(&client);
    if (person == people_.end())
        return;
    // A number without a user is how clients know that somebody left.
    std::string news = Json::Object({{"number", person->second.number}}).Write();
    ToOthers(client, [&](Client& other) { other.Send(news); });
    people_.erase(person);
}

void VoiceRelay::SendAway() {
    // Gathered first, since Leave() erases from the map being walked.
    std::vector<Client*> unwanted;
    for (auto& [client, person] : people_)
        if (mayStay && !mayStay(person.guest))
            unwanted.push_back(client);
    for (Client* client : unwanted) {
        Leave(*client);
        client->Send(Json::Object({{"refused", "you were sent away"}}).Write());
    }
}

// -- What they say ------------------------------------------------------------------------------------

static constexpr int mostPackets = 500; // a second: ten times what a voice needs
static constexpr std::size_t longestText = 1000;

void VoiceRelay::Read(Client& client, std::string_view text) {
    Json message = Json::Parse(text).value_or(Json());
    auto person = people_.find(&client);
    if (message.Has("ticket")) {
        // A second ticket from somebody already in is ignored.
        if (person == people_.end())
            Admit(client, message);
    } else if (person == people_.end()) {
        client.Close();
    } else if (message.Has("publishes")) {
        person->second.publishes = message["publishes"].AsBool();
        ToOthers(client, [&](Client& other) { other.Send(About(person->second).Write()); });
    } else if (message.Has("text") && message["text"].AsText().size() <= longestText &&
               ++person->second.packets <= mostPackets) {
        // Texts count toward the same limit as voice packets, and what goes beyond it is dropped
        // without a word.
        std::string news =
            Json::Object({{"number", person->second.number}, {"text", message["text"].AsText()}})
                .Write();
        ToOthers(client, [&](Client& other) { other.Send(news); });
    }
}

void VoiceRelay::Pass(Client& client, std::string_view data) {
    // Sent back even to those who aren't in yet, so that a waiting client knows the way is open.
    if (data.empty()) // a sign
        return client.SendBeside("");
    auto found = people_.find(&client);
    if (found == people_.end() || data.size() > VoicePacket::MostBytes)
        return;
    Person& person = found->second;
    // Packets of those who don't publish aren't counted; those `mayTalk` turns down are.
    if (!person.publishes || ++person.packets > mostPackets || (mayTalk && !mayTalk(person.guest)))
        return;
    // Low byte first, as VoiceLink reads it: 300 becomes 44 and 1. The relay puts the number in
    // itself, so nobody can speak under another's.
    std::string named = {char(person.number & 255), char(person.number >> 8)};
    named += data;
    ToOthers(client, [&](Client& other) { other.SendBeside(named); });
}

} // namespace engine
