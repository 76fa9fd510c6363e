// The people who live in the local server's rooms, and those who play on its starship: nothing stands on their ways. Who
// lives there notices who comes.
#include "config/account/MainAccountData.h"
#include "engine/data/Yaml.h"
#include "engine/data/Zip.h"
#include "engine/files/Files.h"
#include "engine/physics/Physics.h"
#include "net/http/PROTOCOLS.h"
#include "proto/clients.pb.h"
#include "scene/RefreshSceneSpawn.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

using engine::Physics, engine::Triggers, engine::Yaml;

namespace {

// Runs a local server with residents and tries the ways of people against the colliders of the
// rooms. Open builds a room from the document that the server gives, then Obstacle is asked at
// points along the ways, which come from residents.yaml or from the recorded walks in the zip
// folder. The last test builds no room: Ann enters one as a guest and waits for what the residents
// say and do.
class ResidentsTest : public World {
protected:
    // The fields are built before this body runs, so server and ann can be used here. The loading
    // code reads these global settings, so they have to be set before Open.
    ResidentsTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
        AllowErrors("CFG_Vantor_Lighting_Setting"); // nobody looks at the light
    }

    static Vector3 Point(const Yaml& at) {
        auto number = [&](int i) { return engine::ToFloat(at.Items().at(i).AsText()); };
        return {number(0), number(1), number(2)};
    }

    // A room whose document names no bundle is built in the scene "Cutout". Returns after the
    // spawn has told that it is done and a little more time has passed, so colliders can be asked
    // for.
    void Open(const std::string& room) {
        const Json document = ann->Ask("room/roomScene", {{"room_id", room}})["scene"];
        const std::string bundle = document["scene_hp"].AsText();
        engine::LoadScene(bundle.empty() ? "Cutout" : bundle);
        Run(0.02); // it comes with the next frame
        auto spawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
        bool isLoaded = false;
        spawn->Inti(engine::FromJson<CustomScenesData>(document), {[&] { isLoaded = true; }},
                    {.priority = true});
        Await([&] { return isLoaded; });
        Run(0.1);
    }

    // What a person would stand in at that place; "" when there is room.
    static std::string Obstacle(Vector3 place) {
        // The ray starts 1 above the place and goes down 2, so it finds ground up to 1 below.
        // Ground that is more than 0.2 higher or lower than the place counts as none.
        auto ground = Physics::CastRay(place + Vector3::Up, Vector3::Down, 2, Physics::RayLayers,
                                       Triggers::Skip);
        if (!ground || std::abs(ground->point.y - place.y) > 0.2f)
            return "no ground";
        // With its radius of 0.25 the capsule reaches from 0.25 to 1.55 above the place. Lower
        // things, such as a doorstep, don't stand in the way. The first thing found gives the
        // answer.
        for (const auto& thing :
             Physics::FindInCapsule(place + Vector3::Up * 0.5f, place + Vector3::Up * 1.3f, 0.25f,
                                    Physics::AllLayers, Triggers::Skip))
            return thing->ThisNode().Parent()->Name();
        return "";
    }

    LocalServer server{{"--residents", "yes"}};
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
};

} // namespace

TEST_F(ResidentsTest, NothingStandsOnTheirWays) {
    auto text =
        engine::Files::Read(engine::Files::ContentFolder() + "/../localserver/residents.yaml");
    const Yaml rooms = Yaml::Parse(*text, "residents.yaml").value();
    for (const auto& [room, about] : rooms.Members()) {
        Open(room);
        for (const Yaml& person : about["people"].Items()) {
            const auto& way = person["way"].Items();
            // Walks from each point to the next in steps of a tenth. Rounding may keep part from
            // reaching 1, but the end of a stretch is the start of the next. The last point has a
            // round from itself to itself: three points give 0 to 1, 1 to 2 and 2 to 2.
            for (std::size_t i = 0; i < way.size(); ++i)
                for (float part = 0; part <= 1; part += 0.1f) {
                    Vector3 from = Point(way[i]), to = Point(way[std::min(i + 1, way.size() - 1)]);
                    EXPECT_EQ(Obstacle(from + (to - from) * part), "")
                        << room << ": " << person["who"].AsText() << " after point " << i;
                }
        }
    }
}

TEST_F(ResidentsTest, NorOnTheWalksAboardTheStarship) {
    Open("star-ship");
    const std::string folder = engine::Files::ContentFolder() + "/zip/spacewolf/";
    const auto walks = engine::Files::List(folder);
    ASSERT_FALSE(walks.empty());
    for (const std::string& name : walks) {
        auto archive = engine::ZipReader::OpenFile(folder + name);
        ASSERT_TRUE(archive) << name;
        // A walk is the first entry of its archive.
        auto walk = Protos::PlayerPathRecord::Parse(*archive->Read(0));
        ASSERT_TRUE(walk) << name;
        for (const auto& place : walk->SyncUserPositions)
            if (std::string what = Obstacle({place.X, place.Y, place.Z});
                !what.empty() && what != "ship_door") { // this door is open while a game goes on
                ADD_FAILURE() << name << ": " << what << " at " << place.X << ", " << place.Y
                              << ", " << place.Z;
                // One obstacle is enough for each walk; the places after it would mostly repeat
                // the same thing.
                break;
            }
    }
}

TEST_F(ResidentsTest, TheyNoticeWhoComes) {
    const std::string room = "midnight-karaoke";
    ann->Enter(room);
    Await([&] { return ann->heard.contains(" says "); });
    EXPECT_GE(ann->positions.size(), 3u);
    // A copy, so that the wait below can tell when anything about the positions has changed.
    const auto before = ann->positions;
    Await([&] { return ann->positions != before; });
    const Json about = ann->Ask("room/roomData/", {{"room_id", room}})["room_data"];
    // The 1 is Ann, who isn't among the positions she hears of.
    EXPECT_EQ(about["user_count"].AsInt(), int(before.size()) + 1) << "the hub counts them, too";
    // Another room still has nobody, so the count belongs to the room and not to the whole server.
    EXPECT_EQ(ann->Ask("room/roomData/", {{"room_id", "home-101"}})["room_data"]["user_count"], 0);
}
