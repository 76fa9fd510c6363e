// A panel with keys or buttons, as the tables say, and what is heard of them.
#include "assets/cache/ResourceManager.h"
#include "components/held/HoldObjectComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/files/Content.h"
#include "engine/gfx/Window.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "games/singing/instruments/YueQi.h"
#include "games/singing/instruments/YueQiComponent.h"
#include "games/singing/instruments/YueQiView.h"
#include "player/PlayerSet.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/Await.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/web/TestServer.h"
#include "ui/widgets/BackKey.h"

namespace {

// Builds instrument panels from table rows that the tests write themselves, then follows a tap to
// the sound at the avatar and to the message for the room. The later tests open the panel through
// a thing in the room instead, and check what closes it.
class InstrumentsTest : public NetworkTest {
protected:
    InstrumentsTest() {
        // One second of silence: 48000 samples at 48000 a second. Under this name it is found in
        // the cache, so a tap needs no loading.
        auto clip = Create<engine::SoundClip>("note", std::vector<float>(48000), 1, 48000);
        ResourceManager::GetInstance()->AddAudio("note.mp3", clip);
    }
    // Instrument "1" is the piano.
    Ref<Node> Open(const std::string& instrument, const std::string& arrangement, int sounds) {
        // Writes button row "7" and its sounds into the shared tables before the panel reads them.
        // The sounds count from 100, so three of them give the address "100,101,102". Every call
        // replaces the row of the call before.
        auto buttons = Create<CFG_Vantor_YueQiData>();
        buttons->id = instrument;
        buttons->button_id = "7";
        buttons->button_arrange = arrangement;
        std::string ids;
        for (int i = 0; i < sounds; ++i) {
            auto sound = Create<CFG_Vantor_YueQiAddressData>();
            sound->music_id = ToText(100 + i);
            sound->music_url = "note.mp3";
            sound->music_volume = sound->maxdis = "1";
            CfgManager::Instance().dic_vantor_yueqi_music[ToText(100 + i)] = sound;
            ids += (i > 0 ? "," : "") + ToText(100 + i);
        }
        buttons->button_address = ids;
        CfgManager::Instance().dic_vantor_yueqi_button["7"] = buttons;
        auto panel = engine::BuildTemplate("UI/YueQi/YueQi", At("UGUI/UGUIRoot"));
        panel->Get<YueQiView>()->SetData("7");
        Run(0.1);
        return panel;
    }
};

} // namespace

TEST_F(InstrumentsTest, KeysStandAsOnAPiano) {
    auto keyboard = Open("1", "14,10", 24)->FindDeep("m_gangqing_parent");
    auto keys = keyboard->Find("Keys");
    // Makes Keys itself 1176 wide, whatever margin the keyboard has around it: 14 white keys of 80
    // with 13 gaps of 4 take 1172, and 4 are left over.
    keyboard->Rectangle().SetWidth(1172 + keyboard->Rectangle().Width() -
                                   keys->Rectangle().Width() + 4);
    struct Place {
        int key;
        float left, width;
    };
    const auto all = keys->GetAllBelow<YueQi>();
    ASSERT_EQ(all.size(), 24u);
    // White keys come first, 84 apart, so key 13 stands at 13 * 84 = 1092. Key 14 is the first
    // black one: its middle, 51.68 + 30.32 = 82, lies in the middle of the gap between 80 and 84.
    for (auto [key, left, width] :
         {Place{0, 0, 80}, {1, 84, 80}, {13, 1092, 80}, {14, 51.68f, 60.64f}}) {
        Rect area = all[std::size_t(key)]->ThisNode().Rectangle().AreaIn(*keys);
        // The left edge of Keys is subtracted because its own coordinates need not begin at 0
        // there.
        EXPECT_NEAR(area.x - keys->Rectangle().Area().x, left, 0.01f) << key;
        EXPECT_NEAR(area.width, width, 0.01f) << key;
    }
}

TEST_F(InstrumentsTest, TheyFitOnAPhoneHeldUpright) {
    // The size is set before the panels are built, so that they are laid out for it.
    engine::Window::SetSize(1080, 2400);
    Ref<Node> screen = At("UGUI/UGUIRoot");
    for (const char* instrument : {"1", "2"}) {
        auto panel = Open(instrument, "4,2", 24);
        Rect close = panel->GetBelow<BackKey>()->ThisNode().Rectangle().AreaIn(*screen);
        EXPECT_LE(close.Right(), screen->Rectangle().Area().Right()) << instrument;
        DestroyNow(panel);
    }
}

TEST_F(InstrumentsTest, ThereAreOnlyButtonsWithASoundAndAPlace) {
    // Whichever is fewer decides: five sounds all find a place here, while "2,2" has only four
    // places for five.
    EXPECT_EQ(Open("2", "4,2", 5)->GetAllBelow<YueQi>().size(), 5u);
    EXPECT_EQ(Open("2", "2,2", 5)->GetAllBelow<YueQi>().size(), 4u);
}

TEST_F(InstrumentsTest, NotesRingOnTogetherAndTheRoomHearsEach) {
    Connect();
    // The sounds are looked for below the avatar, so there has to be one.
    auto player = StandOnFloor();
    auto panel = Open("2", "4,2", 2);
    // No time passes between the taps, so the second note begins while the first still rings.
    for (const auto& key : panel->GetAllBelow<YueQi>())
        Tap(&key->ThisNode());
    Run(0.2);
    EXPECT_EQ(player->ThisNode().GetAllBelow<engine::SoundSource>().size(), 2u);
    std::vector<std::string> heard;
    // The server receives other messages too; only those that ask for music count, one for each
    // key and in the order of the taps.
    for (const auto& message : server->received)
        if (message.Opcode == int(Network::Opcode::RoomMusicPlayRequest))
            heard.push_back(Protos::RoomMusicPlayRequest::Parse(message.Message)->MusicID);
    EXPECT_EQ(heard, (std::vector<std::string>{"100", "101"}));
    // The notes last one second, so after two more their sources must be gone.
    Run(2);
    EXPECT_TRUE(player->ThisNode().GetAllBelow<engine::SoundSource>().empty());
}

// The others would see the user stand there with their hands on the keys.
TEST_F(InstrumentsTest, ANoteThatComesOnceItIsPutAwayIsntPlayed) {
    // Atomic, because the test changes it while the server's answer may be waiting on it in
    // another thread.
    std::atomic<bool> isSlow = true;
    TestServer content([&](const TestServer::Question&) {
        while (isSlow)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Every question gets this same file, so "late.mp3" needn't exist anywhere.
        return TestServer::Ok(*engine::Content::Read("sounds/music/piano_53.mp3"));
    });
    Connect();
    MainAccountData::Instance()->cdn_url = content.Address("");
    StandOnFloor();
    auto panel = Open("2", "4,2", 1);
    // The new name isn't in the cache, unlike "note.mp3", so the tap has to fetch it.
    CfgManager::Instance().dic_vantor_yueqi_music["100"]->music_url = "late.mp3";
    Tap(&panel->GetBelow<YueQi>()->ThisNode());
    // The panel must go while the answer is still held back; released earlier, the note could
    // arrive in time to be played.
    DestroyNow(panel);
    isSlow = false;
    // Only once the sound has arrived does the absence of a message mean something.
    Await([] { return ResourceManager::GetInstance()->ContainsAudio("late.mp3"); });
    Run(0.2);
    for (const auto& message : server->received)
        EXPECT_NE(message.Opcode, int(Network::Opcode::RoomMusicPlayRequest));
    AwaitWrites();
}

TEST_F(InstrumentsTest, AThumbThatRestsOnTheStickDoesntPutItAway) {
    StandOnFloor();
    Open("1", "4,2", 2);
    constexpr auto id = EnumUIController::UIYueQiCtr;
    // The controller has to be registered before it is asked for its view.
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto piano = Create<Node>("piano");
    PlaceThing(piano, "piano", R"({"componentkey": "YueQiSave"})");
    auto stick = PlayerController::GetInstance();
    auto isOpen = [] { return bool(UIYueQiCtr::GetInstance()->uIYueQiView); };
    // The stick is already pushed when the piano opens, and the same push afterwards must leave it
    // open. Only after a return to 0 does a new push count as walking away.
    stick->SetInput(0, 1);
    piano->Get<YueQiComponent>()->Play();
    stick->SetInput(0, 1);
    EXPECT_TRUE(isOpen());
    stick->SetInput(0, 0);
    stick->SetInput(0, 1);
    EXPECT_FALSE(isOpen()) << "they walk away";
}

// Something else takes the hands, or somebody else sits down there while the user's phone was asleep.
TEST_F(InstrumentsTest, WhoLosesItPlaysItNoLonger) {
    StandOnFloor();
    Open("1", "4,2", 2);
    constexpr auto id = EnumUIController::UIYueQiCtr;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto other = Create<Protos::RoomUserInfo>();
    other->UserInfo.Make().UserId = "1";
    // The message further down names user "1" as the one who sits down, so they have to be in the
    // room.
    AiController::GetInstance()->CreateRoomUser(other, false);
    // Each round has one way to have the instrument, in the hands or on a seat for one, and below
    // one way to lose it.
    for (const char* kind :
         {R"("HoldObjectSave")",
          R"("SingPersonActionSave", "personLimits": 1, "BinderActionLists": [{}])"}) {
        auto record = Create<BuildsData>();
        record->guid = "instrument";
        record->objcomponents = {
            R"({"componentkey": "BoxExtendSave"})", R"({"componentkey": "IconPositonSave"})",
            Format(R"({"componentkey": {0}})", kind), R"({"componentkey": "YueQiSave"})"};
        auto thing = Create<Node>("instrument");
        thing->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        auto seat = thing->Get<SingPersonActionComponent>();
        // The cast gives both branches the type void, which the conditional operator needs here.
        seat ? void(seat->Use(true)) : thing->Get<HoldObjectComponent>()->Play();
        thing->Get<YueQiComponent>()->Play();
        EXPECT_TRUE(UIYueQiCtr::GetInstance()->uIYueQiView) << kind;
        Protos::SinglePersonActionSync sits;
        sits.Guid = "instrument";
        sits.Isexecute = true;
        // The seat is lost to the message of user "1", the held thing by clearing the hands. The
        // view must close at once, as no time runs before the check.
        seat ? SharedKeys::Tell("SinglePersonActionSync_1", sits.Serialize(), {"1", true})
             : OwnPlayerSet()->ClearHold();
        EXPECT_FALSE(UIYueQiCtr::GetInstance()->uIYueQiView) << kind;
        // The next round uses the same guid, so this thing has to be gone by then.
        DestroyNow(thing);
    }
}
