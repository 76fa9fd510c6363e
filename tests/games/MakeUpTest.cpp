// The make-up game comes with the scripts, and only to developers; everybody else is told so.
#include "components/rules/EventHandleComponent.h"
#include "config/GameDefine.h"
#include "core/timers/TimeManager.h"
#include "engine/controls/Button.h"
#include "games/scripted/MakeUpTestBtn.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "ui/mvc/LandScapeChange.h"

namespace {

// The test is itself the script domain: it notes in made which classes are asked for, and with
// hasIt off it answers null, as scripts without the page would.
class MakeUpTest : public UiRoots, brask::uikit::IScriptDomain {
protected:
    MakeUpTest() { brask::uikit::HotUpdateScripts::Start(this); }
    // Version and orientation are global and would reach into the tests that follow.
    ~MakeUpTest() override {
        GameDefine::version = version_;
        engine::Device::SetOrientation(engine::Orientation::Portrait);
    }
    Ref<Object> CreateObject(const std::string& className) override {
        made += className;
        return hasIt ? Create<Node>(className) : nullptr;
    }
    Any CallStatic(const std::string&, const std::string&, const Any&) override { return {}; }
    void AddToNode(const Ref<Node>&, const std::string&) override {}

    std::string made;
    bool hasIt = true;

private:
    // Taken when the fixture is built, before a test can change the version.
    std::string version_ = GameDefine::version;
};

} // namespace

TEST_F(MakeUpTest, OnlyDevelopersGetIn) {
    auto button = Create<Node>("button", At("UGUI/UGUIRoot"));
    button->Add<engine::Button>();
    button->Add<MakeUpTestBtn>();
    button->Get<engine::Button>()->clicked();
    Run(0.1);
    EXPECT_EQ(made, "");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Not open yet");

    GameDefine::version = "0.0.1";
    auto mirror = // the same page, opened by a thing in a room
        Create<Node>("mirror")->Add<EventHandleComponent>();
    mirror->data = Create<ObjComponentConfig::EventHandleSaveData>();
    mirror->data->eventName = "MakeUp";
    mirror->Play();
    Run(1);
    // Names are appended to made, so this also shows that the page was asked for just once, and
    // not by the earlier click.
    EXPECT_EQ(made, "MakeUpGame");

    // Now the page can't be made. The screen is turned wide first, to see that a failed opening
    // doesn't leave it upright.
    hasIt = false;
    Create<Node>("Timers")->Add<brask::TimeManager>();
    LandScapeChange::ScreenOrientation(true, {});
    Run(1);
    mirror->Play();
    Run(2);
    EXPECT_TRUE(*LandScapeChange::isLandscape) << "the room stays wide";
}
