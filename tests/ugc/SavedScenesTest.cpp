// The page of one of the user's own scenes, and what becomes of it.
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/web/WebRequest.h"
#include "social/centre/sections/OwnScenes.h"
#include "tests/net/Api.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/saved/DeleteSceneView.h"
#include "ugc/saved/SaveSceneBuildItem.h"
#include "ugc/saved/preshowscene.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

class SavedScenesTest : public Api {
protected:
    // The page is a member and so is built before this body. The scalers, the controller and the
    // scene's values are added before a test calls Open.
    SavedScenesTest() {
        for (const char* root : {"UGUI/UGUIRoot", "UGUI/UILayerPop", "UGUI/UILayerSys"})
            At(root)->GetOrAdd<engine::CanvasScaler>();
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::SceneDetailsController, "SceneDetailsController");
        scene->scene_id = "80";
        scene->scene_name = "Lake";
        scene->scene_status = "2";
        // This answers every question until a test replaces it. It has one comment with two
        // replies, a rank of one line, and two kinds and two styles, so that a choice other than
        // the first can be told from the first.
        answers = {
            R"({"code": "0", "comment": {"total": 1, "list": [{"comment_id": "9", "content": "Hi", "replys_num": 2,
                    "replys": [{"content": "Ho", "master": {"nickname": "Mia"}}, {"content": "Ha"}]}]},
                "rank": {"rank_list": [{"scene_rank": 1, "master": {"nickname": "Mia"}}]},
                "types": [{"scene_type_id": "1", "scene_sub_type_id": "11", "scene_sub_type_name": "Parks"},
                          {"scene_type_id": "2", "scene_sub_type_id": "22", "scene_sub_type_name": "Lakes"}],
                "style": [{"scene_style_id": "5", "scene_style_name": "Calm"},
                          {"scene_style_id": "6", "scene_style_name": "Wild"}]})"};
    }
    void Open() {
        page->Open(scene);
        Run(0.1);
        Settle();
    }
    // Waits for the answers and then runs a few frames, as the page takes them in before it shows
    // them.
    void Settle() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.1);
    }
    std::string Opened() const { // what the server was last asked about opening the scene
        auto isIt = [](const auto& question) { return question.path.ends_with("sceneMineOpen"); };
        // Earlier openings stay among the questions, so the search goes from the back. With none
        // at all the text is empty, and a contains on it fails instead of reading past the end.
        auto last = std::find_if(questions.rbegin(), questions.rend(), isIt);
        return last == questions.rend() ? "" : last->body;
    }
    Ref<Node> In(const char* name) { return page->ThisNode().FindDeep(name); }
    bool Shows(const char* name) { return In(name)->IsActive(); }

    Shared<SceneListData> scene = Create<SceneListData>();
    Ref<preshowscene> page =
        engine::BuildTemplate("UI/PersonCenter/PreShowScene", At("UGUI/UILayerPop"))
            ->Get<preshowscene>();
};

} // namespace

TEST_F(SavedScenesTest, IsMadePublicAndPrivateAgain) {
    Open();
    EXPECT_TRUE(Shows("releasebtn") && !Shows("publicbtn") && Shows("States"));
    Tap(In("releasebtn"));
    Settle();
    // The view is opened twice before its list is counted: there must be the two kinds of the
    // answer, not four.
    Tap(In("releaseview")->FindDeep("Cancel"));
    Tap(In("releasebtn"));
    Settle();
    EXPECT_EQ(In("Kind")->Get<engine::DropDown>()->Options().size(), 2u);
    // Choices count from 0, so 1 is Lakes, which sends type 2 and sub type 22. The style isn't
    // touched and goes out as the first one, 5.
    In("Kind")->Get<engine::DropDown>()->SetValue(1);
    In("descinput")->Get<engine::InputField>()->SetText("Wet");
    Tap(In("Publish"));
    Settle();
    EXPECT_TRUE(Opened().contains(
        "scene_id=80&scene_name=Lake&scene_desc=Wet&type_id=2&type_sub_id=22&style_id=5&public=1"))
        << Opened();
    EXPECT_TRUE(!Shows("releasebtn") && Shows("publicbtn"));

    Tap(In("publicbtn"));
    answers = {R"({"code": "7"})"};
    // The error is announced before the tap that brings it about.
    ExpectError("Http request complete error");
    Tap(In("Hide"));
    Settle();
    EXPECT_TRUE(Shows("publicbtn") && Shows("Hide")) << "refused: all is as before";
    answers = {R"({"code": "0"})"};
    Tap(In("Hide"));
    Settle();
    // For hiding, the id and public=0 are sent side by side, without the name, kind and style that
    // publishing needs.
    EXPECT_TRUE(Opened().contains("scene_id=80&public=0"));
    EXPECT_TRUE(Shows("releasebtn") && !Shows("Hide"));
}

TEST_F(SavedScenesTest, StaysAmongScenesOfItsKind) {
    // Type 22 is the second of the kinds, so Lakes shows that the scene's own kind is chosen and
    // not simply the first.
    scene->scene_type_id = "2";
    scene->scene_sub_type_id = "22";
    Open();
    Tap(In("releasebtn"));
    Settle();
    EXPECT_EQ(In("Kind")->Get<engine::DropDown>()->Chosen(), "Lakes");
}

TEST_F(SavedScenesTest, TheStyleOfOneIsNotThatOfTheNext) {
    for (const char* id : {"80", "81"}) {
        // A clone makes the next scene an object of its own. Changing the id in place would also
        // change the scene the page still holds.
        scene = Clone(scene);
        scene->scene_id = id;
        Open();
        Tap(In("releasebtn"));
        Settle();
        EXPECT_EQ(In("Style")->Get<engine::DropDown>()->Chosen(), "Calm") << id;
        // Wild is picked and then cancelled. In the next round scene 81 must start with Calm all
        // the same.
        In("Style")->Get<engine::DropDown>()->SetValue(1);
        Tap(In("releaseview")->FindDeep("Cancel"));
    }
}

TEST_F(SavedScenesTest, ShowsTheContestFirstAndAnswersBelowComments) {
    // With source 2 the page begins with the contest and its comments are hidden; with source 1,
    // further down, there is no rank to choose.
    scene->scene_source = "2";
    Open();
    EXPECT_TRUE(Shows("Entry(Clone)"));
    EXPECT_FALSE(In("Comments")->IsActive());

    scene = Clone(scene);
    scene->scene_id = "81";
    scene->scene_source = "1";
    Open();
    Open(); // the same once more
    EXPECT_FALSE(Shows("Rank"));
    // The page was opened twice for the same scene. Had the second answer been added to the first,
    // there would be 3 children.
    EXPECT_EQ(In("Comments")->ChildCount(), 2) << "one, and the template";
    Tap(In("Comment(Clone)")->FindDeep("Replies"));
    // Two replies and their template make three.
    EXPECT_EQ(In("Comment(Clone)")->FindDeep("Answers")->ChildCount(), 3);
}

TEST_F(SavedScenesTest, GoesOnlyWhenTheServerAgrees) {
    auto question = engine::BuildTemplate("UI/PersonCenter/DeleteScene", At("UGUI/UILayerPop"))
                        ->Get<DeleteSceneView>();
    // Hidden first, so that its being visible later is the doing of the row's DeleteScene and not
    // of how it was built.
    question->ThisNode().SetActive(false);
    auto row = engine::BuildTemplate("UI/PersonCenter/SavedScene", At("UGUI/UILayerPop"))
                   ->Get<SaveSceneBuildItem>();
    row->Init(scene);
    // This only brings up the question. The server is asked by DeleScene, which is why one
    // question is counted below.
    row->DeleteScene();
    int deleted = 0;
    // The callback has a name because Off needs the same one at the end. It counts in a local
    // variable and must not stay registered beyond the test.
    Callback<Shared<SceneListData>> hear = [&](const auto&) { ++deleted; };
    Watcher::On(OwnScenes::deleted, hear);
    // The first try is refused, the second agreed to. If the doubled call went out too, it would
    // use up the second answer and delete the scene too early.
    answers = {R"({"code": "7"})", R"({"code": "0"})"};
    ExpectError("Http request complete error");
    question->DeleScene();
    question->DeleScene(); // ignored: it is under way
    Settle();
    EXPECT_EQ(questions.size(), 1u);
    // After a refusal the question stays up, and the same one can be asked again.
    EXPECT_TRUE(question->Visible() && deleted == 0);
    question->DeleScene();
    Settle();
    EXPECT_TRUE(!question->Visible() && deleted == 1);
    EXPECT_TRUE(questions.back().path.contains("sceneMineDelete"));
    Watcher::Off(OwnScenes::deleted, hear);
}

TEST_F(SavedScenesTest, WhatIsSaidOfOneSceneDoesNotLandAtTheNext) {
    Open();
    In("Field")->Get<engine::InputField>()->SetText("Lovely");
    Run(0.1);
    // The comment's answer takes 100 milliseconds, so scene 81 is opened while the comment on 80
    // is still under way.
    delay = std::chrono::milliseconds(100);
    Tap(In("fasongBtn"));
    scene = Clone(scene);
    scene->scene_id = "81";
    Open();
    // Three questions: one for each opening and one for the comment.
    Await([this] { return questions.size() == 3; });
    Settle();
    // The late answer must neither add a line to the comments of 81 nor leave the button busy or
    // the text in the field.
    EXPECT_EQ(In("Comments")->ChildCount(), 2) << "one, and the template";
    EXPECT_FALSE(In("fasongBtn")->Get<engine::Button>()->IsBusy());
    EXPECT_EQ(In("Field")->Get<engine::InputField>()->Text(), "");
}

TEST_F(SavedScenesTest, CommentsThatWereRefusedAreAskedForAgain) {
    // A copy of the good answer is kept, as the refusal takes its place for a while.
    const auto there = answers;
    answers = {R"({"code": "7"})"};
    ExpectError("Http request complete error");
    holds = true; // until the page has seen that its end is in sight, which makes it ask, too
    page->Open(scene);
    Run(0.1);
    holds = false;
    Settle();
    // Only the template is there: the refused comments have left nothing behind.
    EXPECT_EQ(In("Comments")->ChildCount(), 1);
    answers = there;
    // Scrolling makes the page ask again. A refusal must not count as the end of the list, or this
    // drag would bring nothing.
    EXPECT_TRUE(engine::Touch::Drag(In("Page"), Vector2{0, 300}));
    Settle();
    EXPECT_EQ(In("Comments")->ChildCount(), 2);
}
