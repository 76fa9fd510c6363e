// Wolves and their victims on the ship: who can be put to sleep and reported, ghosts, and the way through the vents; at a
// game server that says what the test wants.
#include "engine/draw/Camera.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKDeathsilhouette.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKGhostCtr.h"
#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/staging/LRSGhost.h"
#include "net/http/WebManager.h"
#include "net/socket/NetDispatcher.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/spacewolf.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

using Network::MessageInfo, Network::Opcode;
using M = SKmessages;
using enum eSKEvent;

namespace {

// Plays kills, alarms, ghosts and vents through the ship's controllers and checks which buttons,
// waits, poses and places come of it. The fixture connects, puts the user on a floor between two
// others and keeps the newest button messages in flags that the tests read. Push hands events
// straight to SKEventCtr, while answers to requests are given by KillResult and BaoGoaResult, so a
// test decides when each one comes. Asked reads back what the client has sent. The user's role has
// to be set before the event that starts the round, since the buttons follow from both.
class ShipKills : public NetworkTest {
protected:
    ShipKills() {
        Connect();
        player = StandOnFloor();

        // The waits are given in milliseconds but announced in seconds: 2000 shows up in waits as
        // 2, and 4000 as 4. With an AlarmCountLimit of 1, one granted alarm uses up the user's
        // share.
        LRSCfg::SetDataBySK(
            {{"DurationWolfFirst", 2000}, {"DurationWolf", 4000}, {"AlarmCountLimit", 1}});
        people->SetData(self, 1);
        // From the origin uid:2 is 1.2 away and uid:3 only 0.8, so a choice by distance alone
        // would fall on uid:3.
        Sit("uid:2", 2, {1.2f, 0, 0});
        Sit("uid:3", 3, {0, 0, 0.8f});
        // A flag keeps the last thing said until the next message. A test that must see a message
        // sent anew resets the flag first.
        Watcher::On(M::SKshowkillbtn, [this](bool can) { canKill = can; });
        Watcher::On(M::SKshowbapgaobtn, [this](bool can) { canReport = can; });
        Watcher::On(M::SKshowtongdaobtn, [this](bool can) { canCross = can; });
        Watcher::On(M::SKshowmovehandle, [this](bool can) { canWalk = can; });
        Watcher::On(M::SKkilldaojishi, [this](float left, float) { waits = left; });
    }
    // The avatar has to be created before Of can find it and put it in its place; the seat in the
    // game's own data comes last.
    void Sit(const std::string& id, int seat, Vector3 place) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(user, false);
        Of(id)->PutTo(place, 0);
        people->SetData(id, seat);
    }
    static Ref<Ai> Of(const std::string& id) { return AiController::GetInstance()->GetAi(id); }

    // Skips the socket. The events name uid:3 as the one who acts, whoever the targets are, and
    // belong to round 1 unless told otherwise.
    static void Push(eSKEvent topic, std::vector<std::string> targets = {}, int round = 1) {
        Protos::SEvent event;
        event.Topic = std::uint32_t(topic);
        event.Targets = std::move(targets);
        event.Round = std::uint32_t(round);
        event.Users = {"uid:3"};
        SKEventCtr::Instance()->EventPush(event);
    }
    // The short run lets the controllers notice the new place before a test looks at the buttons.
    void Stand(Vector3 place) {
        player->ThisNode().SetPosition(place);
        Run(0.2);
    }

    Ref<Player> player;
    Ref<SKUserCtr> people = SKUserCtr::Instance();
    Ref<SKKillCtr> kills = SKKillCtr::Instance();
    bool canKill = false, canReport = false, canCross = false, canWalk = false;
    float waits = 0;
};

} // namespace

TEST_F(ShipKills, AWolfWaitsAndReachesTheFirstOneInSight) {
    people->selfUser->Identity = eSKIdentity::Bader;
    Push(EventRoundStart);
    // Half a second into the first wait the countdown must still say 2, not 1.5.
    Run(0.5);
    EXPECT_EQ(waits, 2);
    EXPECT_FALSE(canKill);
    // Now 2.5 seconds have passed, more than the 2 of the first wait.
    Run(2);
    EXPECT_TRUE(canKill);
    // A refusal gives the button back at once, without a rest; a grant takes it away. Four calls
    // of KillOther in the two passes make two requests, as a call is ignored while a question is
    // open.
    for (bool isGranted : {false, true}) {
        kills->KillOther();
        kills->KillOther(); // two taps, but one question
        Run(0.2);
        kills->KillResult(isGranted);
        EXPECT_EQ(canKill, !isGranted);
    }
    auto asked = Asked<Protos::SKillRequest>(Opcode::SKillRequest);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_EQ(std::string(asked[1].UserId), "uid:2"); // though the third player is nearer
    EXPECT_EQ(waits, 4);
    EXPECT_EQ(player->curClipname, "wolfspace_kill");
    Run(4.5);
    EXPECT_TRUE(canKill);
    EXPECT_EQ(player->curClipname, "idle"); // the others are told the same

    // Something stands in front of them, but not of the user.
    const Vector3 eyes = CameraController::GetInstance()->GetCamera()->ThisNode().Position();
    auto crate = Create<Node>("Crate");
    // The crate hangs at 0.7 of the way from the camera to a point 0.8 above the feet of uid:2, so
    // it cuts the camera's line to them. No EventKill was pushed, so uid:2 is still awake, and the
    // crate alone turns the choice to uid:3.
    crate->SetPosition(Vector3::Lerp(eyes, {1.2f, 0.8f, 0}, 0.7f));
    crate->Add<engine::BoxCollider>()->SetSize({0.3f, 0.3f, 0.3f});
    Run(0.2);
    kills->KillOther();
    Run(0.2);
    EXPECT_EQ(std::string(Asked<Protos::SKillRequest>(Opcode::SKillRequest).back().UserId),
              "uid:3");
    Stand({8, 0, 0});
    EXPECT_FALSE(canKill);
}

TEST_F(ShipKills, AWolfWhosePhoneSleepsRestsMeanwhile) {
    people->selfUser->Identity = eSKIdentity::Bader;
    // The message from the server is turned into the start of a round, so the first wait of 2
    // seconds begins as it arrives.
    NetDispatcher::On<Any>(SocketEvent::NameOf(Opcode::SEventPush),
                           Callback<Any>([](const Any&) { Push(EventRoundStart); }));
    SleepThrough(MessageInfo(Opcode::SEventPush), 0, 10);
    // Frames run for just 0.2 seconds, far less than the wait. The button can be on only if the
    // time slept through counts as well.
    Run(0.2);
    EXPECT_TRUE(canKill);
}

// One thumb rests on the stick while the other one taps.
TEST_F(ShipKills, AWolfWalksOnAfterABite) {
    people->selfUser->Identity = eSKIdentity::Bader;
    Push(EventRoundStart);
    Run(2.5);
    // The input is set once and not repeated, as a resting thumb sends nothing new. The bite may
    // hold the player up, but must not forget it.
    PlayerController::GetInstance()->SetInput(0, 1);
    Run(0.1);
    kills->KillOther();
    Run(0.1);
    kills->KillResult(true);
    Run(4);
    const Vector3 there = player->ThisNode().Position();
    // More than 0.5 in half a second means that the player really walks, at over 1 a second, and
    // doesn't just slide to a stop.
    Run(0.5);
    EXPECT_GT((player->ThisNode().Position() - there).Length(), 0.5f);
}

TEST_F(ShipKills, AWolfWhoseAnswerIsLostRestsAllTheSame) {
    people->selfUser->Identity = eSKIdentity::Bader;
    Push(EventRoundStart);
    Run(2.5);
    kills->KillOther();
    Run(1);
    // No answer has come, but the event names the victim that was asked for. It stands in for the
    // grant and begins the rest of 4 seconds.
    Push(EventKill, {"uid:2"});
    EXPECT_EQ(waits, 4);
    Run(1.5);
    // By now some 2.5 seconds of the rest are left. If the late grant began it anew, waits would
    // be back at 4.
    kills->KillResult(true); // a late answer
    EXPECT_LT(waits, 4);
}

TEST_F(ShipKills, AWolfWhoseVictimSomebodyElseHasBittenNeedsNoRest) {
    people->selfUser->Identity = eSKIdentity::Bader;
    Push(EventRoundStart);
    Run(2.5);
    kills->KillOther();
    // The event comes while the question is still open, so it is first taken for this wolf's own
    // bite and the button goes off. The refusal then shows that it wasn't, and the button must be
    // back without any rest.
    Push(EventKill, {"uid:2"});
    EXPECT_FALSE(canKill);
    kills->KillResult(false);
    EXPECT_TRUE(canKill);
}

TEST_F(ShipKills, ARefusedAlarmIsNotUsedUp) {
    auto table = Create<Node>("Alarm");
    auto trigger = Create<Node>("trigger", table);
    auto area = trigger->Add<engine::BoxCollider>();
    area->SetSize({3, 2, 3});
    area->SetTrigger(true);
    Run(0.2); // the user stands there already
    // The chair is made known after the physics have run, so the controller can't count on seeing
    // the user walk in later.
    SKElementMag::GetInstance()->baogaochair = table;
    kills->InitBaoGaoChair();
    Push(EventRoundStart);
    Push(EventKill, {"uid:2"});
    Run(0.2);
    // Both an alarm and a body are in reach. The first alarm is refused and therefore asked for
    // again, the second is granted and uses up the limit of 1, and the third request falls back on
    // the body: types 2, 2, 1. The double calls add no requests.
    for (bool isGranted : {false, true, true}) {
        EXPECT_TRUE(canReport);
        kills->BaoGaoOther();
        kills->BaoGaoOther();
        Run(0.1);
        kills->BaoGoaResult(isGranted);
        Run(0.2);
    }
    std::vector<int> types;
    for (const auto& request : Asked<Protos::SAlarmRequest>(Opcode::SAlarmRequest))
        types.push_back(int(request.Type));
    // The others sleep already, so only the body is left to report.
    EXPECT_EQ(types, (std::vector{2, 2, 1}));
    EXPECT_EQ(people->selfUser->AlarmCount, 1);
    Stand({8, 0, 0});
    EXPECT_FALSE(canReport);
}

// The alarm may come after the refusal of the user's own.
TEST_F(ShipKills, TwoWhoCallAtOnceAreToldOfTheMeetingOnly) {
    int told = 0;
    Watcher::On(WebManager::Says,
                Callback<float, std::string>([&](float, const auto&) { ++told; }));
    Protos::Result refusal;
    refusal.Code = 7;
    // told isn't reset between the passes. The lone refusal raises it to 1; in the second pass the
    // alarm follows the refusal, which must then be dropped, so it stays at 1.
    for (bool isMeeting : {false, true}) {
        Push(EventRoundStart);
        SKSync::Instance()->BaoGaoResponse(refusal);
        if (isMeeting)
            Push(EventAlarm);
        // The refusal is held back for a moment in case a meeting follows, and this second
        // outlasts that moment.
        Run(1);
        EXPECT_EQ(told, 1) << isMeeting;
    }
}

TEST_F(ShipKills, WhoFallsLiesThereUntilAllMeetAndWalksOnAsAGhost) {
    Push(EventRoundStart);
    Watcher::Dispatch(MessageTypes::movehandle, 1.f, 0.f); // nobody hears when this ends
    Run(0.2);
    auto victim = Of("uid:2");
    Protos::SyncUserPosition late; // a message from just before
    late.X = 5;
    late.Ani = "run";
    late.TrafficID = "0";
    // This state is queued before the kill. The body must lie where it leads, at x = 5 and not at
    // the seat's 1.2, and the fall must win over its "run".
    victim->AddSyncState(late);
    Push(EventKill, {"uid:2"});
    Push(EventKill, {self});
    Run(1);
    EXPECT_EQ(victim->curClipname, "spacewolf_down");
    EXPECT_NEAR(victim->ThisNode().Position().x, 5, 0.1f);
    EXPECT_EQ(player->curClipname, "spacewolf_down");
    auto ghost = Node::FindBehaviour<LRSGhost>();
    ASSERT_TRUE(ghost);
    const Vector3 body = player->ThisNode().Position();
    // The same stick now leads the ghost: it gets more than 2 away in a second, while the body
    // stays within 0.1 of its place.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(1);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    EXPECT_GT((ghost->ThisNode().Position() - body).Length(), 2);
    EXPECT_LT((player->ThisNode().Position() - body).Length(), 0.1f);

    victim->IsStopUpdata = false; // as when they left, and are back
    victim->PutTo({-3, 0, 0}, 0);
    // The controller remembers where the victim fell, so an avatar that was made anew at x = -3 is
    // laid back at 5.
    SKKillAfterCtr::Instance()->CreateAi("uid:2");
    Run(1);
    EXPECT_NEAR(victim->ThisNode().Position().x, 5, 0.1f);

    for (int i : {1, 2}) {
        // The alarm comes twice, as it may after a lost link, and must not draw a second outline
        // for the same victim.
        Push(EventAlarm, {"uid:2", self});
        EXPECT_EQ(Node::FindBehaviours<SKDeathsilhouette>().size(), 2u) << i;
    }
    EXPECT_FALSE(victim->ThisNode().IsActive());
    EXPECT_FALSE(player->ThisNode().IsActive());
    // A new round doesn't wake the victims; their avatars stay hidden until the reset.
    Push(EventRoundStart, {}, 2);
    EXPECT_FALSE(victim->ThisNode().IsActive());

    Watcher::Dispatch(M::SKRESETDATA, {SKReset::Left});
    Run(0.1);
    // The stick was pushed as the user fell, and its release went to the ghost. The avatar must
    // not run off with the old input.
    EXPECT_FALSE(player->IsMoving());
    EXPECT_TRUE(victim->ThisNode().IsActive() && player->ThisNode().IsActive());
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_FALSE(victim->IsStopUpdata);
    EXPECT_FALSE(Node::FindBehaviour<LRSGhost>());
    EXPECT_TRUE(Node::FindBehaviours<SKDeathsilhouette>().empty());
}

// The next round may begin before the vote's result has been shown.
TEST_F(ShipKills, WhoWasSentAwayIsAGhostInTheNextRoundHoweverSoonItBegins) {
    // At 0.5 seconds the second round cuts into the showing of the result, at 5 it comes well
    // after. The ghost must be there either way.
    for (double seconds : {0.5, 5.}) {
        SCOPED_TRACE(seconds);
        Push(EventRoundStart);
        Push(EventAlarm);
        Push(EventExileKilled, {self});
        Run(seconds);
        Push(EventRoundStart, {}, 2);
        Run(0.5);
        EXPECT_TRUE(Node::FindBehaviour<LRSGhost>());
        // Ends the first pass's game and seats the user anew, so that its ghost can't pass for the
        // second one's.
        Watcher::Dispatch(M::SKRESETDATA, {SKReset::NextGame});
        people->SetData(self, 1);
        Run(0.1);
    }
}

TEST_F(ShipKills, OthersGhostsGoWhereTheirPeopleSay) {
    auto ghosts = [] { return Node::FindBehaviours<LRSGhostOtherSync>(); };
    // The text is an id and three coordinates. As ids hold a colon themselves, the coordinates are
    // the last three parts: "uid:2:1.5:0:-2.25" is uid:2 at (1.5, 0, -2.25).
    auto share = [](const char* text) { SharedKeys::Tell("SKGhost", text, {}); };
    share("uid:2:1:0:1"); // of the game before
    people->SetStatus("uid:2", true);
    // Too few parts, an empty one, numbers that are no usable place such as nan and 1e30, and "9",
    // who isn't known to sleep: none may make a ghost.
    for (const char* damaged : {"", ":::", "uid:2", "uid:2:1:1", "uid:2:nan:0:1", "uid:2:1:1e30:1",
                                "uid:2:1:0:", "9:1:0:1"})
        share(damaged);
    EXPECT_TRUE(ghosts().empty());
    share("uid:2:1.5:0:-2.25");
    ASSERT_EQ(ghosts().size(), 1u);
    EXPECT_NEAR(ghosts()[0]->ThisNode().Position().z, -2.25f, 0.01f);
    // A further place moves the ghost that is there instead of making another; a second is enough
    // for it to glide over.
    share("uid:2:4:0:-2.25");
    Run(1);
    ASSERT_EQ(ghosts().size(), 1u);
    EXPECT_NEAR(ghosts()[0]->ThisNode().Position().x, 4, 0.05f);
    Watcher::Dispatch(MessageTypes::RoomLeave, std::string("uid:3"));
    Run(0.1);
    EXPECT_EQ(ghosts().size(), 1u);
    Watcher::Dispatch(MessageTypes::RoomLeave, std::string("uid:2"));
    Run(0.1);
    EXPECT_TRUE(ghosts().empty());
    share("uid:2:4:0:-2.25"); // their link is back
    EXPECT_EQ(ghosts().size(), 1u);
}

TEST_F(ShipKills, AWolfWaitsAtAVentAndReachesNobodyFromInside) {
    people->selfUser->Identity = eSKIdentity::Bader;
    SKElementMag::GetInstance()->jinggaiobjs = {Create<Node>("Vent")};
    SKBaderCtr::Instance()->InitBader();
    Run(0.1);
    canCross = false; // each round begins with new buttons
    Push(EventRoundStart);
    // The user stood at the vent before the round, so nothing has changed there; the start itself
    // must announce the button again.
    EXPECT_TRUE(canCross);
    Run(2.5);
    EXPECT_TRUE(canKill);
    SKBaderCtr::Instance()->ClickCross();
    Run(0.2);
    EXPECT_FALSE(canKill);
}

TEST_F(ShipKills, NobodySeesAWolfInTheVents) {
    auto vents = SKBaderCtr::Instance();
    std::map<int, Ref<JingGaiModel>> exits;
    Watcher::On(M::SKshowjinggaibtn,
                [&](bool show, int index, const Ref<JingGaiModel>& to, Vector3, Vector3) {
                    // One message to hide clears all the exits, whatever index it names.
                    show ? void(exits[index] = to) : exits.clear();
                });
    // From the vent at 0 those at 10 and -10 are equally near and the one at 30 is farther, so two
    // exits are offered.
    for (float x : {0.f, 10.f, -10.f, 30.f}) {
        auto vent = Create<Node>("Vent" + ToText(x));
        vent->SetPosition({x, 0, 0});
        SKElementMag::GetInstance()->jinggaiobjs.push_back(vent);
    }
    // A wolf in the vents shares a place deep below the ship, which is how the others lose sight
    // of them.
    auto isSeen = [&] { return player->GetSyncUserPosition().Y > -100; };

    vents->InitBader(); // the user is one of the crew here
    Run(0.1);
    EXPECT_FALSE(canCross);
    people->selfUser->Identity = eSKIdentity::Bader;
    vents->InitBader();
    Stand({0, 0, 1.5f});
    EXPECT_TRUE(canCross);

    vents->ClickCross();
    // The first call goes in at once, and the second begins the climb out, which takes between 1
    // and 1.4 seconds.
    vents->ClickCross();
    Run(1.4);
    EXPECT_NEAR(player->ThisNode().Position().z, 0, 0.1f); // out of it, not where it was before
    vents->ClickCross();
    EXPECT_FALSE(player->ThisNode().IsActive() || canWalk || isSeen());
    ASSERT_EQ(exits.size(), 2u);
    EXPECT_EQ(exits[1]->ThisNode().Name(), "Vent10"); // the first of those equally near
    // Seen from Vent10 the nearest vent is Vent0, so the exits must be worked out anew after the
    // jump.
    vents->ClickJump(exits[1]);
    Run(0.1);
    EXPECT_FALSE(isSeen());
    EXPECT_EQ(exits[1]->ThisNode().Name(), "Vent0");
    vents->ClickCross();
    Run(1);
    EXPECT_FALSE(player->ThisNode().IsActive());
    Run(0.4);
    EXPECT_TRUE(player->ThisNode().IsActive() && canWalk && isSeen() && canCross);
    EXPECT_NEAR(player->ThisNode().Position().x, 10, 0.1f);
    EXPECT_TRUE(exits.empty());

    // Whatever ends it, also while they climb out.
    for (int way : {0, 1, 2}) {
        SCOPED_TRACE(way);
        vents->ClickCross();
        if (way == 1)
            vents->ClickCross();
        // Cleared by hand, so that a climb still running would betray itself by switching walking
        // on within the 2 seconds that follow.
        canWalk = false;
        way == 2 ? vents->Dead() : vents->BaoGao();
        EXPECT_TRUE(player->ThisNode().IsActive() && isSeen());
        Run(2);
        EXPECT_FALSE(canWalk); // this belongs to the next round
        EXPECT_EQ(canCross, way != 2);
    }
}
