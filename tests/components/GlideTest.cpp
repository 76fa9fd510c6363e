// What carries people without their doing: snow, and things that move with whoever stands in them.
#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/rides/RoleInObjectSyncManager.h"
#include "components/sport/SkierComponent.h"
#include "components/sport/SkierController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/SharedKeys.h"
#include "scene/document/BuildsData.h"
#include "tests/player/OwnAvatar.h"

namespace {

// The user's avatar is put on snow or in a boat, Run lets time pass, and the tests read where it
// stands and who steers it. Others come in through Come and move by the messages or places the
// tests give them.
class GlideTest : public OwnAvatar {
protected:
    GlideTest() {
        // Everybody else here is uid1, so a message under that id is about another person and not
        // about the user.
        MainAccountData::Instance()->userBase->user_id = "uid5";
        CLoadComponent::GetInstance();
    }
    // False while a board carries the user, true again once they walk by themselves.
    static bool IsFree() { return PlayerController::GetInstance()->IsContorl; }
    // A slope of snow, twenty long, that falls by a quarter towards +z.
    static Ref<Node> Snow() {
        auto snow = Create<Node>("Snow");
        // The tangent of 14° is about 0.25. At z -6 the surface lies at about 2 + 0.5 / cos 14° +
        // 6 × 0.25 = 4, so an avatar put there at y 5 falls by about one before it lands.
        snow->SetAngles({14, 0, 0});
        snow->Add<engine::BoxCollider>()->SetSize({10, 1, 20});
        snow->SetPosition({0, 2, 0});
        snow->Add<SkierComponent>();
        // The component is added directly here and not through SetInfo, as the boat's is, so the
        // flag is set by hand.
        CLoadComponent::GetInstance()->isSkier = true;
        return snow;
    }
    // With room for people from its place on.
    static Ref<Node> Boat() {
        auto record = Create<BuildsData>();
        record->guid = "boat";
        // The space is 2 high around y 1, so it reaches from the boat's own height to 2 above it,
        // and 2 to each side. The onlyId is what mTrafficSystemId shows for whoever is inside.
        record->objcomponents = {
            R"({"componentkey":"RoleInObjectSyncComponent","onlyId":"boat-1","LocalPosition":{"y":1},"LocalScale":{"x":4,"y":2,"z":4}})"};
        auto boat = Create<Node>("boat");
        boat->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        return boat;
    }
    static Ref<Ai> Come(const std::string& id) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(record, false);
        return AiController::GetInstance()->GetAi(id);
    }
};

} // namespace

TEST_F(GlideTest, SnowTakesTheUserAndLetsThemGo) {
    Snow();
    player->ThisNode().SetPosition({0, 5, -6});
    Run(1);
    ASSERT_TRUE(player->skierController);
    EXPECT_FALSE(IsFree());
    Run(0.5);
    Vector3 stands = player->ThisNode().Position();
    EXPECT_NEAR(stands.z, -6, 0.2f) << "it doesn't slide away by itself";

    Watcher::Dispatch(MessageTypes::jumphandle);
    Run(0.2);
    EXPECT_GT(player->ThisNode().Position().y, stands.y + 0.4f);
    Run(1.5);
    EXPECT_NEAR(player->ThisNode().Position().y, stands.y, 0.1f);

    // Keeps hold of the old board, to see that it is gone after the reconnect and that another one
    // has taken its place.
    auto board = player->skierController;
    Watcher::Dispatch("TakeRideReconnect"); // the others see an avatar without a board
    Run(0.1);
    EXPECT_FALSE(board);
    ASSERT_TRUE(player->skierController);

    Vector3 way = PlayerController::GetInstance()->WayOf({0, 1}); // the camera may look anywhere
    // Mirroring x undoes the camera's turn, so that the avatar heads for +z, down the slope. With
    // a camera that looks along +x, the way is (1, 0, 0); the joystick then says (-1, 0), which is
    // left of the camera and so +z.
    Watcher::Dispatch(MessageTypes::movehandle, -way.x, way.z);
    Run(1);
    EXPECT_GT((player->ThisNode().Position() - stands).Length(), 3);
    // It is the board that is moved, and the avatar has to come along. The snow is 10 wide, so x
    // 20 is well beside it.
    player->skierController->ThisNode().SetPosition({20, 0.1f, 0}); // beyond the end of the snow
    Run(0.5);
    // Leaving must give back all that the ride took: the control, the place outside any parent,
    // the character controller and the sharing of the position.
    EXPECT_TRUE(IsFree());
    EXPECT_FALSE(player->ThisNode().Parent());
    EXPECT_FALSE(player->skierController);
    EXPECT_TRUE(player->characterController()->IsEnabled());
    EXPECT_TRUE(PlayerSync::Instance()->ContainsSyncPositionBase(player));
}

// The joystick tells only once that it was let go.
TEST_F(GlideTest, WhoLetsGoInTheAirStopsOnTheGround) {
    Snow();
    player->ThisNode().SetPosition({0, 5, -6});
    Run(1.5);
    ASSERT_TRUE(player->skierController);
    Vector3 way = PlayerController::GetInstance()->WayOf({0, 1});
    Watcher::Dispatch(MessageTypes::movehandle, -way.x, way.z);
    Run(0.3);
    Watcher::Dispatch(MessageTypes::jumphandle);
    Run(0.2);
    // The avatar is still in the air here, and no second zero follows. If this one were lost, the
    // board would glide on after landing.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    Run(1.2);
    Vector3 before = player->ThisNode().Position();
    Run(0.5);
    EXPECT_LT((player->ThisNode().Position() - before).Length(), 0.1f);
}

TEST_F(GlideTest, TheEndOfTheSceneTakesTheBoardAway) {
    auto snow = Snow();
    player->ThisNode().SetPosition({0, 5, -6});
    Run(1);
    ASSERT_FALSE(IsFree());
    SceneElement::ForgetAll();
    DestroyNow(snow);
    Run(0.1);
    // The avatar must outlive both the snow and the board, or the user would have nobody to steer.
    ASSERT_TRUE(player);
    EXPECT_TRUE(IsFree());
    EXPECT_TRUE(player->characterController()->IsEnabled());
    EXPECT_FALSE(Node::FindBehaviour<SkierController>());
}

TEST_F(GlideTest, OthersGlideWhereTheySay) {
    auto one = Come("uid1");
    // Sends both messages of a glide, first whether it goes on and then the place. At the end of a
    // glide a place still follows, and it must not bring the board back.
    auto tell = [](bool state, float x) {
        Protos::SkierAniamtorControl clip;
        clip.Userid = "uid1";
        clip.State = state;
        clip.ClipEnum = state ? 3 : -1;
        SharedKeys::Tell("SkierAniamtorControl", clip.Serialize(), {});
        Protos::SkierTransform pose;
        pose.Userid = "uid1";
        pose.Movepositon = {x, 1, 0};
        // Four numbers with a last 1 are the rotation that turns nothing; four zeros would be no
        // rotation at all.
        pose.Rotate = pose.Offset = {0, 0, 0, 1};
        SharedKeys::Tell("SkierTransform", pose.Serialize(), {});
    };
    tell(true, 3);
    Run(0.1);
    EXPECT_NEAR(one->ThisNode().Position().x, 3, 0.01f) << "at once";
    // Only the first place is taken at once. Later ones may be approached smoothly, so this one
    // gets a whole second.
    tell(true, 4);
    Run(1);
    EXPECT_NEAR(one->ThisNode().Position().x, 4, 0.05f);
    // A place that isn't finite must be passed over: the avatar stays at 4.
    tell(true, std::numeric_limits<float>::infinity());
    Run(0.1);
    EXPECT_NEAR(one->ThisNode().Position().x, 4, 0.05f);
    tell(false, 0);
    Run(0.1);
    EXPECT_FALSE(one->ThisNode().Parent());
    EXPECT_FALSE(Node::FindBehaviour<SkierController>());

    // Glides again first, so that there is a board to clear away when the person leaves.
    tell(true, 3);
    AiController::GetInstance()->GoOut("uid1");
    Run(0.1);
    EXPECT_FALSE(Node::FindBehaviour<SkierController>()) << "it goes with whoever stands on it";
}

// Servers keep what people share in any order, and the user may have had no link for a while.
TEST_F(GlideTest, WhoComesLateSeesThemWhereTheyAre) {
    auto come = [](bool glides) {
        Protos::SkierAniamtorControl clip;
        Protos::SkierTransform pose;
        clip.Userid = pose.Userid = "uid1";
        clip.State = glides;
        clip.ClipEnum = 3;
        pose.Movepositon = {3, 1, 0};
        pose.Rotate = pose.Offset = {0, 0, 0, 1};
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = "uid1";
        // The same two messages as in a live glide, but as values kept with the person's state.
        auto& state = record->UserState.Make().Values;
        state["SkierTransform"] = pose.Serialize();
        state["SkierAniamtorControl"] = clip.Serialize();
        AiController::GetInstance()->CreateRoomUser(record, true);
        Run(0.1);
        return AiController::GetInstance()->GetAi("uid1");
    };
    auto one = come(true);
    EXPECT_NEAR(one->ThisNode().Position().x, 3, 0.01f);
    EXPECT_TRUE(one->skierController);
    // Coming again under the same id keeps the avatar and only updates it. The place and the clip
    // are the same as before, so State alone must end the glide.
    EXPECT_EQ(come(false), one);
    EXPECT_FALSE(one->skierController);
}

TEST_F(GlideTest, BoatsCarryWhoeverStandsInThem) {
    auto boat = Boat();
    player->ThisNode().SetPosition({1, 0.02f, 0});
    auto one = Come("uid1");
    one->SetSyncPosition({}, 0, "boat-1", {-1, -1, 0});
    Run(0.2);
    EXPECT_EQ(player->mTrafficSystemId, "boat-1");
    boat->SetPosition({10, 0, 0});
    // A quarter turn brings the user from x 1 to z -1 beside the boat's middle; the tilt of 20°
    // shortens that to about -0.94, hence the wide tolerance.
    boat->SetAngles({0, 90, 20});
    Run(0.1);
    Vector3 place = player->ThisNode().Position();
    EXPECT_NEAR(place.x, 10, 0.4f);
    EXPECT_NEAR(place.z, -1, 0.4f);
    EXPECT_NEAR(player->ThisNode().Up().y, 1, 1e-3f) << "it turns with the boat, and doesn't tilt";
    EXPECT_NEAR(one->ThisNode().Position().x, 10, 0.6f);

    player->ThisNode().SetLocalScale({0.4f, 0.4f, 0.4f}); // a spell has made them small
    player->ThisNode().SetPosition({-9, 0.02f, 0});       // they fall overboard
    Run(0.2);
    // "0" stands for being in no boat.
    EXPECT_EQ(player->mTrafficSystemId, "0");
    EXPECT_FALSE(player->ThisNode().Parent());
    // Leaving the boat must keep the scale they have now and not put back the one they came aboard
    // with.
    EXPECT_NEAR(player->ThisNode().Scale().y, 0.4f, 1e-3f);
    player->ThisNode().SetLocalScale(Vector3::One);

    player->ThisNode().SetPosition({10, 0.02f, 0});
    Run(0.2);
    EXPECT_EQ(player->mTrafficSystemId, "boat-1");
    // Lets everybody go before the boat is destroyed; both avatars have to survive it.
    RoleInObjectSyncManager::GetInstance()->RoomLevel();
    DestroyNow(boat);
    Run(0.1);
    ASSERT_TRUE(player && one);
    EXPECT_EQ(player->mTrafficSystemId, "0");
    EXPECT_FALSE(player->ThisNode().Parent());
}

TEST_F(GlideTest, WhoSwimsAtABoatStaysBehind) {
    auto water = Create<Node>("Water");
    water->SetLayer(engine::Layers::Number("Water"));
    water->SetPosition({0, 2, 0});
    auto surface = water->Add<engine::BoxCollider>();
    surface->SetSize({40, 0.02f, 40});
    // As a trigger the surface holds nobody up, so the avatar can sink through its height.
    surface->SetTrigger(true);
    auto boat = Boat();
    boat->SetPosition({0, 1.5f, 0});
    player->ThisNode().SetPosition({0, 1.6f, 0}); // their feet are in the boat, until they sink
    Run(2);
    ASSERT_TRUE(player->isInWater);
    // The boat moves 3 away. A swimmer who still belonged to it would be carried along to x 3.
    boat->SetPosition({3, 1.5f, 0});
    Run(0.2);
    EXPECT_NEAR(player->ThisNode().Position().x, 0, 0.1f);
    EXPECT_EQ(player->mTrafficSystemId, "0");
}

// Somebody loses the link for good out there, for instance, and signs in again.
TEST_F(GlideTest, TheNextWorldBeginsWithoutABoard) {
    Snow();
    player->ThisNode().SetPosition({0, 5, -6});
    Run(1);
    ASSERT_TRUE(*SceneElement::isClearAction);
    engine::DestroyEverything();
    // The flag is a static of SceneElement, so it doesn't vanish with the nodes and has to be put
    // back for the next world.
    EXPECT_FALSE(*SceneElement::isClearAction);
}
