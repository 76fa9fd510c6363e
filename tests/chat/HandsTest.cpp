// The hands over the heads of a classroom, beside all else that a room's page shows.
#include "chat/heads/VoiceUISet.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tests/SignedIn.h"

using HandsTest = SignedIn;

TEST_F(HandsTest, ARaisedOneTakesATap) {
    Enter("moon-garden");
    Await([] { return VoiceUISet::Has(OwnId()); });
    Run(2);
    VoiceUISet::SetQuestionHead(OwnId(), true, true);
    Run(0.5);
    auto hand = Node::FindInWorld("quazIcon");
    ASSERT_TRUE(hand);
    for (bool isSeen : {false, true}) {
        VoiceUISet::ShowNames(isSeen);
        engine::Touch::Down(engine::Canvas::ToPixel(*hand, {}));
        Run(0.1);
        engine::Touch::Up();
        Run(0.1);
        EXPECT_EQ(hand->IsActive(), !isSeen);
    }
}
