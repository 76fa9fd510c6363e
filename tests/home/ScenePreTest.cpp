// A look at what one builds, as a visitor.
#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/CanvasScaler.h"
#include "home/guide/SceneHomeGuideMain.h"
#include "home/manager/SceneHomeManager.h"
#include "home/views/ScenePreForm.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

// Drives the form through which a builder visits their own scene: a tap asks for a save, the
// outcome of that save decides whether the room is asked for, and a good answer closes the
// editor's door. The fixture shows the form and counts the save and close events, and the tests
// hold these counts against the questions asked. Saved() plays the part of the editor, so a test
// has to set its answers before calling it.
class ScenePreTest : public Api {
protected:
    ScenePreTest() {
        for (const char* root : {"UGUI/UGUIRoot", "UGUI/UILayerPop", "UGUI/UILayerSys"})
            At(root)->GetOrAdd<engine::CanvasScaler>();
        // The members are set up before this body runs, so the form and both callbacks exist by
        // now.
        form->ShowForm();
        Watcher::On(MoxEventType::SaveSceneDoor, save_);
        Watcher::On(MoxEventType::CloseSceneDoor, close_);
    }
    ~ScenePreTest() override {
        form->CloseForm();
        // Off gets the very callbacks that On was given, which is why they are members rather than
        // lambdas written in place.
        Watcher::Off(MoxEventType::SaveSceneDoor, save_);
        Watcher::Off(MoxEventType::CloseSceneDoor, close_);
    }
    // Plays a save that went well. The ids go out first, so that room 8 and scene 80 have been
    // announced by the time the form hears of the success.
    void Saved() {
        Watcher::Dispatch(MoxEventType::SaveSceneComplete,
                          *Json::Parse(R"({"save_return": {"room_id": "8", "scene_id": "80"}})"));
        ScenePreForm::OnSaved(true);
        Run(0.1);
    }

    Ref<ScenePreForm> form =
        engine::BuildTemplate("UI/PersonCenter/ScenePreView", At("UGUI/UILayerPop"))
            ->Get<ScenePreForm>();
    int saves = 0, closed = 0;

private:
    Callback<> save_ = [this] { ++saves; };
    Callback<bool, Callback<>> close_ = [this](bool, const Callback<>&) { ++closed; };
};

} // namespace

TEST_F(ScenePreTest, OnlyTheSaveThatWasAskedForLeadsIn) {
    Saved();
    EXPECT_TRUE(questions.empty()) << "an ordinary one";

    Tap("playbtn");
    Tap("playbtn"); // the scene is being saved
    EXPECT_EQ(saves, 1);
    // A refusal uses up the tap: the next good save counts as an ordinary one, and it takes a new
    // tap to get in.
    ScenePreForm::OnSaved(false);
    Saved();
    EXPECT_TRUE(questions.empty()) << "the one after a refusal";

    answers = {R"({"code": "0", "room_data": {"room_id": "8"}})"};
    Tap("playbtn");
    EXPECT_EQ(saves, 2);
    Saved();
    Await([this] { return closed == 1; });
    EXPECT_TRUE(questions.at(0).path.contains("roomData"));
    EXPECT_TRUE(questions.at(0).body.contains("room_id=8"));
}

TEST_F(ScenePreTest, TheWayBackLiesOverOnesOwnRoomOnly) {
    int closes = 0;
    Callback<> hear = [&] { ++closes; };
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->AddListener(brask::events::GameCustomEvent::CLOSE_SCENEPRE_VIEW, hear);
    auto arrive = [](const char* id) {
        // The event carries no data, so the room has to be in place before it goes out.
        auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
        room->room_id = id;
        Watcher::Dispatch(RefreshSceneController::Refreshscene_viewloadok);
    };
    answers = {R"({"code": "0", "room_data": {"room_id": "8"}})"};
    Tap("playbtn");
    Saved();
    Await([this] { return closed == 1; });
    // Room 8 is the one that the answer named, so the view stays; a room with another id closes
    // it.
    arrive("8");
    EXPECT_TRUE(Node::FindInWorld("stopbtn"));
    EXPECT_EQ(closes, 0);
    arrive("moon-garden"); // the visitor goes through one of its doors
    EXPECT_EQ(closes, 1);
    // The callback counts in a local variable by reference and must leave the bus before that is
    // gone.
    bus->RemoveListener(brask::events::GameCustomEvent::CLOSE_SCENEPRE_VIEW, hear);
}

TEST_F(ScenePreTest, ARoomThatIsGoneLeavesOneInTheEditor) {
    answers = {R"({"code": "7"})"};
    ExpectError("Http request complete error");
    Tap("playbtn");
    Saved();
    // A question counts as soon as it is asked. Waiting until nothing is busy makes sure that the
    // refusal has been dealt with before closed is looked at.
    Await([this] { return questions.size() == 1 && !IsBusy(); });
    Run(0.1);
    EXPECT_EQ(closed, 0);
    EXPECT_TRUE(CanTap(At("playbtn")));
}

TEST_F(ScenePreTest, TheGuideEndsWithItHoweverItCloses) {
    using brask::uikit::Emvc;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ScenePreController,
                                                 "ScenePreController");
    SceneHomeManager::InitManagerEntity();
    SceneHomeGuideMain::InitEntity();
    SendMessage(brask::events::GameCustomEvent::OPEN_SCENEPRE_VIEW);
    Run(0.1);
    EXPECT_TRUE(SceneHomeGuideMain::Instance());
    // This closes the view from outside, without its own button, and the guide still has to go.
    Emvc::Inst()->ViewMgr()->PopAllView(true); // a friend has called the user away
    EXPECT_FALSE(SceneHomeGuideMain::Instance());
}

TEST_F(ScenePreTest, NobodyGoesThereDuringTheGuide) {
    Mox_HL::HEventMain::Send(Mox_HL::EventType::PreViewEnable, false);
    Run(0.02);
    EXPECT_FALSE(CanTap(At("playbtn")));
    Mox_HL::HEventMain::Send(Mox_HL::EventType::PreViewEnable, true);
    Run(0.02);
    EXPECT_TRUE(CanTap(At("playbtn")));
}
