/*
 * Checks that an answer is heard only while its question is the latest one and its owner still
 * lives. Next() begins a question, and the callbacks made after it belong to that question.
 */
#include "core/util/Latest.h"

#include "tests/World.h"

namespace {

class Page final : public Behaviour {
public:
    DESCRIBED(Page)
    void Show(const std::string& answer) { shows = answer; }
    std::string shows;
    Latest question{this};
};
DESCRIBE(Page, Behaviour)

class LatestTest : public World {};

} // namespace

TEST_F(LatestTest, OnlyTheLastAnswerIsHeardAndNoneOnceItsOwnerIsGone) {
    auto page = Create<Node>("Page")->Add<Page>();
    page->question.Next();
    const Callback<std::string> first = page->question.IfWanted(&*page, &Page::Show);
    page->question.Next();
    const Callback<std::string> second = page->question.IfWanted(&*page, &Page::Show);
    second("second");
    // Its question ended with the second Next(), so this late answer changes nothing.
    first("first");
    EXPECT_EQ(page->shows, "second");

    const auto isWanted = page->question.StillWanted();
    EXPECT_TRUE(isWanted());
    DestroyNow(&page->ThisNode());
    EXPECT_FALSE(isWanted());
    second("too late");
}
