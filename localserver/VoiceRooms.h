// VoiceRooms: lets people into the voices of the rooms in which they are, and keeps those quiet who may not talk.
#pragma once

#include "engine/voice/VoiceRelay.h"

class VoiceRooms {
public:
    explicit VoiceRooms(int port = 0); // 0 is a free one
    static VoiceRooms& Get();          // the one that runs

    std::string Address() const { return relay_.Address().ToText(); }

    // The way into a channel for this user: that of a room, of a place in it, or one of their own.
    std::string Ticket(const std::string& userId, const std::string& roomId,
                       const std::string& channel);
    void Update(std::uint32_t now) { relay_.Update(now); }

private:
    struct Place {
        std::string user, room, channel;
        std::string Name() const { return room + "/" + channel; }
    };
    engine::VoiceRelay relay_;
    std::map<std::string, Place> tickets_;
};
