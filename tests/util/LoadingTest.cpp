/*
 * Checks how templates, pictures and atlases are loaded by name, and what remains after a failure.
 * Templates come as new nodes below the given parent, while pictures are shared objects. A missing
 * thing gives an empty reference, and results can be kept for later calls, even empty ones.
 */
#include "engine/controls/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/SpriteAtlas.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "util/ConstantUtils.h"

using engine::Button;
using engine::Sprite;
using engine::SpriteAtlas;
using engine::Texture;

namespace {

// OwnData stands first among the bases, so it is set up before World and taken down after it.
class LoadingTest : protected OwnData, public World {};

} // namespace

TEST_F(LoadingTest, TemplatesComeAsCopiesUnderTheirParent) {
    auto root = Create<Node>("Root");
    auto card = ConstantUtils::LoadResouces<Node>("test/buttons", root);
    ASSERT_TRUE(card);
    EXPECT_EQ(card->Parent(), root);
    EXPECT_NE(ConstantUtils::LoadResouces<Node>("test/buttons", root), card);
    // Asked for a component, the function returns the one on the copy's top node, so that node's
    // parent is the root.
    EXPECT_EQ(
        ConstantUtils::LoadResouces<engine::Visual>("test/buttons", root)->ThisNode().Parent(),
        root);
    EXPECT_EQ(root->ChildCount(), 3);

    // Its top node is no button, and nothing stays behind.
    EXPECT_FALSE(ConstantUtils::LoadResouces<Button>("test/buttons", root));
    EXPECT_FALSE(ConstantUtils::LoadResouces<Node>("test/nothing", root));
    // Three copies came from the three calls that worked. No frame has run since the failed ones,
    // so they must not leave a copy even for a moment.
    EXPECT_EQ(root->ChildCount(), 3);
}

TEST_F(LoadingTest, PicturesComeByNameOrFromAnAtlas) {
    auto sprite = ConstantUtils::LoadResouces<Sprite>("heads/01", LoadAssetSuffix::png);
    ASSERT_TRUE(sprite);
    EXPECT_FALSE(ConstantUtils::LoadResouces<Sprite>("heads/nobody", LoadAssetSuffix::png));

    auto atlas = ConstantUtils::LoadSpriteAtlas("heads");
    ASSERT_TRUE(atlas);
    // The very same object as the one loaded by its path, not a second sprite with the same
    // picture.
    EXPECT_EQ(atlas->GetSprite("01"), sprite);
    EXPECT_FALSE(atlas->GetSprite("nobody"));
    bool called = false;
    // The callback also runs when there is no atlas, with an empty reference, and it does so
    // before the call returns: nothing is drained before `called` is checked.
    ConstantUtils::LoadSpriteAtlas("no-such-atlas", [&](const Ref<SpriteAtlas>& none) {
        called = true;
        EXPECT_FALSE(none);
    });
    EXPECT_TRUE(called);
}

TEST_F(LoadingTest, KeptResultsAnswerLaterCalls) {
    using enum ConstantUtils::Keeping;
    EXPECT_TRUE(ConstantUtils::GetBundleOrResouce<Texture>("heads/01"));
    EXPECT_FALSE(ConstantUtils::GetBundleOrResouce<Texture>("later", Result));
    // The file appears only after the first miss. A second search would have something new to
    // find, but the kept empty result answers instead.
    engine::Files::Write(data / "later", "a bundle");
    // Taken after the write and just before the call, so that only lines from that call could
    // change the count.
    auto lines = log.size();
    EXPECT_FALSE(ConstantUtils::GetBundleOrResouce<Texture>("later", Result));
    EXPECT_EQ(log.size(), lines); // it wasn't looked for again
}
