// Choosing what to sing, in a karaoke bar at the local server.
#include "chat/voice/PersonalChatVoice.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/singing/SongQueue.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "tests/net/TwoClients.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Drives the song picker of a karaoke room against a local server and checks which songs end up in
// the SongQueue of a ChatMusicPage. The constructor sets the server's answer for the library,
// enters the room, waits for voice, registers the controllers, builds the panel and opens the
// picker. The tests then press the panel's own buttons, found by node name, and wait for the queue
// or the panel to change, since answers take time. The global SingDataMono::chatMusicPage says
// which page a pick is for, so tests switch it by hand around a click.
class SongPickerTest : public TwoClients {
protected:
    explicit SongPickerTest(const char* library = "") {
        server.Make("song/songLibrary", library);
        EnterRoom(server.Web(), "singer", "midnight-karaoke");
        // The config may not be there yet, so it is tested before it is asked whether voice has
        // been joined.
        Await([] {
            auto service = PersonalChatVoice::Instance()->zeGoSDKConfig;
            return service && service->IsJoinVoice();
        });
        using brask::uikit::Emvc;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::SingleDataController,
                                                     "SingleDataController");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DJFuncController,
                                                     "DJFuncController");
        engine::BuildTemplate("UI/MusicSong/PointSingView", At("UGUI/UGUIRoot"));
        *SingDataMono::chatMusicPage = ChatMusicPage::MusicA;
        SingDataMono::Instance->OpenPicker();
    }
    static Ref<Node> Part(const char* name) {
        return SingDataMono::Instance->ThisNode().FindDeep(name);
    }
    static int Count() { return Part("SongList")->Get<engine::ListView>()->Count(); }
    // The row must exist already, so tests wait for Count() > 0 before they call this.
    static Ref<engine::Button> Sing(int index) {
        auto row = Part("SongList")->Get<engine::ListView>()->Row(index);
        return row->ThisNode().FindDeep("AddSing")->Get<engine::Button>();
    }
    static std::size_t Waiting(ChatMusicPage page) { return SongQueue::Of(page)->Songs().size(); }

    LocalServer server;
};

} // namespace

TEST_F(SongPickerTest, ASongGoesToTheQueueOfItsPage) {
    Await([] { return Count() > 0; });
    *SingDataMono::chatMusicPage = ChatMusicPage::DJB;
    // The page changes back right after the click, before anything is awaited. The song can reach
    // the DJB queue only if the page was noted at the click and not when the song arrived.
    Sing(0)->Click();
    // Until then, the panel may be another one's.
    *SingDataMono::chatMusicPage = ChatMusicPage::MusicA;
    Await([] { return Waiting(ChatMusicPage::DJB) > 0; });
    EXPECT_EQ(Waiting(ChatMusicPage::DJB), 1u);
    EXPECT_EQ(Waiting(ChatMusicPage::MusicA), 0u);
}

TEST_F(SongPickerTest, TwoQuickTapsPickASongOnce) {
    for (std::size_t turns = 1; turns <= 2; ++turns) {
        SingDataMono::Instance->OpenPicker();
        Await([] { return Count() > 0; });
        Run(0.5);
        // The button is held on to, so both taps aim at the same node even if the panel changes in
        // between.
        const Ref<Node> sing = &Sing(0)->ThisNode();
        EXPECT_TRUE(engine::Touch::Tap(sing));
        // Waits for exactly one more song per round: 1 after the first, 2 after the second. In the
        // first round the song has yet to be fetched, in the second it is known already.
        Await([=] { return Waiting(ChatMusicPage::MusicA) == turns; });
        engine::Touch::Tap(sing); // by now it is known, and there at once
    }
    // Leaves time for a surplus pick to turn up before the final count.
    Run(0.5);
    EXPECT_EQ(Waiting(ChatMusicPage::MusicA), 2u);
}

TEST_F(SongPickerTest, TwoQuickTapsTakeBackOneOfTwoTurnsWithTheSameSong) {
    // Picks the same song three times, so that taking one back leaves a neighbour that looks just
    // like it.
    for (std::size_t turns = 1; turns <= 3; ++turns) {
        SingDataMono::Instance->OpenPicker(); // the panel closes for whoever is to sing
        Await([] { return Count() > 0; });
        Sing(0)->Click();
        Await([=] { return Waiting(ChatMusicPage::MusicA) == turns; });
    }
    Run(0.5);
    auto next =
        Part("SingList")->Get<engine::ListView>()->Row(1)->ThisNode().FindDeep("RemoveButton");
    // The first tap takes the count from 3 to 2. The second comes at once and must not take the
    // next turn with the same song, which would leave 1.
    EXPECT_TRUE(engine::Touch::Tap(next));
    engine::Touch::Tap(next);
    EXPECT_EQ(Waiting(ChatMusicPage::MusicA), 2u);
}

TEST_F(SongPickerTest, ARefusalHasAWordAndAWayOn) {
    Await([] { return Count() > 0; });
    // The refusal is set after the list has loaded: the rows are there, and it is the pick itself
    // that is refused.
    server.Make("song/songLibrary", "refuse=7");
    AllowErrors("code:7");
    AllowErrors("获取榜单歌曲失败"); // no songs: the same refusal
    Sing(0)->Click();
    EXPECT_TRUE(Sing(0)->IsBusy());
    // The button must become free again after the refusal, or nobody could try once more.
    Await([] { return !Sing(0)->IsBusy(); });
    EXPECT_EQ(Waiting(ChatMusicPage::MusicA), 0u);

    // Changing to another list asks the server again, which still refuses, so Failed takes the
    // place of Loading.
    Part("NewTop")->Get<engine::Toggle>()->SetOn(true);
    Await([] { return Part("Failed")->IsActive(); });
    EXPECT_FALSE(Part("Loading")->IsActive());
    // The server has to answer normally before the Action button is pressed, because that press
    // repeats the request.
    server.Make("song/songLibrary", "");
    Part("Failed")->FindDeep("Action")->Get<engine::Button>()->Click();
    Await([] { return Count() > 0; });
    EXPECT_FALSE(Part("Failed")->IsActive());
}

TEST_F(SongPickerTest, WhatWasSungHereShowsOnceTheServerSaysIt) {
    Await([] { return Count() > 0; });
    // Only the list of songs sung in the room is refused; picking a song still works.
    server.Make("room/roomKtvMusic", "refuse=7");
    AllowErrors("code:7");
    Sing(0)->Click();
    Await([] { return Waiting(ChatMusicPage::MusicA) > 0; });
    SingDataMono::Instance->OpenPicker(); // the panel closes for whoever is to sing
    Part("Kinds")->Find("Sung")->Get<engine::Toggle>()->SetOn(true);
    Await([] { return Part("Failed")->IsActive(); });
    server.Make("room/roomKtvMusic", "late=1");
    Part("Failed")->FindDeep("Action")->Get<engine::Button>()->Click();
    // The answer is held back, so after 0.3 seconds the panel must still say Loading, not that
    // there is nothing.
    Run(0.3);
    EXPECT_TRUE(Part("Loading")->IsActive());
    EXPECT_FALSE(Part("Nothing")->IsActive()) << "nobody knows yet";
    Await([] { return Count() == 1; });
}

// The refusal goes through the base constructor because the picker opens there, and its very first
// request has to meet it. Code 404 must show as Nothing, where code 7 in the tests above shows as
// Failed.
struct WithoutSongsTest : SongPickerTest {
    WithoutSongsTest() : SongPickerTest("refuse=404") { AllowErrors("code:404"); }
};
TEST_F(WithoutSongsTest, SaysThatThereAreNone) {
    Await([] { return Part("Nothing")->IsActive(); });
    EXPECT_FALSE(Part("Failed")->IsActive());
    Part("Kinds")->Find("Sung")->Get<engine::Toggle>()->SetOn(true);
    Await([] { // nobody has searched for a song
        return Part("Nothing")->FindDeep("Title")->Get<engine::Label>()->Text() ==
               "Nobody has picked a song yet";
    });
}

TEST_F(SongPickerTest, SomebodyElsesSongIsSkippedOnlyAfterAQuestion) {
    Protos::SingSongStage stage;
    stage.ChatMusicPage = int(ChatMusicPage::MusicA);
    stage.Singdata.resize(1);
    stage.Singdata[0].UserId = "somebody";
    Protos::SyncPush push;
    // The state must exist before a value is written into it.
    push.RoomState = Protos::StepState();
    push.RoomState->Values["SingList"] = stage.Serialize();
    auto queue = SongQueue::Of(ChatMusicPage::MusicA);
    queue->SyncPush(push);
    SingDataMono::Instance->ClosePicker();
    SingDataMono::Instance->SetCanvasShow(true);
    // Cancel comes first and must keep the song, which the size check at the start of the second
    // round shows. Sure then removes it. In both rounds the click on nextSing alone changes
    // nothing, as it only asks.
    for (const char* answer : {"Cancel", "Sure"}) {
        EXPECT_EQ(queue->Songs().size(), 1u);
        Part("nextSing")->Get<engine::Button>()->Click();
        EXPECT_EQ(queue->Songs().size(), 1u);
        At(std::string("UGUI/UILayerPop/hintbillboard/GB/") + answer)
            ->Get<engine::Button>()
            ->Click();
        Run(0.5);
    }
    EXPECT_TRUE(queue->Songs().empty());
    EXPECT_FALSE(Part("nextSing")->IsActive());
}

// Trying a voice needs the player that the user's own song is loaded into.
TEST_F(SongPickerTest, AVoiceIsTriedBeforeOneSings) {
    Await([] { return Count() > 0; });
    SingDataMono::Instance->SetCanvasShow(true);
    Part("VoiceButton")->Get<engine::Button>()->Click();
    Part("ParamCanvas_2")->SetActive(true);
    // Each round picks a song while a voice is being tried, which must hide the Trybutton. Giving
    // up the songs must bring it back: the second round begins by checking that.
    for (auto page : {ChatMusicPage::DJB, ChatMusicPage::MusicA}) {
        SCOPED_TRACE(EnumName(page));
        EXPECT_TRUE(Part("Trybutton")->IsActive());
        Part("Trybutton")->Get<engine::Button>()->Click();
        Run(0.5);
        *SingDataMono::chatMusicPage = page;
        Sing(0)->Click();
        Await([&] { return Waiting(page) > 0; });
        EXPECT_FALSE(Part("Trybutton")->IsActive());
        *SingDataMono::chatMusicPage = ChatMusicPage::MusicA; // the booth's picker has closed
        SongQueue::Of(page)->GiveUpAll();
    }
}
