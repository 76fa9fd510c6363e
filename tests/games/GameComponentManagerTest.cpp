// What games find in their scenes, and who may hide as what.
#include "games/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/BoxCollider.h"
#include "games/hiding/CheckShapeShiftTool.h"
#include "scene/document/ElementData.h"
#include "tests/World.h"

using Mox_HL::GameComponentManager;

namespace {

// Puts things into a scene by hand and reports them as loaded. The manager is a member and so
// exists before the test places its first thing; it learns of them through that event.
class GameComponentManagerTest : public World {
protected:
    // A thing without a tag gets no TagComponent and can be found by its category only. The args
    // become the tag's Value, by which things with the same tag are told apart.
    Ref<SceneElement> Place(Vector3 place, const char* category, const char* tag = nullptr,
                            const char* args = "") {
        auto node = Create<Node>("thing");
        node->SetPosition(place);
        auto element = node->Add<SceneElement>();
        element->elementData = Create<ElementData>();
        element->elementData->element_category = category;
        if (tag) {
            auto component = node->Add<TagComponent>();
            component->Tag = tag;
            component->Value = args;
        }
        for (int i = 0; i < 2; ++i) // it doesn't count twice
            LoadWatcher::Dispatch(MessageTypes::SceneElementCreateOk, element, std::string("lake"));
        return element;
    }

    Ref<GameComponentManager> manager = Create<Node>("scene")->Add<GameComponentManager>();
};

} // namespace

TEST_F(GameComponentManagerTest, FindsThingsByTagAndCategory) {
    auto blue = Place({}, "10", "revivepoint", "blue"), red = Place({}, "10", "revivepoint", "red");
    Place({}, "121"); // a board
    // Without a value the thing placed first is found, here the blue one.
    EXPECT_EQ(manager->GetComponentByTag("revivepoint", "red"), red->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentByTag("revivepoint"), blue->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentsByTag("revivepoint").size(), 2u);
    EXPECT_EQ(manager->GetComponentByTag("Revivepoint"), nullptr);
    EXPECT_EQ(manager->GetComponentsByCategory("10").size(), 2u);
    Destroy(&blue->ThisNode());
    Run(0.04);
    EXPECT_EQ(manager->GetComponentByTag("revivepoint"), red->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentByCategory("10"), red);
}

// From the start the pot is 3.4 away and the bush 3.6, so the pot wins. From -1 they are 4.4 and
// 2.6 away, and the bush does. From the last place both are more than 9 away, out of reach. The
// board is nearer each time but has the wrong category.
TEST_F(GameComponentManagerTest, TheNearestDisguiseWithinReachIsOutlined) {
    auto pot = Place({3.4f, 0, 0}, "10"), bush = Place({-3.6f, 0, 0}, "10");
    Place({1, 0, 0}, "121"); // nobody hides as that
    auto player = Create<Node>("player");
    auto tool = player->Add<CheckShapeShiftTool>();
    Run(0.3);
    EXPECT_EQ(tool->Current(), pot);
    player->SetPosition({-1, 0, 0});
    Run(0.3);
    EXPECT_EQ(tool->Current(), bush);
    player->SetPosition({0, 0, 9});
    Run(0.3);
    EXPECT_EQ(tool->Current(), nullptr);
}
