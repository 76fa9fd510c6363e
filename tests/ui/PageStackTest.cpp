/*
 * Shows, hides and fetches one page through UIManager, to check which hidden pages come back and
 * which are built anew. The fixture points AlbumUi at a test template and puts the old path back
 * afterwards, since dicPath is static and outlives the test.
 */
#include "config/GameDefine.h"
#include "tests/World.h"
#include "ui/older/BaseView.h"
#include "ui/older/UIManager.h"

namespace {

class PageStackTest : public World {
protected:
    // The member below is initialised before this body runs, so it already holds the old path when
    // this overwrites it.
    PageStackTest() { UIManager::dicPath[EUiId::AlbumUi] = "test/page"; }
    ~PageStackTest() override { UIManager::dicPath[EUiId::AlbumUi] = album; }
    std::string album = UIManager::dicPath[EUiId::AlbumUi];
};

} // namespace

TEST_F(PageStackTest, KeptPagesComeBackAndOthersAreBuiltAnew) {
    auto stack = UIManager::GetInstance();
    stack->HideUI(EUiId::AlbumUi); // does nothing: it was never shown
    stack->ShowUI(EUiId::AlbumUi, EUIRootType::TipUIRoot);
    Ref<BaseView> first = stack->GetView(EUiId::AlbumUi);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->ThisNode().Parent()->Name(), "tipUIRoot");

    // With false the page is switched off but lives on, though GetView doesn't give it out while
    // it is hidden.
    stack->HideUI(EUiId::AlbumUi, false);
    EXPECT_FALSE(first->ThisNode().IsActive());
    ExpectError("AlbumUi Not Exist");
    EXPECT_FALSE(stack->GetView(EUiId::AlbumUi));
    stack->ShowUI(EUiId::AlbumUi, EUIRootType::Normal);
    stack->ShowUI(EUiId::AlbumUi, EUIRootType::Normal);
    EXPECT_EQ(log.back(), "ui is show:AlbumUi");
    EXPECT_EQ(stack->GetView(EUiId::AlbumUi), first);
    EXPECT_TRUE(first->ThisNode().IsActive());

    stack->HideUI(EUiId::AlbumUi);
    // Lets the destruction that HideUI asked for take place; after it, `first` tests as false.
    Run(0.02);
    EXPECT_FALSE(first);
    stack->ShowUI(EUiId::AlbumUi, EUIRootType::Normal);
    EXPECT_TRUE(stack->GetView(EUiId::AlbumUi));
}

TEST_F(PageStackTest, AMissingTemplateShowsNothing) {
    ExpectError("Can't find prefab:Prefabs/Ui/TshowUi");
    ExpectError("Load UI Null");
    UIManager::GetInstance()->ShowUI(EUiId::TshowUi, EUIRootType::Normal);
    UIManager::GetInstance()->HideUI(EUiId::TshowUi);
}
