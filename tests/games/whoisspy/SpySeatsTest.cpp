// Who sits at the table of "who is the spy?", whatever the server refuses, repeats or tells late.
#include "core/events/MessageTypes.h"
#include "games/table/PlayerChoice.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/WISRobot.h"
#include "games/whoisspy/WISRobotManager.h"
#include "games/whoisspy/WISSeat.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "room/GameProcedure.h"
#include "room/RoomSync.h"
#include "tests/net/NetworkTest.h"
#include "ui/dialogs/UIOptionController.h"

using Network::Opcode;

namespace {

// Plays one client at a table of eight chairs against a server in the test. Snapshot brings the
// whole table the way a join or a return after a lost link does, Send and its helpers Answer and
// Push bring single messages, and AskFor is the user's own wish for a seat. The tests then compare
// the table that the running game keeps with what was sent to the server, which Count reads. Each
// Snapshot forgets the requests received so far, so counts start from the latest one.
class SpySeatsTest : public NetworkTest {
protected:
    SpySeatsTest() {
        AllowErrors("missing URL"); // nobody has a head
        AllowErrors("sceneid");     // nor does anybody talk
        MainAccountData::Instance()->userBase->avatar = "";
        for (auto id : {EnumUIController::LoadController, EnumUIController::UIWISController,
                        EnumUIController::UIOptionController})
            brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        Connect();
        // The chairs stand before the game is set up, numbered from 1, each with a seat below it.
        auto chairs = Create<Node>("chairs");
        for (int i = 1; i <= 8; ++i)
            Create<Node>("seat", Create<Node>("chair" + ToText(i), chairs));
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "library";
        room->room_type = int(MSceneType::WHOISSPY);
        GameProcedure::GetInstance()->Init(MSceneType::WHOISSPY, room, false);
        Run(0.1);
        // An empty table to begin with, so that a test starts with nobody seated and no requests
        // counted.
        Snapshot({});
    }

    // Users on the first seats.
    void Snapshot(const std::vector<std::string>& users, GameState status = {},
                  const std::string& talker = "") {
        // Seats follow the order of the list, as Sit is the size after the user was added: {"8",
        // self, "9"} puts 8 on 1, the user on 2 and 9 on 3. A second call within a test therefore
        // stands for a link that was lost and found, with the new table in place of the old.
        auto info = Create<Protos::RoomInfo>();
        info->RoomType = std::uint32_t(MSceneType::WHOISSPY);
        auto& table = info->UnderCover.Make();
        table.Status = std::uint32_t(status);
        for (const auto& id : users) {
            auto& user = table.Users.emplace_back();
            user.UserId = id;
            user.Sit = std::uint32_t(table.Users.size());
        }
        if (!talker.empty()) {
            auto& turn = table.Talk.Make();
            turn.UserId = talker;
            turn.T = 30;
        }
        GameProcedure::GetInstance()->RoomJoinOk(info, false);
        Run(0.1);
        // Forgets what the join itself has sent. Whoever wants to count that must call RoomJoinOk
        // directly, as comeBack does.
        server->received.clear();
    }
    void Send(Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    template <class Response>
    void Answer(Opcode id, const std::string& refusal) {
        Response response;
        // An empty refusal gives code 0, which grants the wish; any other text gives code 1 and is
        // what the user gets to read.
        response.Result.Make().Code = !refusal.empty();
        response.Result->Msg = refusal;
        Send(id, response);
    }
    void Push(const std::string& userId, std::uint32_t sit, bool ready = true) {
        Protos::UPreparePush push;
        push.UserId = userId;
        push.Sit = sit;
        push.Ready = ready;
        Send(Opcode::UPreparePush, push);
    }
    void AskFor(std::uint32_t sit) {
        auto wish = Create<WISGameCancelReadyData>();
        wish->Sit = sit;
        // Goes over the event bus, so the game's own checks decide whether a request leaves at
        // all. The short Run lets it reach the server before a test counts.
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_Ready, wish);
        Run(0.1);
    }
    int Count(Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &Network::MessageInfo::Opcode));
    }
    // "7001@3 8@1 "
    static std::string Seats() {
        // Lists users in the order the game keeps them, which needn't be that of the seats:
        // "7001@4 8@2 ".
        std::string all;
        for (const auto& user : WhoIsSpy::WISGame::Running()->GameInfo()->Users)
            all += user->UserId + "@" + ToText(user->Sit) + " ";
        return all;
    }
    static bool Shows(const std::string& text) {
        auto labels = Node::FindBehaviours<engine::Label>();
        return std::ranges::any_of(labels, [&](auto& one) { return one->Text() == text; });
    }
};

} // namespace

TEST_F(SpySeatsTest, AreGrantedByTheServer) {
    AskFor(3);
    EXPECT_EQ(Count(Opcode::UPrepareRequest), 1);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "Somebody sits there");
    EXPECT_EQ(Seats(), "");
    EXPECT_TRUE(Shows("Somebody sits there"));

    AskFor(4);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    // The grant has seated the user already, so the push must find that entry and not add a second
    // one. In the same way 8 moves from 1 to 2 and leaves no trace on 1.
    Push(self, 4); // some servers tell everybody, the user included
    Push("8", 1);
    Push("8", 2); // somebody changes seats
    EXPECT_EQ(Seats(), "7001@4 8@2 ");
    Push("8", 2, false);
    EXPECT_EQ(Seats(), "7001@4 ");
}

// Everybody was told, and the game has begun, before the answer comes.
TEST_F(SpySeatsTest, ALateAnswerTakesNobodysWord) {
    AskFor(4);
    Push(self, 4);
    Protos::UGameStartPush start;
    start.Word = "moon";
    Send(Opcode::UGameStartPush, start);
    // The user was seated by the push and got a word by the start. Were the answer to seat them
    // anew, the word would be lost.
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(WhoIsSpy::WISGame::Running()->GameInfo()->Self()->Word, "moon");
}

TEST_F(SpySeatsTest, ALostAnswerIsLookedIntoAsTheGameBegins) {
    AskFor(4);
    EXPECT_EQ(Count(Opcode::RoomRestoreRequest), 0);
    Protos::UEventPush full;
    full.E.Make().Topic = std::uint32_t(WISGameEvent::EventFull);
    // The wish for seat 4 is still open when the table is full, so the client asks for the whole
    // table. The second push finds that question on its way and must not repeat it, so the count
    // stays at 1.
    for (int time = 0; time < 2; ++time) {
        Send(Opcode::UEventPush, full);
        EXPECT_EQ(Count(Opcode::RoomRestoreRequest), 1);
    }
}

TEST_F(SpySeatsTest, WhoSleepsAsTheWordsAreDealtReadsTheirsForAsLongAsTheOthers) {
    Snapshot({self, "8", "9"});
    // The words are dealt during three seconds of sleep. Dealt must count from then and not from
    // the moment of waking, or this user would have three seconds more than the rest.
    SleepThrough({Opcode::UGameStartPush, Protos::UGameStartPush()}, 0, 3);
    EXPECT_NEAR(WhoIsSpy::WISGame::Running()->GameInfo()->Dealt.Since(), 3, 0.05);
}

// The answers don't say which seat they are about.
TEST_F(SpySeatsTest, TwoTapsAskForOneSeat) {
    AskFor(3);
    // Dropped while the first wish is open. Were it sent, a single answer could seat the user on 3
    // or on 5.
    AskFor(5);
    EXPECT_EQ(Count(Opcode::UPrepareRequest), 1);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(Seats(), "7001@3 ");
    AskFor(5);
    // After this long the wish for 5 no longer blocks a new one. It must be forgotten as well, or
    // the next answer would seat the user on 5 and not on 6.
    Run(11); // the answer to this is lost
    AskFor(6);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(Seats(), "7001@6 ");
}

// The server gives the seat away as soon as the link is lost.
TEST_F(SpySeatsTest, WhoLosesTheLinkBeforeAGameAsksForTheirSeatAgain) {
    auto comeBack = [&] {
        server->received.clear();
        // Built by hand, because Snapshot would clear the very requests that are counted here. The
        // table comes back without users, so the client has to remember the seat by itself.
        auto info = Create<Protos::RoomInfo>();
        info->RoomType = std::uint32_t(MSceneType::WHOISSPY);
        info->UnderCover.Make();
        GameProcedure::GetInstance()->RoomJoinOk(info, false);
        Run(0.1);
        return Count(Opcode::UPrepareRequest);
    };
    EXPECT_EQ(comeBack(), 0);
    AskFor(3);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(comeBack(), 1);
    // The request from the first return has no answer yet. It went with the old link, so it must
    // be sent again and mustn't block as an open wish.
    EXPECT_EQ(comeBack(), 1) << "that link is lost, too";
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(Seats(), "7001@3 ");
    auto getUp = Create<WISGameCancelReadyData>();
    getUp->Sit = 3;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_CancelReady, getUp);
    // A refusal to get up leaves the user seated, so the next return asks for seat 3 again. The
    // refusal after that is about the seat itself, and ends the asking.
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "Not now");
    EXPECT_EQ(comeBack(), 1) << "they still sat there";
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "Somebody sits there");
    EXPECT_EQ(comeBack(), 0);
}

TEST_F(SpySeatsTest, WhoSatDownAgainBeforeTheResultClosedKeepsTheSeat) {
    Snapshot({"8", self, "9"}, GameState::GameStatusVote);
    Send(Opcode::UGameFinishPush, Protos::UGameFinishPush());
    EXPECT_TRUE(std::ranges::none_of(Node::FindBehaviours<WhoIsSpy::WISSeat>(),
                                     [](const auto& seat) { return bool(seat->User()); }))
        << "the user reads, and others sit down again";
    // Comes while the result is still open. Clearing the table afterwards drops this push too,
    // which is why ResetRoom has to ask the server for the table.
    Push("9", 5);
    WhoIsSpy::WISGame::Running()->ResetRoom();
    Run(0.1);
    EXPECT_EQ(Seats(), "") << "all get up";
    EXPECT_EQ(Count(Opcode::RoomRestoreRequest), 1);
    // The server's table replaces what was pushed before: 9 is now on 1, not on 5.
    Snapshot({"9"});
    EXPECT_EQ(Seats(), "9@1 ");
    EXPECT_TRUE(UIWISController::GetInstance()->View());
}

TEST_F(SpySeatsTest, WhoHasNoLinkAtTheEndReadsThatItIsOver) {
    auto page = [] { return UIWISController::GetInstance()->View(); };
    // The case with the result runs first, so no notice from the other case can be on the screen
    // when its absence is checked.
    for (bool hasSeenTheResult : {true, false}) {
        Snapshot({self, "8"}, GameState::GameStatusVote);
        auto before = page();
        if (hasSeenTheResult)
            Send(Opcode::UGameFinishPush, Protos::UGameFinishPush());
        // The new table is back before a game and without the user. Whoever has the result open
        // keeps that page; whoever was still in the vote gets a new page and the notice.
        Snapshot({"8"});
        EXPECT_EQ(page() == before, hasSeenTheResult);
        EXPECT_EQ(Shows("The game is over"), !hasSeenTheResult);
        WhoIsSpy::WISGame::Running()->ResetRoom();
    }
}

TEST_F(SpySeatsTest, AClosedMicrophoneStaysClosedOverALostLink) {
    engine::Window::SetSize(2400, 1080);
    Snapshot({self, "8"}, GameState::GameStatusTalk, self);
    auto isClosed = [] { return bool(Node::FindInWorld("VoiceOff")); };
    EXPECT_FALSE(isClosed());
    Tap(Node::FindInWorld("speakCountdown")->Find("Voice"));
    EXPECT_TRUE(isClosed());
    // The same talker again means the same turn, so the choice is kept. Only after 8 has had the
    // word does the user's next turn start with an open microphone.
    Snapshot({self, "8"}, GameState::GameStatusTalk, self);
    EXPECT_TRUE(isClosed());
    Snapshot({self, "8"}, GameState::GameStatusTalk, "8");
    Snapshot({self, "8"}, GameState::GameStatusTalk, self);
    EXPECT_FALSE(isClosed()) << "the next turn";
}

TEST_F(SpySeatsTest, AThumbOnTheStickIsAskedOnce) {
    Snapshot({self});
    auto question = [] { return Node::FindInWorld("surelevelBtn"); };
    auto move = [&] {
        // A stick that is held reports again and again. Three reports must give one question, so
        // that one tap is enough to have none left.
        for (int i = 0; i < 3; ++i)
            Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        Run(0.4);
    };
    // A stick at rest reports as well, and that is no wish to leave the seat.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    EXPECT_FALSE(question());
    move();
    Tap(question());
    Run(0.4);
    EXPECT_FALSE(question());
    // Getting up uses the same kind of request as sitting down, and the seat is free once the
    // server has agreed.
    EXPECT_EQ(Count(Opcode::UPrepareRequest), 1);
    Answer<Protos::UPrepareResponse>(Opcode::UPrepareResponse, "");
    EXPECT_EQ(Seats(), "");
    move();
    EXPECT_FALSE(question()) << "who stands walks";

    Snapshot({self});
    move();
    EXPECT_TRUE(question());
    Protos::UEventPush full;
    full.E.Make().Topic = unsigned(WISGameEvent::EventFull);
    // The full table closes a question that is already open, whereas a running game keeps it from
    // opening.
    Send(Opcode::UEventPush, full);
    Run(0.4);
    EXPECT_FALSE(question()) << "over the word";

    Snapshot({self}, GameState::GameStatusTalk);
    move();
    EXPECT_FALSE(question()) << "nobody gets up in a game";
}

TEST_F(SpySeatsTest, ARefusedVoteCanBeGivenAgain) {
    Snapshot({"8", self, "9"}, GameState::GameStatusTalk);
    Protos::UVoteStartPush push;
    push.VoteId = 4;
    push.Targets = push.Voters = {"8", self, "9"};
    Send(Opcode::UVoteStartPush, push);
    auto vote = [&](const char* refusal) {
        // Seat3 is where 9 sits. The button goes as soon as the vote is sent, so it can't be sent
        // twice; a refusal brings it back and a grant doesn't.
        Tap(Node::FindInWorld("Seat3"));
        Tap(Node::FindInWorld("SendVote"));
        Run(0.1);
        EXPECT_FALSE(Node::FindInWorld("SendVote"));
        Answer<Protos::UVoteResponse>(Opcode::UVoteResponse, refusal);
    };
    auto hasVoted = [] { return WhoIsSpy::WISGame::Running()->GameInfo()->Self()->isVoted; };
    Tap(Node::FindInWorld("Seat3"));
    Snapshot({"8", self, "9"}, GameState::GameStatusVote); // the link was lost
    // The same VoteId is pushed after the return, so it is the same vote, and the choice made
    // before the link was lost still stands.
    Send(Opcode::UVoteStartPush, push);
    EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "9");
    vote("Too early");
    EXPECT_FALSE(hasVoted());
    EXPECT_TRUE(Node::FindInWorld("SendVote"));
    vote("");
    EXPECT_TRUE(hasVoted());
    EXPECT_FALSE(Node::FindInWorld("SendVote"));
    // The refused vote and the granted one, both sent since the last Snapshot.
    EXPECT_EQ(Count(Opcode::UVoteRequest), 2);

    // A new VoteId opens a new vote, in which the user hasn't voted yet. The late answer carries
    // the old id 4 and must not count for it.
    push.VoteId = 5; // a tie
    Send(Opcode::UVoteStartPush, push);
    Protos::UVoteResponse late;
    late.VoteId = 4;
    Send(Opcode::UVoteResponse, late);
    EXPECT_FALSE(hasVoted());
    EXPECT_TRUE(Node::FindInWorld("SendVote"));

    Tap(Node::FindInWorld("Seat3"));
    Tap(Node::FindInWorld("SendVote"));
    Run(6); // no answer came, so nobody knows whether it counts
    // When no answer comes, the client neither counts the vote nor offers it again by guesswork,
    // but asks once for the whole table.
    EXPECT_EQ(Count(Opcode::RoomRestoreRequest), 1);
}

TEST_F(SpySeatsTest, TheResultCountsAVoteWhoseAnswerWasLost) {
    Snapshot({"8", self, "9"}, GameState::GameStatusTalk);
    Protos::UVoteStartPush push;
    push.VoteId = 4;
    push.Targets = push.Voters = {"8", self, "9"};
    Send(Opcode::UVoteStartPush, push);
    Tap(Node::FindInWorld("Seat3"));
    Tap(Node::FindInWorld("SendVote"));
    Protos::UVoteResultPush result;
    result.VoteId = 4;
    // The user's vote is in the result although its answer never came. It counts once, with that
    // of 8, and 9 is the third voter, who gave none.
    result.Voted = {{"8", "9"}, {self, "9"}};
    Send(Opcode::UVoteResultPush, result);
    EXPECT_TRUE(Shows("2 of 3 have voted"));
}

TEST_F(SpySeatsTest, RobotsTakeSeatsOfTheirOwnAndVoteForOthers) {
    Snapshot({self});
    RoomSync::GetInstance()->sceneId = "library";
    auto robots = WhoIsSpy::WISRobotManager::Instance();
    Ref<WhoIsSpy::WISRobot> first;
    // The callback hands over the first robot, whose id is needed for the vote below.
    robots->CreateRobot([&](const auto& robot) { first = robot; });
    robots->CreateRobot();
    robots->RobotReady();
    Run(1.5);
    EXPECT_EQ(Count(Opcode::UPrepareRequest), 0) << "they aren't in the room yet";
    server->SendAll(Network::MessageInfo(Opcode::RoomJoinResponse));
    Run(0.3); // the answer hasn't come yet
    std::string seats;
    for (const auto& info : server->received)
        if (info.Opcode == int(Opcode::UPrepareRequest))
            seats += ToText(Protos::UPrepareRequest::Parse(info.Message)->Sit) + " ";
    // Robots take seats from the last one down. The second has to pass over 8 while the server's
    // answer for it is still out, or both would ask for the same seat.
    EXPECT_EQ(seats, "8 7 ");

    Protos::UVoteStartPush push;
    // Of the two targets one is the robot itself, so the user is the only choice left. The second
    // robot isn't among the voters, hence exactly one request.
    push.Targets = {first->robotid, self};
    push.Voters = {first->robotid};
    Send(Opcode::UVoteStartPush, push);
    Run(10);
    // Stops the test here on a wrong count, as the next lines read the request that was found.
    ASSERT_EQ(Count(Opcode::UVoteRequest), 1);
    auto vote = std::ranges::find(server->received, int(Opcode::UVoteRequest),
                                  &Network::MessageInfo::Opcode);
    EXPECT_EQ(Protos::UVoteRequest::Parse(vote->Message)->Target, self);
    robots->RemoveAllRobot();
    Run(0.1);
    EXPECT_FALSE(first);
}

// The last vote has sent one of three out. The next one hasn't begun, or is under way.
TEST_F(SpySeatsTest, WhoComesBackReadsHowManyHaveVoted) {
    engine::Window::SetSize(2400, 1080);
    for (bool isUnderWay : {false, true}) {
        SCOPED_TRACE(isUnderWay);
        auto info = Create<Protos::RoomInfo>();
        info->RoomType = std::uint32_t(MSceneType::WHOISSPY);
        auto& table = info->UnderCover.Make();
        table.Status = std::uint32_t(GameState::GameStatusVote);
        for (const char* id : {self, "8", "9"}) {
            auto& user = table.Users.emplace_back();
            user.UserId = id;
            user.Sit = std::uint32_t(table.Users.size());
            // The comparison goes by text, since two char pointers would be compared by address.
            user.Status = id == std::string_view("9");
        }
        auto& event = table.Events.emplace_back();
        event.Topic = std::uint32_t(WISGameEvent::EventVote);
        auto& result = event.VoteResult.Make();
        // All three votes of the last round are here, including that of 9, who is out now. It
        // counts on neither side, so the text says 2 of 2 and not 3 of 3.
        result.Voted = {{self, "9"}, {"8", "9"}, {"9", "8"}};
        result.Identity = {{"9", 1}};
        if (isUnderWay) {
            // A vote under way takes the place of the last result. One has voted, and the total is
            // the two who are still in, not the single id in Voters: 1 of 2.
            auto& vote = table.Vote.Make();
            vote.Voters = {"8"}; // the others decide between those who were equal
            vote.Voted = {{"8", self}};
        }
        GameProcedure::GetInstance()->RoomJoinOk(info, false);
        Run(0.1);
        EXPECT_TRUE(Shows(isUnderWay ? "1 of 2 have voted" : "2 of 2 have voted"));
    }
}
