// Games for several people find their seats, vents and alarm in scenes and documents by name and kind.
#include "engine/physics/Collider.h"
#include "engine/templates/Template.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

namespace {

// Opens the scenes of games and asks a local server for the documents of their rooms, then checks
// that the places a game looks up by name, component or category are there. Seats that belong to a
// scene are found among its nodes and have to face a middle; seats that belong to a document are
// counted in its JSON. The ship is checked in both ways.
class GamePlacesTest : public World {
protected:
    // Height is left out, so a seat may be above or below the middle. A dot product over 0.99
    // allows a turn of about 8 degrees to either side.
    static void ExpectLooksAt(const Ref<Node>& seat, Vector3 middle) {
        Vector3 way = middle - seat->Position();
        way.y = 0;
        EXPECT_GT(Vector3::Dot(seat->Forward(), way.Normalised()), 0.99f) << seat->Name();
    }
    // Runs a frame after loading, so that the scene's nodes can be found when this returns.
    static void Open(const std::string& scene) {
        engine::LoadScene(scene);
        engine::RunFrame(0.02);
    }
};

TEST_F(GamePlacesTest, SeatsFaceTheMiddleInTheirOrder) {
    const std::pair<const char*, std::size_t> places[] = {
        {"WolfCamp", 12}, {"LittleCamp", 8}, {"SpyLounge", 8}};
    for (const auto& [scene, count] : places) {
        Open(scene);
        auto chairs = Node::FindInWorld("chairs")->Children();
        ASSERT_EQ(chairs.size(), count) << scene;
        // Names count from 1 while the index counts from 0: chairs[0] has to be "chair1". The way
        // a chair faces is read from its first child, not from the chair itself, and the middle is
        // the origin.
        for (std::size_t i = 0; i < count; ++i) {
            EXPECT_EQ(chairs[i]->Name(), "chair" + ToText(i + 1));
            EXPECT_TRUE(chairs[i]->Get<engine::Collider>()->IsTrigger());
            ExpectLooksAt(chairs[i]->Children().at(0), {});
        }
    }
}

TEST_F(GamePlacesTest, OnlyARoomWithoutAGameHasSeatsOfItsOwn) {
    LocalServer server;
    auto ann = Create<Guest>(server.Api(), "Ann");
    const std::pair<const char*, int> places[] = {
        {"wolf-camp", 0}, {"little-camp", 0}, {"spy-library", 0}, {"detective-club", 8}};
    for (const auto& [room, count] : places) {
        const Json document = ann->Ask("room/roomScene", {{"room_id", room}})["scene"];
        int seats = 0;
        // A thing counts as a seat when both its id and its component fit; the id alone isn't
        // enough.
        for (const Json& thing : document["scene_data"]["mbuilds"].Items()[0].Items())
            seats += thing["id"] == "seat_place" &&
                     thing["objcomponents"].Write().contains("SingPersonActionSave");
        EXPECT_EQ(seats, count) << room;
    }
}

TEST_F(GamePlacesTest, AShipHasAllThatItsGameLooksFor) {
    Open("StarShip");
    std::size_t seats = 0;
    Vector3 hall{0.1f, 0.8f, 9.18f};
    // The increment stands in the condition to count the nodes with this name. It gives at least 1
    // and so never keeps ExpectLooksAt from running.
    for (Node* node : Node::FindInWorld("scenenode")->Children())
        if (node->Name() == "bornpos" && ++seats)
            ExpectLooksAt(node, hall);
    EXPECT_EQ(seats, 12u);
    auto alarm = engine::BuildTemplate("Model/ship_alarm");
    EXPECT_TRUE(alarm->Find("trigger")->Get<engine::Collider>()->IsTrigger());

    LocalServer server;
    auto ann = Create<Guest>(server.Api(), "Ann");
    const Json document = ann->Ask("room/roomScene", {{"room_id", "star-ship"}})["scene"];
    // Things in the scene carry an id but no category, so the categories are gathered from
    // element_data first. An id that isn't listed there is counted under the empty category.
    std::map<std::string, std::string> kinds;
    std::map<std::string, int> counts;
    for (const Json& element : document["element_data"].Items())
        kinds[element["element_id"].AsText()] = element["element_category"].AsText();
    for (const Json& thing : document["scene_data"]["mbuilds"].Items()[0].Items())
        ++counts[kinds[thing["id"].AsText()]];
    constexpr const char *vent = "55", *report = "56", *door = "60";
    // A category that no thing has reads as 0 here, so it fails the check instead of throwing.
    EXPECT_GE(counts[vent], 3);
    EXPECT_EQ(counts[report], 1);
    EXPECT_GE(counts[door], 1);
}

} // namespace
