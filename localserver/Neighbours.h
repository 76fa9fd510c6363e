// Neighbours: the people of the world outside of its rooms: newcomers find letters and notices from them. What they write,
// also as Reactions, stands in neighbours.yaml. As with Residents, only who asks for them has them.
#pragma once

#include "engine/data/Yaml.h"

class Account;

class Neighbours {
public:
    Neighbours();
    static const engine::Yaml& Texts();
    static bool LivesHere(const std::string& userId); // unlike those who have signed in
    static void Welcome(Account& newcomer);           // nothing when there are no neighbours

private:
    engine::Yaml texts_;
};
