// GameServerTest: people at a local server who play games there:
//
//   auto ann = Enter("Ann", "wolf-camp");
//   ann->Send(Opcode::WolfPrepareRequest, request);
//   auto answer = Next<Protos::PrepareResponse>(ann, Opcode::WolfPrepareResponse);
#pragma once

#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "tests/localserver/ServerTest.h"

using Network::Opcode;

class GameServerTest : public ServerTest {
protected:
    Ref<Guest> Enter(const std::string& name, const std::string& room) {
        auto guest = Create<Guest>(Server().Api(), name);
        guest->Enter(room);
        Await([&] { return guest->isIn || guest->heard.contains("refused"); });
        return guest;
    }
    void Hurry(int times) { Server().Make("games", "rate=" + ToText(times)); }

    // The next message with that id, if it comes; those before it are gone.
    template <class M>
    static M Next(const Ref<Guest>& guest, Opcode id) {
        M message;
        Await([&] {
            while (!guest->played.empty()) {
                auto first = guest->played.front();
                guest->played.erase(guest->played.begin());
                if (first.Opcode == int(id)) {
                    message = M::Parse(first.Message).value();
                    return true;
                }
            }
            return false;
        });
        return message;
    }
    static Protos::RoomInfo Snapshot(const Ref<Guest>& guest) {
        guest->Send(Opcode::RoomRestoreRequest, Protos::RoomRestoreRequest());
        auto answer = Next<Protos::RoomRestoreResponse>(guest, Opcode::RoomRestoreResponse);
        return answer.RoomInfo ? *answer.RoomInfo : Protos::RoomInfo();
    }
};
