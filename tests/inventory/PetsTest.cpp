// Pets: in rooms they run after their owners and get over what is in the way, and those of others glide; at home they can be
// taken, and whatever the user gave for that comes back.
#include "components/CLoadComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/seats/SeatPlace.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/ui/CanvasGroup.h"
#include "interaction/InteractTypeSet.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetModel.h"
#include "inventory/pets/PetProxy.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/pets/SimplePetSpMine.h"
#include "net/http/PROTOCOLS.h"
#include "npc/timeline/Taken.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "scene/LightSceneController.h"
#include "tests/Await.h"
#include "tests/TemplateText.h"
#include "tests/components/Downloaded.h"
#include "tests/net/Api.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/GameCustomEvent.h"

#include <set>

using brask::events::GameCustomEvent;
using SimplePet::PetGait, SimplePet::SimplePetSp;

namespace {

// Sets up a room with a floor, the user's own player and two kinds of pet. Pets of others come in
// through Uses and Stands, while Told reads what the client has sent about the user's own.
class PetsTest : public NetworkTest {
protected:
    PetsTest() {
        // Entries are parted by a bar, and name and value by a comma. The cat has none, so a row
        // without settings has to work as well.
        Row("dog", "pet_dog",
            "appearfx,mox_shape|followDis,1.6|runspeed,1.6|rundisValue,2|"
            "maxKaSiTime,0.4|backtime,0.3|backanispeed,0.8|backfronttime,0.2");
        Row("cat", "pet_cat", "");
        *PROTOCOLS::URL = api_.Address("/api/");
        // Room data means that the user is in a room. A test that needs the hub sets it to null.
        LightSceneController::GetInstance()->roomData = Create<RoomData>();
        Connect();
        // The box is 1 high and its centre lies at -0.5, so its top is the ground at height 0. It
        // reaches 30 to each side.
        Box({0, -0.5f, 0}, {60, 1, 60});
        CameraController::GetInstance()->Init();
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
        CameraController::GetInstance()->SetCharactor(&player->ThisNode());
    }
    // The template is registered under the bare model name and under the one with the prefab
    // prefix, so either finds it without a download.
    static void Row(const std::string& id, const char* model, const char* extend) {
        auto row = Create<CFG_Vantor_pets>();
        row->id = row->pets_id = id;
        row->pets_prefab = model;
        row->pets_extend = extend;
        CfgManager::Instance().dic_vantor_pets[id] = row;
        const std::string file = Format("templates/Model/{0}.yaml", model);
        HaveDownloaded(std::string("prefab/") + model, file);
        HaveDownloaded(model, file);
    }
    static void Box(Vector3 place, Vector3 size) {
        auto box = Create<Node>("Box");
        box->SetPosition(place);
        box->Add<engine::BoxCollider>()->SetSize(size);
    }
    static std::vector<Ref<SimplePetSp>> Pets() { return Node::FindBehaviours<SimplePetSp>(); }
    // Acts as the news that this user has taken a pet. An empty pet id means that it was sent
    // away.
    static void Uses(const std::string& userId, const std::string& petId) {
        Protos::PetUseSync use;
        use.UserId = userId;
        use.PetId = petId;
        SharedKeys::Tell("PetsCreate", use.Serialize(), {userId});
    }
    // The pose goes by its owner: Petid carries the user's id, not the id of the pet.
    static void Stands(const std::string& userId, Vector3 place, PetGait gait = PetGait::Run) {
        Protos::PetComponentSync pose;
        pose.Petid = userId;
        pose.X = place.x, pose.Y = place.y, pose.Z = place.z;
        pose.Anitype = int(gait);
        SharedKeys::Tell("Pets", pose.Serialize(), {});
    }
    // Reading empties the list, so the next call starts afresh. Each request adds its pet and a
    // semicolon: taking the dog and then sending it away reads "dog;;".
    std::string Told() { // of the user's pet, since the last time
        std::string told;
        for (const auto& message : std::exchange(server->received, {}))
            if (message.Opcode == int(Network::Opcode::SetUserRequest)) {
                auto request = Protos::SetUserRequest::Parse(message.Message);
                auto ext = Protos::UserInfoExt::Parse(request->UserInfo->Ext);
                if (auto* use = ext->Values.Get("PetsCreate"))
                    told += std::string(Protos::PetUseSync::Parse(*use)->PetId) + ";";
            }
        return told;
    }
    const Text& Worn() { return MainAccountData::Instance()->userBase->pets_id; }
    SimplePetMgr& Manager() { return *SimplePetMgr::GetInstance(); }
    Ref<Player> player;
    // The server's handler writes it while the test polls it. It is declared before api_ and so
    // outlives it, and no late request can touch a dead flag.
    std::atomic<bool> stopped = false; // whether the server knows that the cat no longer follows

private:
    // Each follow request overwrites the flag, so it tells of the latest one only. Every request
    // gets the same answer, whose intimacy of 44 the stroking test waits for.
    TestServer api_{[this](const auto& request) {
        if (request.path.ends_with("petsFollowSimple"))
            stopped = request.body.contains("pets_id=cat") && request.body.contains("type=2");
        return TestServer::Ok(R"({"code": "0", "pets_data": {"intimacy": 44}})");
    }};
};

} // namespace

TEST_F(PetsTest, TheUserHasOneAndTheOthersKnowIt) {
    Manager().UseFun("7001", "dog");
    Run(0.2);
    auto dog = Manager().GetMine();
    ASSERT_TRUE(dog);
    // The same pet again is told a second time but doesn't make a second dog.
    Manager().UseFun("7001", "dog");
    Manager().UseFun("7001", "cat"); // while the dog still loads
    Run(0.2);
    EXPECT_FALSE(dog);
    EXPECT_EQ(Pets().size(), 1u);
    EXPECT_EQ(Told(), "dog;dog;cat;");
    // Ending the visit takes the pet away and tells so, yet what the user wears stays, since the
    // next room starts from it.
    Manager().EndVisit();
    Run(0.1);
    EXPECT_EQ(Told(), ";") << "it is told anew where it comes along";
    EXPECT_FALSE(Manager().IsUsingPet());
    EXPECT_EQ(Worn(), "cat") << "it comes back in the next room";
    LightSceneController::GetInstance()->roomData = nullptr;
    // Without a room no pet appears, though the choice is still told: it is the first "cat;"
    // expected below.
    Manager().UseFun("7001", "cat"); // taken out of a reward, in the hub
    Run(0.2);
    EXPECT_FALSE(Manager().IsUsingPet());
    LightSceneController::GetInstance()->roomData = Create<RoomData>();
    Manager().UseFun("7001", Worn()); // as rooms do
    Run(0.2);
    // Only true sends the pet away. False must leave it where it is.
    Watcher::Dispatch(MessageTypes::showswing, false);
    Run(0.1);
    EXPECT_TRUE(Manager().IsUsingPet());
    Watcher::Dispatch(MessageTypes::showswing, true); // the dog doesn't swim
    Run(0.2);
    EXPECT_FALSE(Manager().IsUsingPet());
    EXPECT_EQ(Worn(), "");
    // The cat from the hub, the cat from the room, and the empty id when swimming sends it away.
    EXPECT_EQ(Told(), "cat;cat;;");
    Await([&] { return stopped.load(); }); // otherwise it would be back at the next login
    // The user swims already, so no message will follow to take the pet away. UseFun has to look
    // for itself.
    player->isswimming = true;
    Manager().UseFun("7001", "cat"); // which comes later
    Run(0.2);
    EXPECT_FALSE(Manager().IsUsingPet());
}

TEST_F(PetsTest, TheOthersSeeItWhileItsOwnerSits) {
    Manager().UseFun("7001", "dog");
    Run(0.2);
    player->keyvalue = "7001";
    PlayerSync::Instance()->AddSyncPosition(player);
    PlayerSync::Instance()->StartPush();
    SeatPlace bench(nullptr, *Create<Node>("Bench"), 0);
    bench.SitUserDown(0.1f);
    Run(0.5);
    // Old messages are dropped first, so the keys are those sent within the next 0.3 seconds. A
    // key missing from the set wasn't told in that time.
    auto told = [&] {
        server->received.clear();
        Run(0.3);
        std::set<std::string> keys;
        for (const auto& message : server->received)
            if (message.Opcode == int(Network::Opcode::SyncRequest))
                for (const auto& [key, value] :
                     Protos::SyncRequest::Parse(message.Message)->UserState->Values)
                    keys.insert(key);
        return keys;
    };
    // Nine metres away, the dog has to run back and so has news. The seated owner sends none,
    // hence Pets is the only key.
    Manager().GetMine()->ThisNode().SetPosition({0, 0, 9});
    EXPECT_EQ(told(), std::set<std::string>{"Pets"});
    Run(5);
    EXPECT_EQ(told(), std::set<std::string>{}) << "it rests";
    AllowErrors("resolve host"); // who tells of the room
    // The answer below names the same room, so it counts as coming back to where the user already
    // is.
    RoomSync::GetInstance()->temproomid = "park";
    Protos::RoomJoinResponse back;
    back.RoomInfo.Make().RoomId = "park";
    server->SendAll({Network::Opcode::RoomJoinResponse, back}); // the last word may be lost
    // The dog hasn't moved since, but after a new join its pose must be told once more.
    EXPECT_EQ(told(), std::set<std::string>{"Pets"});
}

TEST_F(PetsTest, RunsAfterTheUserAndOverAFence) {
    Manager().UseFun("7001", "dog");
    Run(0.5);
    Node& dog = Manager().GetMine()->ThisNode();
    // Height is left out, so a dog in mid-jump over the fence isn't taken for one that is further
    // away.
    auto away = [&] {
        Vector3 way = player->ThisNode().Position() - dog.Position();
        return Vector3(way.x, 0, way.z).Length();
    };
    EXPECT_LT(away(), 1.6f);
    // The fence is 0.7 high and spans 10 to each side, between the dog and its owner's new place.
    Box({0, 0.35f, 2}, {20, 0.7f, 0.1f});
    player->ThisNode().SetPosition({0, 0, 5});
    float highest = 0;
    // Gives it six seconds at most and stops as soon as it is near. The greatest height on the way
    // shows that it went over the top, not through or around.
    for (int i = 0; i < 60 && away() > 1.7f; ++i) {
        Run(0.1);
        highest = std::max(highest, dog.Position().y);
    }
    EXPECT_LT(away(), 1.7f);
    EXPECT_GT(highest, 0.7f);
    Run(1);
    EXPECT_NEAR(dog.Position().y, 0, 0.05f);
    EXPECT_EQ(Manager().GetMine()->GetAniType(), int(PetGait::Stay));
    // About 25 metres in a tenth of a second can't be run, so the dog must have been put beside
    // its owner.
    player->ThisNode().SetPosition({25, 0, 5});
    Run(0.1);
    EXPECT_LT(away(), 1) << "too far to walk";
}

TEST_F(PetsTest, WaitsBelowAFerrisWheel) {
    Manager().UseFun("7001", "dog");
    Run(0.5);
    Node& dog = Manager().GetMine()->ThisNode();
    // The top of this box is at 8, just below the user's feet, so there is a floor up there that
    // the dog could stand on.
    Box({0, 7.5f, 0}, {1, 1, 1});
    // Any id but "0" means that the user is carried by something. Until it is "0" again, the pet
    // stays where it is.
    player->mTrafficSystemId = "cabin";
    player->ThisNode().SetPosition({0, 8, 0});
    float highest = 0;
    for (int i = 0; i < 20; ++i) {
        Run(0.1);
        highest = std::max(highest, dog.Position().y);
    }
    EXPECT_LT(highest, 0.5f);
    player->mTrafficSystemId = "0";
    Run(0.1);
    EXPECT_GT(dog.Position().y, 7) << "onto whatever its owner has climbed";
}

TEST_F(PetsTest, WaitsAshoreForWhoRowsAndComesToWhoIsBack) {
    auto lake = Create<Node>("Lake");
    lake->SetLayer(engine::Layers::Number("Water"));
    // The water covers z from 3 to 23 at a height of about 1. As a trigger it carries nobody: a
    // dog that steps in sinks to the ground at 0.
    lake->SetPosition({0, 1, 13});
    auto surface = lake->Add<engine::BoxCollider>();
    surface->SetSize({60, 0.1f, 20});
    surface->SetTrigger(true);
    // The shore ends at z 3 and its top is at 1.2. A dog above 1.1 is therefore on land.
    Box({0, 0.6f, 0}, {60, 1.2f, 6}); // the shore
    Node& owner = player->ThisNode();
    owner.SetPosition({0, 1.3f, 1});
    Manager().UseFun("7001", "dog");
    Run(0.5);
    Node& dog = Manager().GetMine()->ThisNode();
    player->mTrafficSystemId = "boat";
    // All three places lie over the water, and at each one the dog has to rest on the shore
    // instead of running on the spot.
    for (float z : {6.f, 12.f, 22.f}) { // the last one is too far away to walk there
        owner.SetPosition({0, 1.2f, z});
        Run(2);
        EXPECT_GT(dog.Position().y, 1.1f) << z;
        EXPECT_LT(dog.Position().z, 3.3f) << z;
        EXPECT_EQ(Manager().GetMine()->GetAniType(), int(PetGait::Stay));
    }
    // The dog is now at the bottom of the lake and its owner on land, so it must be fetched rather
    // than walk.
    dog.SetPosition({0, 0.1f, 8}); // something has pushed the dog
    player->mTrafficSystemId = "0";
    // The island covers x from 18 to 22 and z from 8 to 12, with water all around it.
    Box({20, 0.6f, 10}, {4, 1.2f, 4}); // an island
    owner.SetPosition({10, 1.3f, 2});
    Run(0.2);
    EXPECT_LT((dog.Position() - owner.Position()).Length(), 1);
    owner.SetPosition({20, 1.3f, 10});
    Run(2);
    EXPECT_LT((dog.Position() - owner.Position()).Length(), 1) << "there is no way on foot";
    owner.SetPosition({0, 1.3f, 3}); // right at the edge
    // One look after a second could miss a fall from which the dog was already brought back, so
    // each tenth is checked.
    for (int i = 0; i < 10; ++i) {
        Run(0.1);
        EXPECT_GT(dog.Position().y, 1.1f) << "it falls in, again and again";
    }
}

TEST_F(PetsTest, ThoseOfOthersGlide) {
    // A pose that comes before its pet must be kept: the dog appears at 1 rather than at the
    // origin.
    Stands("7002", {1, 0, 0}, PetGait::Stay); // known before the pet is
    Uses("7002", "dog");
    Uses("7003", "cat");
    Run(0.2);
    ASSERT_EQ(Pets().size(), 2u);
    Node& dog = Pets()[0]->ThisNode();
    EXPECT_NEAR(dog.Position().x, 1, 0.01f);
    Stands("7002", {1.6f, 0, 0});
    // After 0.04 seconds the dog is between the two places: it has set off but hasn't jumped to
    // the end.
    Run(0.04);
    EXPECT_GT(dog.Position().x, 1.05f);
    EXPECT_LT(dog.Position().x, 1.5f);
    Run(0.2);
    EXPECT_NEAR(dog.Position().x, 1.6f, 0.01f);
    EXPECT_EQ(Pets()[0]->GetAniType(), int(PetGait::Run));
    // No pose has come for over a second, so the run has to end by itself.
    Run(1.2);
    EXPECT_EQ(Pets()[0]->GetAniType(), int(PetGait::Stay)) << "its last word was lost";
    // A coordinate that isn't a number has to be dropped. Once in the position, it would spread to
    // whatever is reckoned from it.
    Stands("7002", {std::nanf(""), 0, 0});
    Run(0.2);
    EXPECT_NEAR(dog.Position().x, 1.6f, 0.01f);

    auto before = Pets()[0];
    // Telling of the same pet again must keep the object, so the old reference still holds. Only
    // another id or none replaces it.
    Uses("7002", "dog"); // once more, after new clothes
    Run(0.1);
    EXPECT_TRUE(before);
    Uses("7002", "");
    Run(0.1);
    EXPECT_FALSE(before);
    Uses("7002", "cat"); // somewhere else
    Run(0.2);
    // The cat of 7003 is the older one now and comes first, so the new one is at index 1.
    ASSERT_EQ(Pets().size(), 2u);
    EXPECT_EQ(Pets()[1]->ThisNode().Position().x, 0) << "where the dog was";
    Uses("7002", "");
    // The second way for a pet to go: its owner leaves, without an empty id being sent.
    Manager().UserLevel("7003");
    Run(0.1);
    EXPECT_TRUE(Pets().empty());
}

TEST_F(PetsTest, OnTheHeadOfWhoeverIsTooNearTheCameraItGoesWithThem) {
    auto owner = Create<Protos::RoomUserInfo>();
    owner->UserInfo.Make().UserId = "7002";
    AiController::GetInstance()->CreateRoomUser(owner, false);
    Uses("7002", "dog");
    Run(0.5);
    // Puts the pet 1.7 above its owner's feet, which is where one sits that is carried on the
    // head.
    auto stand = [&](Vector3 feet) {
        AiController::GetInstance()->GetAi("7002")->SetSyncPosition(feet, 0, "0", {});
        Stands("7002", feet + Vector3::Up * 1.7f, PetGait::Stay);
    };
    auto shown = [this] {
        Run(0.5);
        // Inactive nodes are searched as well, as a hidden pet might be switched off and would not
        // be found otherwise.
        return Pets()[0]->ThisNode().GetBelow<engine::Renderer>(Inactive::Include)->Shown();
    };
    HeldCamera camera;
    camera.Hold();
    Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    // Feet one unit below the eye put the camera inside the owner's body, near enough to hide
    // both.
    const Vector3 near = eye.Position() - Vector3::Up;
    stand(near);
    EXPECT_EQ(shown(), 0);
    stand({9, 0, 9});
    EXPECT_EQ(shown(), 1);
    stand(near);
    EXPECT_EQ(shown(), 0);
    AiController::GetInstance()->PhotoHideOther(true);
    // This time the camera moves and not the owner, with the others hidden for a photo. The pet
    // has to show again all the same.
    eye.SetPosition({9, 2, 9}); // the user walks on
    EXPECT_EQ(shown(), 1);
}

TEST_F(PetsTest, WhoHasOneInTheirArmsHoldsIt) {
    auto owner = Create<Protos::RoomUserInfo>();
    owner->UserInfo.Make().UserId = "7002";
    AiController::GetInstance()->CreateRoomUser(owner, false);
    Uses("7002", "dog");
    Run(0.5);
    auto ai = AiController::GetInstance()->GetAi("7002");
    // An avatar that holds a pet runs a graph other than its own, so comparing the two tells
    // whether its arms are in use.
    auto holds = [&] { return ai->animator->Graph() != ai->curruntimeAnimatorController; };
    ai->SetSyncPosition({2, 0, 2}, 0, "0", {});
    // At 0.5 the pet is in the arms, at 1.7 on the head and at 0 on the ground. The arms come
    // twice, so that letting go and taking up again are both tried.
    for (auto [height, isHeld] :
         {std::pair{0.5f, true}, {1.7f, false}, {0.5f, true}, {0.f, false}}) {
        Stands("7002", {2, height, 2.2f}, PetGait::Stay);
        Run(0.5);
        EXPECT_EQ(holds(), isHeld) << height;
    }
    Stands("7002", {2, 0.5f, 2.2f}, PetGait::Stay);
    Run(0.5);
    Uses("7002", ""); // the owner sends it away
    // No frame runs in between: the arms must be free as soon as the news is handled.
    EXPECT_FALSE(holds());
}

TEST_F(PetsTest, KeepsTheWayThatTheUserWent) {
    auto model = PetModel::Instance();
    EXPECT_TRUE(model->GetPaths({}).empty());
    // The points come half a unit apart, but only those a whole unit from the last are kept:
    // twelve of the 24.
    for (int i = 0; i < 24; ++i)
        model->AddPath({float(i) / 2, 0, 0}); // 0, 1 ... 11
    // At most ten are handed out, although twelve were far enough apart to be kept.
    EXPECT_EQ(model->GetPaths({}).size(), 10u);
    // The way begins at the point nearest to the asker. From 9.5, both 9 and 10 are half a unit
    // away, and the older one wins so that no part is skipped.
    EXPECT_EQ(model->GetPaths({9.5f, 0, 0}).front().x, 9) << "the older one of two as near";
    // Beyond the end, the nearest is the last point, so it is all that remains of the way.
    EXPECT_EQ(model->GetPaths({30, 0, 0}).size(), 1u);
}

namespace {

// Adds the pet of the home, which PetManager makes and which answers to the actions in PetModel.
class PetAtHomeTest : public PetsTest {
protected:
    PetAtHomeTest() {
        PetManager::GetInstance()->CreatePet({}, "dog");
        Run(0.2);
        // Fetched after the pet had time to load. It can be null if that failed, which is why
        // tests that use it check it first.
        pet = PetManager::GetInstance()->PetController();
    }
    // Sends the chosen action as a message. The same tap starts an action and, once it is running,
    // ends it.
    void Tap(EnumPetActionType type, std::size_t which) {
        SendMessage(GameCustomEvent::PET_ACTION_DOING_START,
                    PetModel::Instance()->PetActionDic[type][which]);
    }
    static bool IsFree() { return PlayerController::GetInstance()->IsContorl; }
    static bool IsBusy() { return bool(PetModel::Instance()->curAction); }
    // Moves 0.06 every 0.02 seconds, a walk of 3 units a second: 8 units take 133 steps. The last
    // step lands exactly on the place, and a way shorter than one step moves nobody.
    void WalkTo(Vector3 place) {
        Vector3 from = player->ThisNode().Position();
        const int steps = int((place - from).Length() / 0.06f);
        for (int i = 1; i <= steps; ++i) {
            player->ThisNode().SetPosition(Vector3::Lerp(from, place, float(i) / float(steps)));
            Run(0.02);
        }
    }
    Ref<PetController> pet;
};

} // namespace

TEST_F(PetAtHomeTest, ComesAlongUnlessTheUserHasIt) {
    ASSERT_TRUE(pet);
    WalkTo({0, 0, 8});
    Run(2);
    EXPECT_LT((pet->ThisNode().Position() - player->ThisNode().Position()).Length(), 2.6f);
    WalkTo({0, 0, 11});
    EXPECT_GT(pet->ani->GetFloat("moveSpeed"), 0);
    // The pet was walking just now. Under control it must stand still at once, and its animation
    // with it.
    pet->SetInMasterControl(true);
    Run(0.1);
    EXPECT_EQ(pet->ani->GetFloat("moveSpeed"), 0) << "it doesn't walk on the spot";
    Vector3 stands = pet->ThisNode().Position();
    WalkTo({0, 0, 15});
    EXPECT_EQ(pet->ThisNode().Position(), stands);
    // The way that the user went still holds points behind this place. Going on from here, the pet
    // must not return to them.
    pet->ThisNode().SetPosition({0, 0, 12}); // somebody carries it on
    pet->SetInMasterControl(false);
    for (int i = 0; i < 40; ++i) {
        Run(0.05);
        EXPECT_GT(pet->ThisNode().Position().z, 11.4f) << "it doesn't go back first";
    }
    EXPECT_GT(pet->ThisNode().Position().z, 12.4f);
}

TEST_F(PetAtHomeTest, JumpsOntoThingsAndDown) {
    ASSERT_TRUE(pet);
    constexpr float From = 3, To = 6, Height = 0.7f;
    // The block fills z from 3 to 6 and its top is at 0.7.
    Box({0, Height / 2, (From + To) / 2}, {4, Height, To - From});
    bool wasUp = false, jumped = false;
    // Looks at every frame: well inside the block's edges the pet must be on top, and half a unit
    // outside them on the ground. In between it may be in the air.
    auto watch = [&] {
        Vector3 at = pet->ThisNode().Position();
        wasUp |= at.z > From + 0.1f && at.z < To - 0.1f && std::abs(at.y - Height) < 0.02f;
        jumped |= pet->ani->Now().state == "Jump";
        if (at.z > From + 0.1f && at.z < To - 0.1f)
            EXPECT_GT(at.y, Height - 0.02f) << "in it, at " << at.z;
        else if (at.z < From - 0.5f || at.z > To + 0.5f)
            EXPECT_NEAR(at.y, 0, 0.02f) << "in the air, at " << at.z;
    };
    player->ThisNode().SetPosition({0, 0, 0});
    // The user walks at 3 units a second and is lifted over the edge at once, so the pet has to
    // find its own jump up and down.
    for (float z = 0; z < 9; z += 0.06f) {
        player->ThisNode().SetPosition({0, z > From && z < To ? Height : 0, z});
        Run(0.02);
        watch();
    }
    // Three more seconds let the pet, which trails behind, finish its jump down.
    for (int i = 0; i < 150; ++i) {
        Run(0.02);
        watch();
    }
    EXPECT_TRUE(wasUp && jumped);
    EXPECT_GT(pet->ThisNode().Position().z, To);
    EXPECT_EQ(pet->ani->Now().state, "Blend Tree");
}

TEST_F(PetAtHomeTest, IsTakenAndPutDown) {
    ASSERT_TRUE(pet);
    for (auto type : {EnumPetActionType::Touch, EnumPetActionType::Follow})
        for (std::size_t which : {0, 1, 2}) {
            SCOPED_TRACE(Format("{0} {1}", int(type), int(which)));
            Tap(type, which);
            EXPECT_TRUE(IsBusy());
            // Picking up is over by then. The user can move again although the action itself goes
            // on.
            Run(2.5);
            EXPECT_TRUE(IsFree());
            Tap(type, which); // a second tap ends it
            EXPECT_FALSE(IsBusy());
            // While the pet is being put down the user isn't free, and a tap in that time must not
            // start the action anew. Two seconds later nothing may be running.
            if (!IsFree())
                Tap(type, which); // too early
            Run(2);
            EXPECT_TRUE(IsFree());
            EXPECT_FALSE(IsBusy());
            EXPECT_NEAR(pet->ThisNode().Position().y, 0, 0.05f);
            EXPECT_FALSE(pet->ThisNode().IsUnder(player->ThisNode()));
        }
}

TEST_F(PetAtHomeTest, HasItsSizeAgainWhateverItsOwnerAte) {
    ASSERT_TRUE(pet);
    const float size = pet->ThisNode().Scale().x;
    // The owner grows or shrinks while carrying the pet, once in each direction.
    for (auto [taken, putDown] : {std::pair{1.f, 0.4f}, {0.4f, 1.f}}) {
        SCOPED_TRACE(taken);
        player->ThisNode().SetLocalScale(Vector3::One * taken);
        Tap(EnumPetActionType::Follow, 1);
        Run(2.5);
        player->ThisNode().SetLocalScale(Vector3::One * putDown);
        // As a child of the owner the pet shares their scale: with an owner at 0.4 it has 0.4 of
        // its own size. Put down, it must have its first size again and not keep that factor.
        EXPECT_NEAR(pet->ThisNode().Scale().x, size * putDown, 0.01f) << "on their head";
        Tap(EnumPetActionType::Follow, 1);
        Run(2);
        EXPECT_FALSE(pet->ThisNode().IsUnder(player->ThisNode()));
        EXPECT_NEAR(pet->ThisNode().Scale().x, size, 0.001f);
    }
}

TEST_F(PetAtHomeTest, StaysInTheArmsOfWhoRides) {
    CLoadComponent::GetInstance(); // hears it
    Tap(EnumPetActionType::Follow, 2);
    Run(2.5);
    // A ride switches the character controller off. Putting the pet down would normally switch it
    // on again, so the second tap has to do nothing.
    player->SetEnableCharacterController(false);
    Watcher::Dispatch(MessageTypes::ComponentInteractionState, true, UseInteractionState::Vehicle);
    Tap(EnumPetActionType::Follow, 2);
    Run(2.5);
    EXPECT_TRUE(IsBusy());
    EXPECT_FALSE(player->characterController()->IsEnabled()) << "the user falls off";
}

TEST_F(PetAtHomeTest, DoesntShareTheArmsWithOtherThings) {
    using M = MessageTypes;
    CLoadComponent::GetInstance(); // hears who is busy
    bool isRodAway = false;
    // Both are kept in variables because Off below needs the same callbacks that On was given.
    const Callback<> rodGoes{pet, [&] { isRodAway = true; }},
        fireworkGoes{pet, [] {
                         Watcher::Dispatch(M::ComponentInteractionState, false,
                                           UseInteractionState::None);
                     }};
    Watcher::On(M::fishPickUpExitController, rodGoes);
    Watcher::On(M::FireworkOnQuit, fireworkGoes);
    // Two of these actions need the arms and two don't. Only the first kind may send away what is
    // held, and only that kind ends when the arms are cleared.
    for (auto [type, which, needsArms] : {std::tuple{EnumPetActionType::Touch, 0, false},
                                          {EnumPetActionType::Touch, 1, true},
                                          {EnumPetActionType::Follow, 1, false},
                                          {EnumPetActionType::Follow, 2, true}}) {
        SCOPED_TRACE(Format("{0} {1}", int(type), which));
        isRodAway = false;
        Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::FireWork);
        Tap(type, std::size_t(which));
        EXPECT_EQ(isRodAway, needsArms) << "what was there before";
        Run(2.5);
        player->Get<PlayerSet>()->ClearHold(); // makes room for the next thing
        EXPECT_EQ(IsBusy(), !needsArms);
        EXPECT_TRUE(IsFree());
        // The actions that don't need the arms are still running here and would spill over into
        // the next round.
        PetManager::GetInstance()->PutDown();
    }
    Watcher::Off(M::fishPickUpExitController, rodGoes);
    Watcher::Off(M::FireworkOnQuit, fireworkGoes);
}

TEST_F(PetAtHomeTest, LeavesTheArmsForAHug) {
    auto other = MakePlayer("FE_standard");
    Tap(EnumPetActionType::Follow, 2);
    Run(2.5);
    EXPECT_TRUE(IsBusy());
    auto pair = Create<InteractTypeSet>(player, other);
    pair->Start(DoubleAction::Hug1);
    // Checked without a single frame in between: the hug needs the arms at the very moment it
    // starts.
    EXPECT_FALSE(IsBusy());
}

TEST_F(PetAtHomeTest, IsPutDownAtOnceForWhatTakesTheUserNext) {
    ASSERT_TRUE(pet);
    // It does nothing itself. It names who has taken the user, and GiveBack needs the same one.
    const Callback<> getUp{player, [] {}};
    for (auto type : {EnumPetActionType::Touch, EnumPetActionType::Follow})
        // While the pet is being picked up, and while it is put down again.
        for (double moment : {1.0, 2.8}) {
            SCOPED_TRACE(Format("{0} {1}", int(type), moment));
            Tap(type, 1);
            // For 1.0 the pet is still being picked up. For 2.8 it runs only 2.5 seconds and is
            // then tapped again, so it is just being put down.
            Run(std::min(moment, 2.5));
            if (moment > 2.5)
                Tap(type, 1);
            player->HideFrom(player->ThisNode().Position() + Vector3::Up);
            PlayerController::GetInstance()->Take(getUp, UseInteractionState::SingleAction,
                                                  PlayerController::Stick::Free);
            player->SetEnableCharacterController(false);
            // Long enough for any step still due from the broken-off action. One that switched the
            // controller back on would show here.
            Run(2.5);
            EXPECT_FALSE(player->characterController()->IsEnabled()) << "the user falls off";
            EXPECT_FALSE(IsBusy());
            EXPECT_NEAR(pet->ThisNode().Position().y, 0, 0.05f);
            EXPECT_FALSE(pet->ThisNode().IsUnder(player->ThisNode()));
            // The player was hidden before, and the pet that was with them must be seen again.
            EXPECT_EQ(pet->ThisNode().GetBelow<engine::Renderer>()->Shown(), 1);
            PlayerController::GetInstance()->GiveBack(getUp);
            player->SetEnableCharacterController(true);
        }
    SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true);
    Tap(EnumPetActionType::Touch, 1);
    Run(2.5);
    EXPECT_TRUE(HeldCamera::IsHeld());
    PlayerController::GetInstance()->Take(getUp, UseInteractionState::DoubleAction);
    // The camera was held for the close view of the pet. Whoever takes the user next must find it
    // free at once.
    EXPECT_FALSE(HeldCamera::IsHeld()) << "it doesn't go along";
    player->SetEnableCharacterController(false);
    // Closing the view normally gives control back, but by now it belongs to the hug and has to
    // stay there.
    SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, false);
    Run(2.5);
    EXPECT_FALSE(IsFree() || player->characterController()->IsEnabled()) << "in the hug";
}

TEST_F(PetAtHomeTest, GivesEverythingBackWhenItGoesMeanwhile) {
    // The first three moments fall into picking up, the last comes after it and is followed by the
    // tap that puts the pet down.
    for (double moment : {0.1, 1.0, 2.0, 2.6}) {
        SCOPED_TRACE(moment);
        PetManager::GetInstance()->CreatePet({}, "dog");
        Run(0.2);
        Tap(EnumPetActionType::Follow, 1);
        EXPECT_TRUE(IsBusy());
        Run(moment);
        if (moment > 2.5)
            Tap(EnumPetActionType::Follow, 1); // while it is put down
        PetManager::GetInstance()->ClearPet();
        Run(0.1);
        EXPECT_TRUE(IsFree());
        EXPECT_FALSE(IsBusy());
        EXPECT_FALSE(PetManager::GetInstance()->Pet());
        // Anything still scheduled for the pet that is gone has time to run, and must not take the
        // user's control away again.
        Run(3);
        EXPECT_TRUE(IsFree());
    }
}

TEST_F(PetAtHomeTest, ItsPawKeepsOffTheButtonsAndGoesWithThem) {
    constexpr auto id = EnumUIController::UIPetController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    SendMessage(GameCustomEvent::OPEN_PET_VIEW);
    auto paw = At("UIPet")->FindDeep("PetInterBtn");
    // The upper edge: the centre plus half the height.
    auto top = [&] { return paw->LocalPosition().y + paw->Rectangle().Size().y / 2; };
    Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    // Otherwise the player's camera would move the eye back from where the test puts it.
    CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(false);
    eye.SetPosition(pet->ThisNode().Position() - Vector3::Forward * 3);
    eye.SetAngles({10, 0, 0}); // the pet is near the upper edge
    Run(0.1);
    const float high = top();
    ASSERT_GT(high, 0);
    // The bar is 40 high and lies right across the paw's edge. With the edge at 200 it covers 180
    // to 220, so the paw has to move below 180.
    auto buttons = BuildText("{at: centre, size: [2000, 40], ScreenPart: }", paw->Parent());
    buttons->SetLocalPosition({0, high, 0});
    Run(0.1);
    EXPECT_LT(top(), high - 20);
    auto isOffered = [&] { return engine::CanvasGroup::At(*paw).blocksPointers; };
    EXPECT_TRUE(isOffered());
    // This one fills the whole parent, so there is no place to move to and the paw must stop
    // taking taps.
    auto panel = BuildText("{size: fill, ScreenPart: }", paw->Parent()); // such as the chat
    Run(0.1);
    EXPECT_FALSE(isOffered());
    Destroy(panel);
    Taken taken; // for instance by somebody who cooks
    taken.Take(Taken::Screen);
    Run(0.1);
    EXPECT_FALSE(paw->Find("Paw")->Get<engine::CanvasGroup>()->BlocksPointers());
}

TEST_F(PetsTest, ItsCardDoesntTellOfTheLastOne) {
    constexpr auto id = EnumUIController::UIPetController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    SendMessage(GameCustomEvent::OPEN_PET_VIEW);
    // The data is set before the card opens, since the message is what makes the card read it.
    auto shows = [](const Shared<PetProxyData>& pet) {
        PetModel::Instance()->curPetData = pet;
        SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true);
        return At("UIPet")->Find("bottom/Card/About")->Get<engine::CanvasGroup>()->Alpha() > 0;
    };
    EXPECT_TRUE(shows(Create<PetProxyData>()));
    // The card was just showing a pet, so its text would still be there if null were simply passed
    // over.
    EXPECT_FALSE(shows(nullptr)) << "the next one isn't known yet";
}

TEST_F(PetAtHomeTest, AnotherPhoneMayHaveStrokedIt) {
    // Waits for the first answer, which would otherwise come later and replace the record made
    // below.
    Await([] { return bool(PetModel::Instance()->curPetData); });
    auto known = PetModel::Instance()->curPetData = Create<PetProxyData>();
    known->pets_id = "dog";
    SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true); // its card opens
    EXPECT_EQ(PetModel::Instance()->curPetData, known) << "it shows until the answer";
    // Opening the card has asked again, and the answer brings the 44 in place of the value in the
    // new record.
    Await([] { return PetModel::Instance()->curPetData->intimacy == 44; });
}

TEST_F(Api, ALateAnswerTakesNoStrokeBack) {
    answers = {R"({"code": "0", "pets_data": {"pets_id": "dog", "intimacy": 40}})",
               R"({"code": "0", "pets_data": {"pets_id": "dog", "intimacy": 42}})",
               R"({"code": "0", "pets_data": {"pets_id": "dog", "intimacy": 44}})"};
    PetProxy::GetPetData("dog");
    AwaitAnswers();
    delay = std::chrono::milliseconds(200);
    PetProxy::PetTouch();
    // The delay must still be set when the first stroke is received. Reset too early, its answer
    // would come in order and prove nothing.
    Await([&] { return questions.size() == 2; });
    delay = {};
    PetProxy::PetTouch();
    AwaitAnswers();
    // The answer with 42 comes last, but it belongs to the earlier stroke and must not replace the
    // 44.
    EXPECT_EQ(PetModel::Instance()->curPetData->intimacy, 44);
}
