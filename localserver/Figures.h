// Figures: how people of the server's own appear in rooms: dressed, and somewhere. What they do counts like what clients
// send, see Rooms::Act.
#pragma once

#include "engine/math/Vector.h"

#include <string>

class Account;

class Figures {
public:
    static void Enter(const Account& person, const std::string& roomId); // until Rooms::Dismiss
    static void Show(const std::string& userId, engine::Vector3 place, float yaw,
                     const std::string& clip);
    static void Say(const std::string& userId, const std::string& line);

    // To the room: for a while, or for as long as they are there.
    static void Share(const std::string& userId, const std::string& key, const std::string& value);
    static void SetState(const std::string& userId, const std::string& key,
                         const std::string& value);
};
