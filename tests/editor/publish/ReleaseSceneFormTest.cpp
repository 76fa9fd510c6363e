// Publishing a scene, and the pictures that it is published with.
#include "editor/publish/ReleaseSceneForm.h"

#include "components/album/PhotosUnderWay.h"
#include "core/events/MessageTypes.h"
#include "editor/publish/CaptureView.h"
#include "editor/publish/EditorIconController.h"
#include "editor/publish/NewSceneForm.h"
#include "editor/publish/RawIconBtn.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/files/Files.h"
#include "engine/image/Image.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/web/WebRequest.h"
#include "room/Whereabouts.h"
#include "scene/RefreshSceneSpawn.h"
#include "social/centre/sections/OwnScenes.h"
#include "tests/net/Api.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;
using engine::Touch;

namespace {

// Opens the page for scene 80 before each test, with the server played by Api: a test puts its
// replies into answers, in the order of the requests, and reads what was sent from questions.
class ReleaseSceneFormTest : public Api {
protected:
    ReleaseSceneFormTest() {
        // The window is as large as the canvases' reference size, so a canvas unit is a pixel and
        // touches can be given in either.
        engine::Window::SetSize(2400, 1080);
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)
                ->Add<engine::CanvasScaler>()
                ->SetReferenceSize({2400, 1080});
        // They have to be registered before the message goes out below, since Form() is used right
        // after it and the page must exist by then.
        for (auto id : {EnumUIController::ReleaseSceneController,
                        EnumUIController::EditorIconController, EnumUIController::PromptController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        auto scene = Create<CustomScenesData>();
        scene->scene_id = "80";
        scene->scene_data = Create<SceneData>();
        scene->scene_data->mbuilds = {{}};
        scene->scene_data->mfloorhights = {3};
        spawn->Inti(scene, {});
        SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
        Form()->SetReleaseData("80", spawn, {}, false, 0);
        // closed gets true from a page that has published and false from one that was left without
        // it.
        Form()->SetCloseBack({[this](bool published) { closed.push_back(published); }});
        // The page asks questions of its own when it opens. They are waited for and then
        // forgotten, or a late one would be counted among those of the test.
        Await([this] { return !questions.empty() && !engine::WebRequest::IsAnyUnderWay(); });
        questions.clear();
    }
    static Ref<ReleaseSceneForm> Form() { return ReleaseSceneForm::Instance(); }
    // Twice as wide as high, so that a picture cut to a square can be told from an untouched one.
    static std::string Photo() { return engine::Image(40, 20).ToJpeg().value(); }
    // GetData is what hands the bytes to the button, as if the picture had just been taken.
    // Bytes() gives them back.
    static void Photograph(std::string_view button) {
        At(button)->Get<RawIconBtn>()->GetData(Photo());
    }
    static void Name(const char* name) { At("Name")->Get<engine::InputField>()->SetText(name); }
    // Needs the exact number of questions that the attempt leads to, as the wait ends at no other.
    // The page is gone after a success, so Form() is checked before its "saveing" sign is looked
    // up.
    void Publish(std::size_t questionsThen) {
        questions.clear();
        Tap("Publish");
        Await([&] {
            return questions.size() == questionsThen && !IsBusy() &&
                   !(Form() && Form()->ThisNode().Find("saveing")->IsActive());
        });
    }

    Ref<RefreshSceneSpawn> spawn = Create<Node>("Scene")->Add<RefreshSceneSpawn>();
    std::vector<bool> closed;
};

} // namespace

TEST_F(ReleaseSceneFormTest, StaysWithEverythingUntilTheServerHasTakenIt) {
    // The order of the questions is the cover, the second picture and then the scene itself, whose
    // fields carry the names that the two uploads were answered with.
    const std::string kept = R"({"code": "0", "upload_info": {"image": "a.jpg"}})",
                      refused = R"({"code": "7"})";
    Tap("Publish");
    EXPECT_TRUE(questions.empty()) << "it has no name";
    Name("Lake");
    Photograph("capture_icon");
    Photograph("More2");
    Tap("Nobody");
    AllowErrors("code:7");
    AllowErrors("upload");
    AllowErrors("sceneMineSave");
    // The first two rows fail at a picture and the last two at the scene. Each attempt starts
    // over: the third row needs two uploads again, though the second row's first picture had been
    // taken. So the number of answers is also the number of questions.
    const std::vector<std::string> failures[] = {
        {refused},
        {kept, "-"},
        {kept, kept, refused},
        {kept, kept, "-", refused, refused}}; // asked once more, and then for the purse
    for (const auto& failure : failures) {
        answers = failure;
        Publish(failure.size());
        EXPECT_TRUE(closed.empty());
        EXPECT_EQ(At("Name")->Get<engine::InputField>()->Text(), "Lake");
    }
    answers = {kept, R"({"code": "0", "upload_info": {"image": "b.jpg"}})", R"({"code": "0"})"};
    Publish(3);
    EXPECT_EQ(closed, std::vector{true});
    EXPECT_FALSE(Form());
    // The scene is sent last, after its pictures. The cover must be a.jpg and the other b.jpg,
    // which would be swapped if the uploads were answered in another order.
    const std::string& saved = questions.back().body;
    for (const char* part : {"scene_id=80", "scene_name=Lake", "scene_icon=a.jpg",
                             "scene_banner=b.jpg", "is_open=1", "public=0"})
        EXPECT_TRUE(saved.contains(part)) << part << " in " << saved;
}

TEST_F(ReleaseSceneFormTest, OpensWithoutANameButWithWhoMayEnter) {
    // Opens the page afresh and returns its three texts in one string. "in a film" therefore means
    // that name and description came back empty and only the film was remembered.
    const auto open = [&](const char* scene) {
        SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW); // a tap beside the page
        SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
        Form()->SetReleaseData(scene, spawn, {}, false, 0);
        return At("Name")->Get<engine::InputField>()->Text() +
               At("About")->Get<engine::InputField>()->Text() +
               At("Film")->Get<engine::InputField>()->Text();
    };
    Name("Lake");
    At("About")->Get<engine::InputField>()->SetText(" with ducks");
    At("Film")->Get<engine::InputField>()->SetText("in a film");
    const auto isForAll = [] { return At("Everybody")->Get<engine::Toggle>()->IsOn(); };
    Photograph("More2");
    Tap("Nobody");
    // What was entered for 80 must not show up at another scene, nor be lost by looking at that
    // one in between.
    EXPECT_EQ(open("81"), "");
    EXPECT_TRUE(isForAll());
    EXPECT_EQ(open("80"), "in a film");
    EXPECT_FALSE(isForAll()) << "or it is published to everybody";
    // The picture isn't remembered, unlike the film and the choice of who may enter.
    EXPECT_EQ(At("More2")->Get<RawIconBtn>()->Bytes(), "");

    auto scene = Create<SceneListData>();
    scene->scene_id = "80";
    scene->scene_name = "Lake";
    scene->scene_type_id = "2";
    scene->scene_sub_type_id = "22";
    // From this the page learns the type of scene 80. It has to be sent before the page opens
    // again and looks for it.
    Watcher::Dispatch(OwnScenes::changed, scene); // changed in a list
    // The scene's sub type 22 is second in the list, so a drop-down that simply stood at its first
    // entry would show "Parks".
    answers = {R"({"code": "0", "types": [
        {"scene_type_id": "1", "scene_sub_type_id": "11", "scene_sub_type_name": "Parks"},
        {"scene_type_id": "2", "scene_sub_type_id": "22", "scene_sub_type_name": "Lakes"}]})"};
    open("80");
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    EXPECT_EQ(At("Type")->Get<engine::DropDown>()->Chosen(), "Lakes");
}

// After a restart, for instance, the client knows nothing but the scene's id.
TEST_F(ReleaseSceneFormTest, APublishedSceneStaysWhatItIs) {
    SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW);
    questions.clear();
    // The first answer is for the user's scenes, where 83 is the second one, and the other is for
    // the types and styles to choose from.
    answers = {R"({"code": "0", "scene_list": {"list": [
        {"scene_id": "82", "scene_name": "Sea"},
        {"scene_id": "83", "scene_name": "Lake", "scene_desc": "With ducks", "scene_status": "2"}]}})",
               R"({"code": "0", "types": [{"scene_type_id": "1", "scene_sub_type_name": "Parks"}],
        "style": [{"scene_style_id": "5", "scene_style_name": "Cosy"},
                  {"scene_style_id": "6", "scene_style_name": "Wild"}]})"};
    SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
    Form()->SetReleaseData("83", spawn, {}, false, 0);
    Await([this] { return questions.size() == 2 && !engine::WebRequest::IsAnyUnderWay(); });
    Name("Lake");
    Photograph("capture_icon");
    answers = {R"({"code": "0", "upload_info": {"image": "a.jpg"}})", R"({"code": "0"})"};
    // One upload and the scene: the second picture was never taken, so nothing is sent for it.
    Publish(2);
    const std::string& saved = questions.back().body;
    // The list gave neither type nor style nor who may enter. Fields that are unknown are left
    // out, as a default would overwrite what the server has.
    for (const char* untouched : {"public=", "type_id", "style_id"})
        EXPECT_FALSE(saved.contains(untouched)) << "the server knows better: " << saved;
}

TEST_F(ReleaseSceneFormTest, APhotoThatIsStillBeingSentIsPublishedToo) {
    Name("Lake");
    Photograph("capture_icon");
    answers = {R"({"code": "0", "upload_info": {"image": "a.jpg"}})", R"({"code": "0"})"};
    // The photo counts as under way for as long as this handle lives. Setting it to null ends
    // that, and the page may go on.
    auto photo = PhotosUnderWay::Begin({}); // a photo for one of the scene's things
    Tap("Publish");
    AwaitAnswers();
    Run(0.2);
    // The one question is the cover. The scene itself must wait for the other photo, and the short
    // run above gives a hasty page the time to betray itself.
    EXPECT_EQ(questions.size(), 1u) << "it isn't written yet";
    photo = nullptr;
    Await([this] { return !closed.empty(); });
}

TEST_F(ReleaseSceneFormTest, CannotBeLeftWhileItPublishes) {
    Name("Lake");
    Photograph("capture_icon");
    // Answers are held back while this is set, which keeps the page in the middle of publishing.
    holds = true;
    Tap("Publish");
    Form()->OnClickClose();
    Run(0.1);
    EXPECT_TRUE(Form());
    holds = false;
    Await([] { return !Form()->ThisNode().Find("saveing")->IsActive(); });
    Form()->OnClickClose();
    // Just one entry: the first click was ignored and not put off until later, and the second one
    // left without publishing.
    EXPECT_EQ(closed, std::vector{false});
}

// Meanwhile the user may follow a friend's call.
TEST_F(ReleaseSceneFormTest, WhoIsCalledAwayLeavesOnceItIsPublished) {
    Name("Lake");
    Photograph("capture_icon");
    // The refusal has to come first: it leaves the page open with its name and photo, which the
    // second round publishes without entering them again.
    for (const bool works : {false, true}) {
        SCOPED_TRACE(works);
        AllowErrors("code:7");
        questions.clear();
        answers = {R"({"code": "0", "upload_info": {"image": "a.jpg"}})",
                   works ? R"({"code": "0"})" : R"({"code": "7"})"};
        holds = true;
        Tap("Publish");
        bool hasLeft = false;
        // The callback runs once the place may be left. During the publishing it has to wait, and
        // after a refusal the user is asked first.
        Whereabouts::LeaveFirst([&] { hasLeft = true; });
        Run(0.1);
        EXPECT_FALSE(hasLeft);
        holds = false;
        Await([&] { return works ? hasLeft : bool(Node::FindInWorld("LeaveQuestion")); });
        EXPECT_EQ(hasLeft, works);
        LeaveQuestion::Close();
        Run(0.05);
    }
    // The second round did publish, yet the page reports false, because the user is already on the
    // way to another place.
    EXPECT_EQ(closed, std::vector{false}) << "the editor would lead somewhere else";
    EXPECT_TRUE(questions.back().path.contains("sceneMineSave"));
}

TEST_F(ReleaseSceneFormTest, AFingerSteersTheCameraForAPicture) {
    std::vector<Vector2> steered;
    Callback<float, float> hear = [&](float x, float y) { steered.emplace_back(x, y); };
    Watcher::On(MessageTypes::movehandle, hear);
    Tap("More1");
    EXPECT_FALSE(Node::FindInWorld("viewpan"));
    // The finger goes straight up by 400 pixels, and what is heard is (0, 1): the direction, with
    // its length held at 1.
    Touch::Down({1200, 500}, 2);
    Touch::Move({1200, 900}, 2);
    Run(0.1);
    ASSERT_FALSE(steered.empty());
    EXPECT_EQ(steered.back(), Vector2(0, 1));
    // Closing the view takes the finger's target away before the finger is lifted, so the view
    // itself has to send the last, empty movement.
    Tap(Form()->ThisNode().Find(
        "captureView/Back")); // the other thumb, while the first one still steers
    EXPECT_EQ(steered.back(), Vector2()) << "or the camera goes on for ever";
    EXPECT_TRUE(Node::FindInWorld("viewpan"));
    Touch::Up(2);
    // hear writes to a local vector, so it must not stay registered beyond this test.
    Watcher::Off(MessageTypes::movehandle, hear);
}

TEST_F(ReleaseSceneFormTest, APhotoOfThePhoneBecomesTheCover) {
    const std::string file = engine::Files::DataFolder() + "/photo.jpg";
    ASSERT_TRUE(engine::Files::Write(file, Photo()));
    engine::Device::Pretend().pickedPicture = file;
    Tap("Gallery");
    Await([] { return bool(EditorIconForm::Instance()); });
    Run(0.1);
    Tap("Keep");
    auto cover = engine::Image::Decode(At("capture_icon")->Get<RawIconBtn>()->Bytes());
    ASSERT_TRUE(cover);
    // The photo is 40 by 20, and the cover is a square as long as its shorter side.
    EXPECT_EQ(cover->Width(), 20);
    EXPECT_EQ(cover->Height(), 20);
    EXPECT_FALSE(EditorIconForm::Instance());

    Tap("Gallery");
    Await([] { return bool(EditorIconForm::Instance()); });
    // Closing the page has to close the icon editor too, which was opened from it but is a form of
    // its own.
    SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW); // a friend calls the user away
    Run(0.1);
    EXPECT_FALSE(EditorIconForm::Instance()) << "it lies over the next place";
}

TEST_F(ReleaseSceneFormTest, ANewSceneIsMadeOnceAndARefusalKeepsItsName) {
    auto form =
        engine::BuildTemplate("Editor/NewScene", At("UGUI/UILayerSys"))->Get<NewSceneForm>();
    form->ShowForm();
    Tap("Create");
    EXPECT_TRUE(questions.empty()) << "without a name";
    auto name = form->ThisNode().FindDeep("Name")->Get<engine::InputField>();
    name->SetText("Mine");
    answers = {R"({"code": "7"})"};
    AllowErrors("code:7");
    // The second click comes while the first one's question is still open and must not lead to
    // another scene.
    form->ClickCreate();
    form->ClickCreate();
    Await([this] { return questions.size() == 1 && !IsBusy(); });
    EXPECT_TRUE(questions[0].body.contains("scene_name=Mine&type_id=1")) << questions[0].body;
    EXPECT_TRUE(form->Visible());
    EXPECT_EQ(name->Text(), "Mine");
    form->CloseForm();
    form->ShowForm();
    // A refusal keeps the name for another try, but closing the form gives it up.
    EXPECT_EQ(name->Text(), "");
}
