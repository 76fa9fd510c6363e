// What the user reads or writes goes from before what a game asks them.
#include "commerce/gifts/GiftSendWishData.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/input/Focus.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/singing/SingDataMono.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKTypes.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/whoisspy/WISGame.h"
#include "net/http/SharedCall.h"
#include "player/actions/AniUi.h"
#include "proto/room.pb.h"
#include "proto/spacewolf.pb.h"
#include "proto/undercover.pb.h"
#include "proto/werewolf.pb.h"
#include "tests/games/NextRoom.h"

using engine::Touch;
using WhoIsSpy::WISGame;

namespace {

// The tests put the client into a known moment of a game, open something in front of it and then
// push what the game asks. Whether the question can be touched tells if the other thing has given
// way.
class AskedNowTest : public NextRoom {
protected:
    // As the hub does it, with all that the server knows of the room.
    static void WalkInto(const char* room) {
        // The answer comes later and the jump happens in its callback, so callers have to wait for
        // the room's page themselves.
        SharedCall::Ask("room/roomData/", {{"room_id", room}},
                        SharedCall::Read("room_data", Callback<Shared<RoomData>>([](auto& data) {
                                             HomeController::GetInstance()->JumpToRefreshScene(
                                                 data);
                                         })),
                        {&SharedCall::Ignore});
    }
    static void ExpectReached(const Ref<Node>& node) {
        Await(
            [&] { return bool(Touch::CanReach(node)); }); // somebody's card may still be asked for
        // The question is put again after the wait because the result also carries the reason,
        // which then appears in the failure.
        auto can = Touch::CanReach(node);
        EXPECT_TRUE(can) << can.error();
    }

    // The server's own games rest, and the test says what happens.
    void SitAtTheFire() {
        Enter("wolf-camp", "WolfCamp", MSceneType::LRS12);
        AwaitNode("UILRS");
        server->Make("games", "break=1");
        auto info = Create<Protos::RoomInfo>();
        auto& game = info->WereWolf.Make();
        game.Status = game.Round = 1;
        for (unsigned seat = 1; seat <= 12; ++seat) {
            auto& user = game.Users.emplace_back();
            // The user has seat 4 and the others are called by their seat, so the vote targets
            // "uid:2" and "uid:3" below are people in seats 2 and 3.
            user.UserId = seat == 4 ? std::string(OwnId()) : "uid:" + ToText(seat);
            user.Sit = seat;
        }
        auto& event = game.Events.emplace_back();
        event.Topic = unsigned(eLRSEvent::EventDayFirst);
        event.CreateTime = 1;
        // The whole state goes in at once, as for somebody who enters while a game is running, and
        // later pushes build on it.
        LRSSync::Instance()->ComeIn(info);
        Run(4);
    }
    static void StartVote(std::string_view topic) {
        // The counter is static, so each vote has a number of its own, also across tests in the
        // same process, and none can be taken for one that was there before.
        static unsigned votes = 0;
        Protos::VoteStartPush start;
        start.Topic = topic;
        start.VoteId = ++votes;
        start.T = 20;
        start.Targets = {"uid:2", "uid:3"};
        LRSVoteCtr::Instance()->StartVote(start);
        Run(0.5);
    }

    void BoardTheShip() {
        WalkInto("star-ship");
        AwaitNode("UISpaceKill");
        server->Make("games", "break=1");
        auto info = Create<Protos::RoomInfo>();
        auto& game = info->SpaceWolf.Make();
        game.Status = 1;
        for (const auto& id : {std::string(OwnId()), std::string("uid:2")}) {
            auto& user = game.Users.emplace_back();
            user.UserId = id;
            // The size is read after the user was added, so the seats are 1 for the user and 2 for
            // the other.
            user.Sit = unsigned(game.Users.size());
            user.Identity = unsigned(eSKIdentity::Gooder);
        }
        game.Events = {Step(eSKEvent::EventRoundStart)};
        SKSync::Instance()->ComeIn(info);
        Run(2);
    }
    static Protos::SEvent Step(eSKEvent topic) {
        Protos::SEvent step;
        step.Topic = unsigned(topic);
        step.Round = 1;
        // The user is the one person named in each step, so a step concerns them whatever its
        // topic is.
        step.Users = {OwnId()};
        return step;
    }
    static void Happens(eSKEvent topic) {
        SKEventCtr::Instance()->EventPush(Step(topic));
        Run(3);
    }
    static void Talks(const std::string& userId) {
        static unsigned talks = 0;
        Protos::STalkPush talk;
        talk.TalkId = ++talks;
        talk.UserId = userId;
        talk.T = 20;
        SKTalkCtr::Instance()->StartTalk(talk);
        Run(1);
    }
};

} // namespace

TEST_F(AskedNowTest, AtTheFireCardsRulesAndTheWayOutCloseBeforeAVote) {
    SitAtTheFire();
    auto page = Node::FindInWorld("UILRS");
    using Taps = std::vector<const char*>;
    // Each entry is a way of taps to something that covers the table. The order counts: the cards
    // can be tapped once the first tap has opened the rules.
    for (const Taps& opens : {Taps{"userPlane/Left/Seat2"}, Taps{"backBtn"},
                              Taps{"More/tipbtn", "introPlane/p/Panel/cards/Witch"},
                              Taps{"More/tipbtn", "introPlane/p/Panel/cards/Wolf"}}) {
        SCOPED_TRACE(opens.back());
        for (const char* button : opens) {
            ASSERT_TRUE(Touch::Tap(page->Find(button)));
            Run(0.5);
        }
        StartVote(eLRSVote::VOTE_EXILE);
        ExpectReached(page->Find("fangzhuplane/Panel"));
        // The vote is ended before the next round of the loop, as its panel would otherwise lie
        // over the buttons that are tapped next.
        LRSVoteCtr::Instance()->EndTurn();
        Run(0.5);
    }
    // Payment and gifts are opened by message, without a tap on the table's page, and the second
    // opens while the first is still there. One vote has to get past both.
    SendMessage(GameCustomEvent::PayMoneyViewPage, 0);
    AwaitNode("PayMoney");
    auto gift = Create<GiftSendData>();
    gift->userId = OwnId(); // the server knows them
    SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, gift);
    AwaitNode("UIGiftSendDetail");
    StartVote(eLRSVote::VOTE_EXILE);
    ExpectReached(page->Find("fangzhuplane/Panel"));
}

TEST_F(AskedNowTest, AtTheFireTheRulesCloseAsTheCardsAreDealt) {
    SitAtTheFire();
    auto page = Node::FindInWorld("UILRS");
    ASSERT_TRUE(Touch::Tap(page->Find("More/tipbtn")));
    Run(0.5);
    Protos::GameStartPush start;
    start.Identity = unsigned(eLRSIdentity::Wolf);
    LRSSync::Instance()->GameStart(start);
    ExpectReached(page->Find("tipshowPlane/identity/Card/idname"));
}

TEST_F(AskedNowTest, TheOthersChooseOnceTheUserHasSaidWhetherTheyRun) {
    SitAtTheFire();
    auto page = Node::FindInWorld("UILRS");
    // The label is read anew with each call, so the same helper serves before and after the tap.
    auto says = [&] { return page->Find("titleBar/Words/what")->Get<engine::Label>()->Text(); };
    StartVote(eLRSVote::VOTE_POLICE_APPLY);
    EXPECT_EQ(says(), "Who wants to be sheriff?");
    ASSERT_TRUE(Touch::Tap(page->FindDeep("fangqijingzhangBtn")));
    // No time runs between the tap and this check, so the words have to change with the tap itself
    // and not with an answer from the server.
    EXPECT_EQ(says(), "The others choose");
}

TEST_F(AskedNowTest, AboardTheGuideAndGesturesGiveWayButNotWhatOneWritesWhileOthersTalk) {
    AllowErrors("不存在"); // the others have no avatars
    BoardTheShip();
    auto part = [](const char* path) { return Node::FindInWorld("UISpaceKill")->Find(path); };
    ASSERT_TRUE(Touch::Tap(part("More/tipbtn")));
    Run(1.5);
    // The guide must really cover the button first, or reaching it after the alarm would prove
    // nothing.
    ASSERT_FALSE(Touch::CanReach(part("backBtn")));
    Happens(eSKEvent::EventAlarm);
    ExpectReached(part("backBtn"));

    Talks("uid:2");
    auto line = Node::FindInWorld("UISpaceKill")->FindDeep("inputField");
    ASSERT_TRUE(Touch::Tap(line));
    // One talk ends and the next begins while the line has the focus. Neither may take it away, as
    // the user would lose their place in the middle of a word.
    Happens(eSKEvent::EventTalkDone);
    Talks("uid:2");
    EXPECT_TRUE(engine::Focus::Has(*line));
    // The focus is given back by hand, so that the part about gestures doesn't start with an open
    // keyboard.
    engine::Focus::Set({});

    Happens(eSKEvent::EventTalkDone);
    Talks(OwnId());
    ASSERT_TRUE(Touch::Tap(part("More/yusheBtn")));
    // The gestures are waited for before the talk ends. If they had never come up, the last check
    // would pass without showing anything.
    Await([] { return bool(Node::FindBehaviour<AniUi>()); });
    Happens(eSKEvent::EventTalkDone);
    Happens(eSKEvent::EventExileStart);
    EXPECT_FALSE(Node::FindBehaviour<AniUi>());
}

TEST_F(AskedNowTest, TheSpiesChatCanBeClosedAndKeepsWhatWasWrittenAsAVoteBegins) {
    server->Make("games", "rate=4");
    WalkInto("spy-library");
    AwaitNode("UIWIS");
    auto wish = Create<WISGameCancelReadyData>();
    wish->Sit = 3;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_Ready, wish);
    Await([] {
        auto game = WISGame::Running();
        return game && game->GameInfo() && game->GameInfo()->Status == GameState::GameStatusTalk;
    });
    // The game was sped up to get to the talking and is now held there, so that the one vote that
    // begins is the one pushed below.
    server->Make("games", "break=1");
    Run(1);
    auto chat = Node::FindInWorld("CommonChatSystem");
    auto opens = chat->FindDeep("btn_showkuang"), closes = chat->FindDeep("btn_Pullback");
    auto line = chat->FindDeep("SendInformation");
    ASSERT_TRUE(Touch::Tap(opens));
    Run(1);
    ExpectReached(chat->FindDeep("btn_send"));
    ASSERT_TRUE(Touch::Tap(closes));
    Run(1);

    ASSERT_TRUE(Touch::Tap(opens));
    Run(1);
    // Nobody taps the line before typing, so opening the chat has to put the focus into it.
    ASSERT_TRUE(Touch::Type("It has a han"));
    Protos::UVoteStartPush push;
    push.VoteId = 3;
    push.T = 20;
    // Everybody in the game is both voter and target. The user is therefore asked too, and seat 7
    // has to be within reach if it is to be chosen.
    for (const auto& user : WISGame::Running()->GameInfo()->Users) {
        push.Voters.push_back(user->UserId);
        push.Targets.push_back(user->UserId);
    }
    WISGame::Running()->VoteStartPush(push);
    Run(1);
    EXPECT_FALSE(engine::Focus::Current()) << "the keyboard covers half of the screen";
    ExpectReached(Node::FindInWorld("UIWIS")->FindDeep("Seat7"));
    ASSERT_TRUE(Touch::Tap(opens));
    Run(1);
    // The chat was closed by the vote and not by the user, so the unsent words have to be there
    // when it opens again.
    EXPECT_EQ(line->Get<engine::InputField>()->Text(), "It has a han");
}

// Whoever doesn't answer sings.
TEST_F(AskedNowTest, TheSingerIsAskedInFrontOfTheirBag) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(SingDataMono::Instance); });
    Run(2);
    ASSERT_TRUE(Touch::Tap(Node::FindInWorld("UIBagOpen")->FindDeep("tran_bg")));
    Run(1);
    // Text instead of a bool tells three cases apart: yes, no, and no answer so far, which leaves
    // it empty.
    std::string answer;
    SingDataMono::Instance->AskForTurn(
        14, Callback<bool>([&](bool isSure) { answer = isSure ? "yes" : "no"; }));
    Run(1);
    // The tap succeeds if the button can be reached, which it can't while the bag lies over it.
    // The answer is then there at once, with no time run in between.
    ASSERT_TRUE(Touch::Tap(Node::FindInWorld("musicHnitSong")->FindDeep("cancelBt")));
    EXPECT_EQ(answer, "no");
}
