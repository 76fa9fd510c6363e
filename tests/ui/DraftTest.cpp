// What somebody has begun to write waits for them.
#include "ui/widgets/Draft.h"
#include "engine/controls/InputField.h"
#include "tests/ui/UiRoots.h"

namespace {

// Every test here works on drafts kept by the Draft class under a key such as "moon", so a field
// can be destroyed and another one built for the same key goes on with the text.
class DraftTest : public UiRoots {
protected:
    static Ref<engine::InputField> Page(const std::string& about, const std::string& now = "") {
        auto field = engine::BuildTemplate("Feed/CommentBar", At("UGUI/UILayerPop"))
                         ->GetBelow<engine::InputField>(Inactive::Include);
        Draft::Show(field, about, now);
        return field;
    }
    void Close(const Ref<engine::InputField>& page) {
        Destroy(page->ThisNode().Parent());
        Run(0.1);
    }
};

} // namespace

TEST_F(DraftTest, StandsInItsFieldUntilItIsSent) {
    auto page = Page("moon");
    page->Insert("Half a sen");
    Close(page);
    page = Page("lake");
    EXPECT_EQ(page->Text(), "");
    page->Insert("Ducks!");
    // The field changes its key from "lake" to "moon" without being closed. "Ducks!" stays behind
    // as the draft of "lake".
    Draft::Show(page, "moon");
    EXPECT_EQ(page->Text(), "Half a sen");

    auto above = Page("moon"); // the next page goes on with the same draft
    // The lower page is switched off while the upper one is written in, so it has to take up the
    // newer text when it is switched on again.
    page->ThisNode().SetActive(false);
    above->Insert("tence");
    page->ThisNode().SetActive(true);
    EXPECT_EQ(page->Text(), "Half a sentence");
    Close(above);

    Draft::Forget("moon", "Half a sen"); // does nothing: more was written since
    EXPECT_EQ(Page("moon")->Text(), "Half a sentence");
    Draft::Forget("moon", "Half a sentence");
    EXPECT_EQ(page->Text(), "") << "or they send it once more";
    EXPECT_EQ(Page("moon")->Text(), "");

    page = Page("lake");
    // GiveBack fills a field only while it is empty: "Ducks!" returns here, but "Geese!", written
    // in the meantime, is left alone.
    page->SetText(""); // the text is on its way to the server
    Draft::GiveBack("lake", "Ducks!");
    EXPECT_EQ(page->Text(), "Ducks!");
    page->SetText("Geese!");
    Draft::GiveBack("lake", "Ducks!");
    EXPECT_EQ(page->Text(), "Geese!");
}

TEST_F(DraftTest, WhatIsInUseStandsThereUntilTheyChangeIt) {
    auto page = Page("status", "Tea break");
    EXPECT_EQ(page->Text(), "Tea break");
    Close(page);
    page = Page("status", "Back again"); // changed on another phone
    EXPECT_EQ(page->Text(), "Back again");
    Close(page);
    // Turning the line break into something else is the field's own doing. It must not count as a
    // change by the user, or the next page would show this old text in place of "Back again".
    Close(Page("status", "Two\nlines")); // the field makes one line of it
    page = Page("status", "Back again");
    EXPECT_EQ(page->Text(), "Back again");

    page->SetText("");
    Close(page);
    page = Page("status", "Back again");
    EXPECT_EQ(page->Text(), "") << "they took it away";
    page->Insert("Asleep");
    Close(page);
    EXPECT_EQ(Page("status", "Back again")->Text(), "Asleep");
    Draft::Forget("status", "Asleep");
    EXPECT_EQ(Page("status", "Asleep")->Text(), "Asleep");
}
