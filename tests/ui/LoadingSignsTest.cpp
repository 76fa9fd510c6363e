/*
 * Checks the signs that cover the screen while something is awaited, mostly by asking whether a
 * node behind them can still be tapped. UILoading counts those who wait: Show() and Hide() change
 * the count directly, an Awaited does so through its flag, and LeavePlace() frees the screen from
 * what was awaited before. DisConUILoading covers the screen at once, but shows itself late and
 * gives up after a while. The fixture builds both signs below the system layer, where the tests
 * look up their parts by path.
 */
#include "assets/cache/ResourceUtility.h"
#include "config/account/MainAccountData.h"
#include "core/timers/TimeManager.h"
#include "scene/LoadController.h"
#include "tests/ui/UiRoots.h"
#include "tests/web/TestServer.h"
#include "ui/stack/DisConUILoading.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/PressElsewhere.h"

namespace {

class LoadingSignsTest : public UiRoots {
protected:
    LoadingSignsTest() {
        // The timers and both signs have to be in the world before a test asks for an Instance();
        // the frame at the end lets them start.
        Create<Node>("timers")->Add<brask::TimeManager>();
        for (const char* name : {"UI/Common/UILoading", "UI/Common/DisConUILoading"})
            engine::BuildTemplate(name, At("UGUI/UILayerSys"));
        Run(0.02);
    }

    // A part that the sign has hidden counts as not there: after HideProgress() its path finds
    // nothing, though ShowProgress() brings it back.
    static bool IsThere(const char* path) {
        return bool(Node::FindInWorld("UGUI/UILayerSys/" + std::string(path)));
    }
};

// Is awaited until it ends, when the sign has lost a part already.
class LastRequest final : public Object {
public:
    // Takes a part from the sign while awaited is still set, so what clears it later has to cope
    // with a sign that isn't whole.
    void Ending() override {
        engine::DestroyNow(UILoading::Instance()->ThisNode().Find("loadingProgress"));
    }
    Awaited awaited;
};

} // namespace

TEST_F(LoadingSignsTest, TheScreenIsFreeOnceTheLastOneHasHidden) {
    auto sign = UILoading::Instance();
    EXPECT_TRUE(CanTap(Behind()));
    // The count must not fall below 0. From -1, two Show() and one Hide() would lead to 0 and free
    // the screen, though somebody still waits.
    sign->Hide(); // hidden once too often
    sign->Show();
    sign->Show();
    sign->Hide();
    EXPECT_FALSE(CanTap(Behind()));
    Node& spinner = *At("UGUI/UILayerSys/UILoading/ColliderMask/Box/Spinner");
    float before = spinner.Angles().z;
    Run(0.2);
    EXPECT_NE(spinner.Angles().z, before);
    sign->Hide();
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(LoadingSignsTest, WhatFoldsOutStaysWhenASignOrAQuestionTakesATap) {
    auto list = Behind();
    list->Add<PressElsewhere>();
    // A frame or more passes after the finger goes down and again after it goes up, so that both
    // are noticed separately.
    auto press = [](Vector2 pixel) {
        engine::Touch::Down(pixel);
        Run(0.04);
        engine::Touch::Up();
        Run(0.04);
    };
    const Vector2 middle = engine::Canvas::ToPixel(*list, {});
    // The sign lies over the list and takes the press. That must not count as a press elsewhere,
    // although the list itself wasn't hit.
    UILoading::Instance()->Show();
    press(middle);
    EXPECT_TRUE(list->IsActive());
    UILoading::Instance()->Hide();
    press(middle);
    EXPECT_TRUE(list->IsActive());
    auto question = engine::BuildTemplate("UI/Common/NoAnswer", At("UGUI/UILayerSys"));
    // The corner is outside the list, but the question takes this press. The same press folds the
    // list up once the question is gone.
    press({1, 1});
    EXPECT_TRUE(list->IsActive());
    engine::DestroyNow(question);
    press({1, 1});
    EXPECT_FALSE(list->IsActive());
}

TEST_F(LoadingSignsTest, EverythingCanEndWhileSomethingIsAwaited) {
    // Nothing here holds the object, yet it goes on waiting until everything is destroyed.
    Create<LastRequest>()->awaited.Set(true);
    EXPECT_FALSE(CanTap(Behind()));
    engine::DestroyEverything();
    EXPECT_FALSE(UILoading::Instance());
}

TEST_F(LoadingSignsTest, WhatIsAwaitedAtOnePlaceKeepsNobodyWaitingAtTheNext) {
    auto sign = UILoading::Instance();
    Awaited here, there;
    here.Set(true);
    EXPECT_FALSE(CanTap(Behind()));
    sign->LeavePlace();
    EXPECT_TRUE(CanTap(Behind()));
    there.Set(true);
    // What here had counted went with LeavePlace(), so its late end must not take away the wait of
    // there.
    here.Set(false); // the late answer
    EXPECT_FALSE(CanTap(Behind()));
    // After its late end, here counts again as usual: it keeps the screen covered when there has
    // ended.
    here.Set(true);
    there.Set(false);
    EXPECT_FALSE(CanTap(Behind()));
    here.Set(false);
    EXPECT_TRUE(CanTap(Behind()));
}

// What their avatar wears comes all the same.
TEST_F(LoadingSignsTest, AGarmentThatIsStillOnItsWayKeepsNobodyWaitingElsewhere) {
    TestServer silent([](const auto&) { return ""; });
    MainAccountData::Instance() = Create<MainAccountData>();
    // Has to be set before GetCloth(), which asks for the garment at once.
    MainAccountData::Instance()->cdn_url = silent.Address("");
    VantaClient::ResourceUtility::GetCloth("coat", {}, false, true);
    EXPECT_FALSE(CanTap(Behind()));
    // The garment is still on its way, but it belongs to the place that was left and no longer
    // covers the screen.
    UILoading::Instance()->LeavePlace();
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(LoadingSignsTest, TheLoadingViewCanBeLeft) {
    *UILoading::isshowloadui = true; // the loading view covers all but its own button
    // The wait is counted even though the mask stays away, which matters as soon as the flag is
    // off again.
    UILoading::Instance()->Show();
    EXPECT_TRUE(CanTap(Behind()));
    EXPECT_FALSE(IsThere("UILoading/ColliderMask"));
    *UILoading::isshowloadui = false; // the view has gone, but something is still awaited
    // The sign notices the changed flag in a frame of its own, so one has to pass.
    Run(0.02);
    EXPECT_FALSE(CanTap(Behind()));
    EXPECT_TRUE(IsThere("UILoading/ColliderMask")) << "why does nothing answer?";
    UILoading::Instance()->Hide();
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(LoadingSignsTest, PercentagesAreShown) {
    auto sign = UILoading::Instance();
    constexpr const char* Whole = "UGUI/UILayerSys/UILoading/ColliderMask/Box/provalue";
    constexpr const char* Exact = "UGUI/UILayerSys/UILoading/loadingProgress";
    auto tell = [](int percent) { LoadWatcher::Dispatch(UILoading::UILoadingProgress, percent); };
    sign->Show(true);
    sign->Show(true);
    tell(42);
    EXPECT_EQ(TextAt(Whole), "42%");
    sign->Hide(true); // only the percentage goes
    // A percentage that arrives after Hide(true) must not bring the text back.
    tell(43);
    EXPECT_EQ(TextAt(Whole), "");

    sign->ShowProgress(0.425f);
    // A lower value doesn't set the progress back, and one above 1 is shown as 100%.
    sign->ShowProgress(0.2f);
    EXPECT_EQ(TextAt(Exact), "42.50%");
    sign->ShowProgress(1.7f);
    EXPECT_EQ(TextAt(Exact), "100.00%");
    sign->HideProgress();
    EXPECT_FALSE(IsThere("UILoading/loadingProgress"));
    // HideProgress() forgets the highest value, or 10% would lose against the 100% from before.
    sign->ShowProgress(0.1f);
    EXPECT_EQ(TextAt(Exact), "10.00%");
    // Hide(true) and this one make up for both Show(true), so nobody waits any more and progress
    // is ignored.
    sign->Hide();
    sign->ShowProgress(0.2f); // such as the coat of somebody who comes in
    EXPECT_FALSE(IsThere("UILoading/loadingProgress")) << "nobody waits for it";
}

TEST_F(LoadingSignsTest, ALostConnectionShowsLateAndNotForEver) {
    auto sign = DisConUILoading::Instance();
    sign->Show();
    EXPECT_FALSE(CanTap(Behind()));
    Run(0.4);
    sign->Hide();
    // 0.8 s after Show() the sign would be visible if Hide() had not stopped it. It appears
    // between 0.4 and 0.6 s.
    Run(0.4);
    EXPECT_FALSE(IsThere("DisConUILoading/UIRoot")) << "a short wait";

    sign->Show();
    sign->Show();
    // The message is set before there is anything to see, and has to be kept until the sign
    // appears.
    sign->SetLoadingMsg("Connecting");
    Run(0.6);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/DisConUILoading/UIRoot"), "Connecting");
    // 10.4 s after Show() the screen is still covered, and at 10.6 s it is free without any
    // Hide(), even after two Show().
    Run(9.8);
    EXPECT_FALSE(CanTap(Behind()));
    Run(0.2);
    EXPECT_FALSE(IsThere("DisConUILoading/UIRoot"));
    EXPECT_TRUE(CanTap(Behind()));
}
