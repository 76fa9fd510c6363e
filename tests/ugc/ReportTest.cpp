// Telling the people who run the world what is wrong.
#include "engine/controls/Button.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/ui/UiRoots.h"
#include "ugc/report/AccusationController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

class ReportTest : public UiRoots {
protected:
    ReportTest() {
        // Takes the place of the device: of all that is reported through taEvent, the text of each
        // "accusation" is kept, in order.
        engine::Device::OnCall("taEvent", [this](const std::vector<Json>& arguments) {
            if (arguments[0].AsText() == "accusation")
                sent.push_back(arguments[1].AsText());
            return Json();
        });
        PalluPlatformSDK::GetInstance()->mSDKIsInit = true;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AccusationController,
                                                     "AccusationController");
    }
    // The SDK object is shared, so the flag would otherwise stay set for the tests that follow.
    ~ReportTest() override { PalluPlatformSDK::GetInstance()->mSDKIsInit = false; }

    // The extra 0.1 seconds let pages open or close before the test looks at them.
    template <class... A>
    static void Say(GameCustomEvent message, const A&... data) {
        Emvc::Inst()->EventBus()->Broadcast(message, data...);
        Run(0.1);
    }
    static Ref<Node> Page() { return Node::FindInWorld("UIReportOther"); }
    static void TapIn(const char* name) {
        Tap(Page()->FindDeep(name));
        Run(0.1);
    }

    std::vector<std::string> sent;
};

} // namespace

TEST_F(ReportTest, AReasonAndAYesSendWhomAndWhatItIsAbout) {
    Say(GameCustomEvent::ON_OPEN_MORE, Any(Accusation::Of("3", "12")));
    Tap(Node::FindInWorld("UIMore")->FindDeep("btn_accusation"));
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIMore"));
    // The page is open already.
    Say(GameCustomEvent::ON_OPEN_REPORT_OTHER, Any(Accusation::Of("4")));
    ASSERT_TRUE(Page());

    auto report = Page()->FindDeep("btn_report")->Get<engine::Button>();
    // Nothing can be sent before a reason is picked; img_choose and btn_done do that.
    EXPECT_FALSE(report->IsInteractable());
    TapIn("img_choose");
    TapIn("btn_done");
    EXPECT_TRUE(report->IsInteractable());
    TapIn("btn_report");
    // A no at the question sends nothing and leaves the page with its reason, so btn_report can be
    // tapped again straight away.
    Tap(Node::FindInWorld("hintbillboard")->FindDeep("Cancel"));
    Run(0.5);
    EXPECT_TRUE(sent.empty());
    ASSERT_TRUE(Page());

    TapIn("btn_report");
    Tap(Node::FindInWorld("hintbillboard")->FindDeep("Sure"));
    Run(0.5);
    // The two values given to Accusation::Of come out as user_id and post_id, the picked reason as
    // its text. The whole text is compared, so the order of the fields counts as well.
    EXPECT_EQ(sent, std::vector<std::string>{
                        R"({"user_id":"3","post_id":"12","reason":"Violating Dynamic Content"})"});
    EXPECT_FALSE(Page());

    // A page that is opened later starts without the reason of the one before, so its button is
    // off again. Going back sends nothing, and the count stays at 1.
    Say(GameCustomEvent::ON_OPEN_REPORT_OTHER, Any(Accusation::Of("4")));
    EXPECT_FALSE(Page()->FindDeep("btn_report")->Get<engine::Button>()->IsInteractable());
    TapIn("btn_back");
    EXPECT_FALSE(Page());
    EXPECT_EQ(sent.size(), 1u);
}
