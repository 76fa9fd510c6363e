// Meetings on the ship: what people write, whom they vote for, and what the list of meetings says afterwards.
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKInputInfoPlane.h"
#include "games/spacewolf/meeting/SKInputTalkCtr.h"
#include "games/spacewolf/meeting/SKInuptFly.h"
#include "games/spacewolf/meeting/SKVoteCtr.h"
#include "games/table/PlayerChoice.h"
#include "player/others/AiController.h"
#include "proto/spacewolf.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/net/NetworkTest.h"

using Network::Opcode;
using M = SKmessages;

namespace {

// Plays one user's side of the ship's meetings against a test server and checks the vote, the
// texts people write and the list of past meetings. Pushes go straight into the controllers, pages
// are built from their templates and driven through Watcher, and what the user sends is read back
// from the requests the server received. The constructor connects first and then seats ten
// players, with self on seat 1. The controllers are singletons, so within a test each step builds
// on the state the earlier ones left, and the order of the steps matters.
class MeetingTest : public NetworkTest {
protected:
    MeetingTest() {
        HoldSideways();
        AllowErrors("ai  not   exist"); // nobody has an avatar
        AllowErrors("resolve host");    // or a head
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::SKController,
                                                                   "SKController");
        Connect();
        Sit();
    }

    // The vote test calls this again after each SKRESETDATA, before it repeats the push, so that
    // the ids in the push belong to seated players.
    static void Sit() {
        SKUserCtr::Instance()->SetData(self, 1);
        for (int seat = 2; seat <= 10; ++seat)
            SKUserCtr::Instance()->SetData(Person(seat), seat);
    }
    static std::string Person(int seat) { return "uid" + ToText(seat); }
    // The frame at the end lets the new page get going before a test sends it messages. The page
    // stays until a test destroys it, which the tests that build several in a loop do themselves.
    static Ref<Node> Page(const std::string& name) {
        auto page =
            engine::BuildTemplate("UI/SceneModule/SpaceKill/" + name, At("UGUI/UILayerPop"));
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(page);
        Run1();
        return page;
    }
    static void Run1() { engine::RunFrame(0.04); }
    // What is written below the node and can be seen, in its order.
    static std::string Words(const Ref<Node>& node) {
        std::string words;
        // An empty label after the first word still adds its space, so the expected texts with
        // single spaces also prove that no visible label is blank there.
        for (const auto& label : node->GetAllBelow<engine::Label>())
            words += (words.empty() ? "" : " ") + label->Text();
        return words;
    }
    // Gives the requests time to arrive, then empties the server's list and keeps those with the
    // wanted opcode. Requests with another opcode are dropped too, so a second call sees nothing
    // from before the first.
    template <class Request>
    std::vector<Request> Asked(Opcode id) {
        Run(0.2);
        std::vector<Request> asked;
        for (const auto& info : std::exchange(server->received, {}))
            if (info.Opcode == int(id))
                asked.push_back(*Request::Parse(info.Message));
        return asked;
    }

    // Votes are pairs of seats, voter first: {2, 3} becomes Voted["uid2"] = "uid3", and {4, 0}
    // becomes Voted["uid4"] = "". Only seat 3 gets an identity, the one the list is expected to
    // call a wolf, and BaderCount is the 1 in "Wolves left: 1".
    static Protos::SVoteResultPush Result(std::vector<std::string> winners,
                                          const std::vector<std::pair<int, int>>& votes) {
        Protos::SVoteResultPush result;
        result.Winner = std::move(winners);
        for (const auto& [voter, target] : votes) // 0: for nobody
            result.Voted[Person(voter)] = target == 0 ? "" : Person(target);
        result.Identity[Person(3)] = 2;
        result.BaderCount = 1;
        return result;
    }
    // Round is fixed at 2, which is where the "Meeting 2" in the expected texts comes from.
    static Shared<SKEvent> Event(eSKEvent topic, const std::vector<std::string>& users,
                                 const std::vector<std::string>& targets,
                                 const Protos::SVoteResultPush& result = {}) {
        Protos::SEvent event;
        event.Topic = std::uint32_t(topic);
        event.Users.assign(users.begin(), users.end());
        event.Targets.assign(targets.begin(), targets.end());
        event.Round = 2;
        event.VoteResult = result;
        return Create<SKEvent>(event);
    }
};

} // namespace

// -- The vote ---------------------------------------------------------------------------------------------------------

TEST_F(MeetingTest, WhoeverIsRefusedMayVoteAgain) {
    auto choice = PlayerChoice::Instance();
    const List<std::string> nobody, candidates{Person(2), Person(5)};
    auto votes = SKVoteCtr::Instance();
    // Hands an answer to the controller without the server. Despite the name, code 0 means the
    // vote was accepted; the refusals below use code 1.
    auto refuse = [&](unsigned id, int code) {
        Protos::SVoteResponse answer;
        answer.VoteId = id;
        answer.Result.Make().Code = code;
        votes->SVoteResponse(answer);
    };
    // Chooses a seat, confirms it and returns the target that reached the server. No request, more
    // than one, or one for a vote other than 4 gives "?", so a lost or doubled vote fails the
    // comparison as well.
    auto vote = [&](int seat) {
        choice->Choose(Person(seat));
        Run1();
        choice->Sure();
        auto asked = Asked<Protos::SVoteRequest>(Opcode::SVoteRequest);
        return asked.size() == 1 && asked[0].VoteId == 4 ? std::string(asked[0].Target) : "?";
    };

    Protos::SVoteStartPush push;
    push.VoteId = 4;
    push.T = 20;
    // Of these four, just uid2 and uid5 may be offered: nobody votes for themselves, and the last
    // id has no seat.
    push.Targets = {self, Person(2), Person(5), "somebody who left"};
    push.Voters = {Person(2)};
    votes->SVoteStartPush(push);
    EXPECT_EQ(choice->Now().among, nobody) << "the user is asleep";

    push.Voters.push_back(self);
    SKStatusCtr::Instance()->SetStatus(eSKGameStatus::GameStatusExileStart,
                                       {.event = Event(eSKEvent::EventExileStart, {self}, {})});
    votes->SVoteStartPush(push);
    EXPECT_EQ(choice->Now().among, candidates);
    // Chosen but not confirmed. The reset for a lost link and the repeated push must leave this
    // choice standing.
    choice->Choose(Person(5));
    Watcher::Dispatch(M::SKRESETDATA, SKReset{SKReset::LostLink});
    Sit();
    votes->SVoteStartPush(push);
    EXPECT_EQ(choice->Chosen(), Person(5)) << "the user had chosen";
    EXPECT_EQ(vote(5), Person(5));
    // From here the vote with id 4 counts, so the same push after another lost link must not open
    // the choice again.
    refuse(4, 0);
    Watcher::Dispatch(M::SKRESETDATA, SKReset{SKReset::LostLink});
    Sit();
    votes->SVoteStartPush(push); // the same vote once more
    EXPECT_EQ(choice->Now().among, nobody) << "their vote counts";
    refuse(3, 1); // a refusal of an older vote
    EXPECT_EQ(choice->Now().among, nobody);

    // The id matches this time, so the accepted vote is withdrawn and the same candidates are
    // offered again.
    refuse(4, 1);
    EXPECT_EQ(choice->Now().among, candidates);
    EXPECT_EQ(vote(2), Person(2));
    // The choice is open once more and nothing has been confirmed since, so OverVote must send
    // exactly one request with an empty target, a vote for nobody.
    refuse(4, 1);
    votes->OverVote();
    auto asked = Asked<Protos::SVoteRequest>(Opcode::SVoteRequest);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].Target, "");
    // One more than the push's T of 20, so the time for voting has run out when the refusal comes.
    Run(21);
    refuse(4, 1);
    EXPECT_EQ(choice->Now().among, nobody) << "it is too late";
    votes->VoteDone();
    votes->OverVote(); // with the finger still on the button
    EXPECT_TRUE(Asked<Protos::SVoteRequest>(Opcode::SVoteRequest).empty());
}

// -- Writing ----------------------------------------------------------------------------------------------------------

TEST_F(MeetingTest, TextsReachEverybodyWhole) {
    Protos::RoomUserInfo other;
    other.UserInfo.Make().UserId = Person(2);
    AiController::GetInstance()->AddAIUserInfo(other);
    std::string shown;
    // Collects each flying text as one entry with "own " for the user's own, the seat and the
    // text, so a single comparison covers number, order and sender.
    Watcher::On(M::SKshowflytext, [&](const auto& data) {
        shown += Format("{0}{1} {2};", data->islef ? "own " : "", data->sit, data->value);
    });
    auto page = Page("SKInputPlane");
    Watcher::Dispatch(M::SKshowinput, true);
    Run(0.1);
    auto field = page->GetBelow<engine::InputField>();
    auto send = page->FindDeep("sendBtn");
    Tap(send);
    EXPECT_EQ(shown, "") << "there is nothing to send";
    field->Activate();
    // Sixteen characters with a colon among them. Fifteen get through, so the 8 is cut off, while
    // the colon must survive although it also separates sender and text in what is sent.
    field->Insert("a:b and 12345678");
    Tap(send);
    EXPECT_EQ(std::exchange(shown, ""), "own 1 a:b and 1234567;");
    EXPECT_EQ(field->Text(), "");
    auto asked = Asked<Protos::SyncRequest>(Opcode::SyncRequest);
    ASSERT_EQ(asked.size(), 1u);
    const std::string sent = *asked[0].UserState->Values.Get("SKtalkinput");
    EXPECT_EQ(sent, "7001:a:b and 1234567");

    // Of these four values just the second may fly: the first is the user's own text coming back,
    // the third is from someone without a seat, and the last has no colon to split at. "uid2:a:b"
    // is split at its first colon and shown as "2 a:b".
    for (const std::string& text :
         {sent, Person(2) + ":a:b", std::string("a stranger:hello"), std::string("damaged")})
        SharedKeys::Tell("SKtalkinput", text, {});
    // Told with the flag set, as a value from before, this must not fly even though its sender is
    // seated.
    SharedKeys::Tell("SKtalkinput", Person(2) + ":from before", {"", true});
    EXPECT_EQ(std::exchange(shown, ""), "2 a:b;");
    // The sender's cut can't be relied on, so a text that arrives too long has to be shortened
    // here as well.
    SharedKeys::Tell("SKtalkinput", Person(2) + ":" + std::string(1000, 'a'), {});
    EXPECT_LT(shown.size(), 100u);
}

TEST_F(MeetingTest, WhatIsWrittenWhileTheLinkIsDownArrivesLater) {
    // The second server must listen on the same port, or the client wouldn't find it again.
    const int port = server->Port();
    server.reset();
    SKInputTalkCtr::Instance()->Send("It was 3");
    Run(7);
    server = std::make_unique<GameServer>(port);
    Run(1);
    auto asked = Asked<Protos::SyncRequest>(Opcode::SyncRequest);
    ASSERT_EQ(asked.size(), 1u);
    // "7001:It was 3" is 13 characters long, so whatever follows the text in the value is left out
    // of the comparison.
    EXPECT_EQ(asked[0].UserState->Values.Get("SKtalkinput")->substr(0, 13), "7001:It was 3");
}

TEST_F(MeetingTest, WhatIsHalfWrittenOutlivesALostLinkButNotTheGame) {
    for (auto [why, text] : {std::pair{SKReset::LostLink, "I saw"}, {SKReset::NextGame, ""}}) {
        auto page = Page("SKInputPlane");
        Watcher::Dispatch(M::SKshowinput, true);
        page->GetBelow<engine::InputField>()->SetText("I saw");
        DestroyNow(page);
        // The first page is gone, so the text can come back only from what is kept outside it. The
        // new page is built before the reset so that it is there to receive the message.
        page = Page("SKInputPlane");
        Watcher::Dispatch(M::SKRESETDATA, SKReset{why});
        Watcher::Dispatch(M::SKshowinput, true);
        EXPECT_EQ(page->GetBelow<engine::InputField>()->Text(), text);
        DestroyNow(page);
    }
}

TEST_F(MeetingTest, TheLineStandsOnTheKeyboard) {
    auto page = Page("SKInputPlane");
    Watcher::Dispatch(M::SKshowinput, true);
    Run1();
    auto field = page->GetBelow<engine::InputField>();
    // Height of the field's lower edge above the page's lower edge.
    auto foot = [&] {
        return field->ThisNode().Rectangle().AreaIn(*page).y - page->Rectangle().Area().y;
    };
    const float rests = foot();
    engine::Device::Pretend().keyboardHeight = 500;
    field->Activate();
    Run1();
    EXPECT_GE(foot(), 500);
    // Hiding the line has to close the keyboard too, and when the line is shown again it must be
    // back at exactly the height where it first rested.
    Watcher::Dispatch(M::SKshowinput, false); // the vote begins
    EXPECT_EQ(engine::Device::KeyboardHeight(), 0);
    Watcher::Dispatch(M::SKshowinput, true);
    Run1();
    EXPECT_EQ(foot(), rests);
}

TEST_F(MeetingTest, TextsFlyAcrossThePage) {
    auto page = Page("SKInputPlane");
    auto say = [] {
        SKInputTalkCtr::Instance()->Send("Who was at the engine with me?");
        Run1();
    };
    // Counts active nodes only, which leaves out the template and the texts that have finished
    // their flight.
    auto flying = [&] { return page->GetAllBelow<SKInuptFly>().size(); };
    say();
    say();
    ASSERT_EQ(flying(), 2u);
    auto fly = page->GetBelow<SKInuptFly>();
    // The first text has now flown for 7.88 seconds, counting the two frames in say(), and must
    // have all but left the page on the left. Half a second later both are gone.
    Run(7.8);
    EXPECT_LT(fly->ThisNode().Rectangle().AreaIn(*page).Right(), page->Rectangle().Area().x + 100)
        << "it disappears in the middle of the page";
    Run(0.5);
    EXPECT_EQ(flying(), 0u);
    say();
    // Two flights have ended and one text is flying, yet there are two nodes besides the template:
    // a finished node is used again instead of adding a third.
    EXPECT_EQ(page->GetAllBelow<SKInuptFly>(Inactive::Include).size(), 3u)
        << "the template and two";
    Watcher::Dispatch(M::SKshowinputplane, false);
    EXPECT_EQ(flying(), 0u);
}

TEST_F(MeetingTest, TextsThatComeAtOnceCanAllBeRead) {
    auto page = Page("SKInputPlane");
    for (int time = 0; time < 8; ++time) { // each time their heights are chance
        // No frame runs between the three, so none has moved ahead of the others when their areas
        // are compared.
        for (const char* text : {"It was 3", "No, 4", "Wait"})
            SKInputTalkCtr::Instance()->Send(text);
        auto flies = page->GetAllBelow<SKInuptFly>();
        ASSERT_EQ(flies.size(), 3u);
        auto area = [&](int i) { return flies[i]->ThisNode().Rectangle().AreaIn(*page); };
        for (auto [one, other] : {std::pair{0, 1}, {0, 2}, {1, 2}})
            EXPECT_FALSE(area(one).Overlaps(area(other)));
        // Clears the page, so that the next round again finds exactly three.
        Watcher::Dispatch(M::SKshowinputplane, false);
    }
}

// -- What the list says -----------------------------------------------------------------------------------------------

TEST_F(MeetingTest, TheListTellsOfEachMeetingOnce) {
    auto page = Page("SKInputPlane");
    auto list = page->GetBelow<SKInputInfoPlane>(Inactive::Include);
    // Switches the list off and on to have it filled anew, then puts both kinds of entry into one
    // number: the tens count SKInfoItem1, the ones SKInfoItem2. Two calls and one result make 21.
    auto entries = [&] {
        list->SetActive(false);
        list->SetActive(true);
        Run(0.1);
        return page->GetAllBelow<SKInfoItem1>().size() * 10 +
               page->GetAllBelow<SKInfoItem2>().size();
    };
    EXPECT_EQ(entries(), 0u);
    auto push = [](eSKEvent topic) {
        Protos::SEvent event;
        event.Topic = std::uint32_t(topic);
        event.Users = {Person(2)};
        event.VoteResult = Result({}, {{2, 0}});
        SKEventCtr::Instance()->EventPush(event);
    };
    push(eSKEvent::EventAlarm);
    EXPECT_EQ(entries(), 10u);
    // Opening the list again without a new event must not repeat the entry.
    EXPECT_EQ(entries(), 10u);
    push(eSKEvent::EventExileKilled);
    push(eSKEvent::EventAlarm);
    EXPECT_EQ(entries(), 21u);
}

TEST_F(MeetingTest, TheListSaysWhoCalledAndWhoWasForWhom) {
    // Bodies without a seat are left out: uid3, an unknown id and uid7 read as "[3][7]". Without
    // any body the text says that a meeting was called.
    const struct {
        std::vector<std::string> bodies;
        const char* says;
    } calls[] = {
        {{}, "[2] called everybody together"},
        {{Person(3), "somebody who left", Person(7)}, "[2] found [3][7] asleep"},
    };
    for (const auto& call : calls) {
        auto entry = Page("SKInfoItem1");
        entry->Get<SKInfoItem1>()->SetData(Event(eSKEvent::EventAlarm, {Person(2)}, call.bodies));
        EXPECT_TRUE(Words(entry).starts_with("Meeting 2, called by [2] " + std::string(call.says)))
            << Words(entry);
        DestroyNow(entry);
    }

    // After the number of wolves, each target's seat is followed by those who voted for it: in the
    // first case 3 has 2 and 7, 6 has 5, and 4 voted for nobody. The line about the winner appears
    // just when there is exactly one; a tie or no winner leaves it out.
    const struct {
        std::vector<std::string> winners;
        std::vector<std::pair<int, int>> votes;
        const char* says;
    } ends[] = {
        {{Person(3)},
         {{2, 3}, {4, 0}, {5, 6}, {7, 3}},
         "3 [3]: Wolf. Wolves left: 1 3 2 7 6 5 For nobody 4"},
        {{Person(6)}, {{2, 6}}, "6 [6]: No wolf. Wolves left: 1 6 2"},
        {{Person(3), Person(6)}, {{2, 3}, {5, 6}}, "Wolves left: 1 3 2 6 5"},
        {{}, {{2, 0}, {5, 0}}, "Wolves left: 1 For nobody 2 5"},
    };
    for (const auto& end : ends) {
        auto entry = Page("SKInfoItem2");
        entry->Get<SKInfoItem2>()->SetData(
            Event(eSKEvent::EventExileKilled, {}, {}, Result(end.winners, end.votes)));
        EXPECT_EQ(Words(entry), end.says);
        DestroyNow(entry);
    }
}
