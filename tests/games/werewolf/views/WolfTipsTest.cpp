// What everybody at the fire is told, and how a game ends on the screen.
#include "core/timers/TimeManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/controls/TimeRing.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSEventitem.h"
#include "games/werewolf/views/LRSResultView.h"
#include "games/werewolf/views/LRSStartDaojishiplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSView.h"
#include "net/ServerDay.h"
#include "proto/werewolf.pb.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using M = LRSmessages;

namespace {

// Opens the werewolf page with five people seated, then drives it as the game would: the tests
// dispatch messages, hand over events or queue answers, let time pass with Run, and read back
// labels and nodes. Part is the way in to the page by path, and Shows, Text and Seats build on it.
// The controller, the people's data and the settings in LRSCfg are shared by the whole page, so a
// test sets them before it triggers what reads them. Many checks depend on the moment, so the
// lengths of the Run calls belong to what is tested.
class WolfTipsTest : public Api {
protected:
    WolfTipsTest() {
        engine::Window::SetSize(2400, 1080);
        Create<Node>("timers")->Add<brask::TimeManager>();
        AllowErrors("ai  not   exist"); // only the page is there
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LRSController,
                                                                   "LRSController");
        LRSController::GetInstance()->isin = true;
        LRSController::GetInstance()->OnOpenView();
        // With one wait of four seconds for these results, the checks can stand well clear of the
        // changes: one second after the start a result still shows, at five seconds it has made
        // way.
        LRSCfg::WaitAfterWolf = LRSCfg::WaitAfterPoliceVote = LRSCfg::WaitAfterNightGod = 4;
        // The seat is raised before it is stored, so a sits on 1, b on 2, c on 3, "7" on 4 and d
        // on 5. The expected texts below rest on this order; mind that the user "7" isn't on seat
        // 7.
        int sit = 0;
        for (const char* id : {"a", "b", "c", "7", "d"})
            LRSDataCtr::Instance()->SetData(id, ++sit);
        Run(0.1);
    }

    // Throws on an unknown path, so that a renamed node fails the test. Otherwise the checks that
    // something doesn't show would pass for a node that no longer exists.
    static Ref<Node> Part(const std::string& path) {
        auto part = LRSController::View()->Frame()->Find(path);
        if (!part)
            throw Error("there is no " + path);
        return part;
    }
    static bool Shows(const std::string& path) { return Part(path)->IsActive(); }
    static std::string Text(const std::string& path) {
        return Part(path)->Get<engine::Label>()->Text();
    }
    // The seats that are written below the node, in their order.
    static std::string Seats(const Ref<Node>& node) {
        // Walks the children depth first and leaves out a hidden child with all that is below it.
        // A child named "sit" gives its text and a space, any other child is searched in turn. The
        // node itself isn't asked whether it shows, and the result ends in a space unless it is
        // empty.
        std::string seats;
        for (int i = 0; i < node->ChildCount(); ++i)
            if (auto child = node->Child(i); child->IsActive())
                seats += child->Name() == "sit" ? child->Get<engine::Label>()->Text() + " "
                                                : Seats(child);
        return seats;
    }
    static std::string Seats(const std::string& path) { return Seats(Part(path)); }

    static Shared<Protos::VoteResultPush> Vote(const std::vector<std::string>& winners,
                                               const Map<std::string, std::string>& votes) {
        // Winners keep the order in which they are given. An empty target stands for a voter who
        // chose nobody, which differs from a voter who is missing from the map.
        auto vote = Create<Protos::VoteResultPush>();
        for (const auto& winner : winners)
            vote->Winner.push_back(winner);
        for (const auto& [voter, target] : votes)
            vote->Voted[voter] = target;
        return vote;
    }
};

const std::string tips = "tipshowPlane/", toast = tips + "Toasts/Results/plane",
                  exile = tips + "FangZhuPlane/plane";

} // namespace

TEST_F(WolfTipsTest, NoResultIsLostWhileAnotherOneShows) {
    // Three results arrive at the same moment, so two have to wait. The first runs from 0 to 4 s,
    // and the second would run from 4 to 8 s.
    Watcher::Dispatch(M::LRSshowresulttipplane, true, "b", OperaResultPlaneType::police);
    Watcher::Dispatch(M::LRSshowresulttipplane, true, "", OperaResultPlaneType::wolf);
    Watcher::Dispatch(M::LRSshowresultpingpiaotipplane, true, M::UserIds{"c", "a"});
    Run(1);
    EXPECT_EQ(Text(toast + "/des"), "[2] is the sheriff");
    EXPECT_EQ(Seats(toast), "2 ");
    Run(4);
    EXPECT_EQ(Text(toast + "/des"), "The wolves hid nobody");
    EXPECT_EQ(Seats(toast), "");
    // The tap comes at 5 s, when the second result has three seconds left. Without it, the tie
    // checked a second later couldn't show yet; with it, the tie is over by about 9 s, before the
    // last check at 10 s.
    Tap(Part(toast)); // leads on to the next one
    Run(1);
    EXPECT_EQ(Text(toast + "/des"), "A tie");
    // The seats follow the message, c before a, and aren't sorted by number.
    EXPECT_EQ(Seats(toast), "3 1 ");
    Run(4);
    EXPECT_FALSE(Shows(toast));
}

TEST_F(WolfTipsTest, TheMorningTellsOfEverybodyWhoIsOut) {
    const std::string panel = tips + "Toasts/jieguoplane";
    auto page = LRSController::View()->tipshowplane;
    page->OpenDayNightResult(true, {"d", "7", "a", "c"});
    Run(1);
    EXPECT_EQ(Seats(panel), "5 4 1 3 ");
    // Opened again over the first result, without closing it, and with nobody named: the four
    // seats of the call before must be gone, and the text must change with them.
    page->OpenDayNightResult(true);
    Run(1);
    EXPECT_EQ(Seats(panel), "");
    EXPECT_EQ(Text(panel + "/jiesuandes"), "Everybody slept well");
    Watcher::Dispatch(M::LRSclosedaynightresult);
    EXPECT_FALSE(Shows(panel));
}

TEST_F(WolfTipsTest, AVoteShowsWhoWasForWhom) {
    const std::string title = exile + "/Panel/Top/titletex", rows = exile + "/Panel/Votes";
    // The seats of the rows are read in one go. In the first case 2 was chosen by 1 and 4, then 1
    // was chosen by 3, and the last 2 is b, who chose nobody. A vote without winners is a tie,
    // whereas a null vote means that nobody was voted out and leaves no rows.
    struct {
        Shared<Protos::VoteResultPush> vote;
        const char *title, *seats; // for each row: who was chosen, and by whom
    } cases[] = {
        {Vote({"b"}, {{"a", "b"}, {"b", ""}, {"c", "a"}, {"7", "b"}}), "[2] was voted out",
         "2 1 4 1 3 2 "},
        {Vote({"a", "b"}, {{"a", "b"}, {"b", "a"}}), "A tie: [1], [2]", "2 1 1 2 "},
        {Vote({}, {{"c", ""}}), "A tie", "3 "},
        {nullptr, "Nobody was voted out", ""},
    };
    for (const auto& one : cases) {
        Watcher::Dispatch(M::LRSshowfangzhuresultplane, true, one.vote);
        Run(0.1);
        EXPECT_EQ(Text(title), one.title);
        EXPECT_EQ(Seats(rows), one.seats) << one.title;
        // Closing takes effect at once, without a Run, and lets the next case start from a hidden
        // page.
        Watcher::Dispatch(M::LRSshowfangzhuresultplane, false, nullptr);
        EXPECT_FALSE(Shows(exile));
    }
}

TEST_F(WolfTipsTest, TheStoryTellsWhatHappened) {
    using enum eLRSEvent;
    // Makes an event by b in round 2 unless told otherwise. Its vote result is present even when
    // there are no winners, so the cells meet an empty result here and not a null one.
    auto event = [](eLRSEvent topic, const M::UserIds& targets, const M::UserIds& winners = {},
                    int round = 2) {
        auto made = Create<LRSEvent>();
        made->topic = topic;
        made->round = round;
        made->users = {"b"};
        made->targets = targets;
        made->createtime = 137;
        made->voteResultPush = Vote(winners, {});
        return made;
    };
    // The start of the talk is at 100 and the made events are at 137, which gives the 37 s below.
    // Without the start there is nothing to subtract from, and the text does without a length.
    auto before = event(EventTalkStart, {});
    before->createtime = 100;
    struct {
        // Two winners alone don't tell how the sheriff's vote went on: with no targets there is no
        // sheriff, with both as targets they talk again. In round 1 the morning's line stays
        // hidden although somebody is named.
        const char* cell;
        Shared<LRSEvent> event, before;
        const char *label, *text; // no text: it doesn't show
    } cases[] = {
        {"dayitem", event(EventDayLight, {"a", "c"}), {}, "desvalue", "Out last night: [1], [3]"},
        {"dayitem", event(EventDayLight, {}), {}, "desvalue", "Everybody slept well"},
        {"dayitem", event(EventDayLight, {"a"}, {}, 1), {}, "desvalue", nullptr},
        {"desitem",
         event(EventPoliceVoteEnd, {}, {"a", "b"}),
         {},
         "desvalue",
         "There is no sheriff"},
        {"desitem",
         event(EventPoliceVoteEnd, {"a", "b"}, {"a", "b"}),
         {},
         "desvalue",
         "A tie. They talk once more: [1], [2]"},
        {"desitem", event(EventPoliceTransferDone, {}), {}, "desvalue", "Nobody gets the badge"},
        {"desitem", event(EventHuntDone, {"c"}), {}, "desvalue", "The hunter took [3] along"},
        {"othertalkitem", event(EventTalkDone, {}), before, "Words/_des", "Talked for 37 s"},
        {"othertalkitem", event(EventTalkDone, {}), {}, "Words/_des", "Has talked"},
    };
    for (const auto& one : cases) {
        // A new cell for each case, destroyed at its end, so that no text or hidden label is
        // carried over from the case before.
        auto cell = engine::BuildTemplate(std::string("UI/SceneModule/LRS/Events/") + one.cell,
                                          At("UGUI/UILayerPop"));
        cell->Get<LRSEventitem>()->SetData(one.event, one.before);
        auto label = cell->Find(one.label);
        EXPECT_EQ(label->IsActive(), one.text != nullptr);
        if (one.text)
            EXPECT_EQ(label->Get<engine::Label>()->Text(), one.text);
        DestroyNow(cell);
    }
}

TEST_F(WolfTipsTest, AClosedCountdownStaysClosed) {
    auto countdown = LRSController::View()->daojishiplane;
    countdown->StartGameDoajiShi();
    Run(1.5);
    EXPECT_TRUE(Shows("startDaojiPlane/plane/Two"));
    Watcher::Dispatch(M::LRSclosestartdaojishi);
    // Started at 1.5 s of the old countdown, in the same moment as the close. If the old one still
    // ran, it would end 1.5 s into the new one and close it.
    countdown->StartGameDoajiShi(); // this belongs to the next game
    // The new countdown is now at 2.5 s, in its third second, hence One. A second later, at 3.5 s,
    // it is over.
    Run(2.5);
    EXPECT_TRUE(Shows("startDaojiPlane/plane/One"));
    Run(1);
    EXPECT_FALSE(Shows("startDaojiPlane/plane"));
}

// The link of whoever comes back broke in the middle of a turn.
TEST_F(WolfTipsTest, WhoComesBackWaitsNoLongerThanTheOthers) {
    // These lengths are the whole that the ring and the bar are measured against: 15 s left of 30
    // s is 0.5.
    LRSCfg::DurationExile = LRSCfg::DurationHunt = LRSCfg::DurationPoliceTransfer = 30;
    constexpr long long now = 1'790'000'000;
    // The page must know the server's time first, since the time left comes from the distance
    // between it and CreateTime.
    ServerDay::Hear(now);
    for (auto topic : {eLRSEvent::EventExileStart, eLRSEvent::EventHuntStart,
                       eLRSEvent::EventPoliceTransferStart}) {
        Protos::WEvent event;
        event.Topic = std::uint32_t(topic);
        event.Users = {"a", "b"};
        event.CreateTime = now - 15;
        LRSEventCtr::Instance()->ReconnectEventPush({event});
        // Either text is right, as the clock goes on between the event and the check and the
        // seconds are rounded.
        const std::string left = Text("titleBar/time/left");
        EXPECT_TRUE(left == "0:15" || left == "0:16") << left << ", " << EnumName(topic);
        EXPECT_NEAR(Part("titleBar/time")->GetBelow<engine::TimeRing>()->Value(), 0.5, 0.05);
        if (topic != eLRSEvent::EventExileStart)
            continue;
        // T is what is left of the vote, not its full length. Measured against T the bar would be
        // full, but against DurationExile it is at 15 / 30.
        Protos::VoteStartPush own;
        own.Topic = eLRSVote::VOTE_EXILE;
        own.T = 15;
        LRSVoteCtr::Instance()->StartVote(own);
        EXPECT_NEAR(Part("fangzhuplane")->GetBelow<engine::Progress>()->Value(), 0.5, 0.05);
    }
    Protos::WEvent full;
    full.Topic = std::uint32_t(eLRSEvent::EventFull);
    // Two seconds of the countdown have passed already, so it mustn't begin again at Three.
    full.CreateTime = now - 2;
    LRSEventCtr::Instance()->ReconnectEventPush({full});
    EXPECT_FALSE(Shows("startDaojiPlane/plane/Three"));
}

TEST_F(WolfTipsTest, AfterAGameAllCardsAreOpenAndTheNextOneComesByItself) {
    auto people = LRSDataCtr::Instance();
    // The wolves are on seats 1 and 4, which leaves 2, 3 and 5 to the village. Only a has a cause
    // of death, and as the first wolf a is also the first child of the grid read below.
    people->GetData("a")->identity = people->GetData("7")->identity = eLRSIdentity::Wolf;
    people->GetData("a")->Killed = int(LRSKilled::ByVote);
    auto game = LRSController::GetInstance();
    game->OpenResultView();
    Watcher::Dispatch(M::LRSshowgameresultplane, true, 3);
    auto result = game->resultView->Frame()->Find("resultnode/Result");
    EXPECT_EQ(Seats(result->Find("Sides/Wolves")), "1 4 ");
    EXPECT_EQ(Seats(result->Find("Sides/Village")), "2 3 5 ");
    EXPECT_TRUE(result->Find("nobody")->IsActive());
    EXPECT_EQ(result->Find("Sides/Wolves/Grid")
                  ->Child(0)
                  ->Find("deadresult")
                  ->Get<engine::Label>()
                  ->Text(),
              "Voted out");
    // The page closes by itself between 14.5 and 15.5 s after the result, and resultView is empty
    // from then on.
    Run(14.5);
    EXPECT_TRUE(game->resultView);
    Run(1);
    EXPECT_FALSE(game->resultView);
}

TEST_F(WolfTipsTest, SomebodysCardShowsTheirOwnNumbers) {
    const std::string card = "userinfoPlane/userinfonode/userinfoplane/";
    // Handed out in the order of the questions: a's record, b's record, the follow, and its
    // refused undoing. The robot must ask nothing, or it would use up b's answer.
    answers = {R"({"code": "0", "user_info": {"user_id": "a", "fans_num": 31}})",
               R"({"code": "0", "user_info": {"user_id": "b", "fans_num": 52}})",
               R"({"code": "0", "follow": 1})", R"({"code": "1", "msg": "not now"})"};
    // Keeps a's answer back until the robot's card is open. When it then arrives, it must not fill
    // in a card that shows somebody else.
    holds = true;
    Watcher::Dispatch(M::LRSshowuserinfoplanes, LRSDataCtr::Instance()->GetData("a"));
    Await([this] { return questions.size() == 1; });
    EXPECT_FALSE(IsBusy()) << "nobody could vote until the answer";
    Watcher::Dispatch(M::LRSshowuserinfoplanes, LRSDataCtr::Instance()->SetData("uid:5", 9));
    holds = false;
    Run(0.5);
    EXPECT_FALSE(Shows(card + "counts")); // robots have no record
    EXPECT_FALSE(Shows(card + "Who/guanzhuBtn"));
    Watcher::Dispatch(M::LRSshowuserinfoplanes, LRSDataCtr::Instance()->GetData("b"));
    Run(0.1);
    // Measured before b's numbers arrive and again after, since a row that appears late must not
    // push the buttons below it.
    const float guesses = Part(card + "Guesses")->Position().y;
    Await([&] { return Text(card + "counts/Fans/fensinum") == "52"; });
    Run(0.1);
    EXPECT_EQ(Part(card + "Guesses")->Position().y, guesses) << "away from the finger";

    Tap(Part(card + "Who/guanzhuBtn/no"));
    Await([&] { return Shows(card + "Who/guanzhuBtn/yes"); });
    // The user counts as a fan at once: 52 + 1, without another question for the record.
    EXPECT_EQ(Text(card + "counts/Fans/fensinum"), "53");
    AllowErrors("Http request complete error");
    Tap(Part(card + "Who/guanzhuBtn/yes"));
    // First the question has to be out, then the button has to be free again. The second wait
    // alone could end before the question was even asked.
    Await([&] { return questions.size() >= 4; });
    // After a refusal all stays, and may be tried again.
    Await([&] { return !Part(card + "Who/guanzhuBtn/yes")->Get<engine::Button>()->IsBusy(); });
    EXPECT_TRUE(Shows(card + "Who/guanzhuBtn/yes"));
    EXPECT_EQ(Text(card + "counts/Fans/fensinum"), "53");
}
