// What homes are built of, and the street that people paint together, as the local server tells it.
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Assets.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

#include <set>

namespace {

// Asks a local server, as Ann, for the scenes of homes, for what visitors see of them, for the
// areas she buys and for the paints of the street. Answers are checked against each other, such as
// the things of a scene against its element list, and against the materials and pictures in the
// content folder. The tests of areas change what the server keeps for her, so they compare with a
// count taken beforehand.
class HomesTest : public World {
protected:
    static std::set<std::string> Ids(const Json& elements) {
        std::set<std::string> ids;
        for (const Json& element : elements.Items())
            ids.insert(element["element_id"].AsText());
        return ids;
    }
    // Names are split at commas and empty ones skipped: "a,,b" checks two materials, and a thing
    // without any passes.
    static void ExpectMaterials(const std::string& names, const std::string& folder) {
        for (const std::string& name : engine::Split(names, ","))
            if (!name.empty()) {
                EXPECT_TRUE(engine::FindAsset<engine::Material>(folder + name)) << name;
            }
    }

    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
};

} // namespace

TEST_F(HomesTest, EverythingInTheirScenesIsInTheCatalogue) {
    const Json scenes = ann->Ask("family/familySceneList", {{"area_id", "1"}})["family_scene"];
    ASSERT_EQ(scenes.Size(), 8u);
    for (const Json& scene : scenes.Items()) {
        EXPECT_TRUE(engine::Files::IsFile(engine::Files::ContentFolder() + "/pictures/" +
                                          scene["scene_icon"].AsText()));
        const Json about =
            ann->Ask("family/familySceneInfo",
                     {{"scene_id", scene["scene_id"].AsText()}})["family_scene_data"];
        const auto known = Ids(about["element_data"]);
        for (const char* part : {"floor", "upfloor", "wall_front", "wall_behind", "wall_left",
                                 "wall_right", "wall_indoor"}) {
            // The parts of a scene come as text that holds JSON of its own, so they are parsed a
            // second time.
            auto things = Json::Parse(about[std::string("scene_data_") + part].AsText());
            ASSERT_TRUE(things) << part;
            EXPECT_GT(things->Size(), 0u) << part;
            for (const Json& thing : things->Items()) {
                EXPECT_TRUE(known.contains(thing["id"].AsText())) << thing.Write();
                ExpectMaterials(thing["material"].AsText(), "home/");
            }
        }
    }
}

TEST_F(HomesTest, VisitorsSeeAllFloorsAndNoWallsBetweenAreas) {
    const Json scene = ann->Ask("room/roomScene", {{"room_id", "home-" + ann->id}})["scene"];
    const auto known = Ids(scene["element_data"]);
    int upstairs = 0, between = 0;
    for (const Json& thing : scene["scene_data"]["mbuilds"][0].Items()) {
        EXPECT_TRUE(known.contains(thing["id"].AsText())) << thing.Write();
        // A position that can't be read throws here and fails the test, rather than being counted
        // as the origin.
        Vector3 at = Vector3::Parse(thing["pos"].AsText()).value();
        upstairs += at.y >= 6;
        // Counts tall_ things that stand on the ground exactly at x 4.5 with z between -4 and 4.
        // The same things upstairs or further out don't count.
        between += thing["id"].AsText().starts_with("tall_") && at.x == 4.5f && at.y == 0 &&
                   std::abs(at.z) < 4;
    }
    EXPECT_GT(upstairs, 10);
    EXPECT_EQ(between, 0);
}

TEST_F(HomesTest, AnAreaIsOpenOncePaidFor) {
    auto open = [&](const char* area) {
        return ann->Ask(
            "family/familyAreaOpen",
            {{"area_id", area}, {"scene_id", "studio"}, {"scene_rotate", "90"}})["code"];
    };
    auto count = [&] {
        return ann->Ask("family/familyAreaList")["family_area"]["area_open"].Size();
    };
    const auto before = count();
    EXPECT_EQ(open("4"), "0");
    EXPECT_EQ(count(), before + 1);
    // With "4" open there are before + 1 areas. If all three of these opened too there would be
    // before + 4, so the check below asks that at least one is refused. Their answers aren't
    // looked at.
    for (const char* area : {"5", "7", "8"}) // these cost more than a new user has
        open(area);
    EXPECT_LT(count(), before + 4);
}

TEST_F(HomesTest, AnAreaThatIsSavedWithTheHomeIsPaidForOnce) {
    auto areas = [&] {
        return ann->Ask("family/familySceneData")["scene_data"]["area_scene"].Size();
    };
    const auto before = areas();
    // Each entry is read before the save of its round: purse[0] before the first save, purse[1]
    // after it, purse[2] after the second. The first save has to change the amount and its
    // repetition must not. What the third one does shows in the number of areas alone.
    std::vector<std::string> purse;
    for (int i = 0; i < 3; ++i) { // an answer may be lost
        purse.push_back(
            ann->Ask("user/login", {{"login_type", "1"}, {"token", ann->token}})["user"]["zs"]
                .AsText());
        ann->Ask("scene/sceneMineSave", {{"scene_id", "homescene-" + ann->id},
                                         {"scene_data", "{}"},
                                         {"area_merge", "4#studio#90"}});
    }
    EXPECT_EQ(areas(), before + 1);
    EXPECT_NE(purse[0], purse[1]);
    EXPECT_EQ(purse[1], purse[2]);
}

TEST_F(HomesTest, EachPartOfTheStreetHasThreePaints) {
    for (const char* thing :
         {"lane_house", "lane_cart", "lane_tree", "lane_ground", "lane_balloon"}) {
        // Counts up from 2 until the server has no more sets. Reaching 4 or more before that means
        // that at least the indices 2 and 3 have paints; an empty answer at 2 or 3 fails.
        for (int index = 2;; ++index) {
            const Json sets =
                ann->Ask("scene/sceneElementMappingNew",
                         {{"element_id", thing}, {"index", ToText(index)}})["mapping"];
            if (sets.Size() == 0) {
                EXPECT_GT(index, 3) << thing;
                break;
            }
            // Leaves the whole test, so the parts after a wrong one aren't checked in that run.
            ASSERT_EQ(sets.Size(), 3u) << thing;
            for (const Json& set : sets.Items())
                ExpectMaterials(set["mapping_list"][0]["mapping_url"].AsText(), "together/");
        }
    }
}
