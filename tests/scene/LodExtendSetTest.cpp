// Things with several shapes: which one belongs to what, and what is enough from behind.
#include "scene/quality/LodExtendSet.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "scene/quality/LODExtendedUtility.h"
#include "scene/quality/LodGroupBatchProcess.h"
#include "tests/World.h"
#include "tests/draw/Shapes.h"

using engine::DetailLevel, engine::DetailLevels, engine::MeshRenderer;

namespace {

// Builds a group of two levels with one square each. Level 0, the finest, goes with height 0.2 and
// level 1 with 0.05. The squares are children of the group and are listed in its levels as well;
// the tests rely on the difference between the two.
class LodExtendSetTest : public World {
protected:
    LodExtendSetTest() {
        group->size = 1;
        for (float height : {0.2f, 0.05f}) {
            auto shape = Place(Square(), Glowing(Colour::White), {});
            shape->SetParent(&group->ThisNode());
            auto level = Create<DetailLevel>();
            level->height = height;
            level->renderers = {shape->Get<MeshRenderer>()};
            group->levels.push_back(level);
        }
    }
    // Goes by the level's own list and not by the order of the children. `level` must be 0 or 1.
    Ref<Node> Shape(int level) const { return &group->levels[level]->renderers[0]->ThisNode(); }
    Ref<DetailLevels> group = Create<Node>("Group")->Add<DetailLevels>();
};

} // namespace

TEST_F(LodExtendSetTest, FromBehindTheSecondBestIsEnough) {
    CameraController::GetInstance()->Init();
    // Otherwise the player's camera could move the camera away from where the test puts it.
    CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(false);
    auto camera = CameraController::GetInstance()->GetCamera();
    group->ThisNode().Add<LodExtendSet>();
    // Puts the camera somewhere, gives the group time to choose, and tells whether the finest
    // shape is drawn. A yaw of 180 looks along -z and 0 along +z, so the camera faces the group
    // from z = 2 as well as from z = -2. Only the side differs, not the distance.
    auto finest = [&](Vector3 from, float yaw) {
        camera->ThisNode().SetPosition(from);
        camera->ThisNode().SetAngles({0, yaw, 0});
        Run(0.5);
        return Shape(0)->Get<MeshRenderer>()->IsSeen();
    };
    EXPECT_TRUE(finest({0, 0, 2}, 180)) << "it looks at us";
    EXPECT_FALSE(finest({0, 0, -2}, 0)) << "it looks the same way";
    EXPECT_FALSE(finest({0, 0, 2}, 180)) << "until we have gone away";
    // Going 12 away makes it forget that it was seen from behind. The same place that gave false
    // one line above then gives true.
    finest({0, 0, 12}, 180);
    EXPECT_TRUE(finest({0, 0, 2}, 180));
}

TEST_F(LodExtendSetTest, PartsKnowTheirLevel) {
    // A child of the group that is in none of its levels.
    auto other = Place(Square(), Glowing(Colour::White), {});
    other->SetParent(&group->ThisNode());
    EXPECT_EQ(LODExtendedUtility::GetLODid(Shape(1)), 1);
    EXPECT_EQ(LODExtendedUtility::GetParentLODGroupObject(Shape(0)), Ref(&group->ThisNode()));
    EXPECT_EQ(LODExtendedUtility::GetLODid(other), -1) << "below it, but none of its shapes";
    EXPECT_FALSE(LODExtendedUtility::GetParentLODGroupComponent(other));
    EXPECT_EQ(LODExtendedUtility::GetLODid(Create<Node>("alone")), -1);
    auto camera = Create<Node>()->Add<engine::Camera>();
    // From 500 away a thing of size 1 is far smaller than the last level asks for, yet the answer
    // is the last level and not "none".
    camera->ThisNode().SetPosition({0, 0, -500});
    EXPECT_EQ(LODExtendedUtility::GetVisibleLOD(group, camera),
              LODExtendedUtility::GetMaxLOD(group));
}

TEST_F(LodExtendSetTest, ChildrenGetLevelsLikeAnothers) {
    auto things = Create<Node>("things");
    // Two parts with one square each, so that the batch has more than one child to go through.
    for (int i = 0; i < 2; ++i)
        Place(Square(), Glowing(Colour::White), {})->SetParent(Create<Node>("part", things));
    auto batch = things->Add<LodGroupBatchProcess>();
    batch->Lod = group;
    batch->AddLodGroup();
    // The second child is looked at, as the first alone wouldn't show that the batch goes on.
    auto made = things->Child(1)->Get<DetailLevels>();
    ASSERT_EQ(made->levels.size(), 2u);
    // Heights come from the model group, but the shapes must be the part's own.
    EXPECT_EQ(made->levels[0]->renderers[0]->ThisNode().Parent(), things->Child(1));
    EXPECT_EQ(made->levels[0]->height, 0.2f);
    EXPECT_EQ(group->levels[0]->renderers[0]->ThisNode().Parent(), Ref(&group->ThisNode()))
        << "a copy";
}
