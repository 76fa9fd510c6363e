// SharedKeys: what people share in a room, by its key, and who it is for. A feature says in its area's
// Classes.cpp what it hears:
//
//   SharedKeys::Hear<Protos::TakeRideSync>("TakeRideSync_", &TakeRideComponent::NetSync);
//   SharedKeys::HearText("VehicleUserClear", &VehicleManager::OnUserClear);
#pragma once

#include "proto/Message.h"

struct SharedBy {
    std::string userId;     // "" when the server doesn't tell
    bool isInitial = false; // they were at it when the user came
};

class SharedKeys {
public:
    template <class M>
    static void Hear(std::string_view key, void (*hear)(const M&, const SharedBy&)) {
        Add(key, [hear](const std::string& bytes, const SharedBy& by) {
            auto message = M::Parse(bytes);
            if (!message)
                throw Error(message.error());
            hear(*message, by);
        });
    }
    static void HearText(std::string_view key, void (*hear)(const std::string&, const SharedBy&)) {
        Add(key, hear);
    }

    // Hands a value to whoever hears keys like this. Damaged ones are logged.
    static void Tell(const std::string& key, const std::string& bytes, const SharedBy& by);

private:
    using Hearer = std::function<void(const std::string&, const SharedBy&)>;
    static void Add(std::string_view key, Hearer hear);
};
