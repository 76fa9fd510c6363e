// More pictures for the post of a show, on a slow link.
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/image/Image.h"
#include "engine/ui/CanvasScaler.h"
#include "media/studio/UIPostVideoControl.h"
#include "tests/TemporaryFolder.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using PostPicturesTest = Api;

// Three uploads overlap for two places, one place being picked twice; the post's button has to
// count them all and not only the last.
TEST_F(PostPicturesTest, SeveralMayBeOnTheirWayAtOnce) {
    for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
        At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
    const auto id = EnumUIController::UIPostVideoControl2;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    TemporaryFolder folder;
    const std::string photo = folder / "photo.jpg";
    ASSERT_TRUE(engine::Files::Write(photo, *engine::Image(30, 40).ToJpeg()));
    engine::Device::Pretend().pickedPicture = photo;
    UIPostVideoControl2::Load({}, {}, {}, "5", *engine::Image(60, 80).ToJpeg(), {});
    Run(0.3);
    auto isBusy = [] { return At("Post")->Get<engine::Button>()->IsBusy(); };

    answers = {R"({"code": "0", "upload_info": {"image": "a.jpg"}})"};
    holds = true;
    // Place 0 gets a second picture while its first is still on the way, so there are three
    // uploads for two places.
    for (int slot : {0, 1, 0}) {
        Ref<Node>(At("AddPic")->Child(slot))->Get<engine::Button>()->clicked();
        Run(0.3);
        EXPECT_TRUE(isBusy()) << "also while it is read";
    }
    // The answers are let go only after the third question has come; otherwise the button might be
    // free between two uploads, and the last check would prove nothing.
    Await([&] { return questions.size() == 3; });
    holds = false;
    AwaitAnswers();
    EXPECT_FALSE(isBusy()) << "the show can't be posted any more";
}
