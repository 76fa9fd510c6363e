// The lists of the guide to furnishing one's home.
#include "core/module/HEventMain.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/guide/scenehomeguidequitview.h"
#include "home/guide/scenehomeguideroomlistview.h"
#include "home/record/AreaScene.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using Mox_HL::EventType;
using Mox_HL::HEventMain;

namespace {

// Opens the guide's lists against prepared answers and counts the scenes they pass on through the
// SceneHomeAddArea event.
class GuideListsTest : public Api {
    using Infor = Shared<Mox_SceneHome::scene_infor_data>;

protected:
    GuideListsTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::PromptController, "PromptController");
        HEventMain::Register<Infor>(EventType::SceneHomeAddArea, take_);
        // One answer has to serve different questions, so it carries the fields for all the lists
        // at once: scenes with status 0 to 4, the data of a chosen scene, and one friend.
        answers = {R"({"code": "0", "family_scene": [{"scene_id": "0", "scene_status": 0},
                                                    {"scene_id": "1", "scene_status": 1},
                                                    {"scene_id": "2", "scene_status": 2},
                                                    {"scene_id": "3", "scene_status": 3},
                                                    {"scene_id": "4", "scene_status": 4}],
                       "family_scene_data": {"scene_id": "whole"},
                       "user_list": [{"user_id": "3", "nickname": "<b>Mia", "room_id": "home-3"}]})"};
    }
    ~GuideListsTest() override {
        // The callback holds this fixture, while the registration is static and would otherwise
        // outlive it.
        HEventMain::UnRegister<Infor>(EventType::SceneHomeAddArea, take_);
    }
    // The template must carry a T. The short run lets the form settle before a test looks at it.
    template <class T>
    Ref<T> Open(const std::string& name) {
        auto form = engine::BuildTemplate("Editor/" + name, At("UGUI/UILayerPop"))->Get<T>();
        form->OpenForm();
        Run(0.1);
        return form;
    }
    // The count is the total since the test began, not what is new since the last call. The extra
    // 0.2 seconds leave time for what the answer sets off.
    void AwaitAnswers(std::size_t count) {
        Await([&] { return questions.size() == count && !IsBusy(); });
        Run(0.2);
    }

    // How often a scene was passed on.
    int given = 0;

private:
    Callback<Infor> take_ = [this](const Infor&) { ++given; };
};

} // namespace

TEST_F(GuideListsTest, AScenePassesOnlyWhenItIsOpen) {
    auto form = Open<scenehomeguideroomlistview>("GuideRooms");
    AwaitAnswers(1);
    EXPECT_TRUE(form->ThisNode().FindDeep("buildbtn")->IsActive());
    int closed = 0;
    form->SetCloseBack([&] { ++closed; });
    // The first row is a scene that is still closed and the second one is open.
    auto rows = form->ThisNode().GetAllBelow<GuideAreaListItem>();
    ASSERT_GE(rows.size(), 2u);
    rows[0]->OnSelected();
    Run(0.1);
    // A closed scene is turned away without asking the server: the one question is that of opening
    // the form.
    EXPECT_EQ(questions.size(), 1u);
    EXPECT_EQ(TextAt("UGUI/UILayerPop/PromptView"), "Not unlocked yet");
    // The answer to this second question brings the scene's data, which is passed on once before
    // the form closes itself.
    rows[1]->OnSelected();
    AwaitAnswers(2);
    EXPECT_EQ(given, 1);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(form->Visible());
}

TEST_F(GuideListsTest, ArrowsStopAtTheEndsAndOnlyWhatCanBeBuiltCanBeKept) {
    auto form = Open<scenehomeguideobjlistview>("GuideScenes");
    auto scene = [](int status) {
        auto made = Create<Mox_SceneHome::family_scene>();
        made->scene_id = ToText(status);
        made->scene_status = status;
        return made;
    };
    constexpr int locked = 1, merged = 3; // which the arrows pass
    // The arrows go from the merged scene to status 4, skip the locked one and end at status 2.
    // That makes two questions, and the third step to the right asks nothing.
    form->ShowAreaObjList({scene(merged), scene(4), scene(locked), scene(2)});
    Run(0.1);
    // The release button is how the form shows that the current scene can be kept.
    auto isToKeep = [&] { return form->ThisNode().FindDeep("releasebtn")->IsActive(); };
    form->rightSelect();
    EXPECT_FALSE(isToKeep());
    form->rightSelect();
    EXPECT_TRUE(isToKeep());
    form->rightSelect(); // there is no other
    AwaitAnswers(2);
    EXPECT_EQ(given, 2);
    form->leftSelect();
    // Status 4 was reached by the step before. What lies left of it is merged, so this step stays
    // and just one more question is asked.
    form->leftSelect();
    AwaitAnswers(3);
    EXPECT_FALSE(isToKeep());
}

TEST_F(GuideListsTest, ASceneThatCantBeHadIsntChosen) {
    auto form = Open<scenehomeguideobjlistview>("GuideScenes");
    auto scene = Create<Mox_SceneHome::family_scene>();
    scene->scene_id = "2";
    scene->scene_status = 2;
    form->ShowAreaObjList({scene});
    // Goes before the usual answer, so the first question is refused and the second one succeeds.
    answers.insert(answers.begin(), R"({"code": "7"})");
    ExpectError("error code:7");
    form->OnClickAreaItem(0);
    AwaitAnswers(1);
    EXPECT_FALSE(form->ThisNode().FindDeep("releasebtn")->IsActive());
    // The same scene again: had the refused one counted as chosen, this tap might ask nothing.
    // Only this second answer is passed on.
    form->OnClickAreaItem(0);
    AwaitAnswers(2);
    EXPECT_EQ(given, 1);
}

TEST_F(GuideListsTest, FriendsShowWhileTheListIsOpen) {
    auto form = Open<scenehomeguidequitview>("Visitors");
    AwaitAnswers(1);
    auto rows = form->ThisNode().GetAllBelow<HomeVisitorItem>();
    ASSERT_EQ(rows.size(), 1u);
    form->HideForm();
    form->OpenForm();
    // Opening asks again, and the answer comes when the list is hidden. It mustn't fill the list
    // then.
    form->HideForm(); // before the answer
    AwaitAnswers(2);
    EXPECT_TRUE(form->ThisNode().GetAllBelow<HomeVisitorItem>().empty());
}
