// The street that people paint together, as the local server sells its paints and keeps what comes of it.
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

namespace {

// Plays two guests against a local server and judges it by its JSON answers alone. Ann buys,
// paints and votes; Ben is asked for what somebody else gets to see. Save builds on SceneOf: it
// fetches the street, changes it and sends it back as a scene of Ann's, which gets a room of its
// own.
class PaintedStreetTest : public World {
protected:
    static Json Buy(const Ref<Guest>& who, const std::string& paint) {
        return who->Ask("scene/sceneElementMappingBuy", {{"mapping_id", paint}});
    }
    // Looks for the set whose first paint is this one and reads its "haved". A paint that isn't
    // offered counts as a failure, so a misspelt name can't pass for one that isn't owned.
    static bool Owns(const Ref<Guest>& who, const std::string& paint) {
        const Json sets = who->Ask("scene/sceneElementMappingNew",
                                   {{"element_id", "lane_house"}, {"index", "2"}})["mapping"];
        for (const Json& set : sets.Items())
            if (set["mapping_list"][0]["mapping_id"] == paint)
                return set["mapping_list"][0]["haved"].AsInt() == 1;
        ADD_FAILURE() << "there is no " << paint;
        return false;
    }
    // Saves the house with these paints.
    static Json Save(const Ref<Guest>& who, const std::string& materials) {
        Json scene = SceneOf(who, "lemon-lane")["scene_data"];
        Json floor = Json::Array();
        for (Json thing : scene["mbuilds"][0].Items())
            floor.Append(thing["id"] == "lane_house" ? thing.Set("material", materials) : thing);
        // Sends the first floor only, and without tqv_Extend, which the saved room must not have
        // either.
        scene.Set("mbuilds", Json::Array({floor})).Remove("tqv_Extend");
        return who->Ask("scene/sceneRedecorateSave/", {{"scene_id", "lemon-lane"},
                                                       {"scene_icon", "scenes/lane.webp"},
                                                       {"scene_data", scene.Write()}});
    }
    static Json SceneOf(const Ref<Guest>& who, const std::string& room) {
        return who->Ask("room/roomScene", {{"room_id", room}})["scene"];
    }

    // Must stay above the guests: members are made in the order of their declaration, and both
    // guests need server.Api().
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann"), ben = Create<Guest>(server.Api(), "Ben");
};

} // namespace

TEST_F(PaintedStreetTest, APaintIsPaidForOnceAndIsTheirsAlone) {
    Json bought = Buy(ann, "frost_wall");
    EXPECT_EQ(bought["cjb"].AsInt(), 60) << bought.Write();
    EXPECT_TRUE(Owns(ann, "frost_wall"));
    EXPECT_FALSE(Owns(ben, "frost_wall"));
    // "frost_wall" comes again because Ann owns it by now, and a second purchase must be refused
    // like the others.
    for (const char* paint : {"frost_wall", "lemonade_wall", "frost_glass", "nonsense", ""})
        EXPECT_NE(Buy(ann, paint)["code"], "0") << paint;
}

TEST_F(PaintedStreetTest, OthersSeeWhatSomebodyPaintedAndPaidFor) {
    // One field for each part, counted from 0 between the commas: 1 is frost_wall, 4 is
    // lemonade_cloth, the other four are empty. Only frost_wall has to be bought before the save
    // goes through.
    const std::string look = ",frost_wall,,,lemonade_cloth,";
    EXPECT_NE(Save(ann, look)["code"], "0") << "nobody paid for the walls";
    Buy(ann, "frost_wall");
    const std::string room = Save(ann, look)["save_return"]["room_id"].AsText();
    ASSERT_FALSE(room.empty());
    EXPECT_NE(ben->Ask("room/roomData/", {{"room_id", room}})["room_data"]["room_type"], "3")
        << "it would be painted again";
    const Json seen = SceneOf(ben, room)["scene_data"];
    EXPECT_TRUE(seen["tqv_Extend"].IsNull());
    // Counts instead of stopping at the first, so that a house that is missing and a house that is
    // there twice both fail.
    int houses = 0;
    for (const Json& thing : seen["mbuilds"][0].Items())
        houses += thing["id"] == "lane_house" && thing["material"] == look;
    EXPECT_EQ(houses, 1);
    for (const Json& thing : SceneOf(ben, "lemon-lane")["scene_data"]["mbuilds"][0].Items())
        EXPECT_NE(thing["material"], look) << "the street itself stays as it was";
}

TEST_F(PaintedStreetTest, AVoteCountsForOneOfTheTwo) {
    for (const char* kind : {"", "Mould", "Video"}) {
        const std::string list = std::string("room/roomPkData") + kind + "/";
        const Json pages = ann->Ask(list)["pk_list"];
        ASSERT_EQ(pages.Size(), 3u) << list;
        // The first letter tells the kinds apart: none for "", 'M' for "Mould", otherwise "Video".
        // Each kind names its id differently.
        const char* id = *kind == 0 ? "scene_id" : *kind == 'M' ? "mould_id" : "video_id";
        const std::string a = pages[0][0][id].AsText(), b = pages[0][1][id].AsText();
        ASSERT_NE(a, b);
        auto vote = [&](const std::string& chosen) {
            // The path of the plain kind has no slash at its end, those of the other two have one.
            return ann->Ask(std::string("room/roomPkSelect") + kind + (*kind == 0 ? "" : "/"),
                            {{"pk_a", a}, {"pk_b", b}, {"pk_s", chosen}});
        };
        // The same vote twice: the score of the chosen one must rise again with the second, while
        // the other's stays.
        const Json first = vote(a)["result"], second = vote(a)["result"];
        EXPECT_GT(second["pk_a"].AsDouble(), first["pk_a"].AsDouble());
        EXPECT_EQ(second["pk_b"], first["pk_b"]);
        EXPECT_NE(vote("another")["code"], "0");
    }
}
