// Basketball: the bar decides what a throw is worth, the points count when the ball is there, and a round with a clock
// ends in the ranking.
#include "components/framework/TriggerExtendComponent.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/BasketBallController.h"
#include "components/sport/RankFireListComponent.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Each test starts with a signed-in user "uid5" whose avatar stands 3 in front of the origin,
// where the hoops are built. The joystick's messages reach PlayerController from construction to
// destruction, so a test can make the avatar walk by dispatching movehandle.
class BasketballTest : public OwnAvatar {
protected:
    BasketballTest() {
        MainAccountData::Instance()->userBase->user_id = "uid5";
        MainAccountData::Instance()->userBase->nickname = "Juno";
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::UniversalMatchController, "UniversalMatchController");
        player->ThisNode().SetPosition({0, 0.02f, 3});
        // The same input_ goes to On here and to Off in the destructor, which is why it is a
        // member and not a temporary.
        Watcher::On(MessageTypes::movehandle, input_);
    }
    ~BasketballTest() override { Watcher::Off(MessageTypes::movehandle, input_); }
    // Its ring is 2 above the origin.
    static Ref<BasketBallBinderComponent> Hoop(const char* more = "", const char* name = "hoop") {
        auto node = Create<Node>(name);
        // The extra JSON is put in just before the closing brace, so a caller's text has to begin
        // with a comma, as in ,"timeLimit":3. The box of 12 x 4 x 12 is the court around the hoop.
        PlaceThing(
            node, name,
            std::string(
                R"({"componentkey":"BasketBallSave","targetPoint3fen":{"y":2},"targetPoint2fen":{"y":2})") +
                more + "}",
            R"({"componentkey":"BoxExtendSave","LocalScale":{"x":12,"y":4,"z":12}})");
        return node->Get<BasketBallBinderComponent>();
    }
    // Lets go when the bar reaches this value on its way up.
    void LetGoAt(float bar) {
        auto slider = Node::FindInWorld("worldCanvas")->GetBelow<engine::Slider>();
        // The loop stops in the first step that takes the bar from below the value to it or past
        // it. For 0.5 a step from 0.498 to 0.503 ends it, while the way down from 0.503 to 0.498
        // doesn't, as the earlier value isn't below 0.5. Starting with 1 means that at least one
        // step runs before a crossing can be seen, and the steps are short so that the bar is
        // caught close to the value.
        for (float before = 1; !(before < bar && slider->Value() >= bar); Run(0.005, 0.005))
            before = slider->Value();
        // No time passes between pressing and releasing, so the bar can't move on in between.
        Watcher::Dispatch(MessageTypes::jumphandleEnter);
        Watcher::Dispatch(MessageTypes::jumphandleExit);
    }
    // After these 0.95 s the throw's motion is over, and tests rely on the avatar being able to
    // walk or to throw again. The ball may still be on its way, so whoever checks points has to
    // run longer.
    void ThrowAt(float bar) {
        LetGoAt(bar);
        Run(0.95);
    }
    // Counts the balls in the whole world, whoever threw them, and also those that have already
    // come down.
    static int Balls() { return int(Node::FindBehaviours<BasketBallController>().size()); }

private:
    Callback<float, float> input_{PlayerController::GetInstance(), &PlayerController::SetInput};
};

} // namespace

TEST_F(BasketballTest, TheBarDecidesAndTheBallCountsWhenItIsThere) {
    auto hoop = Hoop();
    Run(0.1);
    // Clicking the hoop begins a round. While it lasts IsContorl is false, and the tests use its
    // return to true as the sign that the round is over.
    hoop->ClickEventHandler(true);
    Run(0.3);
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    // Pairs of the bar's value and the points expected for it. They are best around the middle and
    // fall off to both sides: 3 at 0.5, 2 at 0.35 and 0.6, nothing at 0.2 and 0.8. The avatar
    // doesn't move between these throws, so only the bar differs.
    const std::pair<float, int> throws[] = {{0.2f, 0}, {0.35f, 2}, {0.5f, 3}, {0.6f, 2}, {0.8f, 0}};
    for (auto [bar, points] : throws) {
        // The count adds up over the round, so each throw is judged by the difference. After 0, 2
        // and 3 points it stands at 5, and the throw at 0.6 has to take it to 7.
        int before = hoop->throwBasketBallCount;
        ThrowAt(bar);
        // The points come with the ball, not with the release, so it needs time to arrive.
        Run(1.5);
        EXPECT_EQ(hoop->throwBasketBallCount - before, points) << bar;
    }
    EXPECT_GT(Balls(), 0);
    ThrowAt(0.5f);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Vector3 from = player->ThisNode().Position();
    Run(0.5);
    EXPECT_GT((player->ThisNode().Position() - from).Length(), 1)
        << "one walks again after a throw";
    // Back to the starting place, so that the walk just made doesn't take the avatar out of the
    // court before the next throw.
    player->ThisNode().SetPosition({0, 0.02f, 3});
    // No new movehandle is sent for this throw. The last one, (0, 1), still holds, and the avatar
    // has to go on by it when the throw is over, since a thumb that doesn't move sends nothing.
    Watcher::Dispatch(MessageTypes::jumphandleEnter);
    Watcher::Dispatch(MessageTypes::jumphandleExit);
    from = player->ThisNode().Position();
    Run(2);
    EXPECT_GT((player->ThisNode().Position() - from).Length(), 1) << "with the thumb at rest, too";

    from = {0, 0, 20}; // out of the court
    // The court reaches 6 from the hoop to each side, so z = 20 is far beyond it. Leaving it ends
    // the round: the controls come back and the canvas with the bar goes.
    player->ThisNode().SetPosition(from);
    Run(1);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_GT((player->ThisNode().Position() - from).Length(), 1) << "and beyond the court";
    // Lets go of the joystick, or the avatar would walk on through the 12 s below.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    EXPECT_FALSE(Node::FindInWorld("worldCanvas"));
    // Balls outlive the round they were thrown in, but not for longer than this.
    Run(12);
    EXPECT_EQ(Balls(), 0);
}

TEST_F(BasketballTest, WhoThrowsAgainAtOnceHasABall) {
    auto hoop = Hoop();
    Run(0.1);
    hoop->ClickEventHandler(true);
    Run(0.3);
    LetGoAt(0.5f);
    // A walk through the first throw in small steps, to stop between the ball's release and the
    // end of the motion.
    Run(0.37, 0.01); // it has left the hands, which are still up
    Watcher::Dispatch(MessageTypes::jumphandleEnter);
    Watcher::Dispatch(MessageTypes::jumphandleExit);
    Run(1.5);
    // The first throw at 0.5 is worth 3. The second takes the bar where it is 0.37 s later, which
    // is worth 2. A second throw without a ball would leave the count at 3.
    EXPECT_EQ(hoop->throwBasketBallCount, 3 + 2);
}

TEST_F(BasketballTest, TheBarIsInSightHoweverThePhoneIsHeld) {
    auto hoop = Hoop();
    Run(0.1);
    hoop->ClickEventHandler(true);
    for (auto held : {engine::Orientation::LandscapeLeft, engine::Orientation::Portrait}) {
        engine::Device::SetOrientation(held); // the phone is turned in the middle of a round
        Run(0.1);
        auto eye = Node::FindInWorld("worldCamera")->Get<engine::Camera>();
        auto bar = Node::FindInWorld("worldCanvas")->GetBelow<engine::Slider>();
        for (Vector3 corner : bar->ThisNode().Rectangle().Corners()) {
            // In the viewport both coordinates run from 0 to 1 across the screen, whatever its
            // shape, so one rectangle serves both orientations. Each corner is checked, as a bar
            // whose middle is in sight may still be cut off at its ends.
            const Vector3 place = eye->WorldToViewport(corner);
            EXPECT_TRUE(engine::Rect(0, 0, 1, 1).Contains({place.x, place.y}))
                << EnumName(held) << " " << place.x << " " << place.y;
        }
    }
}

TEST_F(BasketballTest, TheClockEndsARound) {
    auto hoop = Hoop(R"(,"istimeLimit":true,"timeLimit":3)");
    Run(0.1);
    hoop->ClickEventHandler(true);
    ASSERT_TRUE(UniversalMatchController::Page());
    Run(1.5);
    // 1.5 of the 3 s are left, and the text drops the fraction.
    EXPECT_EQ(TextAt("m_timeParent_Text"), "1 s");
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    // Now 0.5 s is left, which is 0 whole seconds, and with that the round is over. It ends before
    // the full 3 s have passed.
    Run(1);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_FALSE(UniversalMatchController::Page());

    hoop->ClickEventHandler(true);
    // A broken link must not end the round that has just begun.
    Watcher::Dispatch("TakeRideReconnect"); // the link is lost
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl) << "its points would be";

    // The scene ends in the middle of a round.
    SceneElement::ForgetAll();
    // Destroying the hoop has to undo what its round did to the avatar: the controls come back and
    // the avatar's reference to the hoop is cleared. The avatar itself has to survive.
    DestroyNow(&hoop->ThisNode());
    Run(0.1);
    ASSERT_TRUE(player);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_FALSE(player->basketBallBinderComponent);
}

TEST_F(BasketballTest, WhoReadsTheRankingReadsOnAfterTheRound) {
    auto hoop = Hoop(R"(,"istimeLimit":true,"timeLimit":3)");
    Run(0.1);
    hoop->ClickEventHandler(true);
    // The ranking is opened in the middle of a round of 3 s, and the 4 s below take it past the
    // end. The clock's text has to go then, while the panel that is being read stays.
    UniversalMatchController::Page()->OpenRankList(Create<RankSyncHttp>(), TimeRankEnum::sco);
    Run(4);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_TRUE(Node::FindInWorld("m_ranklist_Panel"));
    EXPECT_FALSE(Node::FindInWorld("m_timeParent_Text"));
}

// A ball that is in the air when the time is over belongs to that round, not to the next one, whose points are posted.
TEST_F(BasketballTest, ALateBallDoesntCountForTheNextRound) {
    auto hoop = Hoop(R"(,"istimeLimit":true,"timeLimit":4)");
    Run(0.1);
    hoop->ClickEventHandler(true);
    Run(1.6, 0.01);
    // The throw is timed so that its ball is still in the air when the limit of 4 s ends the
    // round. Changing the limit, the wait or the ball's flight may break this, which the assertion
    // below would show.
    LetGoAt(0.5f);
    // Stops in the very step in which the round ends, so that the next one can begin while the
    // ball still flies. The bound of 300 steps, 3 s, keeps the test from running on for good if no
    // end comes.
    for (int i = 0; i < 300 && !PlayerController::GetInstance()->IsContorl; ++i)
        Run(0.01, 0.01);
    ASSERT_GT(Balls(), 0) << "it has come down already";
    hoop->ClickEventHandler(true);
    Run(1.8, 0.01);
    // The late ball was let go at 0.5 and would bring 3 points if the new round took it.
    EXPECT_EQ(hoop->throwBasketBallCount, 0);
}

TEST_F(BasketballTest, AnotherHoopHasItsOwnClock) {
    auto first = Hoop(R"(,"istimeLimit":true,"timeLimit":9)");
    auto timed = Hoop(R"(,"istimeLimit":true,"timeLimit":30)", "timed"), free = Hoop("", "free");
    Run(0.1);
    first->ClickEventHandler(true);
    Run(1);
    // A click on a second hoop takes over from the first without the first having been left.
    timed->ClickEventHandler(true);
    Run(0.5);
    ASSERT_TRUE(UniversalMatchController::Page());
    // Half a second of the 30 is gone. Had the first hoop's clock run on, it would show 7 s, as
    // 1.5 of its 9 s have passed.
    EXPECT_EQ(TextAt("m_timeParent_Text"), "29 s");
    // This hoop has no time limit, so the page with the clock has to close, and the two other
    // hoops must have stopped playing.
    free->ClickEventHandler(true);
    Run(0.1);
    EXPECT_FALSE(UniversalMatchController::Page());
    EXPECT_TRUE(free->isPlay() && !timed->isPlay() && !first->isPlay());
}

TEST_F(BasketballTest, OthersThrowForThemselves) {
    auto hoop = Hoop();
    auto record = Create<Protos::RoomUserInfo>();
    record->UserInfo.Make().UserId = "uid1";
    AiController::GetInstance()->CreateRoomUser(record, false);
    Protos::BasketballTarget target;
    target.Guid = "hoop";
    target.Userid = "uid1"; // a claim: servers don't say who pushes such a key
    target.Pos = {0, 2, 0};
    target.SliderFloat = 1;
    target.Effect = "http://elsewhere/fx"; // this hoop has no such effect
    // Tells the key either as part of the state that a newcomer gets, with a sender's name, or as
    // a fresh change with an empty one. The target is captured by reference, so each call sends
    // its fields as they are at that moment.
    auto tell = [&](bool isInitial) {
        SharedKeys::Tell("BasketballTarget", target.Serialize(),
                         {isInitial ? "uid1" : "", isInitial});
    };
    tell(true);
    EXPECT_EQ(Balls(), 0) << "thrown before the user came";
    // The same throw, told as a change, does make a ball.
    tell(false);
    EXPECT_EQ(Balls(), 1);
    // A target that is no number has to be dropped before a ball is made, so the count stays at 1.
    target.Pos = {0, std::numeric_limits<float>::quiet_NaN(), 0};
    tell(false);
    EXPECT_EQ(Balls(), 1);
    std::string log;
    // The sink writes into a local string by reference and so has to be removed before the test
    // ends. The 2 s let the ball arrive, which is when its effect would be looked for.
    int sink = Log::AddSink([&](Log::Level, std::string_view line) { log += line; });
    Run(2);
    Log::RemoveSink(sink);
    EXPECT_EQ(log.find("elsewhere"), log.npos) << log;
    // The ball of another user must not add to the count of this one.
    EXPECT_EQ(hoop->throwBasketBallCount, 0);
}

TEST_F(BasketballTest, WhoseLinkBreaksDoesntDribbleOnInOnePlace) {
    auto record = Create<Protos::RoomUserInfo>();
    record->UserInfo.Make().UserId = "1002";
    AiController::GetInstance()->CreateRoomUser(record, false);
    auto other = AiController::GetInstance()->GetAi("1002");
    Protos::BasketBallInput walks;
    walks.Userid = "1002";
    walks.IsEnable = true;
    walks.BasketAni = int(BallEventSet::walk);
    SharedKeys::Tell("BasketBallInput", walks.Serialize(), {});
    // Moves the other avatar a little, as a position from the network would, and returns the
    // animation half a second later. Each call needs a new x, or the avatar would have no way to
    // go.
    auto step = [&](float x) {
        Protos::SyncUserPosition place;
        place.X = x;
        other->AddSyncState(place);
        Run(0.5);
        return other->animator->Now().state;
    };
    EXPECT_EQ(step(0.1f), "basketball_walk");
    // No position comes for 2 s. The last input still says walk, but the avatar has to stand, with
    // the ball in hand.
    Run(2);
    EXPECT_EQ(other->animator->Now().state, "basketball_idle");
    // A new position alone brings the walk back, without the input being told again.
    EXPECT_EQ(step(0.2f), "basketball_walk") << "it is back";

    Run(3);
    walks.IsEnable = false; // it is back without the ball, and rides
    SharedKeys::Tell("BasketBallInput", walks.Serialize(), {});
    // With this flag set the avatar's state is not to be chosen by its walking. The ball's
    // animation has to end nevertheless, in plain "idle" and not in "basketball_idle".
    other->IsAnimatorStopUpdata = true;
    EXPECT_EQ(step(0.3f), "idle");
}

// The effect that shows when a ball arrives is found by its name, and the parts of the hoop have names, too.
TEST_F(BasketballTest, NobodyCarriesTheHoopAway) {
    auto hoop = Hoop();
    Ref<Node> ring = Create<Node>("ring", &hoop->ThisNode());
    auto record = Create<Protos::RoomUserInfo>();
    record->UserInfo.Make().UserId = "uid1";
    AiController::GetInstance()->CreateRoomUser(record, false);
    Protos::BasketballTarget target;
    target.Guid = "hoop";
    target.Userid = "uid1";
    target.Pos = {6, 1, 6};
    target.SliderFloat = 1;
    // The name given for the effect is that of the hoop's own child. If it were taken for the
    // effect, it would be moved to where the ball arrives, at (6, 1, 6), and the last check would
    // find it there.
    target.Effect = "ring";
    SharedKeys::Tell("BasketballTarget", target.Serialize(), {"", false});
    Run(4);
    EXPECT_EQ(ring->Position(), Vector3());
}

TEST_F(BasketballTest, TheRankingShowsTheFirstAndTheUser) {
    UniversalMatchController::Instance->OnpnViewVIEW();
    auto page = UniversalMatchController::Page();
    // Makes a ranking with places 1 to count and scores falling from 49, and with the user at the
    // given place, which may lie beyond the rows.
    auto ranking = [](int count, int own) {
        auto all = Create<RankSyncHttp>();
        for (int i = 1; i <= count; ++i) {
            auto row = Create<RankSyncHttp::RankSyncHttpItem>();
            row->user_rank = i;
            row->user_score = 50 - i;
            all->rank_list.push_back(row);
        }
        all->user_rank = own;
        all->user_score = 7;
        return all;
    };
    page->OpenRankList(ranking(9, 12), TimeRankEnum::sco);
    auto rows = At("m_parentItem_game");
    Run(0.1);
    auto list = rows->GetAbove<engine::ScrollView>();
    list->SetOffset({0, 300});
    Run(0.1);
    // Makes sure that the list can scroll at all. Otherwise the offset of 0 below would prove
    // nothing.
    EXPECT_GT(list->Offset().y, 100);
    page->OpenRankList(ranking(9, 12), TimeRankEnum::sco);
    Run(0.1);
    EXPECT_EQ(list->Offset().y, 0) << "the first are out of sight";
    EXPECT_EQ(At("m_univerItem")->Find("m_name_text")->Get<engine::Label>()->Text(), "Juno");
    page->OpenRankList(ranking(3, -1), TimeRankEnum::sco);
    // The rows made for nine entries are kept and hidden, not destroyed. With three entries the
    // children 0 to 2 are shown and those from 3 on are not, so a count of children says nothing
    // about the entries.
    EXPECT_EQ(rows->ChildCount(), 9);
    EXPECT_TRUE(rows->Child(2)->IsActive());
    EXPECT_FALSE(rows->Child(3)->IsActive());
    // The third row has the score 50 - 3.
    EXPECT_EQ(rows->Child(2)->Find("m_time_text")->Get<engine::Label>()->Text(), "47");
    Tap("close_but");
    EXPECT_FALSE(Node::FindInWorld("m_parentItem_game"));
}

// Boards are parts of their hoop, and may come before or after it.
using ScoreBoardTest = Api;
TEST_F(ScoreBoardTest, ShowsTheBestToWhoComes) {
    answers = {R"({"code": "0", "rank_list": []})"};
    // The board has to find its hoop in either order: in the first pass it is placed after the
    // hoop, in the second before it.
    for (bool isLate : {true, false}) {
        auto hoop = Create<Node>("hoop"), board = Create<Node>("board", hoop);
        auto place = [](const Ref<Node>& node, const char* kind) {
            PlaceThing(node, node->Name(), Format(R"({"componentkey": "{0}"})", kind));
        };
        if (!isLate)
            place(board, "RankFireListSave");
        place(hoop, "BasketBallSave");
        Run(0.1);
        if (isLate)
            place(board, "RankFireListSave");
        Await([&] { return !questions.empty(); });
        // Leaves time for a second request to turn up, since the wait above ends with the first
        // one.
        Run(0.1);
        EXPECT_EQ(questions.size(), 1u) << isLate;
        EXPECT_TRUE(questions[0].path.contains("basketballRank"));
        // The next pass counts from none again, and the hoop goes with its board so that the old
        // one can't ask in between.
        questions.clear();
        DestroyNow(hoop);
    }
}

TEST_F(ScoreBoardTest, ShowsWhatOthersHaveJustReached) {
    answers = {R"({"code": "0", "rank_list": []})"};
    auto hoop = Create<Node>("hoop"), board = Create<Node>("board", hoop);
    PlaceThing(board, "board", R"({"componentkey": "RankFireListSave"})");
    PlaceThing(hoop, "hoop", R"({"componentkey": "BasketBallSave"})");
    Await([&] { return questions.size() == 1; });
    auto record = Create<Protos::RoomUserInfo>();
    record->UserInfo.Make().UserId = "uid1";
    AiController::GetInstance()->CreateRoomUser(record, false);
    // IsEnable is left unset, so this message says that the other user has stopped playing at this
    // hoop. The board takes that as the moment to ask for the ranking a second time.
    Protos::BasketBallInput end;
    end.Userid = "uid1";
    end.Guid = "hoop";
    SharedKeys::Tell("BasketBallInput", end.Serialize(), {});
    Run(2.5);
    Await([&] { return questions.size() == 2; });
}
