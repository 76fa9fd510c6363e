// The places of games hold what their games look for, and the pieces of the parkour join.
#include "components/courses/RevivePointComponent.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/files/Files.h"
#include "engine/physics/BoxCollider.h"
#include "net/http/PROTOCOLS.h"
#include "scene/RefreshSceneSpawn.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

namespace {

// Builds whole places from the local server's scenes and from the content folder, then inspects
// the nodes that result.
class CoursesTest : public World {
protected:
    // The account needs its address for content and the guest's token before a place is built, as
    // the building may download through them.
    CoursesTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
        for (const char* preset : {"1", "21"})
            CfgManager::Instance().dicLightSetting[preset] = Create<CFG_Vantor_Lighting_Setting>();
    }
    // A file that can't be read counts as an empty text. When parsing fails, the test is marked as
    // failed with the file's name and goes on with an empty Json.
    static Json Content(const std::string& file) {
        auto json = Json::Parse(
            engine::Files::Read(engine::Files::ContentFolder() + "/" + file).value_or(""));
        EXPECT_TRUE(json) << file;
        return json ? *json : Json();
    }
    // The callback writes to a local variable, so this returns only after loading has finished.
    // The short run gives the new nodes some frames before they are inspected.
    Ref<RefreshSceneSpawn> Build(const Json& document) {
        auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
        bool isLoaded = false;
        spawn->Inti(engine::FromJson<CustomScenesData>(document), {[&] { isLoaded = true; }},
                    {.priority = true});
        Await([&] { return isLoaded; });
        Run(0.1);
        return spawn;
    }

    // Has to stand before the guest, who is created with this server's address. Members are built
    // in this order, and before the constructor's body, which uses both.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
};

} // namespace

TEST_F(CoursesTest, StagesHoldWhatTheirGamesLookFor) {
    // Builds one room, tallies what its game would look for, and takes the room down again. A name
    // that wasn't found reads as 0 from the map, so a missing object fails its check.
    auto count = [&](const std::string& room) {
        auto spawn = Build(ann->Ask("room/roomScene", {{"room_id", room}})["scene"]);
        EXPECT_TRUE(spawn->GetBornPos()) << room;
        Map<std::string, int> found;
        // The key is the tag followed by at most four characters of its value. Tags whose values
        // differ only after that are counted together, as with the many under "fengchao0|0.".
        for (const auto& tag : Node::FindBehaviours<TagComponent>())
            ++found[tag->Tag + tag->Value.substr(0, 4)];
        for (const auto& event : Node::FindBehaviours<TriggerEventComponent>())
            if (event->EventData()->type == 0) // racers hear no other events
                ++found[std::string(event->EventData()->eventkey)];
        found["places"] = int(RevivePointComponent::GetInitRevivePoints().size());
        found["lines"] = int(Node::FindBehaviours<StartEndComponent>().size());
        // The searches above cover all nodes, so this room has to be gone before the next one is
        // counted.
        spawn->DesBuild();
        Run(0.1);
        return found;
    };
    auto paint = count("stage-paint");
    EXPECT_EQ(paint["areabox"], 90);
    EXPECT_TRUE(paint["revivepointred"] == 1 && paint["revivepointblue"] == 1);
    EXPECT_EQ(paint["places"], 8);
    auto honey = count("stage-honeycomb");
    EXPECT_GT(honey["fengchao0|0."], 100);
    EXPECT_EQ(honey["Losepoint"], 1);
    auto foam = count("stage-foam");
    EXPECT_TRUE(foam["teamred"] == 1 && foam["teamblue"] == 1 && foam["places"] == 8);
    auto doll = count("stage-doll");
    EXPECT_TRUE(doll["xiaonvhai"] == 1 && doll["Winpoint"] == 1);
    auto house = count("hiding-house");
    EXPECT_TRUE(house["door"] == 1 && house["places"] == 12);
    // Both are sums over all races: six knocks together, and a single race with a complete slide,
    // which needs a start, an end and a "Luoshui" event.
    int knocks = 0, slides = 0;
    for (const char* race : {"race-clouds", "race-splash", "race-works"}) {
        auto found = count(race);
        EXPECT_TRUE(found["Winpoint"] == 1 && found["Zhongdian"] == 1 && found["lines"] == 2)
            << race;
        knocks += found["Jifei"];
        slides += found["Huatistart"] == 1 && found["Huatiend"] == 1 && found["Luoshui"] == 1;
    }
    EXPECT_EQ(knocks, 6);
    EXPECT_EQ(slides, 1);
}

TEST_F(CoursesTest, PiecesJoin) {
    // This room only provides a spawner in which the pieces can be created.
    auto spawn = Build(ann->Ask("room/roomScene", {{"room_id", "podium"}})["scene"]);
    std::set<std::string> ids, done;
    for (const Json& row : Content("tables/vantor_scene_piece.json").Items()) {
        // Several rows may share one file. Each row's id is noted before the skip below, while a
        // file is built and checked only once.
        ids.insert(row["piece_id"].AsText());
        const std::string file = row["piece_json"].AsText();
        if (!done.insert(file).second)
            continue;
        SCOPED_TRACE(file);
        auto piece = engine::FromJson<CustomScenesData>(Content("json/" + file));
        // An assertion, because the next line reads the first build directly.
        ASSERT_EQ(piece->scene_data->mbuilds.at(0).size(), 1u);
        const auto& track = piece->scene_data->mbuilds[0][0];
        EXPECT_EQ(std::string(track->name), "track");
        bool isThere = false;
        // The piece's element data has to be in place before its track is created from it.
        spawn->SetCustomData(piece->element_data, {[&] { isThere = true; }});
        Await([&] { return isThere; });
        auto element = spawn->CreateElement(track, 1);
        ASSERT_TRUE(element);
        Await([&] { return element->isAllLoaded; });
        Node& node = element->ThisNode();
        auto start = node.Find("track_start"), end = node.Find("track_end");
        ASSERT_TRUE(start && end);
        // A piece starts at its own origin and ends further along z, so the next one can be set
        // where this one ends.
        EXPECT_EQ(start->LocalPosition(), Vector3());
        EXPECT_GT(end->LocalPosition().z, 10);
        // Each group offers several ways, each with something in it.
        for (Node* group : node.Children())
            if (group->Name().starts_with("random_"))
                for (Node* way : group->Children())
                    EXPECT_GT(way->ChildCount(), 0) << way->Name();
        // Parts that are switched off are checked too, since the ways of a group needn't all be
        // active.
        for (const auto& part : node.GetAllBelow<SceneElement>(Inactive::Include))
            if (part->elementData) // people stand on these, or run into them
                EXPECT_TRUE(part->ThisNode().GetBelow<engine::BoxCollider>(Inactive::Include))
                    << part->ThisNode().Name();
        // Removes the piece before the next one is built.
        DestroyNow(Ref<Node>(&node));
    }
    // Runs after the loop above has gathered all ids: a stage lists its pieces separated by
    // commas, and each must exist in the table of pieces.
    for (const Json& row : Content("tables/vantor_paoku_stage.json").Items())
        for (const std::string& id : engine::Split(row["piece_ids"].AsText(), ","))
            EXPECT_TRUE(ids.contains(id)) << row["stage_name"].AsText();
}
