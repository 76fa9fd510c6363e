// The bar of recordings that may only last so long.
#include "media/recording/recordvideotime.h"

#include "engine/ui/Picture.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

// Counts in `ends` how often the timer says that a recording is over, whether by itself or by a
// second press.
struct RecordTimeTest : UiRoots {
    RecordTimeTest() {
        timer->completerecord.Add(Callback<>([this] { ++ends; }));
    }

    const Ref<Node> page = BuildText(R"(
recordvideotime:
/recordpan: {show: false, /countbar: {fill: card}, /time: {text: }}
/counttime: {text: }
)",
                                     At("UGUI/UGUIRoot"));
    const Ref<recordvideotime> timer = page->Get<recordvideotime>();
    const Ref<Node> panel = page->Find("recordpan");
    int ends = 0;
};

TEST_F(RecordTimeTest, EndsByItselfWhenTheBarIsFull) {
    Run(0.1);
    EXPECT_EQ(TextAt("counttime"), "00:10");
    EXPECT_TRUE(timer->RecordVideo());
    // The clock shows whole seconds begun from 0, so 9.5 s read as 9 and the recording still runs.
    Run(9.5);
    EXPECT_EQ(TextAt("time"), "00:09");
    EXPECT_TRUE(panel->IsActive());
    EXPECT_EQ(ends, 0);
    Run(1);
    EXPECT_FALSE(panel->IsActive());
    EXPECT_EQ(timer->getcurtime(), 10);
    Run(3);
    EXPECT_EQ(ends, 1);
}

TEST_F(RecordTimeTest, EachOneHasAllOfItsTime) {
    timer->RecordVideo();
    Run(3.7);
    // A press during a recording ends it and returns false; the next one begins another.
    EXPECT_FALSE(timer->RecordVideo());
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(timer->RecordVideo());
    // If the 0.7 s left over from 3.7 were kept, 0.6 more would make 1.3 and the clock would show
    // 1.
    Run(0.6); // the second of the first one would be over
    EXPECT_EQ(timer->getcurtime(), 0);

    // Hiding the page drops the recording without a word: `ends` stays 1 even after 20 s.
    page->SetActive(false); // the page goes in the middle of it
    Run(20);
    page->SetActive(true);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(panel->IsActive());
    EXPECT_TRUE(timer->RecordVideo()) << "it begins, and doesn't end what is over";
    Run(10.5);
    EXPECT_EQ(ends, 2);
}
