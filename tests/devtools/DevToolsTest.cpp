/*
 * Tries the developers' tools: each test builds the nodes that a tool expects, calls it or taps
 * its controls, and compares what it leaves in files, labels, lists or lights. Files are read back
 * from under `data`, and nodes are hung under `top` where they have to be touched. Several tools
 * take up their work only while frames run, so `Run` stands between setting a tool up and looking
 * at it.
 */
#include "devtools/AvataEffectInSceneTest.h"
#include "devtools/AvatarRenderUnitTest.h"
#include "devtools/Demo.h"
#include "devtools/DllTest.h"
#include "devtools/PureLogWriter.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/draw/Light.h"
#include "engine/files/Files.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "games/runner/G_E_M_E.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "util/GameTool.h"

using engine::Button;
using engine::Files;
using engine::Label;
using engine::Touch;

namespace {

// Bases are built in the order they are named and destroyed in reverse, so OwnData is there before
// Screen begins and until after it has ended.
class DevToolsTest : protected OwnData, public Screen {
protected:
};

} // namespace

TEST_F(DevToolsTest, TheLogIsCopiedUntilItsEnd) {
    PureLogWriter::Start("mia", "logs").value();
    Log::Info("one");
    Log::Warning("two");
    ExpectError("three");
    Log::Error("three");
    // From here on nothing is copied: "four" must be missing below, while the lines written before
    // stay in the file.
    PureLogWriter::Clear();
    Log::Info("four");
    auto files = Files::List(data / "logs");
    ASSERT_EQ(files.size(), 1u);
    EXPECT_TRUE(files[0].starts_with("mia_20")) << files[0];
    // The three bytes in front are the UTF-8 byte order mark. The warning "two" is not among the
    // lines, as just messages and errors are copied, each with an empty line after it.
    EXPECT_EQ(Files::Read(data / ("logs/" + files[0])),
              "\xEF\xBB\xBF[Log] one\n\n[Error] three\n\n");
    // A name that climbs out of the folder of logs is refused, with a failed result instead of a
    // file elsewhere.
    EXPECT_FALSE(PureLogWriter::Start("../../mia", "logs"));
}

TEST_F(DevToolsTest, MessagesAreWrittenAsNumbers) {
    // The flag chooses between SendData and ReceiveData, and 3 and 12 make the name M3C12. Bytes
    // count as unsigned: \xFF has to become 255, not -1.
    GameTool::DebugProtoData("\x01\xFF", 3, 12, true).value();
    GameTool::DebugProtoData("", 3, 12, false).value();
    EXPECT_EQ(Files::Read(data / "Data/SendData/M3C12"), "01,255,\n");
    EXPECT_EQ(Files::Read(data / "Data/ReceiveData/M3C12"), "0\n");
}

TEST_F(DevToolsTest, FilesAreChosenInADialog) {
    auto wanted = Create<OpenFileName>();
    std::string heard;
    auto hear = [&](bool isChosen) { heard += isChosen ? wanted->fileTitle + " " : "none "; };
    for (const char* path : {"/levels/1.json", ""}) {
        engine::Device::Pretend().pickedFile = path;
        // `wanted` is filled before `hear` is called, which reads the title from it. The second
        // round reports that nothing was chosen and leaves the path of the first one in `wanted`.
        DllTest::GetOpenFileName1(wanted, hear);
        Run(0.04);
    }
    EXPECT_EQ(heard, "1.json none ");
    EXPECT_EQ(wanted->file, "/levels/1.json");
}

TEST_F(DevToolsTest, LevelsAreMadeUpForASong) {
    // 3000 samples in one channel at 100 a second last 30 s. The 14th and last platform stands at
    // 28, which fits one every 2 s that keeps clear of the end.
    auto song = Create<engine::SoundClip>("song", std::vector<float>(30 * 100), 1, 100);
    auto maker = Create<Node>("maker")->Add<G_E_M_E>();
    maker->audioClip = song;
    maker->MakePlatforms();
    ASSERT_EQ(maker->musicTLDatas.size(), 14u);
    EXPECT_EQ(maker->musicTLDatas[13]->frontTime, 28);
    maker->pathName = "level";
    maker->CreateFileFoMusicTLDatas();
    EXPECT_EQ(Json::Parse(*Files::Read(data / "level_musicTLDatas_D.txt"))->Size(), 14u);
    maker->RanDataNumMax = 4;
    // Making platforms again starts a new list: with this limit it ends up empty, not with the 14
    // from before.
    maker->MakePlatforms();
    EXPECT_TRUE(maker->musicTLDatas.empty());
}

TEST_F(DevToolsTest, AvatarsStandInTheirOwnLight) {
    auto toggle = Make<engine::Toggle>("toggle", top, {0, 0, 200, 100});
    auto sun = Create<Node>("sun")->Add<engine::Light>();
    // All bits are set, so the sun lights every layer and the loss of a single one shows.
    sun->layers = -1;
    Create<Node>("test")->Add<AvataEffectInSceneTest>()->toggle = toggle;
    // The component gets its toggle after Add has returned, so frames have to pass before the
    // toggle is switched.
    Run(0.04);
    toggle->SetOn(true);
    EXPECT_EQ(sun->layers, ~engine::Layers::Mask({"player"}));
    toggle->SetOn(false);
    EXPECT_EQ(sun->layers, -1);
}

TEST_F(DevToolsTest, TheInputPanelTellsWhatHappens) {
    auto page = engine::BuildTemplate("test/input", top);
    auto demo = page->Get<Demo>();
    Run(0.04);
    demo->SetBBtn(demo->BBtn->ThisNode().Rectangle().AnchoredPosition().x);
    EXPECT_EQ(demo->mShowTexts[0]->Text(), "0:位置点击B");
    // No button stands at 5000, so no line is written: the tap on T below still gets the number 1.
    demo->SetBBtn(5000);
    ASSERT_TRUE(Touch::Tap(&demo->TBtn->ThisNode()));
    for (int i = 2; i < 7; ++i)
        demo->SetShowText("line");
    EXPECT_EQ(demo->mShowTexts[1]->Text(), "1:T点击");
    EXPECT_EQ(demo->mShowTexts[0]->Text(), "6:line");
    ASSERT_TRUE(Touch::Tap(&demo->InputText->ThisNode()));
    ASSERT_TRUE(Touch::Type("a"));
    EXPECT_EQ(demo->mShowTexts[1]->Text(), "7:OnEdit action. Text: a");
    Touch::Down({810, 1000}); // above the button T
    Touch::Up();
    // Text that code sets is no edit: the last line in the log must still be the one from the
    // touch.
    demo->InputText->SetText("b");
    EXPECT_TRUE(log.back().ends_with("位置点击T")) << log.back();
    demo->InputText->Deactivate();
}

TEST_F(DevToolsTest, ThePanelDoesWhatItsButtonsSay) {
    auto page = engine::BuildTemplate("test/panel", top);
    Run(0.04);
    ASSERT_TRUE(Touch::Tap(page->Find("List/Vote")));
    EXPECT_TRUE(std::ranges::any_of(log, [](auto& line) { return line.contains("广播"); }));
}

TEST_F(DevToolsTest, CopiesOfAvatarsStandInRows) {
    auto panel = Create<Node>("panel", top);
    Make<Label>("Text", panel, {0, 0, 900, 60});
    for (const char* name : {"BtnCopyNew", "BtnShowHide", "BtnLight", "BtnDestroy"})
        Make<Button>(name, panel, {0, 100, 200, 100});
    Make<Label>("Text", panel->Find("BtnShowHide"), {0, 0, 200, 60});
    auto test = Create<Node>("test")->Add<brask::optunittest::AvatarRenderUnitTest>();
    test->SetUnitTestParams(Create<Node>("avatar"), panel);
    test->RunTest();

    // Call it just while the copies are shown: FindInWorld gives nothing for a hidden group, and
    // its result is used unchecked.
    auto places = [] {
        std::vector<Vector3> found;
        for (Node* copy : Node::FindInWorld("AvatarRootNodes")->Children())
            found.push_back(copy->Position());
        return found;
    };
    test->ShowHide(); // there is nothing to hide yet
    for (int i = 0; i < 3; ++i)
        test->CopyNew();
    EXPECT_EQ(places(), (std::vector<Vector3>{{0, 0, 0}, {-2, 0, 0}, {2, 0, 0}}));
    // The fourth copy changes the arrangement for all: three stood side by side along x, four
    // stand behind each other along z, 2 apart.
    test->CopyNew();
    EXPECT_EQ(places(), (std::vector<Vector3>{{0, 0, 0}, {0, 0, 2}, {0, 0, 4}, {0, 0, 6}}));
    Run(1.1);
    EXPECT_TRUE(panel->Find("Text")->Get<Label>()->Text().starts_with("4 avatars, "));
    test->ShowHide();
    EXPECT_FALSE(Node::FindInWorld("AvatarRootNodes"));
    // The copies are destroyed while hidden. That must not leave the next copy hidden too, nor the
    // button offering to show it.
    test->DestroyAll();
    test->CopyNew();
    EXPECT_TRUE(Node::FindInWorld("AvatarRootNodes"));
    EXPECT_EQ(panel->Find("BtnShowHide/Text")->Get<Label>()->Text(), "HideAll");
    test->RemoveTest();
    EXPECT_FALSE(panel->IsSwitchedOn());
}
