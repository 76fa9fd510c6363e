// LastTold: what the client has told the game server last under a key, such as a person's id.
#pragma once

#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "tests/net/GameServer.h"

template <class M = Protos::SyncUserPosition>
M LastTold(const GameServer& server, const std::string& key = "7001") {
    M last;
    for (const auto& message : server.received)
        if (message.Opcode == int(Network::Opcode::SyncRequest))
            if (auto request = *Protos::SyncRequest::Parse(message.Message); request.UserState)
                if (const auto* told = request.UserState->Values.Get(key))
                    last = *M::Parse(*told);
    return last;
}
