/*
 * Checks that the collider helpers of UtilTool reach a whole tree. The model has a collider on an
 * inactive node, one on an active node and one a level deeper, and the changes are made through
 * the model alone.
 */
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "tests/World.h"
#include "util/UtilTool.h"

using engine::SphereCollider;

using ColliderHelpersTest = World;

TEST_F(ColliderHelpersTest, ReachEveryColliderBelow) {
    auto model = Create<Node>("model");
    auto hidden = Create<Node>("hidden", model);
    hidden->SetActive(false);
    auto atHidden = hidden->Add<SphereCollider>();
    auto atPart = Create<Node>("part", model)->Add<SphereCollider>();
    auto mesh = Create<Node>("mesh", &atPart->ThisNode())->Add<engine::MeshCollider>();

    // The inactive node is the first child, so a search that skipped it would give the part's
    // collider instead.
    EXPECT_EQ(UtilTool::GetCollider(model), atHidden);
    EXPECT_EQ(UtilTool::HGetColliders(model).size(), 3u);
    UtilTool::SetColliderTrigger(model, true);
    UtilTool::SetColliderEnabled(model, false);
    UtilTool::SetColliderLay(model, 14);
    UtilTool::SetMeshColliderConvex(model);
    EXPECT_TRUE(atPart->IsTrigger() && mesh->IsTrigger());
    EXPECT_TRUE(!atPart->IsEnabled() && !mesh->IsEnabled());
    EXPECT_EQ(mesh->ThisNode().Layer(), 14);
    EXPECT_TRUE(mesh->IsConvex());
    EXPECT_TRUE(atHidden->IsTrigger() && !atHidden->IsEnabled()) << "it may be shown again";
}
