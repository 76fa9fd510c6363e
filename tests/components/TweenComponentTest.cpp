// Things that move by themselves: lifts, swings, doors.
#include "components/motion/TweenComponent.h"
#include "components/CLoadComponent.h"
#include "components/boards/RoomBoards.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Frame.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/NetWorkerFennor.h"
#include "room/SharedKeys.h"
#include "tests/components/Thing.h"
#include "tests/ui/UiRoots.h"

namespace {

// Runs lifts, boats and doors along one axis and compares their rounded x with what the elapsed
// time demands. Lift builds a thing from JSON settings, a test starts it by Play, a tap, a trigger
// or a message from the room, and Places lets time pass and notes the positions. Many tests depend
// on one clock: a thing has to be where its start time puts it, even after a long frame, a spell
// switched off or a late arrival. Tests that involve other users call Share first.
class TweenComponentTest : public UiRoots {
protected:
    // The avatar stands at x = 50 without gravity, away from the things built around 0, so it sets
    // off no trigger until a test moves it there. The player is put into the controller's field by
    // hand.
    TweenComponentTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        auto avatar = Create<Node>("avatar");
        avatar->SetPosition({50, 0, 0});
        avatar->Add<engine::CharacterController>();
        Create<Node>("body", avatar)->Add<engine::Animator>();
        player = avatar->Add<Player>();
        player->useGravity = false;
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
    }
    static std::string Point(const std::string& x, const std::string& seconds) {
        return R"({"Ease": 1, "RunTimes": )" + seconds +
               R"(, "Delaytime_P": 1, "Position": {"x": )" + x +
               R"(}, "Scale": {"x": 1, "y": 1, "z": 1}})";
    }
    // From 0 to 10 in two seconds, where it rests for one, and what else the settings say.
    static Ref<TweenComponent> Lift(const std::string& settings, std::string points = {}) {
        // The settings are pasted between two commas, so they need at least one JSON member. The
        // points go in unquoted, which lets a test pass null or damaged ones. Every thing built
        // here has the guid "lift", and messages from the room address it by that.
        auto node = Create<Node>("lift");
        PlaceThing(node, "lift",
                   R"({"componentkey": "TweenBinderSave", )" + settings + R"(, "tweenSets": [)" +
                       (points.empty() ? Point("10", "2") : points) + "]}");
        return node->Get<TweenComponent>();
    }
    static float Where(const Ref<TweenComponent>& lift) { return lift->ThisNode().Position().x; }
    // Where it is after each of these waits.
    static std::string Places(const Ref<TweenComponent>& lift,
                              std::initializer_list<double> waits) {
        // The waits add up: {1, 1.5} gives the places at 1 s and 2.5 s. Halves round away from
        // zero, so 2.5 is noted as 3.
        std::string places;
        for (double wait : waits) {
            Run(wait);
            places += Format("{0} ", std::round(Where(lift)));
        }
        return places;
    }
    Ref<Player> player;
};

} // namespace

TEST_F(TweenComponentTest, OnceAgainAndToAndFro) {
    // The places are taken at 1, 2.5, 4, 5.5 and 6.5 s. Loop 1 starts over every 3 s, two of
    // travel and one of rest, so 4 s shows 5 again. Loop 2 turns back after the rest, at 3 s, and
    // slows down towards the end: at 4 s it is already near 3, not 5. By 5.5 s it is on its way
    // out again.
    for (auto [loop, places] : std::vector<std::pair<int, const char*>>{
             {0, "5 10 10 10 10 "}, {1, "5 10 5 10 3 "}, {2, "5 10 3 3 8 "}}) {
        auto lift = Lift(Format(R"("loopType": {0})", loop));
        lift->Play();
        EXPECT_EQ(Places(lift, {1, 1.5, 1.5, 1.5, 1}), places) << loop;
        Destroy(&lift->ThisNode());
        Run(0.02);
    }
}

// Whenever it came into a room, and also while its floor was switched off.
TEST_F(TweenComponentTest, WhatGoesByItselfIsAtOnePlaceForAll) {
    auto first = Lift(R"("triggerType": 2, "loopType": 2)");
    Run(1.3);
    auto second = Lift(R"("triggerType": 2, "loopType": 2)");
    EXPECT_NEAR(Where(first), Where(second), 0.1f);
    // This puts the lift at the first second of its round, hence 5. Three seconds switched off and
    // one short frame make it 4.02 s, on the way back at about 2.4. A lift that paused while
    // inactive would still be near 5.
    second->Reconnection(1);
    EXPECT_NEAR(Where(second), 5, 0.01f);
    second->ThisNode().SetActive(false);
    Run(3);
    second->ThisNode().SetActive(true);
    EXPECT_EQ(Places(second, {0.02}), "2 ") << "on its way back";
}

// When a scene loads, for instance, the game's time stands still, but the others' doesn't.
TEST_F(TweenComponentTest, AHoldUpLeavesNoLiftBehind) {
    auto lift = Lift(R"("triggerType": 2, "loopType": 2)");
    lift->Reconnection(0);
    // A single frame of 4.5 seconds. The lift has to make up all of it, where a clock that limits
    // long frames would leave it far behind.
    Run(4.5, 4.5);
    EXPECT_EQ(Places(lift, {0.02}), "1 ") << "nearly back";
}

// The same goes for a boat that somebody sent off.
TEST_F(TweenComponentTest, AHoldUpLeavesNobodyBehindWhomOthersSee) {
    auto boat = Lift(R"("loopType": 0)", Point("10", "20"));
    boat->Play();
    Run(10, 10);
    EXPECT_EQ(Places(boat, {0.02}), "5 ");
}

TEST_F(TweenComponentTest, WhatSomebodySendsOffGoesForAll) {
    TweenComponent::Share();
    Protos::RoomUserInfo mia;
    mia.UserInfo.Make().UserId = "7002";
    AiController::GetInstance()->AddAIUserInfo(mia); // Mia's clothes are still being downloaded
    Protos::TweenComponentSync start;
    start.Guid = "lift";
    start.Start = true;
    Protos::RoomUserInfo now = mia;
    now.UserState.Make().Values["TweenComponentSync_7002"] = start.Serialize();

    auto lift = Lift(R"("loopType": 0)");
    // What Mia's state already holds when she is first met must not start the lift. The next call
    // starts it, since there the value is new compared with her earlier state.
    NetWorkerFennor::GetInstance()->StartRoomAndInitAi(now);
    EXPECT_EQ(Places(lift, {2}), "0 ") << "it went before the user came";
    NetWorkerFennor::GetInstance()->TellNews(mia, now); // the user had no link
    EXPECT_EQ(Places(lift, {2}), "10 ");
    DestroyNow(&lift->ThisNode());

    lift = Lift(R"("loopType": 0)");
    SharedKeys::Tell("TweenComponentSync_7002", start.Serialize(), {});
    EXPECT_EQ(Places(lift, {2}), "10 ");
    // The same start arrives a second time by another way. Had it begun anew, the lift would be at
    // 5 after this second.
    NetWorkerFennor::GetInstance()->TellNews(mia, now); // Mia has her clothes
    EXPECT_EQ(Places(lift, {1}), "10 ") << "it goes twice";
}

// Who sent the lift off may have left.
TEST_F(TweenComponentTest, WhoComesLaterSeesItWhereTheOthersDo) {
    TweenComponent::Share();
    constexpr int once = 0, again = 1;
    // The ride takes 20 s, so 10 s after the start it is at 5, and the late copy must begin there.
    // Four seconds later it is at 7. At 26 s the single ride has ended at 10, while the repeating
    // one, with a round of 21 s, is 5 s into its second and at 2.5, noted as 3.
    for (auto [loop, isStopped, places] :
         {std::tuple{once, false, "5 7 10 "}, {again, false, "5 7 3 "}, {again, true, "5 7 3 "}}) {
        const std::string settings = Format(R"("loopType": {0}, "waitExcuteDone": true)", loop);
        Run(1);
        auto seen = Lift(settings, Point("10", "20"));
        seen->Play();
        Run(6);
        if (isStopped) // stopping here leaves it going
            seen->Stop();
        Run(4);
        DestroyNow(&seen->ThisNode());
        auto late = Lift(settings, Point("10", "20"));
        EXPECT_EQ(Places(late, {0.02, 4, 12}), places) << loop << isStopped;
        DestroyNow(&late->ThisNode());
        RoomBoards::GetInstance()->RoomLevel();
    }
}

// The model here may be another one than the others have.
TEST_F(TweenComponentTest, WhatHasNoBodyToMoveStaysWhatTheRoomMaySay) {
    TweenComponent::Share();
    auto lift = Lift(R"("isOpenRigbody": true)");
    // The settings ask for a rigid body that this lift lacks, so word of a ride under way must
    // leave it at 0.
    SharedKeys::Tell("TweenUnderway", "lift|1000", {});
    EXPECT_EQ(Places(lift, {1}), "0 ");
}

// People take their steps in PerFrame, and would fall from a boat that leaps away below them.
TEST_F(TweenComponentTest, ItCatchesUpBeforePeopleTakeTheirSteps) {
    auto boat = Lift(R"("loopType": 0)", Point("10", "20"));
    boat->Play();
    Run(1);
    auto before = std::make_shared<float>(0);
    // Each fixed step overwrites the value, so the last one of the long frame counts. A boat that
    // caught up after the steps would leave about 0.5 here, its place after one second. The value
    // is shared because the callback may outlive the test's body.
    engine::OnStage(engine::Stage::FixedStep, [=] { *before = Where(boat); });
    Run(10, 10);
    EXPECT_GT(*before, 5);
}

TEST_F(TweenComponentTest, NoTimeAtAllHoldsNothingUp) {
    // Zero, negative, absent and unreadable durations, each with every loop type. An enormous
    // elapsed time on top must neither hang the round's arithmetic nor carry the lift beyond its
    // target of 3.
    for (const char* point :
         {R"({"RunTimes": 0, "Position": {"x": 3}})", R"({"RunTimes": -5})", "null",
          R"({"Ease": 99, "RunTimes": "x", "Rotate": {"x": 0, "y": 0, "z": 0, "w": 0}})"})
        for (int loop : {0, 1, 2}) {
            auto lift = Lift(Format(R"("triggerType": 2, "loopType": {0})", loop), point);
            lift->Reconnection(1e9);
            Run(1.5);
            EXPECT_LT(Where(lift), 4) << point;
            Destroy(&lift->ThisNode());
        }
}

TEST_F(TweenComponentTest, ADoorClosesBehindOneAndOpensAgain) {
    auto door = Lift(R"("triggerType": 1, "triggerObjectType": 1)");
    door->ClickEventHandler(true);
    EXPECT_EQ(Places(door, {1}), "5 ");
    // Closing from 5 takes the full two seconds and slows down at the end, so after one second a
    // quarter of the way is left, about 1.25. Opening again sets out from there and not from 0,
    // and is done two seconds later.
    door->ClickEventHandler(false); // closed before it is open
    EXPECT_EQ(Places(door, {1}), "1 ") << "no faster than it opens";
    door->ClickEventHandler(true);
    EXPECT_EQ(Places(door, {0.1, 1.9}), "2 10 ") << "from where it is";
    door->ClickEventHandler(false);
    door->ClickEventHandler(false);
    EXPECT_EQ(Places(door, {2.5, 1}), "0 0 ");
}

TEST_F(TweenComponentTest, ADoorOpensForWhoIsLedOrRides) {
    CLoadComponent::GetInstance()->Init();
    auto door = Lift(R"("triggerType": 1, "triggerObjectType": 1)", Point("0.5", "0.5"));
    // Of which the friend's phone tells all.
    auto lift = Lift(R"("triggerType": 1)", Point("0.5", "0.5"));
    const Callback<> end{player, [] {}};
    using enum UseInteractionState;
    for (auto [state, opens] :
         {std::pair{SingleAction, false}, {doubleActionImageCard, true}, {RideTake, true}}) {
        // The state decides whether the door reacts, since the character controller is off in all
        // three cases. GiveBack at the end of the pass frees the player for the next state.
        PlayerController::GetInstance()->Take(end, state);
        player->SetEnableCharacterController(false);
        player->ThisNode().SetPosition({0, -0.5f, 0});
        Run(2);
        EXPECT_EQ(Where(door), opens ? 0.5f : 0) << EnumName(state);
        EXPECT_EQ(Where(lift), 0);
        player->ThisNode().SetPosition({50, 0, 0});
        Run(3.5);
        EXPECT_EQ(Where(door), 0) << "and closes behind them";
        PlayerController::GetInstance()->GiveBack(end);
    }
}

TEST_F(TweenComponentTest, EachTapSendsItOff) {
    auto lift = Lift(R"("loopType": 0)");
    auto trigger = lift->m_TriggerExtendComponent;
    trigger->InitIcon();
    for (int tap = 0; tap < 3; ++tap) {
        trigger->ClickIconBoo->OnClickPoint->Click();
        EXPECT_EQ(Places(lift, {1, 2.5}), "5 10 ") << tap;
    }
}

TEST_F(TweenComponentTest, WhoMayStartItAgain) {
    auto lift = Lift(R"("loopType": 2, "waitExcuteDone": true)");
    lift->Play();
    Run(1);
    lift->Play();
    EXPECT_EQ(Places(lift, {0.5}), "8 ") << "it is under way";
    // Stop leaves the lift moving, from 7.5 to about 8.75, but lifts the ban on a new start, so
    // the next Play begins at 0.
    lift->Stop();
    EXPECT_EQ(Places(lift, {0.25}), "9 ");
    lift->Play();
    EXPECT_EQ(Places(lift, {0.5}), "3 ") << "it begins anew";
    auto boat = Lift(R"("loopType": 0, "waitExcuteDone": true)");
    boat->Play();
    Run(1);
    // With a single ride, Stop does not lift that ban: the boat goes on to 7.5, where a new start
    // would show 3. Without waitExcuteDone, as below, Play restarts at once.
    boat->Stop(); // the next tap
    boat->Play();
    EXPECT_EQ(Places(boat, {0.5}), "8 ") << "it is under way, too";
    auto other = Lift(R"("loopType": 2)");
    other->Play();
    Run(1);
    other->Play();
    EXPECT_EQ(Places(other, {0.5}), "3 ");
}
