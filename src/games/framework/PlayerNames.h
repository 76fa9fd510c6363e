// PlayerNames: what pages of games show of the people in the room: their names and heads.
#pragma once

class PlayerNames {
public:
    static bool IsOwn(const std::string& userId);
    static std::string NameOf(const std::string& userId); // as PeersText; "" while it is unknown
    // The same as they wrote it, for who makes it safe by themselves.
    static std::string PlainNameOf(const std::string& userId);
    static std::string AvatarOf(const std::string& userId); // the same of their picture's address
    // In /Head of the node; nobody ("") leaves the place empty. The user's own has a ring where there is a /Own.
    static void ShowHead(Node& place, const std::string& userId);
};
