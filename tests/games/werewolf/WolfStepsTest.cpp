// The steps of a game of wolves, at a game server that says what the test wants.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSOperationCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSResultCtr.h"
#include "games/werewolf/LRSTalkCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/WolfCommads.h"
#include "player/PlayerController.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"
#include "tests/games/werewolf/Heard.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "ui/dialogs/LeaveQuestion.h"

#include <set>

using Network::Opcode;
using M = LRSmessages;

namespace {

// The tests play the server: they hand steps, votes and answers straight to the client's
// controllers, with self on seat 1 and "uid2" to "uid12" on the seats of those numbers. The
// constructor listens to messages meant for the pages and writes them into told, so one comparison
// checks what was shown, in which order and how often. Push sends a step at once; Make, which Push
// uses too, merely records it in events, the list that a test can hand over as the snapshot after
// a lost link.
class WolfSteps : public NetworkTest {
protected:
    WolfSteps() {
        AllowErrors("ai  not   exist!"); // nobody has an avatar
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::LRSController, "LRSController");
        Connect();
        people->SetData(self, 1);
        for (int seat = 2; seat <= 12; ++seat)
            people->SetData("uid" + ToText(seat), seat);

        Watcher::On(M::LRSshowdeadtip,
                    [this](bool, int seat, int) { told += Format("out {0};", seat); });
        Watcher::On(M::LRSshowjingzhangidentityicon, [this](int seat, bool on) {
            told += Format("badge {0}{1};", on ? "+" : "-", seat);
        });
        Watcher::On(M::LRSsetIdentity, [this](const Shared<LRSUser>& user) {
            told += Format("card {0};", user->sit);
        });
        Watcher::On(M::LRSshowresulttipplane,
                    [this](bool, const std::string& userid, OperaResultPlaneType type) {
                        told += Format("{0} {1};", EnumName(type), people->SeatOf(userid));
                    });
    }

    static Protos::UserOperationPush SeersOffer() {
        Protos::UserOperationPush offer;
        offer.GroupId = 8;
        offer.T = 20;
        offer.Oplist.resize(1);
        offer.Oplist[0].Code = 4;
        offer.Oplist[0].Targets = {"uid3"};
        return offer;
    }

    struct Step {
        eLRSEvent topic;
        // Targets come before users: {EventTalkStart, {}, {"uid5"}} names a speaker,
        // {EventHuntStart, {"uid9"}} a target.
        std::vector<std::string> targets = {}, users = {};
        int round = 2;
        Protos::VoteResultPush result = {};
    };
    Protos::WEvent Make(const Step& step) {
        Protos::WEvent event;
        event.Topic = std::uint32_t(step.topic);
        event.Users.assign(step.users.begin(), step.users.end());
        event.Targets.assign(step.targets.begin(), step.targets.end());
        event.Round = std::uint32_t(step.round);
        // Times have to rise even if several steps come in one second: three made at second 100
        // get 100, 101 and 102. late is taken off the stamp alone, so 9 makes a step look nine
        // seconds old without disturbing the count.
        time = std::max(time + 1, int(MainAccountData::Instance()->ExactServerTime()));
        event.CreateTime = time - late;
        if (!step.result.Topic.empty())
            event.VoteResult = step.result;
        events.push_back(event);
        return event;
    }
    void Push(const Step& step) {
        Protos::WEventPush push;
        push.E = Make(step);
        steps->EventPush(push);
    }
    // All results have VoteId 3, so a vote that is to end with one has to be started with 3. If a
    // fool is given, the result also carries that user's card.
    static Protos::VoteResultPush Result(std::string_view topic, std::vector<std::string> winners,
                                         const std::string& fool = "") {
        Protos::VoteResultPush result;
        result.VoteId = 3;
        result.Topic = std::string(topic);
        result.Winner = std::move(winners);
        if (!fool.empty())
            result.Identity[fool] = 16;
        return result;
    }
    // The tap only chooses and Sure confirms; the short run between them lets the client take in
    // the tap.
    void Choose(const char* whom) {
        LRSController::GetInstance()->BtnClick(people->GetData(whom));
        Run(0.04);
        PlayerChoice::Instance()->Sure();
    }
    // Empties the record while returning it, so each check covers what was told since the one
    // before.
    std::string Told() { return std::exchange(told, ""); }

    Ref<LRSDataCtr> people = LRSDataCtr::Instance();
    Ref<LRSEventCtr> steps = LRSEventCtr::Instance();
    std::vector<Protos::WEvent> events;
    std::string told;       // what pages are to show
    int time = 0, late = 0; // how long it takes until the phone hears of the step
};

} // namespace

using enum eLRSEvent;

TEST_F(WolfSteps, WhoDiesInTheNightIsOutHoweverSoonTheDayGoesOn) {
    // The next step comes long after the dawn or right into its staging, which must still put both
    // dead out, once and in order. uid9 is only a target of the next step and has to stay in.
    const struct {
        double later;
        Step next;
    } cases[] = {
        {9, {EventTalkStart, {}, {"uid5"}}},
        {0.5, {EventTalkStart, {}, {"uid5"}}},
        {3.3, {EventHuntStart, {"uid9"}}},
        {0.1, {EventNight, {"uid9"}}},
    };
    bool isMarked = false; // as the wolves' prey
    Watcher::On(M::LRSwolfkilltip, [&](bool on, int) { isMarked = on; });
    for (const auto& [later, next] : cases) {
        SCOPED_TRACE(later);
        Push({EventNight});
        Run(5);
        // Set by hand, as if the wolves had marked their prey; it turns false only if a message
        // takes the mark off.
        isMarked = true;
        Push({EventDayLight, {"uid2", "uid3"}});
        Run(later);
        Push(next);
        Run(9);
        EXPECT_EQ(Told(), "out 2;out 3;");
        EXPECT_FALSE(isMarked);
        EXPECT_FALSE(people->GetData("uid9")->IsOut());
        // Both come back to life so that the next case can tell of their deaths again.
        for (const char* dead : {"uid2", "uid3"})
            people->SetStatus(dead, false);
    }
}

// For instance after a moment in which the phone stood still.
TEST_F(WolfSteps, TheWitchWakesUpHoweverLateSheFellAsleep) {
    people->SetIdentity("", 2);
    ZhenYanType eyes{};
    Watcher::On(M::LRSplayspineani, [&](ZhenYanType move, const auto&) { eyes = move; });
    // The wolves finish at once, or 3.5 or 7 seconds after nightfall. Only the last movement of
    // the eyes is kept, so falling asleep after the waking would overwrite it and fail the check.
    for (double seconds : {0., 3.5, 7.}) {
        SCOPED_TRACE(seconds);
        Push({EventNight});
        Run(seconds);
        Push({EventWolfDone});
        Run(15);
        EXPECT_EQ(eyes, ZhenYanType::ZhenYan_Da);
    }
}

TEST_F(WolfSteps, AWolfWhoHearsOfTheHuntByDayStaysAwake) {
    people->SetIdentity("", 1);
    ZhenYanType eyes{};
    Watcher::On(M::LRSplayspineani, [&](ZhenYanType move, const auto&) { eyes = move; });
    for (bool isAgreed : {true, false}) {
        Push({EventNight});
        Run(7);
        // One winner means that the wolves agreed, two that they didn't. The rest of the night and
        // the dawn then come in one go, and the eyes must end with the same movement either way.
        LRSVoteCtr::Instance()->WolfVoteRequestPush(
            Result(eLRSVote::VOTE_WOLF, isAgreed ? std::vector<std::string>{"uid2"}
                                                 : std::vector<std::string>{"uid2", "uid3"}));
        for (auto topic : {EventWolfDone, EventGodStart, EventGodDone, EventDayLight})
            Push({topic});
        Run(15);
        EXPECT_EQ(eyes, ZhenYanType::ZhenYan_Xiao) << isAgreed;
    }
}

TEST_F(WolfSteps, WhosePhoneSleptAtDawnIsAwakeWithTheOthers) {
    std::optional<bool> isNight;
    Watcher::On(M::LRSchangeday, [&](bool night) { isNight = night; });
    for (int seconds : {0, 9}) {
        SCOPED_TRACE(seconds);
        late = 0;
        Push({EventNight});
        Run(7);
        EXPECT_EQ(isNight, true);
        late = seconds;
        Push({EventDayLight});
        Push({EventPoliceApplyStart});
        Run(0.2);
        // On time it is still night 0.2 seconds after the dawn was told; nine seconds late it is
        // day already. StepLasts turns 6 into 6 or about 15; the tolerance leaves room for Make,
        // which stamps the second step at least a second after the first.
        EXPECT_EQ(isNight, seconds == 0);
        EXPECT_NEAR(steps->StepLasts(6), 6 + seconds, seconds == 0 ? 0 : 1);
        Run(7);
        EXPECT_EQ(isNight, false);
    }
}

// The link broke while they talked, and what comes next may come before the snapshot.
TEST_F(WolfSteps, NobodyGoesOnTalkingBecauseTheirEndWasLost) {
    std::set<int> talking;
    Watcher::On(M::LRSfayantip, [&](bool talks, int seat) {
        talks ? void(talking.insert(seat)) : void(talking.erase(seat));
    });
    auto talk = [&](const char* whom) {
        Push({EventTalkStart, {}, {whom}});
        Protos::TalkPush turn;
        turn.UserId = whom;
        turn.TalkId = 5;
        turn.T = 20;
        LRSTalkCtr::Instance()->StartTalkPush(turn);
    };
    talk("uid3");
    // No end of the first turn is sent. The start of this one has to take seat 3's sign away, and
    // the next step that of seat 7.
    talk("uid7");
    EXPECT_EQ(talking, std::set{7});
    Push({EventExileStart});
    EXPECT_TRUE(talking.empty());
}

// If the seer's answer is lost, nothing else tells what the card was.
TEST_F(WolfSteps, ALostAnswerIsLookedUpAtTheTable) {
    people->SetIdentity("", 4);
    const auto offer = SeersOffer();
    for (bool isLost : {false, true}) {
        server->received.clear();
        LRSOperationCtr::Instance()->UserOperationPush(offer);
        Choose("uid3");
        if (!isLost)
            LRSOperationCtr::Instance()->UserOperationResponse({});
        // Without an answer the client gives up within these seven seconds and asks for the room
        // once. The empty response counts as accepted, so after it there must be no such request.
        Run(7);
        EXPECT_EQ(Asked<Protos::RoomRestoreRequest>(Opcode::RoomRestoreRequest).size(),
                  isLost ? 1u : 0u);
    }
}

TEST_F(WolfSteps, AVoteCountsForWhoeverHearsOfIt) {
    using V = eLRSVote;
    // The rows build on each other: after the first exile uid6 is out, so the same result again
    // tells nothing. Two winners or none change nothing, and an exiled fool shows the card instead
    // of going out.
    const struct {
        Protos::VoteResultPush result;
        const char* told;
    } cases[] = {
        {Result(V::VOTE_POLICE_APPLY, {"uid4"}), "badge +4;"},
        {Result(V::VOTE_POLICE_APPLY, {"uid4", "uid5"}), ""},
        {Result(V::VOTE_POLICE, {"uid5"}), "badge +5;"},
        {Result(V::VOTE_POLICE, {}), ""},
        {Result(V::VOTE_EXILE, {"uid6"}), "out 6;"},
        {Result(V::VOTE_EXILE, {"uid6"}), ""}, // told again after a lost link
        {Result(V::VOTE_EXILE, {"uid7", "uid8"}), ""},
        {Result(V::VOTE_EXILE, {"uid7"}, "uid7"), "card 7;"},
        {Result(V::VOTE_EXILE, {self}), "out 1;"},
    };
    // Whether or not the user has a vote open, or had one that was missed.
    for (int open : {-1, 3, 2}) {
        for (const auto& [result, expected] : cases) {
            SCOPED_TRACE(Format("{0} {1}", open, result.Topic));
            Protos::VoteStartPush start;
            // The results have VoteId 3, so 3 is the vote that ends here and 2 an older one. With
            // -1 no vote is started, and the converted number isn't used.
            start.VoteId = std::uint32_t(open);
            start.Topic = result.Topic;
            start.T = 20;
            if (open != -1)
                LRSVoteCtr::Instance()->StartVote(start);
            Push({EventVote, {}, {self}, 2, result});
            EXPECT_EQ(Told(), expected);
        }
        EXPECT_TRUE(people->GetData("uid7")->IsAtTable());
        // Clears the deaths, the badge and the fool's card and seats everybody anew, so the rows
        // begin alike for each value of open.
        people->Reset(false);
        people->SetData(self, 1);
        for (int seat = 2; seat <= 12; ++seat)
            people->SetData("uid" + ToText(seat), seat);
    }
}

TEST_F(WolfSteps, TheWitchGivesThePotionInHerHand) {
    people->SetIdentity("", 2);
    using enum eLRSOpera;
    // The potion pressed last counts: poison, then revival, with uid3 tapped sends operation 3.
    // Revival is offered for uid3 alone, so tapping uid4 still sends uid3. Cancelling needs no tap
    // and sends 0 with an empty target.
    const struct {
        std::vector<eLRSOpera> pressed;
        const char *tapped, *target;
        int operation;
    } cases[] = {
        {{OperationRevival_nvjieyao}, "uid3", "uid3", 3},
        {{OperationPoison_nvduyao}, "uid3", "uid3", 2},
        {{OperationPoison_nvduyao, OperationRevival_nvjieyao}, "uid3", "uid3", 3},
        {{OperationRevival_nvjieyao, OperationPoison_nvduyao}, "uid4", "uid4", 2},
        // Only one can be saved, so that one is chosen.
        {{OperationRevival_nvjieyao}, "uid4", "uid3", 3},
        {{OperationCancel}, "", "", 0},
    };
    for (const auto& [pressed, tapped, target, operation] : cases) {
        SCOPED_TRACE(Format("{0} {1}", int(pressed.back()), tapped));
        server->received.clear();
        Protos::UserOperationPush offer;
        offer.GroupId = 8;
        offer.T = 20;
        offer.Oplist.resize(2);
        offer.Oplist[0].Code = 2;
        offer.Oplist[0].Targets = {"uid3", "uid4"};
        offer.Oplist[1].Code = 3;
        offer.Oplist[1].Targets = {"uid3"};
        auto witch = LRSOperationCtr::Instance();
        witch->UserOperationPush(offer);
        for (auto potion : pressed)
            witch->NvToOpera(potion);
        if (*tapped)
            Choose(tapped);
        Run(0.2);
        auto asked = Asked<Protos::UserOperationRequest>(Opcode::WolfUserOperationRequest);
        // However often the potion was changed, one request goes out; the ASSERT also keeps
        // asked[0] from being read in an empty list.
        ASSERT_EQ(asked.size(), 1u);
        EXPECT_EQ(int(asked[0].Operation), operation);
        EXPECT_EQ(asked[0].Target, target);
        EXPECT_EQ(asked[0].GroupId, 8u);
    }
}

TEST_F(WolfSteps, WhatTheServerRefusesHasntHappened) {
    people->SetIdentity("", 2);
    Protos::UserOperationResponse response;
    response.Operation = 2;
    response.Target = "uid3";
    response.Result.Make().Code = 1;
    response.Result->Msg = "too late";
    LRSOperationCtr::Instance()->UserOperationResponse(response);
    Run(3);
    // Any change would have to wait for an accepted answer: with code 1 Poison stays at 1 and no
    // page hears of it, with code 0 it becomes 2.
    EXPECT_EQ(people->selfUser->Poison, 1);
    EXPECT_EQ(Told(), "");

    response.Result->Code = 0;
    LRSOperationCtr::Instance()->UserOperationResponse(response);
    // The second answer follows closely on the first. The record below has both cards before both
    // results: an answer updates the card at once, the results come later, and the second mustn't
    // push out the first.
    Run(0.5);
    response.Operation = 3; // with both in one night, both results are told
    LRSOperationCtr::Instance()->UserOperationResponse(response);
    Run(3);
    EXPECT_EQ(people->selfUser->Poison, 2);
    // The witch's own answer says what is left.
    EXPECT_EQ(Told(), "card 1;card 1;nvwudu 3;nvwujie 3;");
}

TEST_F(WolfSteps, WhomTheUserHasChosenStaysWhenALostLinkComesBack) {
    Protos::VoteStartPush start;
    start.VoteId = 3;
    start.Topic = eLRSVote::VOTE_EXILE;
    start.T = 20;
    start.Targets = {"uid2", "uid3"};
    LRSVoteCtr::Instance()->StartVote(start);
    PlayerChoice::Instance()->Choose("uid3");
    // The same id and targets with less time left are the same vote told again, so the choice
    // stays. Other targets under that id make it another vote, and the choice is dropped.
    start.T = 12;
    LRSVoteCtr::Instance()->StartVote(start);
    EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "uid3");
    start.Targets = {"uid3"};
    LRSVoteCtr::Instance()->StartVote(start); // another vote
    EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "");

    auto operations = LRSOperationCtr::Instance();
    for (int card : {4, 2}) { // the seer, and the witch with a potion in her hand
        SCOPED_TRACE(card);
        people->SetIdentity("", card);
        auto offer = SeersOffer();
        // An offer is known by its group. While that stays the same the choice survives a repeat,
        // before and after confirming; the next number brings a new offer without a choice.
        offer.GroupId = card;
        offer.Oplist[0].Code = card == 4 ? 4 : 3;
        operations->UserOperationPush(offer);
        if (card == 2)
            operations->NvToOpera(eLRSOpera::OperationRevival_nvjieyao);
        PlayerChoice::Instance()->Choose("uid3");
        offer.T = 12;
        operations->UserOperationPush(offer);
        EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "uid3");
        Choose("uid3"); // the link breaks before the server hears of it
        operations->UserOperationPush(offer);
        if (card == 2)
            operations->NvToOpera(eLRSOpera::OperationRevival_nvjieyao);
        EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "uid3");
        ++offer.GroupId; // an offer of another night
        operations->UserOperationPush(offer);
        EXPECT_EQ(PlayerChoice::Instance()->Chosen(), "");
    }
}

TEST_F(WolfSteps, ALostLinkAsksNobodyForAVoteThatCounts) {
    Protos::VoteStartPush start;
    start.T = 20;
    start.Targets = {"uid2", "uid3"};
    auto isAskedAgain = [&](std::string_view topic, bool wasAnswered) {
        ++start.VoteId;
        start.Topic = std::string(topic);
        LRSVoteCtr::Instance()->StartVote(start);
        Choose("uid3");
        Protos::VoteResponse answer;
        answer.VoteId = start.VoteId;
        if (wasAnswered)
            LRSVoteCtr::Instance()->VoteResponse(answer);
        // GoOn is for a vote that may have been answered already. An accepted answer keeps the
        // votes on exile and sheriff closed, but the wolves' vote opens again.
        LRSVoteCtr::Instance()->GoOn(start);
        return PlayerChoice::Instance()->IsOn();
    };
    for (auto topic : {eLRSVote::VOTE_EXILE, eLRSVote::VOTE_POLICE}) {
        EXPECT_FALSE(isAskedAgain(topic, true)) << topic;
        EXPECT_TRUE(isAskedAgain(topic, false)) << topic << ": the server may know nothing of it";
    }
    EXPECT_TRUE(isAskedAgain(eLRSVote::VOTE_WOLF, true)) << "they agree while they choose";
}

// The wolves agree by these marks.
TEST_F(WolfSteps, AWolfWhoIsAskedAgainSeesWhomTheOthersHaveChosen) {
    std::set<int> marked;
    Watcher::On(M::LRScloseallReadygou, [&](bool on, int seat, SelectGouGouType) {
        if (!on)
            marked.clear();
        else
            marked.insert(seat);
    });
    Protos::VoteStartPush start;
    start.VoteId = 3;
    start.Topic = eLRSVote::VOTE_WOLF;
    start.T = 20;
    start.Targets = {"uid2", "uid3"};
    auto votes = LRSVoteCtr::Instance();
    votes->StartVote(start);
    // Seat 2 is marked by another wolf's vote, seat 3 by the user's own. LRSVoteCtr has to
    // remember both, because start, which is all that GoOn gets, doesn't say who was chosen.
    Protos::VotePush other;
    other.VoteId = 3;
    other.Topic = start.Topic;
    other.Target = "uid2";
    votes->VotePush(other);
    Choose("uid3");
    EXPECT_EQ(marked, (std::set{2, 3}));
    Protos::VoteResponse answer;
    answer.VoteId = 3;
    votes->VoteResponse(answer);
    LRSChoice::ClearMarks(); // as after a lost link
    votes->GoOn(start);
    EXPECT_EQ(marked, (std::set{2, 3}));
    // A refusal takes back the user's own vote alone: the mark on seat 3 goes, the one on seat 2
    // stays.
    answer.Result.Make().Code = 1;
    votes->VoteResponse(answer);
    EXPECT_EQ(marked, std::set{2});
    ++start.VoteId; // the vote of the next night
    LRSChoice::ClearMarks();
    votes->StartVote(start);
    EXPECT_EQ(marked, std::set<int>());
}

TEST_F(WolfSteps, WhoeverIsRefusedMayChooseAgain) {
    auto isOffered = [] { return PlayerChoice::Instance()->IsOn(); };
    auto choose = [&](const char* whom) {
        ASSERT_TRUE(isOffered());
        Choose(whom);
        EXPECT_FALSE(isOffered());
    };
    // In spite of its name it can bring a yes as well: code 0 accepts, 1 refuses.
    auto refuse = [](unsigned id, int code) {
        Protos::VoteResponse answer;
        answer.VoteId = id;
        answer.Result.Make().Code = code;
        LRSVoteCtr::Instance()->VoteResponse(answer);
    };
    for (auto topic : {eLRSVote::VOTE_POLICE, eLRSVote::VOTE_WOLF, eLRSVote::VOTE_EXILE}) {
        SCOPED_TRACE(topic);
        Protos::VoteStartPush start;
        start.VoteId = 3;
        start.Topic = topic;
        start.T = 20;
        start.Targets = {"uid2", "uid3"};
        LRSVoteCtr::Instance()->StartVote(start);
        choose("uid2");
        refuse(3, 0);
        refuse(2, 1); // a refusal of an older vote
        EXPECT_FALSE(isOffered());
        // A refusal of the current vote opens the choice again, here for uid3 in place of uid2.
        // With T at 20 the vote has run out after 21 seconds, and the same refusal opens nothing.
        refuse(3, 1);
        choose("uid3");
        Run(21);
        refuse(3, 1); // a refusal that comes too late
        EXPECT_FALSE(isOffered());
    }

    int hand = 0;
    Watcher::On(M::LRSjingzhanghandtip, [&](int seat) { hand = seat; });
    Protos::VoteStartPush sheriff;
    sheriff.VoteId = 4;
    sheriff.Topic = eLRSVote::VOTE_POLICE_APPLY;
    sheriff.T = 20;
    LRSVoteCtr::Instance()->StartVote(sheriff);
    // The argument true means that the user doesn't want to stand. Neither this refused request
    // nor the accepted true may raise a hand; only the accepted false does, for seat 1.
    LRSVoteCtr::Instance()->ApplyPoliceRequest(false);
    refuse(4, 1);
    LRSVoteCtr::Instance()->ApplyPoliceRequest(true); // the user would rather not
    refuse(4, 0);
    EXPECT_EQ(hand, 0);
    LRSVoteCtr::Instance()->ApplyPoliceRequest(false);
    refuse(4, 0);
    EXPECT_EQ(hand, 1);

    people->SetIdentity("", 4);
    const auto offer = SeersOffer();
    LRSOperationCtr::Instance()->UserOperationPush(offer);
    choose("uid3");
    Protos::UserOperationResponse answer;
    answer.Result.Make().Code = 1;
    LRSOperationCtr::Instance()->UserOperationResponse(answer);
    choose("uid3");
    // Ends the seer's step, so the refusal after it comes too late, as one does after the time of
    // a vote.
    Push({EventGodDone, {}, {self}});
    LRSOperationCtr::Instance()->UserOperationResponse(answer);
    EXPECT_FALSE(isOffered());
}

// The server's no may come when the game has begun, and with it the ghosts.
TEST_F(WolfSteps, OnlyWhoWaitsForAGameIsAskedWhetherToGetUp) {
    int questions = 0;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::LRSLeavebtnshow,
                                                        [&] { ++questions; });
    // First the server's no, then a push of the stick. Before a game this asks the question; once
    // EventFull has come the count has to stay at 1.
    auto walk = [] {
        LRSChairCtr::Instance()->Refused(false);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    };
    walk();
    EXPECT_EQ(questions, 1);
    Push({EventFull});
    walk();
    EXPECT_EQ(questions, 1);
}

// The hunter's own client hears of the shot twice: as the answer, and with everybody else.
TEST_F(WolfSteps, AShotHitsOnce) {
    people->SetIdentity("", 8);
    Protos::UserOperationResponse answer;
    answer.Operation = 5;
    answer.Target = "uid5";
    // The answer puts uid5 out, and the step with the same shot adds nothing. Another hunter's
    // shot comes as a step alone, which therefore tells both the death and the result.
    LRSOperationCtr::Instance()->UserOperationResponse(answer);
    Push({EventHuntDone, {"uid5"}, {self}});
    EXPECT_EQ(Told(), "out 5;");
    EXPECT_EQ(people->selfUser->Hunted, "uid5");
    Push({EventHuntDone, {"uid6"}, {"uid4"}});
    EXPECT_EQ(Told(), "out 6;lieren 6;");
    // Users names who gives the badge, targets who gets it: seat 6 loses it and seat 7 has it.
    // With no target it is just taken away, and the result names seat 0.
    Push({EventPoliceTransferDone, {"uid7"}, {"uid6"}});
    EXPECT_EQ(Told(), "badge -6;badge +7;police 7;");
    Push({EventPoliceTransferDone, {}, {"uid7"}}); // nobody gets the badge
    EXPECT_EQ(Told(), "badge -7;police 0;");
}

// The fool stays until somebody kills them, and then is out once and for all.
TEST_F(WolfSteps, AnExiledFoolStaysAtTheTable) {
    people->SetIdentity("", 8);
    // The vote shows the card and leaves seat 5 at the table. The shot comes twice, as answer and
    // as step, and has to put them out exactly once.
    Push({EventVote, {}, {self}, 2, Result(eLRSVote::VOTE_EXILE, {"uid5"}, "uid5")});
    EXPECT_EQ(Told(), "card 5;");
    EXPECT_TRUE(people->GetData("uid5")->IsAtTable());
    Protos::UserOperationResponse answer;
    answer.Operation = 5;
    answer.Target = "uid5";
    LRSOperationCtr::Instance()->UserOperationResponse(answer);
    Push({EventHuntDone, {"uid5"}, {self}});
    EXPECT_EQ(Told(), "out 5;");
    EXPECT_FALSE(people->GetData("uid5")->IsAtTable());
}

TEST_F(WolfSteps, OnlookersSeeAGameToo) {
    // Without this entry there is no selfUser, and the steps have to do without one.
    people->ClearData(self);
    Protos::TalkPush turn;
    turn.UserId = "uid2";
    turn.T = 3;
    // Goes through the topics by number to one past EventPoliceVoteEnd. Each comes with its lists
    // filled and then with them empty, so a handler that takes the first target or user for
    // granted would fail here. Four seconds outlast the turn of three.
    for (int topic = int(EventFull); topic <= int(EventPoliceVoteEnd) + 1; ++topic) {
        Push({eLRSEvent(topic), {"uid3"}, {"uid2"}, 1, Result(eLRSVote::VOTE_EXILE, {"uid4"})});
        LRSTalkCtr::Instance()->StartTalkPush(turn);
        Run(4);
        Push({eLRSEvent(topic)}); // of which they may know nothing more
        Run(4);
    }
    EXPECT_TRUE(people->GetData("uid3")->IsOut());
    EXPECT_TRUE(people->GetData("uid4")->IsOut());
}

// Some steps began before the link was lost, and are over.
TEST_F(WolfSteps, ComesBackToWhatIsGoingOnNow) {
    std::string closed;
    Watcher::On(M::LRSclosefangzhuvoteplane, [&] { closed += "vote;"; });
    Watcher::On(M::LRSclosetalkplane, [&] { closed += "talk;"; });
    Push({EventFull});
    Push({EventTalkStart, {}, {self}});
    EXPECT_EQ(closed, "");
    // Recorded but not sent: these are the steps missed without a link. The client gets the newest
    // alone first, which closes the user's own turn, and the whole list after it.
    Make({EventTalkDone, {}, {self}});
    Make({EventExileStart, {}, {self}});
    Make({EventTalkStart, {}, {"uid2"}});
    steps->DealCurEvent(events.back());
    EXPECT_EQ(closed, "talk;");
    EXPECT_FALSE(steps->IsOtherGame(events));
    // The five events leave four to show, and the same list given once more must not add any.
    steps->ReconnectEventPush(events);
    EXPECT_EQ(closed, "talk;vote;");
    EXPECT_EQ(steps->GetShowEventList().size(), 4u);
    steps->ReconnectEventPush(events); // the link is lost once more
    EXPECT_EQ(steps->GetShowEventList().size(), 4u);
    Make({EventTalkDone, {}, {"uid2"}});
    // Reaches the client before the list that also holds it. The missed TalkDone has to be added
    // and this start not taken twice: seven events, six to show.
    Push({EventTalkStart, {}, {"uid3"}}); // told before the client knows what it has missed
    steps->ReconnectEventPush(events);
    EXPECT_EQ(steps->lRSEvents.size(), events.size());
    EXPECT_EQ(steps->GetShowEventList().size(), 6u);

    // A list that begins anew belongs to another game, so it replaces the old events instead of
    // joining them.
    events.clear();
    Make({EventFull});
    EXPECT_TRUE(steps->IsOtherGame(events));
    steps->ReconnectEventPush(events);
    EXPECT_EQ(steps->lRSEvents.size(), 1u);
}

// Who sits down again while the result comes is in the new snapshot.
TEST_F(WolfSteps, TheNextGameBeginsWithWhatTheServerKnows) {
    AllowErrors("resolve host"); // nobody has the heads
    CameraController::GetInstance()->Init();
    PlayerController::GetInstance()->SetRole(MakePlayer());
    for (bool leaves : {false, true}) {
        SCOPED_TRACE(leaves);
        people->SetData("uid2", 2);
        Push({EventNight});
        Protos::GameFinishPush push;
        push.Winner = 6;
        push.Users.emplace_back().UserId = "uid2";
        push.Users[0].Identity = 1;
        LRSResultCtr::Instance()->GameResultPush(push);
        EXPECT_EQ(people->GetData("uid2")->identity, eLRSIdentity::Wolf);
        bool goesOn = false; // somebody whom a friend has called away
        // The second callback is kept until the game is over: it runs if the user stays and is
        // dropped if they leave.
        LeaveQuestion::AskInGame([] {}, [&] { goesOn = true; });
        Run(1);
        // Leaves one second after the result. The requests are cleared only then, so the count
        // below covers what follows: one request for the room if the user stays, none if they
        // left. The table is emptied in both cases.
        if (leaves)
            LRSResetCtr::Instance()->Left();
        server->received.clear();
        Run(2);
        EXPECT_EQ(goesOn, !leaves);
        EXPECT_FALSE(steps->HasBegun());
        EXPECT_EQ(people->GetRoleCount(), 0);
        EXPECT_EQ(Asked<Protos::RoomRestoreRequest>(Opcode::RoomRestoreRequest).size(),
                  leaves ? 0u : 1u);
        EXPECT_EQ(bool(LRSController::GetInstance()->resultView), !leaves);
        LRSController::GetInstance()->OnCloseLrsResultView();
    }
}

// The next game is prepared while the announcer still speaks.
TEST_F(WolfSteps, TheAnnouncerSaysWhoHasWon) {
    AllowErrors("resolve host");
    auto announcer = LRSAudioCtr::GetInstance();
    Push({EventNight});
    // Gives the announcer a background sound that has to be gone by the time the winners are
    // named.
    announcer->PlayAudio(LRSAudioName::wolf_bkg, LRSAudioCtr::Fire);
    Protos::GameFinishPush push;
    push.Winner = 6;
    LRSResultCtr::Instance()->GameResultPush(push);
    // By now the game has been reset, which mustn't cut off the announcement. Leaving, on the
    // other hand, silences everything.
    Run(2.5);
    EXPECT_FALSE(steps->HasBegun());
    EXPECT_TRUE(Heard().contains("people_win")) << Heard();
    EXPECT_FALSE(Heard().contains("bkg")) << Heard();
    LRSResetCtr::Instance()->Left();
    Run(0.1);
    EXPECT_EQ(Heard(), "");
}

// A message may be on its way while the user leaves.
TEST_F(WolfSteps, NothingOpensElsewhere) {
    Protos::GameFinishPush push;
    push.Winner = 6;
    // Runs the command as if the message had come over the network, with no game page open. The
    // three seconds give a page that opens late time to show up.
    Create<WolfGameFinishPushCommad>()->Execute(push.Serialize());
    Run(3);
    EXPECT_FALSE(LRSController::GetInstance()->resultView);
    EXPECT_FALSE(LRSController::View());
}
