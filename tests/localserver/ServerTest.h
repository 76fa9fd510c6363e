// ServerTest: people at a local server of the test's own:
//
//   auto ann = Come("Ann"), ben = Come("Ben");
//   ann->Ask("circle/friendFollow", {{"user_id_f", ben->id}});
#pragma once

#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tour/Guest.h"

class ServerTest : protected OwnData, public World {
protected:
    using Form = Map<std::string, std::string>;

    virtual std::vector<std::string> Options() const { return {}; }

    Ref<Guest> Come(const std::string& name) {
        auto guest = Create<Guest>(Server().Api(), name);
        guest->Enter("garden"); // whoever has a link to the game server hears what concerns them
        Await([&] { return guest->isIn; });
        return guest;
    }
    LocalServer& Server() {
        if (!server_)
            server_.emplace(Options());
        return *server_;
    }
    // Of all rows, in their order: "Mia 2, Strangers 1".
    static std::string Inbox(const Ref<Guest>& guest, const std::string& tab) {
        std::string rows;
        Json page = guest->Ask("message/messageMine", {{"source", tab}});
        for (const Json& row : page["message_list"]["list"].Items())
            rows +=
                (rows.empty() ? "" : ", ") + row["title"].AsText() + " " + row["noread"].AsText();
        return rows;
    }
    static std::string CodeOf(const Json& reply) { return reply["code"].AsText(); }

private:
    std::optional<LocalServer> server_;
};
