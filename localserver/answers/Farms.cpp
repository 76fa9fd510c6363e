// Farms: a bed for each user, with six plots. What they sow there grows at home and on the public farm alike. There the
// first beds belong to the farmers of world.yaml, who sow again whatever was picked, and the others to who came last.
#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

#include <algorithm>

using engine::Files;

namespace {

constexpr int Plots = 6;

const Json& Seeds() {
    // The table is read once, on first use, and then stays. That is why FindSeed can hand out
    // pointers into it.
    static const Json rows = [] {
        auto text = Files::Read(Files::ContentFolder() + "/tables/vantor_seed.json");
        return Json::Parse(text.value()).value();
    }();
    return rows;
}
const Json* FindSeed(const std::string& id) {
    for (const Json& row : Seeds().Items())
        if (row["seed_id"].AsText() == id)
            return &row;
    return nullptr;
}

// -- Whose plots -------------------------------------------------------------------------------------------------------

int PlotOf(const std::string& farmId) { // "1001_3"; -1: there is no such one
    auto parts = engine::Split(farmId, "_");
    int plot = parts.size() == 2 ? engine::ToInt(parts[1], -1) : -1;
    // Plots run from 0 to 5, so "1001_6" gives -1 like text without a number.
    return plot < Plots ? plot : -1;
}

Json Sow(Account& owner, int plot, const Json& seed, int when) {
    // Sown at 1000 with a grow time of 600, it is ripe at 1600. The time may lie in the past, as
    // Tend has it. Whatever was on the plot is overwritten, so callers look first whether it is
    // free.
    Json sown = Json::Object({{"farm_id", Format("{0}_{1}", owner.Id(), plot)},
                              {"seed_id", seed["seed_id"]},
                              {"st", when},
                              {"et", when + seed["seed_grow_time"].AsInt()}});
    Json farm = owner.kept.Has("farm") ? owner.kept["farm"] : Json::Object();
    owner.kept.Set("farm", farm.Set(ToText(plot), sown));
    return sown;
}

Json FarmOf(const Account& owner) {
    Json rows = Json::Array();
    // A picked plot stays in the farm as null, see Pick, and isn't shown.
    for (const auto& [plot, sown] : owner.kept["farm"].Members())
        if (!sown.IsNull())
            rows.Append(sown);
    return rows;
}

// Something of each age.
void Tend(Account& farmer) {
    int number = engine::ToInt(farmer.Id());
    for (int plot = 0; plot < Plots; ++plot) {
        if (!farmer.kept["farm"][ToText(plot)].IsNull())
            continue;
        // The first three seeds take turns, beginning at another one for the next id: farmer 1001
        // has seeds 2, 0, 1 and so on. The table needs three rows for this.
        const Json& seed = Seeds()[std::size_t(number + plot) % 3];
        // "tended" is set only after the loop, so this holds for all plots of the first round.
        // Each plot is then 9/20 of its grow time older than the one before: 0, 45 and 90 percent
        // grown, and from plot 3 on ripe. Later rounds sow at the present time.
        bool isNew = !farmer.kept.Has("tended");
        Sow(farmer, plot, seed,
            Now() - (isNew ? plot * seed["seed_grow_time"].AsInt() * 9 / 20 : 0));
    }
    farmer.kept.Set("tended", 1);
}

Json OwnFarm(const Question& question) {
    return Json::Object({{"farm_list", FarmOf(*question.account)}});
}

// Nobody's moves while they are there.
void GiveBed(const std::string& userId, int beds) {
    // Who has a bed keeps it. Otherwise a free one is given, and if there is none, the first guest
    // who isn't on the public farm loses theirs. If all of them are there, the newcomer goes
    // without.
    auto& guests = World::Get().farmers;
    if (guests.Contains(userId))
        return;
    if (int(guests.size()) < beds)
        return guests.push_back(userId);
    auto inside = Rooms::Get().PeopleIn("public-farm");
    auto gone = std::ranges::find_if(guests, [&](const Text& id) {
        return std::ranges::find(inside, std::string(id)) == inside.end();
    });
    if (gone != guests.end())
        *gone = userId;
}

Json PublicFarm(const Question& question) {
    std::vector<Shared<Account>> owners;
    for (const auto& name : WorldFile()["farmers"].Items()) {
        owners.push_back(Accounts::ByName(name.AsText()));
        // Farmers sow again whenever somebody looks at the farm, before their plots are listed.
        Tend(*owners.back());
    }
    int count = std::clamp(engine::ToInt(question["count"]), 0, 100);
    // The farmers' beds come off first: of 10 beds with 3 farmers, 7 are for guests. If nothing is
    // left over, GiveBed gives none.
    GiveBed(question.account->Id(), count - int(owners.size()));
    for (const Text& id : World::Get().farmers)
        owners.push_back(Accounts::ById(id));
    Json farms = Json::Array();
    // The list of guests may have grown with a larger count than this one, so it is cut here.
    // Owners who aren't found take up no bed.
    for (const auto& owner : owners)
        if (owner && int(farms.Size()) < count)
            farms.Append(Json::Object({{"master", Accounts::About(*owner, question.account)},
                                       {"farm_list", FarmOf(*owner)}}));
    return Json::Object({{"farm_list", farms}});
}

// -- Sowing and picking --------------------------------------------------------------------------------------------------

Json SowOwn(const Question& question) {
    Account& user = *question.account;
    int plot = PlotOf(question["farm_id"]);
    const Json* seed = FindSeed(question["seed_id"]);
    // The line after the id matters: without it user 100 could sow on "1001_3".
    if (plot < 0 || !question["farm_id"].starts_with(user.Id() + "_") || !seed)
        return Refuse("404", "No such plot or seed");
    if (!user.kept["farm"][ToText(plot)].IsNull())
        return Refuse("409", "Something grows there");
    // The seed is taken last, after plot and seed have passed, so a refusal costs none.
    if (!TakeFromBag(user, InBag::Seeds, question["seed_id"]))
        return Refuse("110143", "There is none left");
    return Json::Object({{"farm_info", Sow(user, plot, *seed, Now())}});
}

// Others get what is ripe once it was kept for its owner for as long as it took to grow.
Json Pick(const Question& question) {
    Account& user = *question.account;
    auto owner = Whose(question);
    const std::string plot = ToText(PlotOf(question["farm_id"]));
    const Json sown = owner ? owner->kept["farm"][plot] : Json();
    const Json* seed = FindSeed(sown["seed_id"].AsText());
    // This one test also covers an owner who isn't found, a plot that doesn't exist and one that
    // was picked: all of them lead to an empty seed_id. Below it, owner is there.
    if (!seed)
        return Refuse("404", "Nothing grows there");
    // Sown at 1000 with a grow time of 600, it is free for its owner at 1600 and for others at
    // 2200.
    int free = sown["et"].AsInt();
    if (owner != question.account)
        free += (*seed)["seed_grow_time"].AsInt();
    if (Now() < free)
        return Refuse("110216", "It is too early");
    // The plot is emptied before the coins are given, so a second pick finds nothing there.
    Json farm = owner->kept["farm"];
    owner->kept.Set("farm", farm.Set(plot, Json()));
    int least = (*seed)["seed_hav_min"].AsInt(), most = (*seed)["seed_hav_max"].AsInt();
    // The clock picks the yield: with 2 to 5, the remainder by 4 is 0 to 3, which gives 2 to 5
    // pieces, each worth seed_jb_value. The most must not be below the least. The coins go to who
    // picks, not to the owner.
    int coins = (*seed)["seed_jb_value"].AsInt() * (least + Now() % (most - least + 1));
    Json reply = Json::Object({{"reward", Json::Object({{"reward_jb", coins}})}});
    user.Give(reply, coins, 0);
    return reply;
}

// -- Seeds that lie about ------------------------------------------------------------------------------------------------

Json Find(const Question& question) {
    const Json* seed = FindSeed(question["seed_id"]);
    // For seed 3 at time 1000 the text is "3#1000" with the setting behind it. As seed and time
    // are both in it, a sign for one find doesn't fit another seed or time.
    std::string signed_ =
        Format("{0}#{1}{2}", question["seed_id"], question["time"], Answers::Setting("finds_salt"));
    constexpr int patience = 60; // in seconds
    // The time may be off by a minute in either direction, so a clock that runs ahead is accepted
    // as well.
    if (!seed || engine::ToHex(engine::Md5(signed_)) != question["sign"] ||
        std::abs(engine::ToInt(question["time"]) - Now()) > patience)
        return Refuse("1", "Nobody has found that");
    // SowOwn takes seeds out by this same bag type and seed_id, so the two must agree.
    PutIntoBag(*question.account,
               Json::Object({{"bag_type", InBag::Seeds},
                             {"item_id", (*seed)["seed_id"]},
                             {"item_name", (*seed)["seed_name"].AsText() + " seeds"},
                             {"item_icon", (*seed)["seed_icon"]},
                             {"item_desc", (*seed)["seed_desc"]}}));
    return Json::Object();
}

} // namespace

const Answers::List farmAnswers = {{"farm/userFarm", &OwnFarm},
                                   {"farm/publicFarm", &PublicFarm},
                                   {"farm/userFarmSow", &SowOwn},
                                   {"farm/userFarmHarvest", &Pick},
                                   {"room/findRoomSeed", &Find}};
