// WolfMinds: what people of the server's own think at the fire: whom they suspect, choose and shoot.
#pragma once

#include "localserver/games/Ballot.h"
#include "localserver/games/wolves/WolfCards.h"

class WolfMinds {
public:
    explicit WolfMinds(const WolfCards& cards) : cards_(cards) {}

    std::string Suspect(const std::string& own);                    // by day, aloud
    std::string Vote(const std::string& own, const Ballot& ballot); // "" for nobody
    // What they do of what they are offered, and to whom.
    std::pair<std::uint32_t, std::string> Operate(const Protos::UserOperationPush& offer) const;
    void Forget() { suspects_.clear(); } // what was said until now

    // Whom they leave alone as long as there are others.
    std::function<bool(const std::string&)> spares = [](const std::string&) { return false; };

private:
    void Spare(std::vector<std::string>& ids) const;
    bool MayBeFoe(const std::string& own, const std::string& other) const;

    const WolfCards& cards_;
    std::map<std::string, std::string> suspects_; // by who named them
};
