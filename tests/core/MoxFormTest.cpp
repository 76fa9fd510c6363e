/*
 * Checks the life of a form: when it listens to events, what it does to the canvas scalers when
 * the screen turns, and when its labels are translated. The fixture builds the roots with their
 * scalers and a timer host, then places a form whose hooks write down their calls.
 */
#include "core/module/MoxForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/timers/TimeManager.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Label.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/LandScapeChange.h"

using engine::CanvasScaler;

namespace {

class Garage final : public MoxForm {
    DESCRIBED(Garage)
    std::string story;
    void TurnWide() { SetScreenLandscapeLeft(); }

protected:
    void OnGetUIChild() override { story += "children "; }
    void AddListenerBtns() override { story += "buttons "; }
    void OnRegEvent() override { story += "listens "; }
    void OnDisRegEvent() override { story += "deaf "; }
};
DESCRIBE(Garage, MoxForm)

class MoxFormTest : public UiRoots {
protected:
    // The scalers start at 0.5, the value that closing a turned form has to bring back.
    MoxFormTest() {
        Create<Node>("Timers")->Add<brask::TimeManager>();
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerGuide", "UILayerSys"})
            At("UGUI")->Find(root)->Add<CanvasScaler>()->SetMatchWidthOrHeight(0.5f);
        form = Create<Node>("Garage", At("UGUI/UGUIRoot"))->Add<Garage>();
    }
    // Reads one of the four scalers as a sample for the others.
    static float Match() {
        return At("UGUI/UILayerPop")->Get<CanvasScaler>()->MatchWidthOrHeight();
    }

    Ref<Garage> form;
};

} // namespace

TEST_F(MoxFormTest, HearsEventsWhileItShows) {
    EXPECT_FALSE(form->Visible());
    form->ShowForm();
    // Opening a form that shows already, like hiding it twice below, must not run the hooks again:
    // the story holds one "listens" and one "deaf".
    form->OpenForm();
    EXPECT_TRUE(form->Visible() && form->ThisNode().IsActive());
    form->HideForm();
    form->HideForm();
    EXPECT_FALSE(form->ThisNode().IsActive());
    EXPECT_EQ(form->story, "children buttons listens deaf ");
}

TEST_F(MoxFormTest, PutsTheScalersBackWhenItCloses) {
    form->ShowForm();
    form->TurnWide();
    // The turn isn't checked before 1.2 seconds have passed, whereas closing puts the scaler back
    // without another frame.
    Run(1.2);
    EXPECT_TRUE(*LandScapeChange::isLandscape);
    EXPECT_EQ(Match(), 0);
    form->CloseForm();
    EXPECT_EQ(Match(), 0.5f);
    EXPECT_TRUE(*LandScapeChange::isLandscape) << "whoever opened it turns the screen back";
    // The form leaves the screen wide, so the test itself turns it back.
    engine::Device::SetOrientation(engine::Orientation::Portrait);
}

TEST_F(MoxFormTest, ShowsTheNewLanguageAfterItWasClosed) {
    auto node = Create<Node>("Second", At("UGUI/UGUIRoot"));
    auto label = Create<Node>("label", node)->Add<engine::Label>();
    label->SetText("隐私协议");
    // Adding the form is enough to translate the label set before; it needn't be shown first.
    auto second = node->Add<Garage>();
    EXPECT_EQ(label->Text(), "Privacy policy");
    second->ShowForm();
    second->CloseForm();
    // The language changes while the form is closed, so the label has to catch up at the next
    // showing.
    MultipleLanguage::MultipleLanguageManager::GetInstance()->InitLoaclConfig("zh", "", {});
    second->ShowForm();
    EXPECT_EQ(label->Text(), "隐私协议");
}
