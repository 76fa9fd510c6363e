// Doors between the outside and what is behind them, and what happens to surfaces on the way.
#include "config/GameDefine.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "player/PlayerController.h"
#include "scene/transitions/SceneChangeController.h"
#include "scene/transitions/SceneChangeShader.h"
#include "tests/World.h"

namespace {

class SceneChangeTest : public World {
protected:
    // Indoor and Club only create a node of their own name, so a test sees which scene was loaded
    // by looking for that node. The short run lets the street load before the first door is used.
    SceneChangeTest() {
        engine::AddScene("street", [] {});
        engine::LoadScene("street");
        for (const char* name : {GameDefine::SceneName::Indoor, GameDefine::SceneName::Club})
            engine::AddScene(name, [name] { Create<Node>(name); });
        Run(0.1);
    }
    // The cover is there as long as its node exists under the canvas; whether the hole is closing
    // or opening doesn't matter.
    static bool IsCovered() { return bool(Node::FindInWorld("Canvas/popUIRoot/InDoorLoad")); }

    Ref<SceneChangeController> doors = SceneChangeController::GetInstance();
    Ref<PlayerController> player = PlayerController::GetInstance();
};

// Makes a triangle one unit wide and high, with a single material, at x in its parent's space.
Ref<engine::MeshRenderer> Triangle(const char* name, const Ref<Node>& parent, float x,
                                   const Ref<engine::Material>& material) {
    auto mesh = Create<engine::Mesh>(name);
    mesh->SetPoints({{0, 0, 0}, {0, 1, 0}, {1, 0, 0}});
    mesh->SetTriangles(0, {0, 1, 2});
    auto node = Create<Node>(name, parent);
    node->SetLocalPosition({x, 0, 0});
    auto renderer = node->Add<engine::MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetMaterials({material});
    return renderer;
}

} // namespace

TEST_F(SceneChangeTest, TheNextSceneComesOnceTheHoleHasClosed) {
    // Door "3" leads to the club and "1" indoors. The first place given is the one outside, the
    // second the one inside.
    doors->TriggerEnterDoor("3", {1, 0, 0}, {2, 0, 0});
    Run(0.5);
    EXPECT_TRUE(IsCovered());
    EXPECT_FALSE(Node::FindInWorld("Club")) << "one still sees the street";
    doors->TriggerEnterDoor("1", {}, {}); // a second door on the way through the first
    Run(0.8);
    EXPECT_TRUE(Node::FindInWorld("Club"));
    EXPECT_FALSE(player->iscutscening);
    Run(1.2);
    EXPECT_FALSE(IsCovered());
    // Still 3 and not 1: the second door, tried 0.5 s into the first, was ignored altogether.
    EXPECT_EQ(player->itemid, 3);

    doors->TriggerEnterDoor("1", {}, {});
    Run(2.5);
    EXPECT_TRUE(Node::FindInWorld("Indoor"));
    EXPECT_EQ(doors->lastitemid, 3);
    // The door is used again with other places. Those kept from its first use must win, so the
    // dictionaries below still hold 1 and 2, not 7.
    doors->TriggerEnterDoor("3", {7, 7, 7}, {7, 7, 7});
    Run(2.5);
    EXPECT_EQ(doors->outbirthposDic.at(3), Vector3(1, 0, 0)) << "as the first door told it";
    EXPECT_EQ(doors->inbirthposDic.at(3), Vector3(2, 0, 0));
}

TEST_F(SceneChangeTest, TheNextDoorMayComeWhileTheHoleStillOpens) {
    doors->TriggerEnterDoor("3", {}, {});
    // At 1.4 s the club is loaded while the cover is still up. The test means something only
    // within that gap, hence the ASSERT.
    Run(1.4);
    ASSERT_TRUE(Node::FindInWorld("Club") && IsCovered());
    // Unlike a door tried while the hole closes, this one is accepted, so two transitions overlap.
    // The first must not remove the cover that the second needs.
    doors->TriggerEnterDoor("1", {}, {});
    Run(0.5);
    EXPECT_TRUE(IsCovered()) << "the first one's end is not the second one's";
    Run(2);
    EXPECT_TRUE(Node::FindInWorld("Indoor"));
    EXPECT_FALSE(player->iscutscening) << "or no other door would open";
    EXPECT_FALSE(IsCovered());
}

TEST_F(SceneChangeTest, ADoorToNowhereStaysShut) {
    // Two without a scene, and two that mean nothing.
    for (const char* area : {"4", "99", "", "club"})
        doors->TriggerEnterDoor(area, {}, {});
    Run(0.1);
    EXPECT_FALSE(IsCovered());
    // A refused door must leave this flag off, as nothing would come later to clear it.
    EXPECT_FALSE(player->iscutscening) << "or no other door would open";
    EXPECT_EQ(player->itemid, 1);
}

TEST_F(SceneChangeTest, ManyThingsBecomeOne) {
    auto wood = Create<engine::Material>("surface"), glass = Create<engine::Material>("stylised");
    auto street = Create<Node>("street");
    // Away from the origin on purpose: points merged in world space would end at 16 instead of 6.
    street->SetPosition({10, 0, 0});
    auto left = Triangle("left", street, 0, wood), right = Triangle("right", street, 5, glass);
    auto hidden = Triangle("hidden", street, 9, wood);
    hidden->ThisNode().SetActive(false);
    // Merging happens while the component is added. The street had no renderer before, so the one
    // found below is the result.
    auto shader = street->Add<SceneChangeShader>();
    auto all = street->Get<engine::MeshRenderer>();
    ASSERT_TRUE(all && all->GetMesh());
    // One part for each material, in the order of the materials.
    EXPECT_EQ(all->GetMesh()->SubMeshCount(), 2);
    // The right triangle starts at 5 and is 1 wide. The hidden one, at 9, would have made it 10,
    // so it is left out.
    EXPECT_EQ(all->GetMesh()->Bounds().high.x, 6) << "from the street's own middle";
    EXPECT_EQ(all->Materials(), (std::vector<Ref<engine::Material>>{wood, glass}));
    // The single ones must stop drawing, or each surface would be drawn twice.
    EXPECT_FALSE(left->IsRunning() || right->IsRunning());
    EXPECT_EQ(street->Get<engine::MeshCollider>()->GetMesh(), all->GetMesh());

    shader->UpdateXuhuaShader(street);
    EXPECT_EQ(all->GetMaterial(0)->GetShader()->Name(), "dither-fade");
    EXPECT_EQ(all->GetMaterial(1), glass) << "only the usual one dissolves";
    SceneChangeShader::ChangeMatToStandard(street);
    // The street's material gets the usual shader while the shared glass keeps its own, so the
    // change has to be made on a copy.
    EXPECT_EQ(all->GetMaterial(1)->GetShader()->Name(), "surface");
    EXPECT_EQ(glass->GetShader()->Name(), "stylised") << "others wear it too";
}
