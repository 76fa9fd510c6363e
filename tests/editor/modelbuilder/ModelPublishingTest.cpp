// Drafts and publishing in the model builder, with a server that refuses: nothing that was built gets lost.
#include "editor/modelbuilder/ModelDratfDataS.h"
#include "editor/modelbuilder/ModelSaving.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCHeadToolUI.h"
#include "editor/modelbuilder/RTCModelUpdataUI.h"
#include "engine/controls/InputField.h"
#include "engine/data/Encode.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ModelOutline.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/gfx/TextureImage.h"
#include "engine/image/Image.h"
#include "engine/modelling/MeshTool.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Picture.h"
#include "engine/web/WebRequest.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UnsavedWork.h"

using engine::Editor;

namespace {

// Plays the server for saving and publishing: `answers` holds the replies in order, and
// `questions` collects the requests that were sent. Saving a draft and publishing both send the
// files first and the element second, so a test gives two replies and then reads the fields of the
// last request. RTCEditorMono keeps the ids of the opened element and of the draft between them,
// and these decide what a request replaces. Waiting has to go on until the builder is no longer
// busy, or the next step would meet unfinished work.
class ModelPublishingTest : public Api {
protected:
    ModelPublishingTest() {
        engine::Window::SetSize(2400, 1080);
        answers = {kinds};
    }
    void Open(const Shared<RTCElementSegment>& element = {}) {
        *RTCEditorMono::RtcElement = element;
        engine::LoadScene("RTCEditor");
        // Opening sends requests of its own. They are waited for and then cleared, so that a test
        // counts just those it causes.
        Await([this] { return questions.size() >= 2 && !engine::WebRequest::IsAnyUnderWay(); });
        questions.clear();
    }
    // Relies on a new shape becoming the active model, which is how it is found here.
    static Ref<Node> Build(int kind, Vector3 place) {
        (*IRTCStartMono::Inst)->rTCBuilderModel()->CreateShapeModel(kind);
        auto model = Editor::Inst()->Active();
        model->SetPosition(place);
        return model;
    }
    bool SaveDraft() {
        // Empty means no reply yet, which is different from a reply of false.
        std::optional<bool> saved;
        Node::FindBehaviour<RTCHeadToolUI>()->SaveDraft({[&](bool isSaved) { saved = isSaved; }});
        auto again = At("HeadViewTool")->Find("Save");
        // As long as the result is outstanding, the button has to be out of reach.
        EXPECT_TRUE(saved || !engine::Touch::CanReach(again)) << "it could be saved twice";
        Await([&] { return bool(saved); });
        return *saved;
    }
    // Opens the panel for publishing the model, and fills everything in.
    static void Fill(const Ref<Node>& model) {
        Node::FindBehaviour<RTCHeadToolUI>()->ShowREUI(model);
        At("m_nameInput")->Get<engine::InputField>()->SetText("Tower");
        auto panel = At("ModelUpdata");
        panel->FindDeep("Photo")->Get<engine::Picture>()->SetTexture(
            engine::MakeTexture(engine::Image(4, 4)));
        Run(0.3);
    }
    // Looks through a form-coded body. The `=` belongs to the search, so that a longer name with
    // the same beginning doesn't match, and `-` tells a field that wasn't sent from an empty one.
    std::string Field(const char* name) const { // a field of the last question
        for (const std::string& field : engine::Split(questions.back().body, "&"))
            if (field.starts_with(std::string(name) + "="))
                return engine::UrlDecode(field.substr(field.find('=') + 1));
        return "-";
    }

    const std::string kinds = R"({"code": "0", "model_list": [], "element_sub_types":
        [{"element_sub_type_id": "5", "childrens": [{"element_third_type_id": "51"}]}],
        "element_style_list": [{"element_style_id": "8"}]})";
    const std::string files = R"({"code": "0", "upload_info": {"icon": "i.jpg", "obj": "m.obj"}})";
    const std::string refused = R"({"code": "7"})";
    static std::string SavedAs(const char* id) {
        return Format(R"({{"code": "0", "element_info": {{"element_id": "{0}"}}}})", id);
    }
};

} // namespace

TEST_F(ModelPublishingTest, ADraftIsOneWorkHoweverOftenItIsSaved) {
    Open();
    EXPECT_FALSE(SaveDraft()) << "there is nothing";
    Build(0, {});
    // Switched off, thus deleted. The draft further down must hold one model, not two.
    Build(4, {3, 0, 0})->SetActive(false);
    AllowErrors("code:7");
    // The server refuses the files in the first round and the element in the second. Both times
    // the builder must report failure and be ready for another try.
    for (const auto& failure : {std::vector{refused}, {files, refused}}) {
        answers = failure;
        questions.clear();
        EXPECT_FALSE(SaveDraft());
        EXPECT_FALSE(IsBusy());
    }
    answers = {files, SavedAs("31"), files, SavedAs("31")};
    questions.clear();
    EXPECT_TRUE(SaveDraft());
    // The first save carries no id. The id 31 from its reply is remembered and sent with the
    // second save, which therefore replaces the draft instead of adding one.
    EXPECT_EQ(Field("element_id"), "-");
    EXPECT_EQ(Field("is_sell"), "-1");
    EXPECT_EQ((*ModelDratfDataS::Unpack(Field("element_prefab_json")))->modelDratfSegments.size(),
              1u);
    EXPECT_TRUE(SaveDraft());
    EXPECT_EQ(Field("element_id"), "31");
}

TEST_F(ModelPublishingTest, MarksOfTheEditorAreNotInADraftsPicture) {
    Open();
    Build(0, {});
    std::set<std::string> pictures;
    for (auto mode : {engine::MeshMode::Object, engine::MeshMode::Vertex}) {
        // The chosen model has a line round it, or shows its points.
        engine::MeshTool::Inst()->SetMode(mode);
        // Kept for the comparison after saving: the outline may be taken away for the picture, but
        // has to be back afterwards.
        const bool hasLine = bool(Node::FindBehaviour<engine::ModelOutline>());
        questions.clear();
        answers = {files, SavedAs("31")};
        EXPECT_TRUE(SaveDraft());
        EXPECT_EQ(bool(Node::FindBehaviour<engine::ModelOutline>()), hasLine);
        const std::string& sent = questions.at(0).body;
        // Cuts the bytes between the marks PNG and IEND out of the upload, so that other parts of
        // the request can't make two equal pictures differ.
        const auto picture = sent.find("PNG");
        ASSERT_NE(picture, std::string::npos);
        pictures.insert(sent.substr(picture, sent.find("IEND") - picture));
    }
    // A set keeps equal entries once, so one entry means that both modes gave the same picture to
    // the byte.
    EXPECT_EQ(pictures.size(), 1u);
}

TEST_F(ModelPublishingTest, NoNameIsTypedThatWouldBeRefused) {
    auto shelf = Create<RTCElementSegment>();
    shelf->element_name = "A wide bookcase";
    shelf->isofficial = true;
    Open(shelf);
    auto name = At("m_nameInput")->Get<engine::InputField>();
    // 16 characters, longer than what may be typed, but an existing name is left whole.
    EXPECT_EQ(name->Text(), "A wide bookcase") << "it is called that";
    name->SetText("Tower of glass");
    // The first ten characters, counting the two spaces.
    EXPECT_EQ(name->Text(), "Tower of g");
}

TEST_F(ModelPublishingTest, NothingIsChosenWhileItsPictureIsTaken) {
    Open();
    auto cube = Build(0, {});
    // Becomes the active model, so joining starts with it and choosing the cube makes two.
    Build(11, {0, 1, 0});
    Tap("m_combineButton"); // in the middle of joining them
    Editor::Inst()->Select(cube);
    ASSERT_EQ(Editor::Inst()->Selected().size(), 2u);
    Fill(cube);
    EXPECT_FALSE(Editor::Inst()->Active());
    Tap("m_cameraimage");
    Run(0.3);
    auto camera = Node::FindBehaviour<engine::SceneView>()->camera;
    // Touches the screen exactly where the cube is seen. With the camera open this must not choose
    // it.
    engine::Touch::Down(Vector2(camera->WorldToScreen(cube->Position())));
    engine::Touch::Up();
    Run(0.3);
    EXPECT_FALSE(Editor::Inst()->Active()) << "it could be deleted there";
}

TEST_F(ModelPublishingTest, WhoUndoesAllInsteadOfChoosingOneCanGoOn) {
    Open();
    Build(0, {});
    Build(0, {5, 0, 0});
    // With two models and none chosen, the builder can't tell which one is meant after saving.
    Editor::Inst()->Select(Ref<Node>());
    answers = {files, SavedAs("31")};
    const std::string panels = "RTCEditor/UI/Panels/";
    Tap(panels + "HeadViewTool/Save");
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    Run(1.5);
    const std::string cube = panels + "modelView/Shapes/Viewport/Content/Cube";
    engine::Touch::Tap(At(cube));
    EXPECT_FALSE(Editor::Inst()->Active()) << "one of them is to be chosen";
    // Each undo takes back one model. With none left there is nothing to choose, so the builder
    // has to stop waiting and let shapes be added again.
    for (int models = 0; models < 2; ++models)
        Tap(panels + "HeadViewTool/Undo");
    Tap(cube);
    EXPECT_TRUE(Editor::Inst()->Active());
}

TEST_F(ModelPublishingTest, OneOfSeveralLeavesTheDraftWithTheOthers) {
    Open();
    auto cube = Build(0, {}), far = Build(0, {5, 0, 0});
    *RTCEditorMono::element_id = "31";
    Fill(cube);
    AllowErrors("code:7");
    answers = {files, refused};
    Tap("m_releaseButton");
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    // Publishing one model of two must not name draft 31, which would be replaced although the far
    // model is still in it.
    EXPECT_EQ(Field("element_id"), "-");
    // The ids come from `kinds`: sub type 5, its child 51 and style 8, each the sole entry of its
    // list.
    EXPECT_EQ(Field("element_sub_type_id") + " " + Field("element_third_type_id") + " " +
                  Field("style_id") + " " + Field("element_jb"),
              "5 51 8 0");
    EXPECT_TRUE(cube->IsActive());
    far->SetActive(false); // deleted: now `cube` is all that the draft has
    questions.clear();
    Tap("m_releaseButton"); // the panel has kept everything
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    // The same tap now names the draft, as nothing else in it would be lost.
    EXPECT_EQ(Field("element_id"), "31");
}

TEST_F(ModelPublishingTest, OnlyADraftOfWhichNothingIsLeftGoes) {
    // If the model is alone, a published element is replaced first and a draft under another id is
    // spent; without a published one the draft itself is replaced. Thus 9 and 31 give 9 replaced
    // and 31 spent. If other models remain, nothing is replaced or removed.
    struct {
        const char *published, *draft;
        bool isAlone;
        const char *replaced, *spentDraft;
    } cases[] = {{"", "", true, "", ""},       {"", "31", true, "31", ""},
                 {"", "31", false, "", ""},    {"9", "9", true, "9", ""},
                 {"9", "31", true, "9", "31"}, {"9", "31", false, "", ""}};
    for (const auto& [published, draft, isAlone, replaced, spentDraft] : cases) {
        auto opened = Create<RTCElementSegment>();
        opened->element_id = published;
        *RTCEditorMono::RtcElement = opened;
        *RTCEditorMono::element_id = draft;
        // The two ids are read from RTCEditorMono, so both are set anew for every case.
        const auto how = ModelSaving::HowToPublish(isAlone);
        EXPECT_EQ(how.replaced + "|" + how.spentDraft, Format("{0}|{1}", replaced, spentDraft))
            << published << " " << draft << " " << isAlone;
    }
}

TEST_F(ModelPublishingTest, WhatIsPublishedStaysUntilItIsPublishedAnew) {
    auto element = Create<RTCElementSegment>();
    element->element_id = "9";
    Open(element);
    auto cube = Build(0, {});
    // The draft gets an id of its own, 31, while the opened element keeps 9.
    answers = {files, SavedAs("31")};
    EXPECT_TRUE(SaveDraft());
    EXPECT_EQ(Field("element_id"), "-") << "others may have placed it";
    Fill(cube);
    AllowErrors("code:7");
    answers = {files, refused};
    questions.clear();
    // Holds the replies back, so that the second tap falls into the publishing already under way.
    // Two requests in all show that it started nothing.
    holds = true;
    Tap("m_releaseButton");
    engine::Touch::Tap(At("m_releaseButton")); // tapped a second time
    holds = false;
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    // The published element 9 is replaced, not the draft 31.
    EXPECT_EQ(Field("element_id"), "9");
}

TEST_F(ModelPublishingTest, WhoIsCalledAwayMeanwhileLeavesOnceItIsPublished) {
    Open();
    Fill(Build(0, {}));
    AllowErrors("code:7");
    bool isFree = false;
    auto publish = [&](const std::string& answer) {
        questions.clear();
        answers = {files, answer};
        holds = true;
        Tap("m_releaseButton");
        Whereabouts::AskFirst([&] { isFree = true; });
        // While the result is open the user is neither let go nor asked; which of the two follows
        // depends on the reply.
        EXPECT_FALSE(isFree || Node::FindInWorld("LeaveQuestion"));
        holds = false;
        Await([&] { return questions.size() >= 2 && !IsBusy(); });
    };
    // After a refusal the wish to leave turns into the usual question.
    publish(refused);
    EXPECT_FALSE(isFree);
    Tap("Stay"); // the model isn't published, so the user is asked
    publish(SavedAs("31"));
    EXPECT_TRUE(isFree);
}

TEST_F(ModelPublishingTest, WhatIsGotBackIsThereUntilItIsSaved) {
    // One triangle is enough for a draft that can be built. It is kept before Open, so that the
    // builder finds it on starting and offers it.
    auto draft = Create<ModelDratfDataS>();
    auto roof = draft->modelDratfSegments.emplace_back(Create<ModelDratfSegment>());
    roof->vertices = {{}, {0, 1, 0}, {1, 0, 0}};
    roof->subMeshCount = 1;
    roof->triangles = {{0, 1, 2}};
    // Kept by a run that the phone ended.
    UnsavedWork("model ").Keep(ModelDratfDataS::Pack(draft->Write()));
    Open();
    Tap("Sure");
    EXPECT_FALSE(Editor::Inst()->steps.CanUndo()) << "the next shape would make that final";
    // Saving has to be possible although no step has been made, since what was got back isn't on
    // the server yet.
    EXPECT_TRUE(CanTap(At("HeadViewTool")->Find("Save")));
    bool isFree = false;
    // Counts as unsaved work, so the question comes first. After the save below the same call goes
    // through at once.
    Whereabouts::AskFirst([&] { isFree = true; });
    EXPECT_FALSE(isFree);
    Tap("Stay");
    answers = {files, SavedAs("31")};
    EXPECT_TRUE(SaveDraft());
    Whereabouts::AskFirst([&] { isFree = true; });
    EXPECT_TRUE(isFree);
}
