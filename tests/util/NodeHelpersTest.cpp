/*
 * Checks the helpers that find, make, move and clear nodes, spread layers and set up materials.
 * The finding and making functions can be called again and return what is there already, so
 * callers needn't remember whether they have run. Children that are destroyed still count until
 * the next frame.
 */
#include "engine/gfx/Material.h"
#include "engine/scene/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "tests/World.h"
#include "util/ConstantUtils.h"

using engine::CanvasGroup;
using engine::Material;

using NodeHelpersTest = World;

TEST_F(NodeHelpersTest, FindObjectGivesWhatItFindsABehaviour) {
    auto panel = Create<Node>("Panel");
    auto sure = Create<Node>("Sure", Create<Node>("GB", panel));
    // The node has no such component yet, so FindObject adds it. Asking again gives the same one,
    // and AddCompnent doesn't add a second either.
    auto group = ConstantUtils::FindObject<CanvasGroup>("GB/Sure", panel);
    ASSERT_TRUE(group);
    EXPECT_EQ(sure->Get<CanvasGroup>(), group);
    EXPECT_EQ(ConstantUtils::FindObject<CanvasGroup>("GB/Sure", panel), group);
    EXPECT_EQ(ConstantUtils::AddCompnent<CanvasGroup>(group), group);
    // Components are added only to nodes that exist. The path itself is never made.
    EXPECT_FALSE(ConstantUtils::FindObject<CanvasGroup>("GB/Cancel", panel));

    // Without a parent only what is active is found.
    EXPECT_EQ(ConstantUtils::FindObject<Node>("Panel/GB"), sure->Parent());
    panel->SetActive(false);
    EXPECT_FALSE(ConstantUtils::FindObject<Node>("Panel/GB"));
    // With a parent given, the search also works below a node that is switched off.
    EXPECT_EQ(ConstantUtils::FindObject<Node>("GB", panel), sure->Parent());
}

TEST_F(NodeHelpersTest, NamedChildrenAreMadeOnce) {
    auto root = Create<Node>("Root");
    root->AddRectangle().SetSize({400, 300});
    // Made on the first call, spread over its parent's size and put on the UI layer.
    auto signs = ConstantUtils::SetUIparentValue(root, "Signs");
    EXPECT_EQ(signs->Rectangle().Size(), (Vector2{400, 300}));
    EXPECT_EQ(signs->Layer(), engine::Layers::UI);
    // Changed by hand, so that the next call would show if it laid out the existing child anew. It
    // must leave the anchors alone.
    signs->Rectangle().SetAnchors({}, {});
    EXPECT_EQ(ConstantUtils::SetUIparentValue(root, "Signs"), signs);
    EXPECT_EQ(signs->Rectangle().AnchorMax(), Vector2::Zero);

    auto plain = ConstantUtils::InitParentToChild(root, "Plain");
    EXPECT_EQ(ConstantUtils::InitParentToChild(root, "Plain"), plain);
    EXPECT_EQ(root->ChildCount(), 2);
    // Without a parent the node is made at the top of the scene.
    EXPECT_EQ(ConstantUtils::InitParentToChild(nullptr, "Top")->Parent(), nullptr);

    auto other = Create<Node>("Other");
    other->SetLocalScale({2, 2, 2});
    // In this overload the first node is the one that moves and the second its new parent, the
    // other way round than with a name. The local scale becomes 1, where keeping the size in the
    // world would need 0.5 under a parent of scale 2.
    ConstantUtils::SetUIparentValue(plain, other);
    EXPECT_EQ(plain->Parent(), other);
    EXPECT_EQ(plain->LocalScale(), Vector3::One);

    ConstantUtils::DestroyAllChildren(root);
    // Plain has moved to another parent, so only Signs is left. It goes when the frame runs.
    EXPECT_EQ(root->ChildCount(), 1);
    engine::RunFrame(0.02);
    EXPECT_EQ(root->ChildCount(), 0);
}

TEST_F(NodeHelpersTest, ALayerReachesAllBelowUnlessItIsUnknown) {
    auto top = Create<Node>("Top");
    auto leaf = Create<Node>("Leaf", Create<Node>("Middle", top));
    // Switched off, to show that the layer reaches hidden nodes too.
    leaf->SetActive(false);
    ConstantUtils::ChangeLayer(top, "UI");
    EXPECT_EQ(leaf->Layer(), engine::Layers::UI);
    // An unknown name must leave the layers as they are and not reset them.
    ConstantUtils::ChangeLayer(top, "no such layer");
    EXPECT_EQ(top->Layer(), engine::Layers::UI);
}

TEST_F(NodeHelpersTest, RenderingModesSetTheWholeState) {
    using Mode = ConstantUtils::RenderingMode;
    struct {
        Mode mode;
        int source, destination, depth, queue;
        std::string keyword;
    } cases[] = {
        {Mode::Cutout, 1, 0, 1, 2450, "_ALPHATEST_ON"},
        {Mode::Fade, 5, 10, 0, 3000, "_ALPHABLEND_ON"},
        {Mode::Transparent, 1, 10, 0, 3000, "_ALPHAPREMULTIPLY_ON"},
        {Mode::Opaque, 1, 0, 1, -1, ""},
    };
    // One material goes through all the modes in turn, so each has to undo what the one before it
    // set.
    auto material = Create<Material>();
    for (const auto& c : cases) {
        ConstantUtils::SetMaterialRenderingMode(material, c.mode);
        EXPECT_EQ(material->GetInt("_SrcBlend"), c.source) << c.keyword;
        EXPECT_EQ(material->GetInt("_DstBlend"), c.destination) << c.keyword;
        EXPECT_EQ(material->GetInt("_ZWrite"), c.depth) << c.keyword;
        EXPECT_EQ(material->GetInt("_Queue"), c.queue) << c.keyword;
        // Counting the keywords shows that the old one was removed. HasKeyword alone would miss a
        // leftover from the case before.
        EXPECT_EQ(material->Keywords().size(), c.keyword.empty() ? 0u : 1u) << c.keyword;
        EXPECT_EQ(material->HasKeyword(c.keyword), !c.keyword.empty()) << c.keyword;
    }
    EXPECT_EQ(material->GetFloat("_Surface"), 1); // from Transparent
}
