// The user stands in a room, and somebody else comes near.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/seats/DoublePersonActionComponent.h"
#include "config/AppSettings.h"
#include "engine/controls/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/BuildsData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tour/Guest.h"

namespace {

// Brings a real client into a room on a local server: it signs in, connects, joins and only then
// gets a floor and an avatar. Each network step is waited for, as the next one builds on it. Mia
// is a second person on the same server, who stays out of the room until a test lets her enter.
class BesideSomebodyTest : public NetworkTest {
protected:
    BesideSomebodyTest() {
        // The account is reached through a global accessor, so whatever it holds is dropped before
        // this login.
        MainAccountData::Instance() = nullptr;
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody";
        bool isIn = false;
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
        // The flag serves both waits. Left true from the login, it would end the wait for the
        // connection at once.
        isIn = false;
        network->ConnectServer([&] { isIn = true; });
        Await([&] { return isIn; });
        auto garden = Create<RoomData>();
        garden->room_id = garden->scene_id = "moon-garden";
        RoomSync::GetInstance()->RoomJoin(garden, "moon-garden", MSceneType::NOR, true);
        Await([] { return RoomSync::GetInstance()->IsInRoom(); });
        CameraController::GetInstance()->Init();
        auto floor = Create<Node>("Floor");
        // The floor is 1 thick and centred at -0.5, so its top lies at height 0, where people
        // stand.
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
        user = MakePlayer();
        PlayerController::GetInstance()->SetRole(user);
        mia = Create<Guest>(local.Api(), "Mia");
        mia->DressLike("101");
    }
    // Gives null until the client has made an avatar for her, so tests wait for it together with
    // the end of its loading.
    Ref<Ai> Mia() const { return AiController::GetInstance()->GetAi(mia->id); }

    // Declared first and so destroyed last, after Mia, who was made with its address.
    LocalServer local;
    Ref<Player> user;
    Ref<Guest> mia;
};

} // namespace

// Mia sits down first on a seat for two. Without a new offer the user would have to go away and come back.
TEST_F(BesideSomebodyTest, WhoStandsAtASeatForTwoIsOfferedTheOtherPlace) {
    auto swing = Create<Node>("swing")->Add<SceneElement>();
    auto record = Create<BuildsData>();
    // The icons' names and Mia's message both refer to the seat by this guid.
    record->guid = "swing";
    record->objcomponents = {R"({"componentkey":"BoxExtendSave","LocalScale":{"x":4,"y":4,"z":4}})",
                             R"({"componentkey":"IconPositonSave"})",
                             R"({"componentkey":"DoublePersonActionSave",
            "FirstAction":{"LocalPosition":{"x":0,"y":0.5,"z":0},"actionDesc":"sitdown"},
            "SecondAction":{"LocalPosition":{"x":1,"y":0.5,"z":0},"actionDesc":"sitdown"},
            "ThirdAction":{"LocalPosition":{"x":-1,"y":0.5,"z":0},"actionDesc":"sitdown"}})"};
    swing->SetInfo(record, nullptr, false, false);
    mia->Enter("moon-garden");
    Await([&] { return Mia() && !Mia()->InLoading(); });
    Run(0.5);
    // An icon counts as an offer when it exists, is active and takes pointers. One that is merely
    // visible couldn't be tapped.
    auto isOffered = [](int place) {
        auto icon = Node::FindInWorld("swing_double_" + ToText(place));
        return icon && icon->IsActive() && icon->Get<engine::CanvasGroup>()->BlocksPointers();
    };
    if (!isOffered(0)) // when the box hasn't felt the user
        swing->Get<DoublePersonActionComponent>()->Play();
    Run(0.2);
    ASSERT_TRUE(isOffered(0));
    Protos::UserRoomAction sits;
    sits.Guid = "swing";
    sits.Isexecute = true;
    mia->Share("DoublePersonActionSync_" + mia->id, sits);
    // Her avatar having a parent is the sign that her message has arrived and seated her.
    Await([&] { return Mia()->ThisNode().Parent() != nullptr; });
    Run(0.5);
    // Place 0 is Mia's now. Place 1 must be offered although the user hasn't moved and Play isn't
    // called again.
    EXPECT_TRUE(isOffered(1));

    auto hears = [&] { // waits until Mia hears where the user is
        Await([&] { return mia->heard.contains("DoublePersonActionSync_"); });
        // Emptied after each wait, so that the next one needs a new message and can't be met by
        // the last.
        mia->heard.clear();
    };
    mia->heard.clear();
    Node::FindInWorld("swing_double_1")->Get<ScreenUIIconSet2>()->OnClickPoint->Click();
    hears();
    // Getting up has to be told as well as sitting down, or the others would go on seeing the user
    // on the swing.
    user->Get<PlayerSet>()->EndAction();
    hears();
}

// People may stand in the way, but they carry nobody along.
TEST_F(BesideSomebodyTest, WhoWalksThroughTheUserMovesNobody) {
    user->ThisNode().SetPosition({9, 0.02f, 0});
    mia->Enter("moon-garden");
    Await([&] { return Mia() && !Mia()->InLoading(); });
    // Her way runs along x = 9 from z = -1.5 to z = 5, straight through the user at z = 0.
    mia->position = {9, 0, -1.5f};
    // Taken once Mia has loaded, so that a small drop from 0.02 onto the floor before that isn't
    // counted as a push.
    Vector3 stood = user->ThisNode().Position();
    mia->Walk({9, 0, 5});
    // Beyond z = 4 she has passed the user, so any push would have happened by now. Up to 0.3 of
    // movement is allowed.
    Await([&] { return Mia()->ThisNode().Position().z > 4; });
    EXPECT_LT((user->ThisNode().Position() - stood).Length(), 0.3f)
        << "stands at " << ToText(user->ThisNode().Position());
}
