// A placed object: what its record says of its parts and of itself.
#include "components/framework/SceneElement.h"
#include "components/Classes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "scene/BuildsData.h"
#include "scene/ElementData.h"
#include "tests/World.h"

namespace {

class SceneElementTest : public World {
protected:
    static Shared<BuildsData> Record(const char* json) {
        return engine::FromJson<BuildsData>(*Json::Parse(json));
    }
    Ref<SceneElement> car = Create<Node>("car")->Add<SceneElement>();
};

} // namespace

TEST_F(SceneElementTest, PartsOfTheModelGoByTheirPlaces) {
    for (const char* part : {"wheel", "door"})
        Create<Node>(part, &car->ThisNode());
    auto record = Record(R"({"guid": "1", "pos": "1,2,3", "buildsDatas": [
        {"id": "", "name": "front", "pos": "0,0,1"}, {"id": "unknown", "pos": "9,9,9"},
        {"id": "", "pos": "0,0,2"}, {"id": "", "pos": "0,0,3"}]})");
    car->SetInfo(record, nullptr, false, true);
    EXPECT_TRUE(car->isAllLoaded);
    EXPECT_EQ(record->buildsDatas.size(), 2u) << "what can't be placed isn't saved again";
    EXPECT_EQ(car->ThisNode().Find("front")->LocalPosition(), Vector3(0, 0, 1));
    EXPECT_EQ(car->ThisNode().Find("door")->Position(), Vector3(1, 2, 5));
}

TEST_F(SceneElementTest, TheEditorShowsItAsRoomsDo) {
    RegisterComponentsClasses();
    car->ThisNode().Add<engine::BoxCollider>();
    auto wall = Create<ElementData>();
    wall->element_id = "wall";
    wall->element_category = "117";
    car->SetInfo(Record(R"({"guid": "1", "objcomponents": [
                     "{\"componentkey\": \"RigidbodyComponent\", \"isInstance\": true, \"hlstatic\": true}"]})"),
                 wall, true, false);
    EXPECT_TRUE(car->Get<engine::RigidBody>());
    EXPECT_EQ(car->ThisNode().Tag(), "camera_zoom");
    EXPECT_EQ(car->GetSaveComponent().size(), 1u);
}
