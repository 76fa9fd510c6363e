/*
 * Makes up followers from a range of ids: an id minus firstId is an index, and the index decides
 * whose look and name are copied.
 */
#include "localserver/Crowd.h"

#include "localserver/Accounts.h"
#include "localserver/Beginning.h"
#include "localserver/World.h"

static constexpr int firstId = 900001;

static int Size() { return engine::ToInt(WorldFile()["crowd"]["size"].AsText()); }

int Crowd::FansOf(const Account& person) {
    return person.user_base["nickname"] == WorldFile()["crowd"]["follows"].AsText() ? Size() : 0;
}

std::string Crowd::FanNumber(int index) { return ToText(firstId + index); }

// They have the faces and first names of others: "Mia A.", "Theo A." ...
Shared<Account> Crowd::ById(const std::string& id) {
    static std::map<int, Shared<Account>> seen;
    int index = engine::ToInt(id) - firstId;
    if (index < 0 || index >= Size())
        return nullptr;
    // A reference into the map, so what is made below stays there and the next call gets the same
    // account.
    auto& person = seen[index];
    if (!person) {
        int count = int(WorldFile()["people"].Members().size());
        const Account& like = *World::Get().people[index % count];
        person = Create<Account>();
        person->user_base = like.user_base;
        person->user_mould = like.user_mould;
        person->follows = {Accounts::ByName(WorldFile()["crowd"]["follows"].AsText())->Id()};
        // With 10 people in the file, index 23 is like person 3 and gets the letter C, since 23 /
        // 10 is 2.
        person->user_base.Set("user_id", id)
            .Set("nickname", Format("{0} {1}.", like.user_base["nickname"].AsText(),
                                    std::string(1, char('A' + index / count))));
    }
    return person;
}
