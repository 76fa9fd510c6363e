/*
 * Keeps a way to the relay over one UDP socket, on which two kinds of datagrams travel: Json
 * messages through Kcp, which sends lost ones again, and voice packets beside it, which are not
 * repeated. The constructor sends the ticket; from then on Update() receives both, gives signs of
 * life and begins anew when the relay falls silent. What the relay tells updates people_ and goes
 * on to the callbacks. Since a callback may destroy the link, code that still has work to do
 * afterwards holds a Ref to it and checks that first.
 */
#include "engine/voice/VoiceLink.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/data/Cipher.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

#include <cstring>

namespace engine {

DESCRIBE(VoiceLink, Object)

VoiceLink::VoiceLink(const std::string& ticket) {
    std::size_t slash = ticket.find('/');
    auto relay = UdpAddress::Parse(ticket.substr(0, slash));
    began_ = Clock::Now();
    // A ticket is the relay's address, a slash and the secret. If it can't be read, kcp_ stays
    // null and Update() answers false after firstPatience.
    if (relay && slash != ticket.npos) {
        relay_ = *relay;
        secret_ = ticket.substr(slash + 1);
        Begin();
    }
    OnStage(Stage::Input, {this, &VoiceLink::Update});
}

void VoiceLink::Ending() { OffStage(Stage::Input, {this, &VoiceLink::Update}); }

void VoiceLink::Begin() {
    auto socket = UdpSocket::OpenFor(relay_);
    if (!socket)
        return Log::Warning(socket.error());
    socket_ = std::move(*socket);
    // A new number each time, so that late datagrams of the conversation before don't fit this
    // one.
    std::memcpy(&conversation_, RandomBytes(sizeof(conversation_)).data(), sizeof(conversation_));
    kcp_ = std::make_unique<Kcp>(conversation_, Kcp::Settings(), [this](auto datagram) {
        (void)socket_->Send(relay_, datagram); // if that fails, the silence tells
    });
    // The silence is counted from here, or Update() would begin again at once.
    heardAt_ = Clock::SinceStart();
    isIn_ = false;
    Tell(Json::Object({{"ticket", secret_}, {"publishes", publishes_}}));
}

void VoiceLink::Update() {
    constexpr double patience = 4, firstPatience = 20, signEvery = 1; // seconds
    double now = Clock::SinceStart();
    if (isOver_)
        return;
    // Holds only for the first answer. Once `answered` has been called, a lost way is looked for
    // without an end.
    if (answered && Clock::Now() - began_ > firstPatience)
        return Answer(false);
    if (!kcp_)
        return;
    Ref<VoiceLink> self = this; // whoever hears of something may end it
    UdpAddress from;
    while (auto datagram = self ? socket_->Receive(from) : std::nullopt) {
        auto beside = Kcp::Unwrap(*datagram);
        // Datagrams from elsewhere or of another conversation must not pass for a sign of life.
        if (from != relay_ ||
            (beside ? beside->conversation != conversation_ : !kcp_->Input(*datagram)))
            continue;
        heardAt_ = now;
        constexpr std::size_t number = 2;
        // Too short for a voice, such as the relay's reply to a sign; it has renewed heardAt_ all
        // the same.
        if (!beside || beside->data.size() <= number)
            continue;
        // The sender's number comes with its low byte first: 44 and 1 make 44 + 256 = 300.
        auto byte = [&](int i) { return std::uint8_t(beside->data[std::size_t(i)]); };
        if (auto person = people_.find(byte(0) | byte(1) << 8); person != people_.end())
            heard(std::string(person->second.id), VoicePacket::Read(beside->data.substr(number)));
    }
    while (auto message = self && kcp_ ? kcp_->Receive() : std::nullopt)
        Read(*message);
    if (!self || isOver_)
        return;
    // The relay sends each sign back, so heardAt_ stays fresh even when nobody talks.
    if (now >= nextSign_) {
        nextSign_ = now + signEvery;
        (void)socket_->Send(relay_, Kcp::Wrap({conversation_, ""}));
    }
    if (now - heardAt_ > patience)
        Begin();
    kcp_->Update(std::uint32_t(now * 1000));
}

// -- What the relay tells -----------------------------------------------------------------------------

void VoiceLink::Answer(bool isLetIn) {
    isOver_ = !isLetIn;
    // The first answer goes to `answered`, which is emptied before the call and so hears only one.
    // Later, being let in again after a lost way tells nobody, and a refusal goes to `closed`.
    if (answered)
        std::exchange(answered, {})(isLetIn);
    else if (!isLetIn)
        closed();
}

void VoiceLink::Read(const std::string& text) {
    Json message = Json::Parse(text).value_or(Json());
    int number = message["number"].AsInt();
    if (message.Has("people")) {
        isIn_ = true;
        // Publish() sends nothing before isIn_, so a change made since the ticket went out is told
        // now.
        if (publishes_ != message["publishes"].AsBool()) // changed since it was told
            Publish(publishes_);
        Ref<VoiceLink> self = this;
        // People come before the answer: when `answered` hears true, `present` has already told of
        // those who are there.
        ReadPeople(message["people"]);
        if (self)
            Answer(true);
    } else if (message.Has("refused")) {
        Log::Warning("no way to the voices: " + message["refused"].AsText());
        isIn_ = false;
        Ref<VoiceLink> self = this;
        // An empty list reports everybody as gone.
        ReadPeople(Json::Array());
        if (self)
            Answer(false);
    } else if (message.Has("text")) {
        if (auto person = people_.find(number); person != people_.end())
            said(std::string(person->second.id), message["text"].AsText());
    } else if (message.Has("user")) {
        Set(number, {message["user"].AsText(), message["publishes"].AsBool()});
    } else {
        // A number alone means that this person has left.
        Remove(number);
    }
}

// After a lost way it may be others, and they have other numbers.
void VoiceLink::ReadPeople(const Json& people) {
    std::map<std::string, Person> before;
    for (const auto& [number, person] : std::exchange(people_, {}))
        before[person.id] = person;
    Ref<VoiceLink> self = this;
    std::vector<std::pair<int, Person>> all;
    for (const Json& one : people.Items()) {
        Person person{one["user"].AsText(), one["publishes"].AsBool()};
        // Known people move to their new number with their old state before any callback runs.
        // Somebody who was 3 and is now 7 isn't reported as new, and Set() tells only whether
        // `publishes` has changed.
        if (auto known = before.extract(person.id))
            people_[one["number"].AsInt()] = known.mapped();
        all.emplace_back(one["number"].AsInt(), person);
    }
    for (const auto& [number, person] : all)
        if (self)
            Set(number, person);
    // Whoever is still in `before` wasn't in the new list.
    for (const auto& [id, person] : before) {
        if (self && person.publishes)
            publishes(id, false);
        if (self)
            present(id, false);
    }
}

void VoiceLink::Set(int number, const Person& person) {
    bool isNew = !people_.contains(number);
    // A new entry starts with `publishes` false, so a silent newcomer causes only `present`.
    bool wasHeard = std::exchange(people_[number], person).publishes;
    Ref<VoiceLink> self = this;
    if (isNew)
        present(person.id, true);
    if (self && wasHeard != person.publishes)
        publishes(person.id, person.publishes);
}

void VoiceLink::Remove(int number) {
    // The extracted entry lives on by itself, so its id stays valid even if a callback destroys
    // the link.
    auto gone = people_.extract(number);
    if (!gone)
        return;
    Ref<VoiceLink> self = this;
    if (gone.mapped().publishes)
        publishes(gone.mapped().id, false);
    if (self)
        present(gone.mapped().id, false);
}

// -- What it tells ------------------------------------------------------------------------------------

void VoiceLink::Tell(const Json& message) { kcp_->Send(message.Write()); }

void VoiceLink::Publish(bool on) {
    publishes_ = on;
    if (isIn_)
        Tell(Json::Object({{"publishes", on}}));
}
bool VoiceLink::Say(const std::string& text) {
    if (isIn_)
        Tell(Json::Object({{"text", text}}));
    return isIn_;
}
void VoiceLink::Send(const VoicePacket& packet) {
    // Without a way packets are dropped and not kept, as a late voice is of no use.
    if (isIn_ && publishes_)
        (void)socket_->Send(relay_, Kcp::Wrap({conversation_, packet.Write()}));
}

} // namespace engine
