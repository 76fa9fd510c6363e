/*
 * Hands out tickets for voice channels and answers the relay's questions about them. `Ticket`
 * notes user and channel under a random key; the relay brings that key to `admit`, which turns it
 * into a guest. `MayStay` and `MayTalk` then judge the guest by the room's present state, so a ban
 * or a mute works without a new ticket.
 */
#include "localserver/VoiceRooms.h"

#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

using engine::VoiceRelay;

static VoiceRooms* running = nullptr;
VoiceRooms& VoiceRooms::Get() { return *running; }

// The part before the first slash: "r7/stage" belongs to room "r7", and "/u1" to none.
static std::string RoomOf(const VoiceRelay::Guest& guest) {
    return guest.channel.substr(0, guest.channel.find('/'));
}

static bool MayStay(const VoiceRelay::Guest& guest) {
    std::string id = RoomOf(guest);
    auto room = World::FindRoom(id);
    auto people = Rooms::Get().PeopleIn(id);
    // A channel without a room is open to its guest. In the others one must be among the people of
    // the room.
    return id.empty() || (std::ranges::find(people, guest.user) != people.end() &&
                          !(room && room->KeepsOut(guest.user)));
}
// Those who rule the room may talk even when all others are silenced.
static bool MayTalk(const VoiceRelay::Guest& guest) {
    auto room = World::FindRoom(RoomOf(guest));
    return !room || room->IsRuledBy(guest.user) ||
           (!room->forbid_all && !room->forbid.Contains(guest.user));
}

VoiceRooms::VoiceRooms(int port) : relay_(OpenOnLoopback(port)) {
    running = this;
    relay_.admit = [this](const std::string& ticket) -> std::optional<VoiceRelay::Guest> {
        auto found = tickets_.find(ticket);
        if (found == tickets_.end())
            return std::nullopt;
        return VoiceRelay::Guest{found->second.user, found->second.Name()};
    };
    relay_.mayStay = &MayStay;
    relay_.mayTalk = &MayTalk;
}

std::string VoiceRooms::Ticket(const std::string& userId, const std::string& roomId,
                               const std::string& channel) {
    constexpr int length = 16;
    Place place{userId, roomId, channel};
    // Whoever asks twice gets the same: their questions may arrive in another order.
    auto found = std::ranges::find_if(tickets_, [&](const auto& old) {
        return old.second.user == userId && old.second.Name() == place.Name();
    });
    if (found == tickets_.end())
        found = tickets_.emplace(engine::ToHex(engine::RandomBytes(length)), place).first;
    return relay_.Address().ToText() + "/" + found->first;
}
