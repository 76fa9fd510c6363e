// The server's farms: everybody sees the same owners, and gets only what is theirs, ripe and there.
#include "tests/localserver/ServerTest.h"

namespace {

// Compares farms as two guests see them and tries what must be refused before what is allowed.
// Owners and Seeds turn the answers into a text and a number that can be compared before and
// after. The seeds are counted around the sowing, so its steps depend on their order.
class ServerFarmTest : public ServerTest {
protected:
    static int Seeds(const Ref<Guest>& guest) {
        return guest->Ask("bag/bagInfo", {{"bag_type", "26"}})["bag_info"]["item_count"].AsInt();
    }
    static std::string Owners(const Ref<Guest>& guest) {
        std::string owners;
        for (const Json& farm :
             guest->Ask("farm/publicFarm", {{"count", "5"}})["farm_list"].Items())
            owners += farm["master"]["nickname"].AsText() + " ";
        return owners;
    }
};

} // namespace

TEST_F(ServerFarmTest, SeedsAndPlantsAreNobodyElses) {
    auto ann = Come("Ann"), ben = Come("Ben");
    Owners(ann);
    EXPECT_EQ(Owners(ben), "Noor Amina Pepper Ann Ben ");
    EXPECT_EQ(Owners(ann), Owners(ben));

    const int before = Seeds(ann);
    // A plot is named by its owner's id and a number; 0 exists, while 6 is already refused below.
    const std::string plot = ann->id + "_0";
    auto sow = [&](const Ref<Guest>& who, const std::string& where, const char* seed) {
        return CodeOf(who->Ask("farm/userFarmSow", {{"farm_id", where}, {"seed_id", seed}}));
    };
    EXPECT_EQ(sow(ben, plot, "2601"), "404") << "it is Ann's";
    EXPECT_EQ(sow(ann, ann->id + "_6", "2601"), "404");
    EXPECT_EQ(sow(ann, plot, "7"), "404");
    // None of the three refusals may cost a seed.
    EXPECT_EQ(Seeds(ann), before);
    EXPECT_EQ(sow(ann, plot, "2601"), "0");
    EXPECT_EQ(sow(ann, plot, "2601"), "409") << "something grows there";
    // One sowing took one seed, and the second try on the occupied plot took nothing.
    EXPECT_EQ(Seeds(ann), before - 1);

    auto pick = [&](const Ref<Guest>& who) {
        return CodeOf(
            who->Ask("farm/userFarmHarvest", {{"farm_id", who->id + "_0"}, {"uid", ann->id}}));
    };
    EXPECT_EQ(pick(ann), "110216") << "it isn't ripe";
    EXPECT_EQ(pick(ben), "110216");
    // A find with a made-up sign is refused, so seeds can't be had just by asking.
    EXPECT_EQ(
        CodeOf(ann->Ask("room/findRoomSeed", {{"seed_id", "2601"}, {"time", "1"}, {"sign", "x"}})),
        "1");
}

TEST_F(ServerFarmTest, EverybodyHasOneAtHome) {
    auto ann = Come("Ann");
    auto home = ann->Ask("room/roomSceneDetail", {{"room_id", "home-" + ann->id}});
    // Searches the whole answer as text, so it doesn't matter how deep in the room's data the farm
    // is kept.
    EXPECT_TRUE(home.Write().contains("CropFarmSave"));
}
