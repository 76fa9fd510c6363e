// The panels of the ship's page, and the page at the end of a game.
#include "core/timers/TimeManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/panels/SKResultCtr.h"
#include "games/spacewolf/panels/SKResultUserItem.h"
#include "games/spacewolf/panels/SKResultView.h"
#include "games/spacewolf/panels/SKUserItem.h"
#include "games/table/PlayerChoice.h"
#include "proto/spacewolf.pb.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using M = SKmessages;

namespace {

// Checks the ship's panels and the result page through the messages they react to: a test builds a
// panel, dispatches on Watcher or taps a node, runs some frames and looks at which nodes are
// active. ShipPanels sets up the controllers and ten seated players with self on seat 1, and
// ShipSeats adds a panel whose seats are filled. The result tests hand SKResultCtr a finished game
// made by Finish() and prepare the server's replies in answers, in the order in which they will be
// asked for.
constexpr const char* self = "7"; // as Api signs in

class ShipPanels : public Api {
protected:
    ShipPanels() {
        HoldSideways();
        AllowErrors("ai  not   exist"); // nobody has an avatar
        AllowErrors("resolve host");    // or a head
        auto timers = Create<Node>("Timers");
        timers->Persist();
        timers->Add<brask::TimeManager>()->SetEnabled(false); // the room itself isn't there
        MainAccountData::Instance()->userBase->nickname = "Juno";
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::SKController,
                                                                   "SKController");
        SKUserCtr::Instance()->SetData(self, 1);
        for (int seat = 2; seat <= 10; ++seat)
            SKUserCtr::Instance()->SetData(Person(seat), seat);
    }

    static std::string Person(int seat) { return "uid" + ToText(seat); }
    // Returns the user that SKUserCtr holds for the seat, not a separate one, so a test can change
    // an identity through it and then dispatch the same user.
    static M::User Of(int seat) {
        return SKUserCtr::Instance()->GetData(seat == 1 ? self : Person(seat));
    }
    // Runs a frame before returning, so that the panel is up when the first message is dispatched.
    static Ref<Node> Panel(const std::string& name) {
        auto panel =
            engine::BuildTemplate("UI/SceneModule/SpaceKill/" + name, At("UGUI/UILayerPop"));
        Run(0.04);
        return panel;
    }
};

class ShipSeats : public ShipPanels {
protected:
    ShipSeats() {
        for (int seat = 1; seat <= 10; ++seat)
            Watcher::Dispatch(M::SKuserinfo, Of(seat), true);
        Watcher::Dispatch(M::SKshowuserplane, true);
        Run(0.04);
    }
    // Takes the items to be in the order of the seats, counted from 1: seat 6 is the item at index
    // 5.
    Ref<SKUserItem> Seat(int sit) const {
        return panel->GetAllBelow<SKUserItem>()[std::size_t(sit - 1)];
    }
    bool Shows(int sit, const char* part) const {
        return Seat(sit)->ThisNode().Find("Row/" + std::string(part))->IsActive();
    }
    // Built after the ShipPanels constructor and before the body of ShipSeats(), so the players
    // already sit and the panel is there when their messages are dispatched.
    Ref<Node> panel = Panel("SKuserplane");
};

// The counts are picked to give a definite ranking. TaskCount equals the seat, so higher seats
// come first, but the 20 votes of seat 2 lift it above seat 10. Of the two wolves, seat 9 has more
// kills and more tasks than seat 4.
Protos::SGameFinishPush Finish(SKGameResult result) {
    Protos::SGameFinishPush push;
    push.Winner = std::uint32_t(result);
    for (int seat = 1; seat <= 10; ++seat) {
        Protos::SUser user;
        user.UserId = seat == 1 ? self : "uid" + ToText(seat);
        user.Identity =
            std::uint32_t(seat == 4 || seat == 9 ? eSKIdentity::Bader : eSKIdentity::Gooder);
        user.KillCount = seat == 9 ? 3 : 1;
        user.TaskCount = std::uint32_t(seat);
        user.VoteCount = seat == 2 ? 20 : 0;
        push.Users.push_back(user);
    }
    return push;
}

// Each seat is followed by a space, the last one too, which is why the expected rankings end with
// one.
std::string Ranking() {
    std::string seats;
    for (const auto& user : SKResultCtr::Instance()->GetSortUsers())
        seats += ToText(user->Sit) + " ";
    return seats;
}

} // namespace

// -- What all are told ------------------------------------------------------------------------------------------------

TEST_F(ShipPanels, CountDownOnceForEachGame) {
    auto panel = Panel("SKTipsPlane");
    // Names the first digit that is active and adds " grows" while its scale isn't one yet.
    auto digit = [&] {
        for (const char* one : {"Three", "Two", "One"})
            if (auto node = panel->FindDeep(one); node->IsActive())
                return std::string(one) + (node->LocalScale() == Vector3::One ? "" : " grows");
        return std::string("none");
    };
    // The same message comes four times. The fourth must not start the count again, so "One" is
    // expected twice.
    for (const char* expected : {"Three", "Two", "One", "One"}) {
        Watcher::Dispatch(M::SKshowdaojishi, 1);
        Run(0.6);
        EXPECT_EQ(digit(), expected);
    }
    // A 0 takes the digits away and allows a new count. No frame runs after the next 1, so "Three"
    // is caught while it is still growing.
    Watcher::Dispatch(M::SKshowdaojishi, 0);
    EXPECT_EQ(digit(), "none");
    Watcher::Dispatch(M::SKshowdaojishi, 1);
    EXPECT_EQ(digit(), "Three grows");
}

TEST_F(ShipPanels, AlarmShowsWhomItKnows) {
    auto panel = Panel("SKTipsPlane");
    // "gone" has no seat and counts as no body: alone it gives the same as an empty list, and next
    // to uid3 it leaves the first place to uid3. One panel serves all four cases, so each must
    // also switch off what the one before had shown.
    struct {
        M::UserIds bodies;
        const char* shown;
    } alarms[] = {{{}, "nohave "},
                  {{"gone"}, "nohave "},
                  {{"gone", Person(3)}, "have target1info "},
                  {{Person(3), Person(4), Person(5)}, "have target1info targetinfo2 "}};
    for (const auto& alarm : alarms) {
        Watcher::Dispatch(M::SKshowbaogaoplane, self, alarm.bodies);
        std::string shown;
        for (const char* part : {"have", "nohave", "target1info", "targetinfo2"})
            if (panel->FindDeep(part)->IsActive())
                shown += part + std::string(" ");
        EXPECT_EQ(shown, alarm.shown);
    }
    // An empty list alone would show "nohave"; the empty caller means that there is no alarm to
    // show.
    Watcher::Dispatch(M::SKshowbaogaoplane, "", {});
    EXPECT_FALSE(panel->FindDeep("nohave")->IsActive());
}

TEST_F(ShipPanels, ThePortraitOfWhoHasLeftIsTheirHead) {
    auto panel = Panel("SKTipsPlane");
    auto result = Create<Protos::SVoteResultPush>();
    result->Winner = {Person(3)};
    result->Identity[Person(3)] = unsigned(eSKIdentity::Gooder);
    Watcher::Dispatch(M::SKshowvoteresult, result);
    auto head = panel->FindDeep("haveNode")->Find("Picture/Portrait/Head");
    EXPECT_TRUE(head->IsActive());
    // A null result clears the panel, and the head has to go with it.
    Watcher::Dispatch(M::SKshowvoteresult, nullptr);
    EXPECT_FALSE(head->IsSwitchedOn());
}

TEST_F(ShipPanels, VoicesLookTheSameOnEveryPage) {
    auto below = Panel("UISpaceKill"), results = Panel("UISKResult");
    results->Find("resultnode")->SetActive(true);
    auto isOpen = [](const Ref<Node>& page, const char* button) {
        return page->FindDeep(button)->Find("open")->IsActive();
    };
    // Taps go to the result page alone, but both pages must follow. The first tap opens speakBtn
    // and closes listenBtn, which starts open, hence the opposite expectation; the second round
    // turns both back.
    for (bool open : {true, false}) {
        Tap(results->FindDeep("speakBtn"));
        EXPECT_EQ(isOpen(results, "speakBtn"), open);
        EXPECT_EQ(isOpen(below, "speakBtn"), open);
        Tap(results->FindDeep("listenBtn"));
        EXPECT_EQ(isOpen(below, "listenBtn"), !open);
    }
}

// -- Seats ------------------------------------------------------------------------------------------------------------

TEST_F(ShipSeats, SayWhatOneKnows) {
    const char *asleep = "Content/Texts/deadtip", *offline = "Content/Texts/offlinetip",
               *wolf = "Content/identityhuai";
    Watcher::Dispatch(M::SKshowDeadOrOffine, true, Of(3), int(SKSeatCover::Offline));
    EXPECT_TRUE(Shows(3, offline));
    // Being asleep takes the place of being offline, and taking the offline mark away afterwards
    // must not wake the player.
    Watcher::Dispatch(M::SKshowDeadOrOffine, true, Of(3), int(SKSeatCover::Dead));
    EXPECT_TRUE(Shows(3, asleep));
    EXPECT_FALSE(Shows(3, offline));
    Watcher::Dispatch(M::SKshowDeadOrOffine, false, Of(3), int(SKSeatCover::Offline));
    EXPECT_TRUE(Shows(3, asleep)) << "who has a link again sleeps on";
    Watcher::Dispatch(M::SKshowDeadOrOffine, true, Of(4), int(SKSeatCover::Offline));
    // The player leaves seat 4 and someone sits down there, and the offline mark must not pass to
    // them.
    for (bool sits : {false, true})
        Watcher::Dispatch(M::SKuserinfo, Of(4), sits);
    EXPECT_FALSE(Shows(4, offline)) << "that was who sat there before";

    Of(8)->Identity = eSKIdentity::Bader;
    Watcher::Dispatch(M::SKsetIdentity, Of(8));
    Watcher::Dispatch(M::SKsetIdentity, Of(2));
    EXPECT_TRUE(Shows(8, wolf));
    EXPECT_FALSE(Shows(2, wolf));
    // A null user takes the mark off the seats, here off seat 8.
    Watcher::Dispatch(M::SKsetIdentity, nullptr);
    EXPECT_FALSE(Shows(8, wolf));
}

TEST_F(ShipSeats, OnlyCandidatesCanBeTapped) {
    auto choice = PlayerChoice::Instance();
    Watcher::Dispatch(M::SKuserinfo, Of(6), false);
    choice->Begin({{Person(2), Person(6)}, [](const std::string&) {}});
    // Seat 2 is tapped first and becomes the choice. Seat 5 is no candidate, so neither later tap
    // may change it.
    for (int seat : {2, 5, 6}) { // the player on seat 6 has left
        Tap(Seat(seat)->ThisNode().Find("Row"));
        EXPECT_EQ(choice->Chosen(), Person(2));
    }
    EXPECT_TRUE(Shows(2, "bglan"));
    EXPECT_FALSE(Shows(5, "bglan"));
    // Ending the choice clears it along with the highlight, and a tap on a former candidate does
    // nothing any more.
    choice->End();
    Tap(Seat(2)->ThisNode().Find("Row"));
    EXPECT_EQ(choice->Chosen(), "");
    EXPECT_FALSE(Shows(2, "bglan"));
}

TEST_F(ShipSeats, WhoTalksComesForward) {
    // How far the row has moved sideways from its resting place at 0.
    auto aside = [&](int sit) {
        return Seat(sit)->ThisNode().Find("Row")->Rectangle().AnchoredPosition().x;
    };
    for (int sit : {5, 6}) {
        Watcher::Dispatch(M::SKshowfayantip, true, sit);
        Watcher::Dispatch(M::SKshowtalktime, sit, 12);
    }
    Run(0.5);
    // Both rows move by the same distance but in opposite directions, and half a second is enough
    // to get there and back.
    EXPECT_FLOAT_EQ(aside(5), 70);
    EXPECT_FLOAT_EQ(aside(6), -70);
    Watcher::Dispatch(M::SKshowfayantip, false, 6);
    Run(0.5);
    EXPECT_FLOAT_EQ(aside(6), 0);
    EXPECT_FALSE(Shows(6, "Content/yuyintime"));
}

// -- The end ----------------------------------------------------------------------------------------------------------

TEST_F(ShipPanels, WinnersStandFirst) {
    answers = {R"({"code": "0", "follow_status": []})"};
    // The first two results are wins over the wolves, the last two are won by them. Just the two
    // groups change places; the order within each, 2 10 8 7 6 5 3 1 and 9 4, stays.
    struct {
        SKGameResult result;
        const char* ranking;
    } ends[] = {{SKGameResult::GameResultBaderGone, "2 10 8 7 6 5 3 1 9 4 "},
                {SKGameResult::GameResultTaskComplete, "2 10 8 7 6 5 3 1 9 4 "},
                {SKGameResult::GameResultTaskExceeded, "9 4 2 10 8 7 6 5 3 1 "},
                {SKGameResult::GameResultGooderEqBader, "9 4 2 10 8 7 6 5 3 1 "}};
    for (const auto& end : ends) {
        SKResultCtr::Instance()->GameResultPush(Finish(end.result));
        EXPECT_EQ(Ranking(), end.ranking);
    }
}

TEST_F(ShipPanels, ResultsOpenWithoutTheServer) {
    AllowErrors("Http request complete");
    // In the order of the requests: the first question about whom one follows is refused, the one
    // after tapping "again" is answered, then the first attempt to follow is refused and the
    // second succeeds.
    answers = {R"({"code": "403", "message": "Not now"})",
               R"({"code": "0", "follow_status": [{"user_id": "uid2", "gender": 1, "follow": 0},
                                                  {"user_id": "uid3", "gender": 2, "follow": 1}]})",
               R"({"code": "403", "message": "Not now"})", R"({"code": "0", "follow": 1})"};
    SKResultCtr::Instance()->GameResultPush(Finish(SKGameResult::GameResultTaskComplete));
    // The results must survive this reset, since they are still being looked at.
    Watcher::Dispatch(M::SKRESETDATA,
                      {SKReset::NextGame}); // the room below is ready for the next game
    auto page = SKController::GetInstance()->resultView->Frame();
    auto again = page->FindDeep("again");
    Await([&] { return again->IsActive(); });
    Run(0.1);
    EXPECT_FALSE(page->FindDeep("titlehao")->Get<engine::Label>()->Layout().IsCut());
    auto rows = page->GetAllBelow<SKResultUserItem>();
    ASSERT_EQ(rows.size(), 10u);
    // Rows are in the order of the ranking, not of the seats: row 0 is seat 2 and row 6 is seat 3.
    auto follow = [&](int row) { return rows[std::size_t(row)]->ThisNode().FindDeep("addfriend"); };
    // Until the server has said who is followed, there is no button to follow anyone.
    EXPECT_FALSE(follow(0)->IsActive());

    Tap(again);
    Await([&] { return follow(0)->IsActive(); });
    EXPECT_FALSE(again->IsActive());
    EXPECT_FALSE(follow(6)->IsActive()) << "seat 3 is followed already";
    auto button = follow(0)->Get<engine::Button>();
    for (int attempt : {1, 2}) { // the first one is refused
        // Holding the answer back leaves the request open long enough to see that the button can't
        // be tapped a second time.
        holds = true;
        Tap(follow(0));
        EXPECT_FALSE(button->IsInteractable());
        holds = false;
        Await([&] { return button->IsInteractable(); });
        // After the refusal the button stays for another try; once following has worked it
        // disappears.
        EXPECT_EQ(follow(0)->IsActive(), attempt == 1);
        if (attempt == 1)
            EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");
    }
    EXPECT_TRUE(std::ranges::any_of(
        questions, [](const auto& question) { return question.body.contains("user_id_f=uid2"); }));

    EXPECT_TRUE(SKResultCtr::Instance()->GetFolloeData("uid2"));
    // While this answer is held back, the rows have to rely on what is already known. uid2 must
    // not be offered again, and neither may anyone whose state hasn't been told yet.
    holds = true; // the answer after the next game
    SKResultCtr::Instance()->GameResultPush(Finish(SKGameResult::GameResultTaskComplete));
    for (const auto& row : page->GetAllBelow<SKResultUserItem>())
        EXPECT_FALSE(row->ThisNode().FindDeep("addfriend")->IsActive()) << "followed by now";
}
