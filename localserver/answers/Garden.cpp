// The garden at home: beds that grow one kind each. Half-way through its first stage a plant wants water, half-way through
// its second one it has insects; until somebody sees to it, it doesn't grow.
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <algorithm>

namespace {

// The table has three growing times, of which the last two are added up to one second stage.
struct Times {
    int first = 0, second = 0; // in seconds
};
Times TimesOf(const std::string& seedId) {
    // Read at the first call and kept from then on, so a changed table counts after a restart. The
    // file has to exist and parse, since both values are taken without a check.
    static const Json rows =
        Json::Parse(engine::Files::Read(engine::Files::ContentFolder() + "/tables/vantor_seed.json")
                        .value())
            .value();
    for (const Json& row : rows.Items())
        if (row["seed_id"].AsText() == seedId)
            return {row["seed_grow_time_a"].AsInt(),
                    row["seed_grow_time_b"].AsInt() + row["seed_grow_time_c"].AsInt()};
    // An unknown seed gives zeros, by which Sow recognises it.
    return {};
}

// What was done for it is in "helped": 1 the water, 2 the insects too. Time that it waited for help doesn't count.
struct Plant {
    int age = 0, helped = 0, waits = 0; // waits: since when, in seconds
    Times times;

    // Works out the state from the stored start and helps alone, so nothing has to run while a
    // plant grows.
    explicit Plant(const Json& kept)
        : age(Now() - kept["start"].AsInt()), helped(kept["helped"].AsInt()),
          times(TimesOf(kept["seed_id"].AsText())) {
        // The age at which the plant stops until it is helped, or is ripe. With stages of 100 and
        // 60 seconds it stops at 50 for water and at 130 for insects, and is ripe at 160.
        int until = helped == 0   ? times.first / 2
                    : helped == 1 ? times.first + times.second / 2
                                  : times.first + times.second;
        // The 1 makes the wait differ from 0 in the very second it begins. At age 70 without
        // water, with a stop at 50, it waits 21.
        if (helped < 2 && age >= until)
            waits = age - until + 1;
        // Cut after the wait was measured, which needs the full age.
        age = std::min(age, until);
    }
    bool IsRipe() const { return helped == 2 && age >= times.first + times.second; }
};

Json Tell(const Account& user) {
    Json plants = Json::Array();
    for (const auto& [field, kept] : user.kept["garden"].Members()) {
        // A harvested bed stays in the garden as null.
        if (kept.IsNull())
            continue;
        Plant plant(kept);
        // The moment when the first stage ends: with 100 seconds to grow and an age of 50, it is
        // 50 seconds from now. While the plant waits, its age stands still and this moment moves
        // on with the clock.
        int first = Now() + plant.times.first - plant.age;
        plants.Append(Json::Object({{"field_id", engine::ToInt(field)},
                                    {"seed_id", engine::ToInt(kept["seed_id"].AsText())},
                                    {"stage", plant.IsRipe()                  ? 3
                                              : plant.age < plant.times.first ? 1
                                                                              : 2},
                                    {"stage_end_1", first},
                                    {"stage_end_2", first + plant.times.second},
                                    {"droop", int(plant.waits > 0 && plant.helped == 0)},
                                    {"worm", int(plant.waits > 0 && plant.helped == 1)}}));
    }
    return Json::Object(
        {{"garden_data", Json::Object({{"scene_id", HomeSceneOf(user)}, {"plant_arr", plants}})}});
}
Json Flush(const Question& question) { return Tell(*question.account); }

// Replaces what is in one bed; null empties it. The garden itself is made when the first bed is
// used.
void Keep(Account& user, const std::string& field, const Json& plant) {
    Json garden = user.kept.Has("garden") ? user.kept["garden"] : Json::Object();
    user.kept.Set("garden", garden.Set(field, plant));
}

Json ListSeeds(const Question& question) {
    Json seeds = Json::Array();
    for (const Json& thing : ThingsInBag(*question.account).Items())
        if (thing["bag_type"].AsInt() == InBag::Seeds)
            seeds.Append(Json::Object({{"bag_id", thing["bag_id"]},
                                       {"seed_id", thing["item_id"]},
                                       {"seed_name", thing["item_name"]},
                                       {"seed_icon", thing["item_icon"]},
                                       {"seed_desc", thing["item_desc"]}}));
    return Json::Object({{"seed_list", Page(question, seeds)}});
}

Json Sow(const Question& question) {
    Account& user = *question.account;
    // Through a number and back, so that a bed has one spelling: "07" becomes "7".
    const std::string field = ToText(engine::ToInt(question["field_id"]));
    if (!user.kept["garden"][field].IsNull() || TimesOf(question["seed_id"]).first == 0)
        return Refuse("409", "That can't be sown there");
    // Comes after the other checks, so a refused sowing costs no seed.
    if (!TakeFromBag(user, InBag::Seeds, question["seed_id"]))
        return Refuse("110143", "There is none left");
    Keep(user, field,
         Json::Object({{"seed_id", question["seed_id"]}, {"start", Now()}, {"helped", 0}}));
    return Tell(user);
}

// Helped is how much was done before: 0 for watering, 1 for the insects. The two can't be swapped,
// since a plant must have exactly that count.
template <int Helped>
Json Help(const Question& question) {
    Account& user = *question.account;
    Json kept = user.kept["garden"][question["field_id"]];
    Plant plant(kept);
    // A plant that isn't waiting yet is refused, so help can't be given ahead of time.
    if (kept.IsNull() || plant.waits == 0 || plant.helped != Helped)
        return Refuse("409", "It doesn't need that");
    // The start is moved so that the wait doesn't count. Sown at 1000 and stopped at age 50, a
    // plant watered at 1070 gets the start 1020, and grows on from 50.
    kept.Set("helped", Helped + 1).Set("start", Now() - plant.age);
    Keep(user, question["field_id"], kept);
    return Tell(user);
}

Json Harvest(const Question& question) {
    Account& user = *question.account;
    const Json kept = user.kept["garden"][question["field_id"]];
    if (kept.IsNull() || !Plant(kept).IsRipe())
        return Refuse("409", "It isn't ripe");
    // Emptied before the garden is told, so the reply shows the bed free and a second harvest is
    // refused.
    Keep(user, question["field_id"], Json());
    Json reply = Tell(user);
    constexpr int coins = 60;
    // Give is handed the reply, so the garden has to be written into it before.
    user.Give(reply, coins, 0);
    return reply;
}

} // namespace

const Answers::List gardenAnswers = {{"garden/gardenFlush", &Flush},
                                     {"garden/gardenSeedList", &ListSeeds},
                                     {"garden/gardenSeedSow", &Sow},
                                     {"garden/gardenSeedWatering", &Help<0>},
                                     {"garden/gardenSeedDisinsection", &Help<1>},
                                     {"garden/gardenSeedHarvest", &Harvest}};
