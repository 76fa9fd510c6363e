// The page of "who is the spy?" over a table of four, as the game server tells what happens.
#include "core/events/MessageTypes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/views/UIWISView.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/GameProcedure.h"
#include "tests/net/NetworkTest.h"

#include <thread>

using Network::Opcode;

namespace {

// The tests play the game server: Send pushes a message to the client and runs some frames, and
// server->received holds what the client sent back. The user is self and sits on the second of
// four chairs when playing. Time only passes through Run and the helpers that call it, so the
// seconds in the tests add up exactly from those calls.
class SpyPageTest : public NetworkTest {
protected:
    // The errors are allowed before anything is built that could report them, and both controllers
    // are registered before the room starts.
    SpyPageTest() {
        AllowErrors("missing URL"); // nobody has a head
        AllowErrors("resolve host");
        AllowErrors("sceneid"); // nor is there a scene
        HoldSideways();
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::LoadController, "LoadController");
        controllers->RegistAndInit(EnumUIController::UIWISController, "UIWISController");
        Connect();
        Create<Node>("chairs");
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "library";
        room->room_type = int(MSceneType::WHOISSPY);
        GameProcedure::GetInstance()->Init(MSceneType::WHOISSPY, room, false);
        Run(0.1);
    }

    // Comes to the table, also once more after a lost link.
    void Enter(bool plays = true, GameState state = GameState::GameStatusStart) {
        auto info = Create<Protos::RoomInfo>();
        info->RoomType = std::uint32_t(MSceneType::WHOISSPY);
        auto& table = info->UnderCover.Make();
        table.Status = std::uint32_t(state);
        table.Events = story;
        // Without a talker the table has no Talk at all, which is how a test says that nobody is
        // speaking at the moment.
        if (!talker.empty())
            table.Talk.Make().UserId = talker;
        // Who only watches leaves the second chair to uid2. No id equals self then, so no word is
        // given to anybody.
        for (const char* id : {"uid1", plays ? self : "uid2", "uid3", "uid4"}) {
            auto& user = table.Users.emplace_back();
            user.UserId = id;
            // The user has already been added, so the size is the chair's number, counted from 1:
            // uid1 gets 1, and self gets 2.
            user.Sit = std::uint32_t(table.Users.size());
            user.Word = id == self ? "Umbrella" : "";
        }
        GameProcedure::GetInstance()->RoomJoinOk(info, false);
        Run(0.5);
    }
    // Every push costs a tenth of a second of game time, which counts towards the countdowns that
    // the tests measure.
    void Send(Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    void Talk(const char* userId, int seconds) {
        Protos::UTalkPush push;
        push.TalkId = 5;
        push.UserId = userId;
        push.T = seconds;
        Send(Opcode::UTalkPush, push);
    }
    // The vote's number is the same 9 that Vote sends, so those votes belong to this one.
    void StartVote() {
        Protos::UVoteStartPush push;
        push.VoteId = 9;
        push.T = 20;
        push.Targets = push.Voters = {"uid1", self, "uid3", "uid4"};
        Send(Opcode::UVoteStartPush, push);
    }
    void Vote(const char* voter, const char* target) {
        Protos::UVotePush push;
        push.VoteId = 9;
        push.Voter = voter;
        push.Target = target;
        Send(Opcode::UVotePush, push);
    }
    // The user alone has identity 1 and the word Umbrella; the other three share identity 2 and
    // Parasol. The result page is later expected to show Umbrella as the good word.
    void Finish() {
        Protos::UGameFinishPush push;
        push.Winner = std::uint32_t(WISGameResult::haoren);
        for (const char* id : {"uid1", self, "uid3", "uid4"}) {
            auto& user = push.Users.emplace_back();
            user.UserId = id;
            user.Sit = std::uint32_t(push.Users.size());
            user.Identity = id == self ? 1 : 2;
            user.Word = id == self ? "Umbrella" : "Parasol";
        }
        Send(Opcode::UGameFinishPush, push);
    }
    int Sent(Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &Network::MessageInfo::Opcode));
    }
    // The sleep gives the network real time, and Run gives the client frames in which to act. At
    // most 500 rounds are made, about a second of sleeping and ten seconds of game time, so a
    // countdown moves on meanwhile. The check wants exactly one message: none fails, and so does a
    // second one that is already there.
    void AwaitSent(Opcode id) { // a message takes its time through the network
        for (int i = 0; i < 500 && Sent(id) == 0; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Run(0.02);
        }
        EXPECT_EQ(Sent(id), 1);
    }
    // A part of the page, by its path there.
    static Ref<Node> Part(const char* path) {
        // A path that fits from the top of the page wins over a node found deeper down. Tests give
        // a longer path where several parts share a name, as the two Words do.
        auto part = Page()->Frame()->Find(path);
        if (!part)
            part = Page()->Frame()->FindDeep(path);
        // Thrown here, so that callers can use the result without a check and a wrong path is
        // named in the failure.
        if (!part)
            throw Error("the page has no " + std::string(path));
        return part;
    }
    static bool Shows(const char* path) { return Part(path)->IsActive(); }
    static std::string Says(const char* path) {
        return Part(path)->GetBelow<engine::Label>()->Text();
    }
    // Both fingers are down before either is lifted, which two taps in a row wouldn't give. The
    // pixel is worked out first, since the part may be gone or hidden after the first finger.
    static void TapWithTwoFingers(const char* path) {
        auto pixel = engine::Canvas::ToPixel(*Part(path), Part(path)->Rectangle().Area().Centre());
        for (int finger : {1, 2})
            engine::Touch::Down(pixel, finger);
        for (int finger : {1, 2})
            engine::Touch::Up(finger);
    }
    // A hidden panel counts as no votes, even if entries are still in it.
    static int VotesAt(const char* seat) {
        auto votes = Part(seat)->Find("votePanel");
        return votes->IsActive() ? votes->ChildCount() : 0;
    }
    // Asked anew each time, because the next game brings another page. It is empty once the user
    // has left the room.
    static Ref<UIWISView> Page() { return UIWISController::GetInstance()->View(); }

    std::vector<Protos::UEvent> story; // as the server remembers it
    std::string talker;                // who talks as the user comes in
};

} // namespace

TEST_F(SpyPageTest, TheWordIsLargeInOnesOwnTurnAndHidesInBothPlaces) {
    Enter();
    EXPECT_EQ(Says("StartPop/Word"), "Umbrella");
    Talk("uid1", 15);
    EXPECT_EQ(Says("Word"), "Umbrella");
    Tap(Part("Word"));
    EXPECT_NE(Says("Word"), "Umbrella");
    // The tap above has hidden the small word, and the large one takes that state over: it comes
    // up hidden too, until it is tapped itself.
    Talk(self, 15);
    EXPECT_FALSE(Shows("Word"));
    EXPECT_NE(Says("speakCountdown/Card/OwnWord/Word"), "Umbrella");
    Tap(Part("OwnWord"));
    EXPECT_EQ(Says("speakCountdown/Card/OwnWord/Word"), "Umbrella");

    Tap(Part("Done")); // and the small one is back before anybody else talks
    AwaitSent(Opcode::UTalkNotify);
    EXPECT_FALSE(Shows("speakCountdown"));
    EXPECT_EQ(Says("Word"), "Umbrella");
}

TEST_F(SpyPageTest, WhoTalksMovesTowardsTheMiddle) {
    Enter();
    auto aside = [](const char* seat) { return Part(seat)->Rectangle().AnchoredPosition().x; };
    // Seat4 and Seat5 move in opposite directions, 60 to the right and 60 to the left. The 0.4
    // seconds let the movement end, as the checks want the final value, and a new talker sends the
    // former one back to 0.
    Page()->HeadTalk(4);
    Run(0.4);
    EXPECT_FLOAT_EQ(aside("Seat4"), 60);
    Page()->HeadTalk(5);
    Run(0.4);
    EXPECT_FLOAT_EQ(aside("Seat4"), 0);
    EXPECT_FLOAT_EQ(aside("Seat5"), -60);
}

TEST_F(SpyPageTest, ATurnThatRunsOutTellsNobody) {
    Enter();
    Talk(self, 3);
    EXPECT_EQ(Says("CountDown"), "0:03");
    // Talk has already used 0.1 seconds, so 1.2 are gone and 1.8 are left. The display rounds up,
    // hence 0:02.
    Run(1.1);
    EXPECT_EQ(Says("CountDown"), "0:02");
    // This goes well past the end, 5.2 seconds into a turn of 3, and the clock has to stop at
    // zero.
    Run(4);
    EXPECT_EQ(Says("CountDown"), "0:00");
    EXPECT_TRUE(Shows("VoiceOff"));
    Tap(Part("VoiceOff")); // too late: the microphone stays closed
    EXPECT_TRUE(Shows("VoiceOff"));
    EXPECT_EQ(Sent(Opcode::UTalkNotify), 0);
}

TEST_F(SpyPageTest, VotesShowOnceOneHasVoted) {
    Enter();
    StartVote();
    // A tap on one's own seat chooses nobody, so the button goes on asking.
    Tap(Part("Seat2")); // the user's own seat
    EXPECT_EQ(Says("SendVote"), "Choose somebody");
    Tap(Part("Seat1"));
    // The second choice replaces the first, whose mark must go.
    Tap(Part("Seat3"));
    EXPECT_FALSE(Shows("UserPanel/Left/Place1/Seat1/chosen"));
    // This vote comes before the user's own. It is remembered but not shown, and appears together
    // with the user's once that is confirmed, which makes two at Seat3.
    Vote("uid4", "uid3");
    EXPECT_EQ(VotesAt("Seat3"), 0);
    Tap(Part("SendVote"));
    AwaitSent(Opcode::UVoteRequest);
    EXPECT_EQ(Protos::UVoteRequest::Parse(server->received.back().Message)->Target, "uid3");
    EXPECT_FALSE(Shows("SendVote"));
    // The answer names no target, so the page has to add the vote from the user's own choice.
    Send(Opcode::UVoteResponse, Protos::UVoteResponse());
    EXPECT_EQ(VotesAt("Seat3"), 2);
    EXPECT_TRUE(Shows("UserPanel/Left/Place1/Seat1/voting"));
    // Once a vote has come in, its voter no longer shows as voting.
    Vote("uid1", self);
    EXPECT_EQ(VotesAt("Seat2"), 1);
    EXPECT_FALSE(Shows("UserPanel/Left/Place1/Seat1/voting"));
    Talk("uid1", 15); // the next round begins
    // Neither count can be negative, so a sum of 0 means that both are empty.
    EXPECT_EQ(VotesAt("Seat2") + VotesAt("Seat3"), 0);
}

// Some servers tell everybody of a vote, and only then answer who gave it.
TEST_F(SpyPageTest, OnesOwnVoteShowsOnce) {
    Enter();
    StartVote();
    Tap(Part("Seat3"));
    Tap(Part("SendVote"));
    // Lets the request go out before the server's push, which here comes ahead of the answer.
    Run(0.2);
    Vote(self, "uid3");
    EXPECT_EQ(VotesAt("Seat3"), 1);
    Send(Opcode::UVoteResponse, Protos::UVoteResponse());
    EXPECT_EQ(VotesAt("Seat3"), 1);
}

TEST_F(SpyPageTest, WhoWatchesSeesNoWordAndNoVotes) {
    Enter(false, GameState::GameStatusFull);
    Protos::UEventPush begins; // words are told to players only
    begins.E.Make().Topic = std::uint32_t(WISGameEvent::EventStart);
    Send(Opcode::UEventPush, begins);
    EXPECT_FALSE(Shows("Waiting"));
    EXPECT_EQ(Says("StartPop/Word"), "You are watching");
    Talk("uid1", 15);
    EXPECT_TRUE(Shows("Top"));
    EXPECT_FALSE(Shows("Word"));
    StartVote();
    // A vote is in, yet it isn't shown, as the one who watches never gives a vote that would
    // uncover the others.
    Vote("uid1", "uid3");
    EXPECT_FALSE(Shows("SendVote"));
    EXPECT_EQ(VotesAt("Seat3"), 0);
}

// A second tie within the time of the first shows for its own three seconds, with its own people.
TEST_F(SpyPageTest, EachTieHasItsTime) {
    Enter();
    auto table = WhoIsSpy::WISGame::Running()->GameInfo()->Users;
    Page()->ShowPK({table[0], table[1], table[2]});
    Run(2);
    // The first tie would end at 3 seconds, and this one begins at 2 and ends at 5. At 4 seconds
    // the panel must still be open, with two heads instead of three, and at 6 it must be closed.
    Page()->ShowPK({table[2], table[3]});
    Run(2);
    EXPECT_EQ(Part("HeadPanel")->ChildCount(), 2);
    Run(2);
    EXPECT_FALSE(Shows("PKPanel"));

    Page()->ShowPK({table[0], table[1]});
    // The check comes about 2.1 seconds after the tie appeared, before its own three are over, so
    // it is the new turn that closes the panel.
    Run(1);
    Talk("uid1", 15); // the server is in a hurry
    Run(1);
    EXPECT_FALSE(Shows("PKPanel"));
}

TEST_F(SpyPageTest, TwoFingersAtOnceCountAsOne) {
    Enter();
    Talk(self, 15);
    TapWithTwoFingers("Done");
    AwaitSent(Opcode::UTalkNotify);
    StartVote();
    Tap(Part("Seat1"));
    TapWithTwoFingers("SendVote");
    AwaitSent(Opcode::UVoteRequest);
    // AwaitSent stops at the first message. This leaves a second one time to arrive before the
    // total is checked: one for the turn and one for the vote.
    Run(0.5);
    EXPECT_EQ(Sent(Opcode::UTalkNotify) + Sent(Opcode::UVoteRequest), 2);
}

// What a vote has shown goes with it, though nobody told its end.
TEST_F(SpyPageTest, AfterALostLinkNothingIsLeftOfAnEarlierVoteOrTurn) {
    Enter();
    Talk(self, 15);
    // The table says that the game is in its talking state but names no talker, so the user's turn
    // from before the break must be taken down.
    Enter(true, GameState::GameStatusTalk); // between two turns
    EXPECT_FALSE(Shows("speakCountdown"));
    EXPECT_FALSE(Shows("UserPanel/Left/Place2/Seat2/voice"));
    StartVote();
    Tap(Part("Seat1"));
    Enter(true, GameState::GameStatusVote); // the vote is over, and its result is still to come
    EXPECT_FALSE(Shows("SendVote"));
    EXPECT_FALSE(Shows("UserPanel/Left/Place1/Seat1/chosen"));
}

TEST_F(SpyPageTest, TheStoryHasNoGapAfterALostLink) {
    Enter();
    Protos::UEventPush talk;
    talk.E.Make().Topic = std::uint32_t(WISGameEvent::EventTalkStart);
    talk.E->Users = {"uid1"};
    // This turn is told live, and again in the story below. Only the vote is new to the page.
    Send(Opcode::UEventPush, talk);
    Protos::UEvent vote;
    vote.Topic = std::uint32_t(WISGameEvent::EventVote);
    vote.VoteResult.Make().Identity = {{"uid1", 2}, {"uid3", 1}};
    vote.VoteResult->Winner = {"uid3", "uid1"};
    vote.VoteResult->Voted["uid1"] = "uid3";
    story = {*talk.E, vote};
    Enter(true, GameState::GameStatusTalk);
    // The turn must not be listed twice, which would make four. The vote event alone gives two
    // lines.
    ASSERT_EQ(Part("GameEventList")->ChildCount(), 3) << "a turn, who voted, and who is out";
    EXPECT_EQ(Part("GameEventList")->Child(2)->Find("msg")->Get<engine::Label>()->Text(),
              "Player 3 is out and was no spy");
}

// With the camera of who walks about, all who sit between it and the user would be hidden.
TEST_F(SpyPageTest, WhoComesBackLooksAtWhoTalks) {
    CameraController::GetInstance()->Init();
    auto record = Create<Protos::RoomUserInfo>();
    // The same id goes to the person in the room and to the fixture's talker, which Enter puts
    // into the table as the one who speaks.
    record->UserInfo.Make().UserId = talker = "uid1";
    auto people = AiController::GetInstance();
    people->CreateRoomUser(record, false);
    // The talker's figure has to be there before the user comes in, as the camera is to look at
    // it.
    Await([&] { return bool(people->GetAi(talker)); });
    Enter(true, GameState::GameStatusTalk);
    EXPECT_TRUE(HeldCamera::IsHeld());
}

TEST_F(SpyPageTest, AVoteWithoutVotesIsNoTie) {
    Enter(true, GameState::GameStatusVote);
    Protos::UEventPush vote;
    vote.E.Make().Topic = std::uint32_t(WISGameEvent::EventVote);
    // The result is there but empty, which is not the same as an event without a result.
    vote.E->VoteResult.Make();
    Send(Opcode::UEventPush, vote);
    ASSERT_EQ(Part("GameEventList")->ChildCount(), 1);
    EXPECT_EQ(Part("GameEventList")->Child(0)->Find("msg")->Get<engine::Label>()->Text(),
              "Nobody was voted out");
    // The same words appear in the list of events and as a passing hint.
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Nobody was voted out");
}

TEST_F(SpyPageTest, WhoIsOutIsNotMissed) {
    Enter();
    // The seat is marked offline first, so that the test can see the mark for being out take its
    // place.
    Watcher::Dispatch(MessageTypes::roomoffline, std::string("uid1"), 1);
    EXPECT_TRUE(Shows("UserPanel/Left/Place1/Seat1/offline"));
    Protos::UEventPush push;
    push.E.Make().Topic = std::uint32_t(WISGameEvent::EventVote);
    push.E->VoteResult.Make().Identity["uid1"] = 1;
    Send(Opcode::UEventPush, push);
    EXPECT_TRUE(Shows("UserPanel/Left/Place1/Seat1/death"));
    EXPECT_FALSE(Shows("UserPanel/Left/Place1/Seat1/offline"));
}

TEST_F(SpyPageTest, TheNextGameBeginsOnceAndOnlyWhereOneStillIs) {
    Enter();
    Finish();
    EXPECT_TRUE(Shows("FinishCenter"));
    Run(4);
    EXPECT_EQ(Says("GoodWord"), "Umbrella");
    EXPECT_EQ(Says("BadWord"), "Parasol");
    Talk("uid3", 15); // others have begun the next game
    Run(0.5);
    EXPECT_FALSE(Shows("Top")) << "over the result";
    auto first = Page();
    // With the frames run by Finish and Talk, 4.7 seconds have passed since the result came in.
    // The page must still be the same at 17.7 seconds and be replaced by 19.7.
    Run(13);
    EXPECT_EQ(Page(), first);
    Run(2);
    // A reference to a page that has been destroyed turns false, though the test still holds it.
    // That tells a new page from the old one shown again.
    EXPECT_TRUE(Page() && !first);

    Enter();
    auto second = Page();
    Finish();
    Run(4);
    Tap(Part("WaitRestart")); // the user doesn't wait
    EXPECT_FALSE(second);
    auto third = Page();
    // Long enough for the automatic restart to come due. It must not replace the page again after
    // the user has started the next game by hand.
    Run(20);
    EXPECT_EQ(Page(), third);

    Enter();
    Finish();
    Run(5);
    auto read = Page();
    // One single frame of 20 seconds, which jumps over the rest of the wait instead of running
    // through it.
    engine::RunFrame(20); // the phone sleeps
    Run(0.1);
    EXPECT_TRUE(Page() && !read) << "the others play on";

    Enter();
    Finish();
    GameProcedure::GetInstance()->End(); // the user has left
    // Longer than the wait for the next game, so a restart that was still pending would have
    // brought the page back.
    Run(20);
    EXPECT_FALSE(Page());
}
