// A horse for everybody: one rides at a time, the others see who, and whatever ends a ride gives everything back.
#include "assets/cache/ResourceManager.h"
#include "avatar/body/CustomRoleController.h"
#include "components/boards/RoomBoards.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/rides/RideMoveHandle.h"
#include "components/rides/TakeRideComponent.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Content.h"
#include "engine/sound/SoundSource.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "scene/document/BuildsData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/player/OwnAvatar.h"
#include "tests/web/TestServer.h"

#include <atomic>

namespace {

// Puts the user beside a horse and lets short stretches of time pass with `Run`, while Watcher
// messages stand in for the user's stick and buttons and `Tell` delivers what another person's
// client would send. The tests then read the outcome from node positions, the ride handle's speed
// and `IsContorl`, which is false while the user rides. `ExpectFree` gathers what has to be undone
// after a ride. Time has to pass between most steps, so a check without a `Run` before it means
// that the effect must come at once.
class RideTest : public OwnAvatar {
protected:
    RideTest() {
        // The ids matter when two people claim the horse at nearly the same time. The rivals in
        // these tests, "uid1" and "1", both sort before "uid5" as text, and the user gives way to
        // either of them.
        MainAccountData::Instance()->userBase->user_id = "uid5";
        player->ThisNode().SetPosition({0, 0.02f, 1.4f});
        Watcher::On(MessageTypes::cameratargetheight, [](float height) { looksAt_ = height; });
    }
    // Ride messages find a horse by its guid, so two horses in one test need different ones. The
    // node gets its place from the record's text, not from a call on the node.
    static Ref<TakeRideComponent> Horse(const std::string& guid = "horse", Vector3 at = {}) {
        auto record = Create<BuildsData>();
        record->guid = guid;
        record->pos = Format("{0},{1},{2}", at.x, at.y, at.z);
        // The segments are awkward on purpose: one is null, the speeds aren't in order, and 20
        // appears twice. The `speedMax` of 20 is the speed that a full push of the stick has to
        // end at.
        record->objcomponents = {
            R"({"componentkey":"BoxExtendSave","LocalScale":{"x":4,"y":4,"z":4}})",
            R"({"componentkey":"IconPositonSave"})",
            R"({"componentkey":"TakeRideSave","speedMax":20,"addspeed":10,"swerveRadio":5,"isjump":true,"jumpAddSpeed":4,
                "takeRideAnimatorSegments":[{"arrivespeed":20},null,{"arrivespeed":0},{"arrivespeed":20,"actionName":"twice"}]})"};
        auto node = engine::BuildTemplate("Model/horse");
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        return node->Get<TakeRideComponent>();
    }
    // `state` is what the server remembers of them.
    static Ref<Ai> Come(const std::string& id, const Map<std::string, std::string>& state = {}) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        record->UserState.Make().Values = state;
        // The flag is true just when a state was given. Calling `Come` again with an id that is
        // already in the room hands over a newer state, which is how the tests show a person whose
        // link was gone for a while.
        AiController::GetInstance()->CreateRoomUser(record, !state.empty());
        return AiController::GetInstance()->GetAi(id);
    }
    // The same bytes serve as a live message, as a person's remembered state and as the room's
    // note of where a ride was left. `rides` sets both flags, so this helper can't describe a
    // rider who sits still; a test that needs one clears `isInput` on the handle.
    static std::string Ride(bool rides, Vector3 at, const std::string& guid = "horse") {
        Protos::TakeRideSync ride;
        ride.Guid = guid;
        ride.Isexecute = ride.IsInput = rides;
        ride.Position = {at.x, at.y, at.z};
        ride.Rotate = {0, 0, 0, 1};
        ride.RideSpeed = 8;
        return ride.Serialize();
    }
    // It speaks of the guid "horse" only; for another one, call `SharedKeys::Tell` with `Ride`
    // directly. `isInitial` marks what is told about earlier times, in contrast to what happens
    // now.
    static void Tell(const std::string& id, bool rides, Vector3 at, bool isInitial = false) {
        SharedKeys::Tell("TakeRideSync_" + id, Ride(rides, at), {id, isInitial});
    }
    void ExpectFree(const char* after) const {
        // The lines below dereference the player, who hangs under the horse during a ride and
        // could be destroyed with it. A failed ASSERT leaves this helper only, and the calling
        // test goes on.
        ASSERT_TRUE(player) << after;
        EXPECT_FALSE(player->ThisNode().Parent()) << after;
        EXPECT_TRUE(PlayerController::GetInstance()->IsContorl) << after;
        EXPECT_TRUE(player->characterController()->IsEnabled()) << after;
        EXPECT_FALSE(*SceneElement::isClearAction) << after;
        EXPECT_TRUE(PlayerSync::Instance()->ContainsSyncPositionBase(player)) << after;
        EXPECT_FALSE(player->Get<PlayerSet>()->takecomponent) << after;
        // Only a message changes `looksAt_`, and a ride makes it negative. Zero here therefore
        // means that the end of the ride sent the camera back, not merely that it stopped lowering
        // it.
        EXPECT_EQ(looksAt_, 0) << "the camera stays below their head after " << after;
    }
    // A push holds until the next one, so a test has to send (0, 0) to let go. Its size sets the
    // speed: 0.5 leads to 8 and 1.4 to 20.
    static void Push(float x, float y) { Watcher::Dispatch(MessageTypes::movehandle, x, y); }

    // It is static so that the listener needs no pointer to the fixture. Its value therefore lasts
    // from one test to the next in the same process.
    static inline float looksAt_ = 0;
};

} // namespace

TEST_F(RideTest, OneTrotsGallopsAndJumps) {
    auto horse = Horse();
    auto handle = horse->Get<RideMoveHandle>();
    Node& animal = horse->ThisNode();
    Run(0.3);
    Tap("UGUI/UILayerPop/ScreenIcon/horse");
    Run(0.3);
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    // The player started at a height of 0.02, so more than 0.6 means sitting on the back rather
    // than standing beside the horse.
    EXPECT_GT(player->ThisNode().Position().y, 0.6f);
    EXPECT_NEAR(animal.Position().y, 0, 0.03f) << "it stands on its feet";
    EXPECT_LT(looksAt_, 0) << "its legs are out of the picture";

    Push(0, 0.5f);
    Run(1);
    EXPECT_FLOAT_EQ(handle->currentSpeed(), 8);
    // The horse was placed at the origin, so the length of its position is the distance it has
    // covered.
    float way = animal.Position().Length();
    EXPECT_NEAR(way, 2.4f, 0.3f);
    Push(0, 1.4f);
    Run(3);
    EXPECT_FLOAT_EQ(handle->currentSpeed(), 20);
    Push(0, 0);
    // Noted before any time has passed since the stick was let go at speed 20. If the horse is
    // within 0.1 of this place 1.5 s later, it neither rolled on nor drifted during its leap.
    Vector3 stands = animal.Position();
    Watcher::Dispatch(MessageTypes::jumphandle);
    Run(0.3);
    EXPECT_GT(animal.Position().y, 0.5f);
    Run(1.2);
    EXPECT_NEAR((animal.Position() - stands).Length(), 0, 0.1f);

    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.5);
    ExpectFree("the button");
    EXPECT_NEAR(player->ThisNode().Position().y, 0, 0.1f);
    // Both stand at about the same height by now, so this is the distance on the ground: the
    // player has to be beside the horse, not inside it.
    EXPECT_GT((player->ThisNode().Position() - animal.Position()).Length(), 0.7f);
}

TEST_F(RideTest, NobodyIsOfferedToGetOffInTheAir) {
    auto horse = Horse();
    Run(0.1);
    horse->ClickEventHandler(true);
    int offers = 0;
    // A message that hides the icon adds 0 and one that shows it adds 1, so the sum counts offers
    // only.
    Watcher::On(MessageTypes::getoffIconShow, [&](bool isShown) { offers += isShown; });
    // 120 frames of 1/60 s make 2 s, with a wish to jump in each of them. A single moment on the
    // ground that counted as a rest would already bring an offer.
    for (int frame = 0; frame < 120; ++frame) { // the horse leaps again as soon as it has landed
        Watcher::Dispatch(MessageTypes::jumphandle);
        Run(1 / 60.0);
    }
    EXPECT_EQ(offers, 0);
    // Without new wishes the last leap ends within this time, and then exactly one offer has to
    // come, not one for each frame on the ground.
    Run(1.5);
    EXPECT_EQ(offers, 1);
    Watcher::Dispatch(MessageTypes::getoffCar);
}

TEST_F(RideTest, WhoGetsOffByAWallStandsOnTheOtherSide) {
    auto horse = Horse();
    Run(0.1);
    horse->ClickEventHandler(true);
    auto wall = Create<Node>("wall");
    wall->SetPosition({0.75f, 0, 0}); // the horse's flank touches it
    // With its middle at x 0.75 and a width of 1, the wall covers x from 0.25 to 1.25. That blocks
    // the place at x 1, so the user is expected at x -1 instead.
    wall->Add<engine::BoxCollider>()->SetSize({1, 6, 9});
    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.5);
    EXPECT_NEAR(player->ThisNode().Position().x, -1, 0.1f);
    EXPECT_NEAR(player->ThisNode().Position().y, 0, 0.1f) << "she stands on its back";

    horse->ClickEventHandler(true);
    // The second ride ends with the wall on one side and somebody standing at the place that was
    // used the first time. A spot further along the same flank passes, such as (-1, 0, 0.6): it is
    // 0.6 away from the other person and still clear of the horse.
    const Vector3 taken{-1, 0, 0};
    Come("uid1")->PutTo(taken, 0);
    Run(0.1);
    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.5);
    const Vector3 place = player->ThisNode().Position();
    EXPECT_GT((place - taken).Length(), 0.5f) << "she stands in somebody";
    EXPECT_LT(place.x, -0.7f) << "she stands in the horse";
    EXPECT_NEAR(place.y, 0, 0.1f);
}

TEST_F(RideTest, ShoesThatComeDuringARideStandOnTheGroundAfterIt) {
    // The fixture's player is replaced by one with a real body, since the test measures how high
    // that body stands above its node.
    Destroy(&player->ThisNode());
    player = StandOnFloor("FE_standard");
    Node& body = player->animator->ThisNode();
    auto role = body.Get<VantaClient::CustomRoleController>();
    role->SetEnabled(false); // as in rooms
    // The controller is switched off, so its height is brought up to date by hand before it is
    // measured.
    role->UpdatePos();
    const float before = body.LocalPosition().y;
    auto horse = Horse();
    Run(0.3);
    horse->ClickEventHandler(true);
    Run(0.3);
    // The offset sinks by 0.06 while the user sits. After the ride the body has to stand 0.06
    // higher than `before`: a ride that simply restored the height it had noted at the start would
    // leave the feet in the ground.
    role->KeepFeet([&] { role->toeOffset -= 0.06f; });
    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.5);
    EXPECT_NEAR(body.LocalPosition().y, before + 0.06f, 0.001f);
}

TEST_F(RideTest, AGallopThatComesLateDoesntBegin) {
    // Written by the test and read by the server's handler while the test goes on, hence atomic.
    // It is declared before the server, so it outlives the handler that refers to it.
    std::atomic<bool> isOpen = false;
    engine::BundleWriter bundle({.main = "models/clips/late_gallop.glb"});
    bundle.Add("models/clips/late_gallop.glb",
               *engine::Content::Read("models/clips/horse_gallop.glb"));
    TestServer content([&, gallop = *bundle.Finish()](const TestServer::Question&) {
        while (!isOpen)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(gallop);
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    auto horse = Horse();
    // The record's null segment has to be gone from the list by now, as this loop dereferences
    // each entry. Segments for a speed above 0 get the clip that the server holds back.
    for (const auto& segment : horse->data->takeRideAnimatorSegments)
        segment->objectActionDesc = segment->arrivespeed > 0 ? "late_gallop" : "horse_stand";
    Run(0.1);
    horse->ClickEventHandler(true);
    // A full push asks for the gallop while its clip is still on the way, and the ride ends before
    // it arrives.
    Push(0, 1.4f);
    Run(0.5);
    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.1);
    auto animator = horse->ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    auto stands = animator->GetClip("runClip");
    // EXPECT rather than ASSERT: leaving the test here would keep `isOpen` false, and the server's
    // handler would go on waiting for it.
    EXPECT_TRUE(stands);
    isOpen = true;
    // The clip itself has to be there first. The `Run` after it gives a belated start the chance
    // to replace the standing clip, which would show in the comparison.
    Await([] { return bool(ResourceManager::GetInstance()->LoadAnimationClip("late_gallop")); });
    Run(0.1);
    EXPECT_EQ(animator->GetClip("runClip"), stands);
}

TEST_F(RideTest, AnEngineThatHumsAtAnySpeedIsSilentOnceItsDriverIsOut) {
    LocalServer server;
    MainAccountData::Instance()->cdn_url = server.Web() + "/content";
    auto car = Horse();
    auto hum = Create<ObjComponentConfig::TakeRideAnimatorSegment>();
    hum->objectActionDesc = "horse_stand";
    hum->action_sound_effect = "engine";
    hum->arrivespeed = 20;
    // It is the only segment, so it applies at a standstill too, although its `arrivespeed` is 20.
    // That is why the sound begins without any push of the stick, and why dropping to speed 0
    // isn't enough to end it.
    car->data->takeRideAnimatorSegments = {hum};
    Run(0.1);
    car->ClickEventHandler(true);
    auto sound = car->ThisNode().Get<engine::SoundSource>();
    Await([&] { return sound->IsPlaying(); });
    Watcher::Dispatch(MessageTypes::getoffCar);
    Run(0.5);
    EXPECT_FALSE(sound->IsPlaying());
}

TEST_F(RideTest, NobodyFallsOutOfTheWorldWithIt) {
    Node& animal = Horse()->ThisNode();
    Run(0.3);
    Tap("UGUI/UILayerPop/ScreenIcon/horse");
    Run(0.3);
    animal.SetPosition({60, 0, 0}); // beyond the edge of the ground
    // One second is enough to fall below -1. In the three that follow, the horse has to return to
    // the origin, where it was placed, with its rider still on it.
    Run(1);
    EXPECT_LT(animal.Position().y, -1);
    Run(3);
    EXPECT_NEAR(animal.Position().Length(), 0, 0.2f);
    EXPECT_TRUE(player->ThisNode().Parent()) << "she has fallen off";
}

TEST_F(RideTest, WhoWaitsBesideATakenHorseIsOfferedIt) {
    Horse();
    Come("uid1");
    Run(0.3);
    // Looks the icon up by its path on each call, so it doesn't matter whether the icon was hidden
    // or made anew in the meantime.
    auto isOffered = [] { return CanTap(Node::FindInWorld("UGUI/UILayerPop/ScreenIcon/horse")); };
    EXPECT_TRUE(isOffered());
    Tell("uid1", true, {});
    Run(0.3);
    EXPECT_FALSE(isOffered());
    // The horse is left 0.1 from where it stood, still beside the user, who hasn't moved at all.
    // The offer has to come back without the user stepping away and returning.
    Tell("uid1", false, {0, 0, 0.1f});
    Run(0.3);
    EXPECT_TRUE(isOffered());
}

TEST_F(RideTest, WhateverEndsItGivesEverythingBack) {
    struct End {
        const char* name;
        std::function<void(TakeRideComponent&)> happens;
    };
    // Each way to end a ride runs on a fresh horse, in the middle of a leap and with the stick
    // still held. Two of them destroy the horse that the player is attached to.
    const End ends[] = {
        {"a broken link", [](auto&) { Watcher::Dispatch("TakeRideReconnect"); }},
        {"the end of the horse", [](auto& horse) { Destroy(&horse.ThisNode()); }},
        {"the end of the scene",
         [](auto& horse) {
             SceneElement::ForgetAll();
             DestroyNow(&horse.ThisNode());
         }},
        {"somebody who was first",
         [](auto&) {
             // The claim comes 0.2 s after the user's own, early enough for the user to give way.
             // Nobody sends uid1 out again, so an entry added below this one would start with a
             // second person in the room.
             Come("uid1");
             Tell("uid1", true, {});
         }},
    };
    for (const End& end : ends) {
        auto horse = Horse();
        Run(0.1);
        horse->ClickEventHandler(true);
        Push(0, 1);
        Watcher::Dispatch(MessageTypes::jumphandle);
        Run(0.2);
        ASSERT_FALSE(PlayerController::GetInstance()->IsContorl) << end.name;
        end.happens(*horse);
        Run(1);
        ExpectFree(end.name);
        // The reference is empty after the ends that destroyed the horse. A horse that survived
        // has to come down from its leap though nobody steers it now, and is removed before the
        // next round.
        if (horse) {
            EXPECT_NEAR(horse->ThisNode().Position().y, 0, 0.03f) << "it doesn't hang in the air";
            Destroy(&horse->ThisNode());
        }
        // The stick was held throughout, and without this the next horse would start under a push.
        Push(0, 0);
        Run(0.1);
    }
}

TEST_F(RideTest, OthersRideWhereTheySay) {
    auto one = Come("uid1");
    // The message names a horse that doesn't exist yet. It has to be kept and applied when the
    // horse appears, or newcomers would see the rider standing and the horse unused.
    Tell("uid1", true, {3, 0, 3}, true); // the horse isn't there yet
    auto horse = Horse();
    Run(0.1);
    EXPECT_TRUE(horse->isUsed());
    EXPECT_NEAR(horse->ThisNode().Position().x, 3, 0.01f);
    EXPECT_GT(one->ThisNode().Position().y, 0.6f);
    Tell("uid1", true, {5, 0, 3});
    Run(1);
    EXPECT_NEAR(horse->ThisNode().Position().x, 5, 0.05f);
    // A resting rider sends no new places that would correct the height, so the horse has to find
    // back from -20 to the last place it was told.
    horse->Get<RideMoveHandle>()->isInput = false;
    horse->ThisNode().SetPosition({5, -20, 3}); // the horse fell here, too, and its rider rests
    Run(0.5);
    EXPECT_NEAR(horse->ThisNode().Position().y, 0, 0.05f);

    horse->ClickEventHandler(true);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl) << "it is taken";
    auto two = Come("uid2");
    // Three messages that must not move the horse while uid1 rides it: an old one about getting
    // off at x -9, a second rider's claim, and a place that is infinite. It has to stay at x 5.
    Tell("uid2", false, {-9, 0, 0}, true); // somebody who rode it earlier
    Tell("uid2", true, {-9, 0, 0});
    Tell("uid1", true, {std::numeric_limits<float>::infinity(), 0, 0});
    Run(0.1);
    EXPECT_NEAR(horse->ThisNode().Position().x, 5, 0.05f);
    EXPECT_FALSE(two->ThisNode().Parent());

    // Leaving the room has to free the horse as getting off does, although no message about the
    // end of the ride ever comes.
    AiController::GetInstance()->GoOut("uid1");
    Run(0.1);
    EXPECT_FALSE(horse->isUsed());
    horse->ClickEventHandler(true);
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    Watcher::Dispatch(MessageTypes::getoffCar);
}

TEST_F(RideTest, AHorseWhoseRidersLinkBreaksDoesntGallopInOnePlace) {
    auto horse = Horse();
    Come("uid1");
    Run(0.1);
    // Fifteen messages, 0.2 s apart, make 3 s of steady riding up to x 7.5. The speed checked
    // below is the 8 that each message carries.
    for (int i = 1; i <= 15; ++i) {
        Tell("uid1", true, {0.5f * float(i), 0, 0});
        Run(0.2);
    }
    EXPECT_FLOAT_EQ(horse->Get<RideMoveHandle>()->currentSpeed(), 8);
    // After 3 s without a message the horse has to stop its gait but keep its rider, since silence
    // alone doesn't mean that they got off.
    Run(3);
    EXPECT_FLOAT_EQ(horse->Get<RideMoveHandle>()->currentSpeed(), 0);
    EXPECT_TRUE(horse->isUsed());
    Tell("uid1", true, {8, 0, 0}); // their link is back
    Run(0.5);
    EXPECT_FLOAT_EQ(horse->Get<RideMoveHandle>()->currentSpeed(), 8);
    EXPECT_NEAR(horse->ThisNode().Position().x, 8, 0.05f);
}

TEST_F(RideTest, TheFirstOneStays) {
    player->ThisNode().SetPosition({9, 0.02f, 9});
    auto horse = Horse();
    Run(0.1);
    // In the first round the rival's claim comes 0.5 s after the user's and the user gives way, so
    // `IsContorl` is true again. In the second it comes after 9 s, far too late, and the user
    // stays on.
    for (bool isAtOnce : {true, false}) { // two at once: then everybody lets the same one have it
        horse->ClickEventHandler(true);
        ASSERT_FALSE(PlayerController::GetInstance()->IsContorl);
        Run(isAtOnce ? 0.5 : 9);
        Come("1");
        Tell("1", true, {0, 0, 0});
        Run(0.1);
        EXPECT_EQ(PlayerController::GetInstance()->IsContorl, isAtOnce);
        // Frees the horse, so that the user can take it again in the second round.
        AiController::GetInstance()->GoOut("1");
        Run(0.1);
    }
    Watcher::Dispatch(MessageTypes::getoffCar);
}

TEST_F(RideTest, NobodyIsLeftOnItWhoGotOffUnheard) {
    auto horse = Horse();
    auto one = Come("uid1", {{"TakeRideSync_uid1", Ride(true, {3, 0, 3})}});
    Run(0.1);
    ASSERT_TRUE(horse->isUsed());
    // The same person is announced again, now with a state that says they got off at x 5. No time
    // passes before the checks, so the horse has to be freed and moved within this call.
    Come("uid1", {{"TakeRideSync_uid1", Ride(false, {5, 0, 3})}}); // the user had no link meanwhile
    EXPECT_FALSE(horse->isUsed());
    EXPECT_FALSE(one->ThisNode().Parent());
    EXPECT_NEAR(horse->ThisNode().Position().x, 5, 0.01f);
    Come("uid1", {{"TakeRideSync_uid1", Ride(true, {6, 0, 3})}});
    EXPECT_TRUE(horse->isUsed());
}

TEST_F(RideTest, ItStaysWhereItsLastRiderGotOff) {
    auto white = Horse(), brown = Horse("brown", {0, 0, 20});
    Come("uid1");
    Tell("uid1", true, {3, 0, 3});
    Tell("uid1", false, {5, 0, 3});
    // A person has one key for rides, so this message replaces the one about getting off the white
    // horse. The white one still has to stay at x 5 when uid1 leaves.
    SharedKeys::Tell("TakeRideSync_uid1", Ride(true, {7, 0, 20}, "brown"), {"uid1"});
    Run(0.3);
    AiController::GetInstance()->GoOut("uid1");
    Run(0.3);
    EXPECT_NEAR(white->ThisNode().Position().x, 5, 0.2f);
    EXPECT_NEAR(brown->ThisNode().Position().x, 7, 0.2f);
}

// Their last riders may be gone, or have ridden something else since.
TEST_F(RideTest, TheRoomTellsNewcomersWhereRidesWereLeft) {
    auto room = Create<Protos::RoomInfo>();
    room->State.Make().Values = {{"RideParked_horse", Ride(false, {5, 0, 3})},
                                 {"RideParked_brown", Ride(false, {7, 0, 20}, "brown")}};
    auto early = Horse();
    // One horse is there before the room's state arrives and the other is made after it, so both
    // orders are covered. Neither check waits, so the places must be taken over at once.
    RoomBoards::GetInstance()->RoomJoinOk(room, false);
    auto late = Horse("brown", {0, 0, 20});
    EXPECT_NEAR(early->ThisNode().Position().x, 5, 0.01f);
    EXPECT_NEAR(late->ThisNode().Position().x, 7, 0.01f);
}

TEST_F(RideTest, WhoRidesThroughTheUserMovesNobody) {
    player->ThisNode().SetPosition({8, 0.02f, 0});
    Come("uid1");
    auto horse = Horse();
    Run(0.1);
    Tell("uid1", true, {0, 0, 0});
    Run(0.2);
    Vector3 stood = player->ThisNode().Position();
    // The horse goes along the x axis in steps of 1.2, from 1 to 16.6, straight through the user
    // at x 8. It has to arrive, and the user may not be pushed more than 0.3 aside.
    for (float x = 1; x < 17; x += 1.2f) {
        Tell("uid1", true, {x, 0, 0});
        Run(0.2);
    }
    Run(1);
    EXPECT_GT(horse->ThisNode().Position().x, 15);
    EXPECT_LT((player->ThisNode().Position() - stood).Length(), 0.3f)
        << ToText(player->ThisNode().Position());
}
