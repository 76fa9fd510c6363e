// Voice cards: how long one may be, when it is the user's, and whose is heard.
#include "social/voicecard/VoiceCard.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/scene/Frame.h"
#include "engine/sound/Microphone.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "engine/voice/MusicPlayer.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "social/voicecard/VoiceCardSheet.h"
#include "tests/net/Api.h"
#include "tests/voice/Tones.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/widgets/PageAbove.h"

namespace {

// Drives voice cards through recording, sending, loading and playing, against servers run by the
// tests. A test queues its replies in answers before it acts, lets the client go on with Run or
// Await, then looks at questions, at VoiceCard::Own() or at what the nodes show. A card is sent in
// two steps, the file first and then the name that the server gave it, so one card uses up two
// replies, in that order. Tests of listening point cdn_url at the server that has the files before
// anything loads.
class VoiceCardTest : public Api {
protected:
    VoiceCardTest() { tones::Microphone::Use(440); }
    // Leaves the recording on: the caller ends it by a second tap, or lets the time limit, a pause
    // or the closing sheet do so.
    static void Say(float seconds) {
        Tap(round);
        Run(seconds);
    }
    static std::string File(int seconds) { // silence, 8000 samples of a byte each second
        // Writes the low byte first, as WAV wants it: the 104000 bytes of 13 seconds become 40 96
        // 01 00 in hex.
        auto number = [](int value) {
            return std::string{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
        };
        int size = seconds * 8000;
        // The size after RIFF counts what follows its own eight bytes, so 36 bytes of header and
        // the samples. The short fields hold zero bytes, so their strings need the explicit length
        // 4; without it they would end at the first zero. Silence is 128 because samples of one
        // byte are unsigned.
        return TestServer::Ok("RIFF" + number(size + 36) + "WAVEfmt " + number(16) +
                              std::string("\1\0\1\0", 4) + number(8000) + number(8000) +
                              std::string("\1\0\x08\0", 4) + "data" + number(size) +
                              std::string(std::size_t(size), char(128)));
    }
    static constexpr const char* round = "UGUI/UILayerPop/VoiceCardSheet/Box/Content/Record/Button";
};

} // namespace

TEST_F(VoiceCardTest, TenToThirtySecondsAreTheUsersOnceTheServerHasThem) {
    std::string uploaded = R"({"code": "0", "upload_info": {"voice": "hello.aac"}})";
    // File taken, card refused, then both once more for Resend, which uploads the recording again
    // instead of only repeating the refused request.
    answers = {uploaded, R"({"code": "1"})", uploaded, R"({"code": "0"})"};
    VoiceCardSheet::Open("", Behind());
    VoiceCardSheet::Open("", Behind()); // two thumbs tap at once
    Run(0.1);
    // 9.8 would round to 10, so the limit has to be held against the real length and not against
    // the rounded one.
    Say(9.8f);
    Tap(round);
    EXPECT_TRUE(questions.empty()) << "that was too short";
    // Has to stand before the recording that gets refused, since the error comes while the test
    // waits below.
    ExpectError("code:1");
    Say(31);
    EXPECT_EQ(TextAt("Time"), "0:30") << "it stops by itself";
    EXPECT_FALSE(engine::Microphone::IsOn());

    // The server has the second question before the client has its reply, so the count alone would
    // let the tap come while the button is still busy.
    Await([&] { return questions.size() == 2 && !At("Resend")->Get<engine::Button>()->IsBusy(); });
    // The upload went well, but the card isn't the user's until the second request is accepted
    // too.
    EXPECT_EQ(VoiceCard::Own(), "");
    Tap("Resend");
    Await([] { return !Node::FindInWorld("Resend"); });
    EXPECT_EQ(VoiceCard::Own(), "hello.aac");
    EXPECT_TRUE(questions[2].body.contains("audio/x-aac"));
    EXPECT_TRUE(questions[3].body.contains("voice=hello.aac"));
}

TEST_F(VoiceCardTest, OfTwoCardsTheLastOneStays) {
    answers = {R"({"code": "0", "upload_info": {"voice": "first.aac"}})",
               R"({"code": "0", "upload_info": {"voice": "second.aac"}})", R"({"code": "0"})"};
    // Holds back the reply to the first upload, so that the second card overtakes it. Waiting for
    // the first question also settles which card gets which reply.
    delay = std::chrono::milliseconds(500);
    VoiceCard::Send("first", {});
    Await([&] { return questions.size() == 1; });
    delay = {};
    VoiceCard::Send("second", {});
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_EQ(VoiceCard::Own(), "second.aac");
    // Two uploads and one request that sets the card: the late reply for the first must not lead
    // to a fourth question.
    EXPECT_EQ(questions.size(), 3);
}

TEST_F(VoiceCardTest, ACardThatFailsLeavesTheOneThatWasUnderWay) {
    ExpectError("code:1");
    // The second reply refuses the newer card's upload, and the third is left for the older card,
    // whose own upload is answered late. So a newer card takes the place of an older one only if
    // it gets through itself.
    answers = {R"({"code": "0", "upload_info": {"voice": "first.aac"}})", R"({"code": "1"})",
               R"({"code": "0"})"};
    delay = std::chrono::milliseconds(500);
    VoiceCard::Send("first", {});
    Await([&] { return questions.size() == 1; });
    delay = {};
    VoiceCard::Send("second", {});
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_EQ(VoiceCard::Own(), "first.aac");
}

TEST_F(VoiceCardTest, ACardThatWasStillOnItsWayShowsInTheNextSheet) {
    answers = {R"({"code": "0", "upload_info": {"voice": "hello.aac"}})", R"({"code": "0"})"};
    VoiceCard::Send("hello", {});
    VoiceCardSheet::Open("", Behind());
    Run(0.1);
    // The sheet was opened without a card, so it offers to record until the one under way arrives.
    EXPECT_TRUE(Node::FindInWorld(round));
    Await([] { return VoiceCard::Own() == "hello.aac"; });
    EXPECT_FALSE(Node::FindInWorld(round)) << "there is one to listen to";
}

TEST_F(VoiceCardTest, ASheetEndsWithItsPageAndLetsTheMicrophoneGo) {
    VoiceCardSheet::Open("", Behind());
    Run(0.1);
    Say(3);
    EXPECT_TRUE(engine::Microphone::IsOn());
    // Only the page behind is switched off; the sheet has to notice that by itself in the next
    // frames. The three seconds are too short for a card, so nothing may be sent.
    Behind()->SetActive(false);
    Run(0.1);
    EXPECT_FALSE(engine::Microphone::IsOn());
    EXPECT_TRUE(questions.empty());
}

TEST_F(VoiceCardTest, WhatWasSaidIsntLostByATapBesideTheSheet) {
    answers = {R"({"code": "0", "upload_info": {"voice": "hello.aac"}})", R"({"code": "0"})"};
    VoiceCardSheet::Open("older.aac", Behind());
    Run(0.1);
    Tap("New");
    // Long enough for a card, so closing the sheet sends it in place of older.aac, with no tap on
    // the round button.
    Say(12.2f);
    Tap("UGUI/UILayerPop/VoiceCardSheet/Behind");
    EXPECT_FALSE(engine::Microphone::IsOn());
    Await([] { return VoiceCard::Own() == "hello.aac"; });
}

TEST_F(VoiceCardTest, WhoPutsThePhoneAwayHasSaidAll) {
    answers = {R"({"code": "0", "upload_info": {"voice": "hello.aac"}})", R"({"code": "0"})"};
    VoiceCardSheet::Open("", Behind());
    Run(0.1);
    Say(12.7f);
    // While recording, the time counts whole seconds that have passed, so 12.7 shows as 0:12. Once
    // it has ended, the length is rounded and the same 12.7 shows as 0:13.
    EXPECT_EQ(TextAt("Time"), "0:12");
    engine::TellPause(true);
    EXPECT_FALSE(engine::Microphone::IsOn());
    engine::TellPause(false);
    Run(0.1);
    EXPECT_EQ(TextAt("Time"), "0:13") << "as on the user's page";
    Await([] { return VoiceCard::Own() == "hello.aac"; });
}

TEST_F(VoiceCardTest, ACardThatCameDamagedIsLoadedAnew) {
    // Both rounds ask for the same name. Were the damaged file kept, the second round would find
    // it again and fail as well.
    answers = {"damaged", File(13)};
    MainAccountData::Instance()->cdn_url = *PROTOCOLS::URL;
    auto player = Create<engine::MusicPlayer>();
    for (bool isWhole : {false, true}) {
        // Made anew in each round, and empty until the callback comes, which tells "no result yet"
        // from "failed".
        std::optional<bool> isLoaded;
        VoiceCard::Load(player, "mia.aac", [&](bool is) { isLoaded = is; });
        Await([&] { return isLoaded.has_value(); });
        EXPECT_EQ(*isLoaded, isWhole);
    }
}

TEST_F(VoiceCardTest, WhoWantsToHearTheirCardBeforeItIsThereHearsItThen) {
    AllowErrors(""); // the card comes late
    std::atomic<bool> isSlow = true, isThere = false;
    // Its handler runs beside the test and reads the two flags, so they are atomic, and they are
    // declared first so that they outlive the server.
    TestServer content([&](const TestServer::Question&) {
        while (isSlow)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return isThere ? File(13) : std::string("HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n");
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    VoiceCardSheet::Open("own.wav", Behind());
    Run(0.1);
    const std::string listen = TextAt("Listen");
    Tap("Listen");
    // Let go while isThere is still false, so the first try ends with the 500 and a hint. Only the
    // second tap finds the file.
    isSlow = false;
    Await([] { return bool(Node::FindBehaviour<UniversalHnit>()); });
    isThere = true;
    Tap("Listen");                                     // the link is back
    Await([&] { return TextAt("Listen") != listen; }); // the button says how to stop
}

// Rows and pages are used for one person after the other, and files come at any time.
TEST_F(VoiceCardTest, TheLengthIsThatOfWhoShowsNow) {
    // Mia's file is held back while Theo's is answered at once. Their lengths differ, 24 and 13
    // seconds, so the label tells whose file was used.
    std::atomic<bool> isSlow = true;
    TestServer content([&](const TestServer::Question& question) {
        bool isMia = question.path.contains("mia");
        while (isMia && isSlow)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return File(isMia ? 24 : 13);
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    auto player =
        engine::BuildTemplate("components/voice-card", At("UGUI/UGUIRoot"))->Get<VoiceCardPlayer>();
    auto length = [&] { return player->ThisNode().GetBelow<engine::Label>()->Text(); };
    player->Show("11", "mia.wav");
    player->Show("12", "theo.wav");
    Await([&] { return length() == "0:13"; });
    isSlow = false;
    // Nothing visible is to happen here, so there is nothing to await: real time lets Mia's file
    // arrive, and the frames let the client handle it.
    for (int i = 0; i < 20; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Run(0.02);
    }
    EXPECT_EQ(length(), "0:13");
    player->OnTap();
    // Two of 13 seconds leave 0:11. Twelve more go past the end, after which the full length shows
    // again.
    Run(2);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_EQ(length(), "0:11");
    Run(12);
    EXPECT_EQ(length(), "0:13");
    player->Show("13", "");
    Run(0.02);
    EXPECT_FALSE(player->ThisNode().IsSwitchedOn());
}

TEST_F(VoiceCardTest, PagesOfPeopleWithoutOneLeaveNothing) {
    auto page = Create<Node>("page", At("UGUI/UGUIRoot"));
    page->SetActive(false); // the page is filled before it opens
    auto card = engine::BuildTemplate("components/voice-card", page)->Get<VoiceCardPlayer>();
    // With its own node off, the card doesn't wake when the page opens, and an empty name gives it
    // no reason to. It must still leave no music node behind when the page is destroyed.
    card->ThisNode().SetActive(false);
    page->SetActive(true);
    card->Show("mia", "");
    Destroy(page);
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("Music"));
}

TEST_F(VoiceCardTest, WhoReadsTheRestOfThePageStillListensButNotOnTheNextOne) {
    TestServer content([](const TestServer::Question&) { return File(13); });
    MainAccountData::Instance()->cdn_url = content.Address("");
    // Both controllers have to be registered before the test opens their pages.
    for (auto id :
         {EnumUIController::FriendsHomePageController, EnumUIController::CommonRankListController})
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0", "goods_list": {"list": []}, "user_list": [], "user_info": {
                   "user_id": "9", "voice": "nina.wav",
                   "mould": {"mould_wear": "{}", "mould_gender": 2, "element_data": []}}})"};
    FriendsHomePageController::GetInstance()->OpenPageUI("9", {}, false);
    Await([] { return bool(Node::FindInWorld("Voice")) && TextAt("Voice") == "0:13"; });
    auto list = FriendsHomePageController::GetInstance()->Page()->mUI->List;
    Tap("Voice");
    Run(1);
    // Scrolls by the whole height of the list and back. 2.1 seconds have then been played, so 0:11
    // proves that the sound went on meanwhile; had it stopped, the label would be back at 0:13.
    list->SetOffset({0, list->Room().y});
    Run(1);
    list->SetOffset({});
    Run(0.1);
    EXPECT_EQ(TextAt("Voice"), "0:11");
    bool goesOn = true;
    // A watcher on a node outside the friend's page has to be told of the new page too.
    PageAbove::Watch(*Create<Node>("a page that was put away"), [&] { goesOn = false; });
    SendMessage(GameCustomEvent::RankingListView, std::string("1+5"));
    AwaitAnswers();
    Run(1);
    EXPECT_EQ(TextAt("Voice"), "0:13");
    EXPECT_FALSE(goesOn);
}
