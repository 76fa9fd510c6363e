// LRSSync: what the client asks of the server in a game of werewolves.
#pragma once

#include "proto/games/eLRSIdentity.h"

class LRSSync {
public:
    static void Want(eLRSIdentity identity); // with the next seat; Random leaves it to the server
};
