// Everybody else in the room: who is drawn, and with which body.
#include "player/others/AiController.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatPushList.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "player/CameraController.h"
#include "player/guns/FpsAi.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "tests/Await.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Other people are made to come into a room, and the tests look at which of them are built, drawn
// and named. Person packs a record as the server would send it, and Come hands it to the
// controller and waits until the avatar has loaded. Names are read from the plates on the layer of
// VoiceUISet, which follow the avatars as time passes, so the lambdas that read them let half a
// second run first. The camera stands at z -5, and whoever has the smaller z is usually nearer to
// it.
class AiControllerTest : public NetworkTest {
protected:
    AiControllerTest() {
        Connect();
        CameraController::GetInstance()->Init();
        CameraController::GetInstance()->GetCamera()->ThisNode().SetPosition({0, 1.5f, -5});
        auto floor = Create<Node>("Floor");
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
    }
    static std::string Look(int gender) {
        Protos::UserMould look;
        look.MouldGerden = gender;
        look.MouldWear.Make().HairSave = gender == 2 ? "fe_toufa10" : "";
        return look.Serialize();
    }
    static Shared<Protos::RoomUserInfo> Person(const std::string& id, Vector3 at) {
        // Only x and z are sent, so a height given to Person has no effect.
        Protos::SyncUserPosition place;
        place.X = at.x;
        place.Z = at.z;
        Protos::UserInfoExt ext;
        // The look is serialized into the ext, and the ext again into the user's info, while the
        // place travels in the state under the user's own id.
        ext.Values["UserMould"] = Look(1);
        auto person = Create<Protos::RoomUserInfo>();
        person->UserInfo.Make().UserId = id;
        person->UserInfo->Ext = ext.Serialize();
        person->UserState.Make().Values[id] = place.Serialize();
        return person;
    }
    Ref<Ai> Come(const std::string& id, Vector3 at) {
        others->CreateRoomUser(Person(id, at), true);
        // It waits ten seconds at most and then returns what there is, even an avatar that is
        // still loading.
        for (int i = 0; i < 100 && !Stands(id); ++i)
            Run(0.1);
        return others->GetAi(id);
    }
    bool Stands(const std::string& id) const {
        auto ai = others->GetAi(id);
        return ai && !ai->InLoading();
    }
    static int Shown(const Ref<Ai>& ai) {
        int shown = 0;
        // Whatever hangs on the body counts too, such as a thing in its hand, and only renderers
        // that are switched on.
        for (const auto& renderer : ai->ThisNode().GetAllBelow<engine::Renderer>())
            shown += renderer->IsEnabled();
        return shown;
    }

    Ref<AiController> others = AiController::GetInstance();
};

} // namespace

// Neither what they take meanwhile nor their shadow on the ground shows.
TEST_F(AiControllerTest, NothingIsSeenOfWhoIsLeftOut) {
    auto room = RoomSync::GetInstance();
    auto garden = Create<RoomData>();
    garden->room_id = "garden";
    room->callbackRoomJion = [](bool) {}; // no voices
    AllowErrors("resolve host");          // there is no web server
    room->RoomJoin(garden, "garden", MSceneType::NOR, false);
    room->RoomJoinOk(Create<Protos::RoomInfo>(), {.issync = false});
    constexpr int Most = 10;
    std::vector<Ref<Ai>> people;
    // Eleven people come, one more than Most. They stand at z 2 to 12, so the last is the farthest
    // from the camera and the one left out.
    for (int i = 0; i <= Most; ++i)
        people.push_back(Come(ToText(2001 + i), {0, 0, 2.f + float(i)}));
    Run(0.5);
    Ref<Ai> last = people.back();
    int whole = Shown(people[0]);
    // This makes sure that a whole body was counted; otherwise nothing loaded at all would look
    // like somebody left out.
    EXPECT_GT(whole, 10);
    EXPECT_EQ(Shown(last), 0);
    // The balloon comes after its holder was hidden, so hiding once what was there at that time is
    // not enough.
    auto balloon = Create<Node>("balloon", last->animator->Bone(engine::HumanBone::LeftHand));
    balloon->Add<engine::MeshRenderer>();
    Run(0.5);
    EXPECT_EQ(Shown(last), 0);
    others->GoOut("2001");
    Run(0.5);
    // As one of the ten goes, the last takes the free place: all of a body like the first one's,
    // and the balloon.
    EXPECT_EQ(Shown(last), whole + 1);
}

// Others are built a few in each frame. Nobody notices: whoever is asked for is there, and who has left never comes.
TEST_F(AiControllerTest, AFullRoomComesBitByBit) {
    constexpr int Many = 12;
    List<std::string> came;
    Watcher::On(MessageTypes::AiCreatSure,
                [&](const Ref<Ai>& ai) { came.push_back(ai->AiUserId); });
    // No frame passes while the twelve are asked for, so all of them are still waiting afterwards.
    for (int i = 0; i < Many; ++i)
        others->CreateRoomUser(Person(ToText(2001 + i), {float(i), 0, 2}), true);
    EXPECT_TRUE(came.empty());
    // Asking for somebody who waits builds them at once, ahead of the queue. That is why "2012" is
    // the only one to have come two lines below.
    EXPECT_TRUE(others->GetAi("2012"));
    others->GoOut("2005");
    EXPECT_EQ(came, List<std::string>{"2012"});
    Run(1);
    // Eleven of twelve: "2005" went while waiting and must be struck from the queue, not built and
    // then removed.
    EXPECT_EQ(int(came.size()), Many - 1);
    EXPECT_FALSE(came.Contains("2005") || others->GetAi("2005"));

    others->CreateRoomUser(Person("2013", {0, 0, 2}), true);
    // Those who still wait have to go as well, or "2013" would turn up in the next room a frame
    // later.
    others->ClearAll();
    Run(0.1);
    EXPECT_TRUE(others->All().empty()) << "in the next room";
}

TEST_F(AiControllerTest, WhomAGameHidesStaysHidden) {
    auto other = Come("2002", {3, 0, 2});
    others->PhotoHideOther(true);
    EXPECT_FALSE(other->ThisNode().IsActive());
    others->PhotoHideOther(false);
    EXPECT_TRUE(other->ThisNode().IsActive());
    other->ThisNode().SetActive(false); // a game hides them
    // Nothing was hidden by the controller this time, so there is nothing to bring back. Switching
    // everybody on would undo what the game did.
    others->PhotoHideOther(false);      // once more, after a lost link
    EXPECT_FALSE(other->ThisNode().IsActive());
}

static bool IsSeen(const Node* plate) { return engine::CanvasGroup::At(*plate).alpha > 0; }

TEST_F(AiControllerTest, OfNamesOverEachOtherTheNearestShowsAndWordsBeforeBoth) {
    // Both stand in one line from the camera, Mia a metre before Theo, so their names would cover
    // each other.
    auto mia = Come("2001", {0, 0, 0}), theo = Come("2002", {0, 0, 1});
    for (auto [id, name] : {std::pair("2001", "Mia"), {"2002", "Theo"}}) {
        auto person = Create<CommonChatPushList>();
        person->userid = id;
        person->userName = name;
        VoiceUISet::LoadVocie(person);
    }
    auto seen = [this] {
        Run(0.5);
        std::string names;
        for (Node* plate : VoiceUISet::Layer()->Children())
            if (IsSeen(plate))
                names += plate->FindDeep("MyName")->Get<engine::Label>()->Text() + " ";
        return names;
    };
    EXPECT_EQ(seen(), "Mia ") << "nobody could read the one behind it";
    // A metre to the side is enough for both names to have room.
    theo->PutTo({1, 0, 3}, 0);
    EXPECT_EQ(seen(), "Mia Theo ");
    theo->PutTo({0, 0, 0}, 0);
    mia->PutTo({0, 0, 1}, 0);
    EXPECT_EQ(seen(), "Theo ");
    VoiceUISet::ShowMessage("2001", "Hello", {});
    // Mia is the farther one now, yet her words put her plate before the nearer one.
    EXPECT_EQ(seen(), "Mia ");
}

TEST_F(AiControllerTest, WhoIsBeforeTheUserIsntCalledAsTheyAre) {
    PlayerController::GetInstance()->SetRole(MakePlayer("FE_standard"));
    // Mia stands between the camera and the user, where the user's own name would seem to be hers.
    auto mia = Come("2001", {0, 0, -1});
    for (const std::string& id : {OwnId(), std::string("2001")}) {
        auto person = Create<CommonChatPushList>();
        person->userid = person->userName = id;
        VoiceUISet::LoadVocie(person);
    }
    auto named = [this] {
        Run(0.5);
        std::string names;
        for (Node* plate : VoiceUISet::Layer()->Children())
            if (IsSeen(plate))
                names += plate->FindDeep("MyName")->Get<engine::Label>()->Text();
        return names;
    };
    EXPECT_TRUE(named().contains("2001"));
    mia->PutTo({0, 0, 1}, 0);
    EXPECT_TRUE(named().contains(OwnId()));
}

TEST_F(AiControllerTest, WhoIsReadyLongBeforeTheirAvatarComesIsMarked) {
    // There is neither an avatar nor a plate for this id yet, so the mark must be kept until
    // LoadVocie makes the plate.
    VoiceUISet::SetReadyImage("2001", true, true, false);
    Run(2);
    Come("2001", {0, 0, 0});
    auto person = Create<CommonChatPushList>();
    person->userid = "2001";
    VoiceUISet::LoadVocie(person);
    EXPECT_TRUE(VoiceUISet::Layer()->FindDeep("ReadYImage")->IsActive());
}

TEST_F(AiControllerTest, OnlyWhoIsDrawnIsNamed) {
    auto theo = Come("2002", {0, 0, 5});
    auto person = Create<CommonChatPushList>();
    person->userid = person->userName = "2002";
    VoiceUISet::LoadVocie(person);
    auto isNamed = [this] {
        Run(0.5);
        return IsSeen(VoiceUISet::Layer()->Children().front());
    };
    EXPECT_TRUE(isNamed());
    theo->HideModel(true);
    EXPECT_FALSE(isNamed());
    // The model has to be back before the next part, or the last check would succeed for the wrong
    // reason.
    theo->HideModel(false);

    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    camera.SetPosition({0, 1.5f, -5});
    camera.SetAngles({-40, 0, 0});
    // The first place is 0.8 metres before the camera and the second 0.3, and only the second is
    // too near to be drawn.
    theo->PutTo({0, 0, -4.2f}, 0);
    EXPECT_TRUE(isNamed());
    theo->PutTo({0, 0, -4.7f}, 0);
    EXPECT_FALSE(isNamed()) << "nobody is drawn that near";
}

TEST_F(AiControllerTest, WhoHidesAsAThingIsNamedAboveIt) {
    auto mia = Come("2001", {0, 0, 0});
    auto person = Create<CommonChatPushList>();
    person->userid = person->userName = "2001";
    VoiceUISet::LoadVocie(person);
    auto height = [this] {
        Run(0.5);
        return VoiceUISet::Layer()->Children().front()->LocalPosition().y;
    };
    const float before = height();
    // The pot must be there before the change, so that the shape doesn't depend on a download.
    HaveDownloaded("pot_01", "templates/Model/pot_01.yaml");
    mia->PlayerShapeShift(true, "pot_01");
    EXPECT_LT(height(), before - 50) << "whoever stands behind it seems to have that name";
    // The name must also find its way back up, to within 5 units, once the pot is a person again.
    mia->PlayerShapeShift(false, "");
    EXPECT_NEAR(height(), before, 5);
}

TEST_F(AiControllerTest, ANameIsRightAboveTheHatOfWhoHasShrunk) {
    Protos::UserMould look;
    auto& hat = look.MouldWear.Make().ClothSave.emplace_back();
    hat.Id = int(VantaClient::ClothType::Toushi);
    hat.StrValue = "hat001";
    Protos::UserInfoExt ext;
    ext.Values["UserMould"] = look.Serialize();
    auto mia = Person("2001", {});
    mia->UserInfo->Ext = ext.Serialize();
    others->CreateRoomUser(mia, true);
    Node& avatar = others->GetAi("2001")->ThisNode();
    // GetAi gives the avatar before its clothes are on. Without waiting for the hat's height, the
    // distance would be measured above a bare head.
    Await([&] {
        auto wardrobe = avatar.GetBelow<VantaClient::CombineSkinMesh>();
        return wardrobe && wardrobe->HatHeight() > 0;
    });
    auto person = Create<CommonChatPushList>();
    person->userid = person->userName = "2001";
    VoiceUISet::LoadVocie(person);
    auto above = [&] { // their head, on the screen
        Run(0.5);
        auto camera = CameraController::GetInstance()->GetCamera();
        const Vector3 head = camera->WorldToScreen(avatar.FindDeep("Bip001 HeadNub")->Position());
        const Node& plate = *VoiceUISet::Layer()->Children().front();
        // The head's point on the screen is turned into the coordinates of the plate's parent, so
        // that both heights are in the same units.
        return plate.LocalPosition().y -
               engine::Canvas::ToLocal(*plate.Parent(), {head.x, head.y}).y;
    };
    const float before = above();
    avatar.SetLocalScale(Vector3::One / 2);
    // A name 80 units above the head has to be about 40 above it at half the size; 32 to 48 would
    // pass.
    EXPECT_NEAR(above() / before, 0.5f, 0.1f);
}

TEST_F(AiControllerTest, NamesShowWhileTheCameraTouchesTheWallBehindIt) {
    CameraController::GetInstance()->GetCamera()->ThisNode().SetPosition({0, 1, -5});
    Come("2001", {0, 0, 0});
    auto person = Create<CommonChatPushList>();
    person->userid = person->userName = "2001";
    VoiceUISet::LoadVocie(person);
    auto wall = Create<Node>("wall");
    wall->SetTag("camera_zoom");
    wall->Add<engine::BoxCollider>()->SetSize({8, 8, 0.2f});
    for (const bool isBetween : {false, true}) {
        // Behind the camera the wall's near face is at z -5.14, just 0.14 away, and must hide
        // nothing. At -3 it stands between the camera and the avatar and must hide the name.
        wall->SetPosition({0, 1, isBetween ? -3 : -5.24f});
        Run(0.5);
        const Node* plate = VoiceUISet::Layer()->Children().front();
        EXPECT_EQ(IsSeen(plate), !isBetween);
    }
}

// Somebody has made a new avatar, for instance. The old body would wear the new one's clothes.
TEST_F(AiControllerTest, WhoChangesIntoAWomanHasHerBody) {
    auto before = Come("2001", {1, 0, 2});
    // Place and angle are changed from those it came with, so a new body built from the old record
    // would stand at (1, 0, 2) and be found out.
    before->ThisNode().SetPosition({3, 0, 2});
    before->ThisNode().SetAngles({0, 90, 0});
    Protos::UserInfoExt ext;
    ext.Values["UserMould"] = Look(2);
    Protos::SetUserPush push;
    push.UserId = "2001";
    push.UserInfo.Make().Ext = ext.Serialize();
    server->SendAll({Network::Opcode::SetUserPush, push});
    // The message needs time to arrive. Asked at once, Stands would still find the old avatar and
    // the loop would end before anything had changed.
    Run(0.2);
    for (int i = 0; i < 100 && !Stands("2001"); ++i)
        Run(0.1);
    // The avatar is asked for anew, since the change may replace the old one and the earlier
    // reference would not follow.
    auto now = others->GetAi("2001");
    ASSERT_TRUE(now);
    EXPECT_EQ(now->ThisNode().GetBelow<VantaClient::CustomRoleController>()->creater->Gender, 2);
    EXPECT_EQ(now->ThisNode().Position(), Vector3(3, 0, 2));
    EXPECT_NEAR(now->ThisNode().Angles().y, 90, 0.1f) << "she looks elsewhere";
}

TEST_F(AiControllerTest, WhoWasAwaySeesWhetherSomebodyHasAGunOfTheRoom) {
    auto mia = Come("2001", {0, 0, 2});
    for (bool has : {true, false}) {
        Protos::FpsWeapon gun;
        gun.Userid = "2001";
        gun.Guid = "g1";
        gun.Used = has;
        auto now = Person("2001", {0, 0, 2});
        now->UserState->Values["FpsWeapon"] = gun.Serialize();
        // She is in the room already, so the same call has to bring her state up to date. The
        // check uses the old reference, so her avatar must not be replaced.
        others->CreateRoomUser(now, true);
        // The second round sends the same gun as no longer used, and the component must go again,
        // not merely fail to be added.
        EXPECT_EQ(bool(mia->Get<FpsController::FpsAi>()), has);
    }
}
