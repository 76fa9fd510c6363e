// PersonCard: the way from somebody's head in a room's lists to their card.
#pragma once

class PersonCard {
public:
    static void Open(const std::string& userId); // nothing for the user's own
};
