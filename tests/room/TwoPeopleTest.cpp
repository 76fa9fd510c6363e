// Another person in the room as the user sees them: at the local server, in what they wear.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "avatar/body/CombineSkinMesh.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/seats/DoublePersonActionComponent.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "player/CameraController.h"
#include "player/Player.h"
#include "player/PlayerController.h"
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
#include "tour/Guest.h"

#include <algorithm>

namespace {

// Puts a signed-in user into a room on a local server and lets guests join it as other clients
// would. What guests do goes through that server, and the tests look at the avatars which the
// user's side makes of it. Nearly every step therefore has to be awaited before the next one
// builds on it. Several tests cut the user's link, change the room meanwhile and restore it, to
// see that the user catches up.
class TwoPeopleTest : public NetworkTest {
protected:
    TwoPeopleTest() {
        SignIn();
        auto garden = Create<RoomData>();
        garden->room_id = garden->scene_id = "moon-garden";
        RoomSync::GetInstance()->RoomJoin(garden, "moon-garden", MSceneType::NOR, true);
        // Joining is only begun by the call above. The tests rely on the user being inside before
        // the first guest comes.
        Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    }

    // Shares its name with the class used in it. That works because a name before "::" is looked
    // up among types and namespaces only, which passes over this method.
    void SignIn() {
        // The account is shared by the whole program, so one that an earlier test left behind is
        // dropped first.
        MainAccountData::Instance() = nullptr;
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody";
        bool isIn = false;
        // The second login starts from the callback of the first, so the flag is set only when
        // both are through.
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
        // The flag serves a second time. Left at true, it would let the next wait pass before
        // there is a connection.
        isIn = false;
        network->ConnectServer([&] { isIn = true; });
        Await([&] { return isIn; });
    }

    // Returns without waiting for the avatar to appear, so a test that needs it has to await Of()
    // first.
    Ref<Guest> Come(const std::string& name = "Mia") {
        auto guest = Create<Guest>(local.Api(), name);
        guest->DressLike("101");
        guest->Enter("moon-garden");
        return guest;
    }
    // Empty until the user's side has an avatar for the guest, and again after the guest has left.
    static Ref<Ai> Of(const Ref<Guest>& guest) {
        return AiController::GetInstance()->GetAi(guest->id);
    }
    // Lists the garments by name, each followed by a space. The text is empty while the avatar or
    // its clothes are missing. A body that is still switched off is searched too.
    static std::string Wears(const Ref<Guest>& guest) {
        std::string worn;
        auto ai = Of(guest);
        auto clothes =
            ai ? ai->ThisNode().GetBelow<VantaClient::CombineSkinMesh>(Inactive::Include) : nullptr;
        if (clothes)
            for (const auto& [slot, garment] : clothes->EquipClothDic)
                worn += garment ? garment->Name() + " " : "";
        return worn;
    }

    // Sets up a seat as the record of a room describes it. The place goes in as text, so {0, 0, 9}
    // becomes "0,0,9".
    static void Bench(const std::string& guid, Vector3 place) {
        auto bench = Create<Node>(guid)->Add<SceneElement>();
        auto record = Create<BuildsData>();
        record->guid = guid;
        record->pos = Format("{0},{1},{2}", place.x, place.y, place.z);
        record->objcomponents = {
            R"({"componentkey":"BoxExtendSave"})", R"({"componentkey":"IconPositonSave"})",
            R"({"componentkey":"SingPersonActionSave","BinderActionLists":[{"actionDesc":"sitdown"}]})"};
        bench->SetInfo(record, nullptr, false, false);
    }
    // Only tells that the guest sits down or gets up; whether the seat is free or there at all
    // isn't checked. The key ends in the guest's id, so the words of two guests don't replace each
    // other.
    static void Sit(const Ref<Guest>& guest, const std::string& bench, bool sits = true) {
        Protos::SinglePersonActionSync seat;
        seat.Userid = guest->id;
        seat.Guid = bench;
        seat.Isexecute = sits;
        guest->Share("SinglePersonActionSync_" + guest->id, seat);
    }

    // Members are made before the constructor's body runs, so the server is there when SignIn()
    // asks for its address.
    LocalServer local;
};

} // namespace

TEST_F(TwoPeopleTest, ComesWalksAndGoes) {
    auto mia = Come();
    Await([&] { return Of(mia) && !Wears(mia).empty(); });
    std::string before = Wears(mia);

    // Ten positions a second become a smooth walk at her own speed.
    mia->Walk({6, 0, 0});
    std::vector<float> speeds;
    Vector3 last = Of(mia)->ThisNode().Position();
    Await([&] {
        Vector3 now = Of(mia)->ThisNode().Position();
        // Takes the middle of the walk only, so that setting off and stopping don't count. Each
        // value is the way covered in a frame divided by the time of that frame.
        if (now.x > 1 && now.x < 5)
            speeds.push_back((now - last).Length() / Clock::RealFrameTime());
        last = now;
        return now.x > 5.9f;
    });
    // Too few values would make the comparison below meaningless, and with none it would read past
    // the end.
    ASSERT_GT(speeds.size(), 20u);
    std::ranges::sort(speeds);
    // Of 100 sorted values this compares number 95 with number 50. An avatar that moved only when
    // a position arrives would stand still in most frames and leap in a few, so its median would
    // be near 0 and the test would fail.
    EXPECT_LT(speeds[speeds.size() * 95 / 100], 2 * speeds[speeds.size() / 2]) << "she jumps";

    mia->DressLike("103");
    // Wears() may be empty while the new clothes load, which mustn't pass for a change.
    Await([&] { return !Wears(mia).empty() && Wears(mia) != before; });

    mia->Leave();
    Await([&] { return !Of(mia); });
}

// Somebody leaves and somebody comes while the user has no link; a third one stays, but walks on.
TEST_F(TwoPeopleTest, IsBackAmongThoseWhoAreThere) {
    auto mia = Come("Mia"), ola = Come("Ola");
    Await([&] { return Of(mia) && Of(ola); });
    // The address of the user's own link. Only that one is broken, so the guests still reach the
    // server.
    const std::string link = "rooms/" + MainAccountData::Instance()->userBase->user_id;
    local.Make(link, "break=1");
    // What happens from here on has to escape the user, so the break must have been noticed first.
    Await([] { return ReconnectController::GetInstance()->InReconnect(); });
    mia->Leave();
    auto noor = Come("Noor");
    ola->Walk({3, 0, 0});
    // Asks the guests, not the avatars: everything has to have happened at the server before the
    // link returns, or the user might simply hear of it live.
    Await([&] { return noor->isIn && ola->position.x == 3; });
    local.Make(link, "");

    Await([&] { return !Of(mia) && Of(noor) && Of(ola)->ThisNode().Position().x > 2.9f; });
    EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom());
    EXPECT_FALSE(ReconnectController::GetInstance()->InReconnect());
    // Ola and Noor, with nobody twice. The count below includes the user and is therefore 3.
    EXPECT_EQ(AiController::GetInstance()->All().size(), 2u);
    EXPECT_EQ(RoomSync::GetInstance()->rolecount, 3);
}

// People get up without the others' hearing of it: the user, somebody else, and who leaves and comes again.
TEST_F(TwoPeopleTest, NobodyIsLeftOnASeat) {
    auto mia = Come("Mia"), ola = Come("Ola");
    Bench("left", {0, 0, 9});
    Bench("right", {5, 0, 9});
    Await([&] { return Of(mia) && Of(ola); });
    Sit(mia, "left");
    Sit(ola, "right");
    // An avatar on a seat hangs below another node, while one that stands has no parent.
    Await([&] { return Of(mia)->ThisNode().Parent() && Of(ola)->ThisNode().Parent(); });

    const std::string me = MainAccountData::Instance()->userBase->user_id;
    local.Make("rooms/" + me, "break=1");
    Await([] { return ReconnectController::GetInstance()->InReconnect(); });
    // The user gets up while there is no link, so this word can't go out now. Ola has to hear of
    // it later.
    NetworkController::GetInstance()->SinglePersonActionSync("bench", 0, false);
    // Mia is back under the same id before the user can see that she was away. Her avatar must
    // nevertheless lose the seat of her first visit.
    mia->Leave();
    mia->Enter("moon-garden");
    mia->Walk({1, 0, 1});
    Sit(ola, "right", false);
    ola->Walk({3, 0, 0});
    Await([&] { return ola->position.x == 3 && mia->position.x == 1; });
    local.Make("rooms/" + me, "");

    // Compares the avatar with where the guest says to be. If Mia were left on her seat she would
    // be at {0, 0, 9} instead of {1, 0, 1}.
    auto isAt = [](const Ref<Guest>& guest) {
        auto ai = Of(guest);
        return ai && (ai->ThisNode().Position() - guest->position).Length() < 0.1f;
    };
    Await([&] { return isAt(ola) && isAt(mia); });
    Await([&] { return ola->heard.contains("SinglePersonActionSync_" + me); });
}

// She sat down before the bench was there, as when a room still loads.
TEST_F(TwoPeopleTest, SitsWhereTheOthersSeeIt) {
    auto mia = Come();
    Await([&] { return Of(mia) && !Wears(mia).empty(); });
    // There is no such element yet, so the word has to be kept until the bench appears.
    Sit(mia, "bench");
    mia->Say("I sit");
    // Gives the word time to arrive while the bench is still missing.
    Run(0.5);
    Bench("bench", {0, 0, 9});
    auto place = [&] { return Of(mia)->ThisNode().Position(); };
    Await([&] { return (place() - Vector3(0, 0, 9)).Length() < 0.01f; });
    auto ola = Come("Ola"); // tapped the same seat as soon as Mia
    Await([&] { return Of(ola) != nullptr; });
    Sit(ola, "bench");
    ola->Walk({3, 0, 0});
    // The seat is Mia's, so Ola's word doesn't bind her: her avatar still follows her walk.
    Await([&] { return Of(ola)->ThisNode().Position().x > 2.9f; });
    mia->Walk({1, 0, 1}); // what is still on its way doesn't move her
    Run(0.5);
    // Had she followed the walk to {1, 0, 1}, z would have gone towards 1.
    EXPECT_NEAR(place().z, 9, 0.01f);
    Sit(mia, "bench", false);
    Await([&] { return !Of(mia)->ThisNode().Parent(); });
    // Once she is up, positions count again.
    mia->Walk({2, 0, 2});
    Await([&] { return (place() - Vector3(2, 0, 2)).Length() < 0.1f; });
}

// The user sits alone, then beside Mia, and alone again as soon as she has gone.
TEST_F(TwoPeopleTest, ASeatForTwoFollowsWhoIsThere) {
    CameraController::GetInstance()->Init();
    auto node = Create<Node>("Player");
    // The user needs a body of their own here: an animated one below the node and a controller
    // that sitting can switch off.
    Create<Node>("Body", node)
        ->Add<engine::Animator>()
        ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    node->Add<engine::CharacterController>();
    auto player = node->Add<Player>();
    PlayerController::GetInstance()->SetRole(player);
    // The first action is the place in the middle, for one person alone. The second and third lie
    // at x = 1 and x = -1, for two.
    auto swing = Create<Node>("swing")->Add<SceneElement>();
    auto record = Create<BuildsData>();
    record->guid = "swing";
    record->objcomponents = {R"({"componentkey":"BoxExtendSave","LocalScale":{"x":4,"y":4,"z":4}})",
                             R"({"componentkey":"IconPositonSave"})",
                             R"({"componentkey":"DoublePersonActionSave",
            "FirstAction":{"LocalPosition":{"x":0,"y":0.5,"z":0},"actionDesc":"sitdown"},
            "SecondAction":{"LocalPosition":{"x":1,"y":0.5,"z":0},"actionDesc":"sitdown"},
            "ThirdAction":{"LocalPosition":{"x":-1,"y":0.5,"z":0},"actionDesc":"sitdown"}})"};
    swing->SetInfo(record, nullptr, false, false);
    auto seat = swing->Get<DoublePersonActionComponent>();
    ASSERT_TRUE(seat);
    auto mia = Come();
    Await([&] { return Of(mia) != nullptr; });
    seat->Play();
    auto icon = [](int place) {
        return Node::FindInWorld("swing_double_" + ToText(place))->Get<ScreenUIIconSet2>();
    };
    icon(0)->OnClickPoint->Click();
    Await([&] { return (node->Position() - Vector3(0, 0.5f, 0)).Length() < 0.01f; });

    // Mia takes action 1, the place at x = 1. The user has to move from the middle to x = -1 for
    // her, and back to 0 when she gets up.
    auto sit = [&](bool sits) {
        Protos::UserRoomAction action;
        action.Guid = "swing";
        action.ExecuteActionId = 1;
        action.Isexecute = sits;
        mia->Share("DoublePersonActionSync_" + mia->id, action);
        float x = sits ? -1 : 0;
        Await([&] { return (node->Position() - Vector3(x, 0.5f, 0)).Length() < 0.01f; });
    };
    sit(true);
    Await([&] { return Of(mia)->ThisNode().Position().x > 0.99f; });
    // Once more, as moving over has to work again after moving back.
    sit(false);
    sit(true);
    // Forgets what Mia has heard so far, so that the wait below is met only by something told
    // after the reconnection.
    mia->heard.clear();
    RoomSync::GetInstance()->Reconnection(); // the room may have forgotten the user meanwhile
    Await([&] { return mia->heard.contains("DoublePersonActionSync_"); });
    // She goes without getting up first, so her leaving alone has to free the place.
    mia->Leave();
    Await([&] { return (node->Position() - Vector3(0, 0.5f, 0)).Length() < 0.01f; });
    player->Get<PlayerSet>()->EndAction();
    // After the action the user is detached from the swing and can collide and walk again.
    EXPECT_FALSE(node->Parent());
    EXPECT_TRUE(player->characterController()->IsEnabled());
}

TEST_F(TwoPeopleTest, WhoDrinksHoldsTheCup) {
    auto mia = Come();
    Await([&] { return bool(Of(mia)); });
    auto table = engine::BuildTemplate("Model/tea_table");
    // The record names no components, so the place to drink comes with the template.
    auto record = Create<BuildsData>();
    record->guid = "tea";
    table->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    // Found once and kept, as it is the table's own cup that has to vanish and return.
    Ref<Node> cup = table->Find("Cup");
    Run(0.1);
    Sit(mia, "tea");
    Await([&] { return !cup->IsSwitchedOn(); });
    // The table's cup is only switched off; what she holds is a copy below her avatar.
    EXPECT_TRUE(Of(mia)->ThisNode().FindDeep("Cup(Clone)"));
    Sit(mia, "tea", false);
    Await([&] { return cup->IsSwitchedOn(); });
    EXPECT_FALSE(Of(mia)->ThisNode().FindDeep("Cup(Clone)"));
    Sit(mia, "tea");
    Await([&] { return !cup->IsSwitchedOn(); });
    mia->Leave();
    Await([&] { return cup->IsSwitchedOn(); }); // Mia doesn't take the cup along
}
