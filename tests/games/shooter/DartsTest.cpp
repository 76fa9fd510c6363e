// Toy guns in hands: the user's own and those of others.
#include "app/Classes.h"
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "components/boards/BoardCamera.h"
#include "components/boards/BoardPlace.h"
#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/BundleWriter.h"
#include "engine/gfx/InputEvent.h"
#include "engine/input/Keys.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/templates/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "games/singing/MusicSingMeshSet.h"
#include "npc/timeline/Taken.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "player/PlayerSet.h"
#include "player/guns/DANTPSPlayerController.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FPSWeaponComponent.h"
#include "player/guns/FpsPersonController.h"
#include "player/guns/Projectile.h"
#include "player/guns/ProjectileBullet.h"
#include "player/guns/TPSGameWeapon.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/Await.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"

using DANGame::TPSWeaponConfig, DANGame::TPSWeaponData;
using engine::InputEvent, engine::Key;
using M = MessageTypes;

namespace {

// Puts toy guns into the hands of a user and of other avatars and checks movement, camera,
// animation, darts and messages. The user's input comes through Watcher events, and what their
// client sends gathers at the test server until Told turns it into text and empties the list.
// Others are Ai avatars that get protocol messages directly, as if a peer had sent them. Guns come
// in three kinds: over the shoulder (PlayTPS), through the eyes (PlayFPS) and those that stand in
// the room (FPSControllerComponent). Nothing moves on without Run, so a check right after an
// action sees its immediate effect.
class DartsTest : public NetworkTest {
protected:
    DartsTest() {
        RegisterClasses();
        TPSWeaponConfig::Init(*Json::Parse(
            R"({"vantor_gun": [{"gun_id": "5", "gun_model": "blaster", "target_action": "tps_hit",
                "shoot_space_time": "0.4", "shoot_range": "20", "bullet_speed": "1.5"}]})"));
        ::Await([] { return bool(*TPSWeaponConfig::tpsmodeldata); });
        // The table can be read only after the wait above. Its one gun shoots every 0.4 s, and the
        // counts of shots further down rest on that.
        gun = TPSWeaponConfig::danweaponconfig->begin()->second;
        CameraController::GetInstance()->Init();
        user = Avatar<Player>("Player", "player");
        // The controller and the camera need the finished avatar, so it is made before both get
        // it.
        PlayerController::GetInstance()->SetRole(user);
        CameraController::GetInstance()->SetCharactor(&user->ThisNode());
        auto floor = Create<Node>("Floor")->Add<engine::BoxCollider>();
        floor->SetSize({60, 1, 60});
        // The box is 1 high and its centre lies at -0.5, which puts its top at y = 0, where the
        // avatars' feet are.
        floor->SetCentre({0, -0.5f, 0});
        Connect();
        Run(0.5);
        // What was sent while connecting is dropped, so the first Told of a test begins with the
        // test's own deeds.
        server->received.clear();
    }

    // The capsule is 1.6 high around a centre at 0.8, so the node's origin is at the feet. The
    // behaviour comes last, when body, figure and PlayerSet are already there for it to find.
    template <class T>
    static Ref<T> Avatar(const char* name, const char* layer) {
        auto node = Create<Node>(name);
        node->SetLayer(engine::Layers::Number(layer));
        auto body = node->Add<engine::CharacterController>();
        body->SetCentre({0, 0.8f, 0});
        body->SetSize(0.26f, 1.6f);
        engine::BuildTemplate("Charactor/Man", node);
        node->GetOrAdd<PlayerSet>();
        return node->Add<T>();
    }
    void Take() {
        user->PlayTPS(Create<Node>("blaster"), gun);
        Run(0.5);
    }
    // Puts them on the cross, some steps ahead.
    static void StandInTheWay(const Ref<Ai>& other) {
        // Follows the ray through the cross to the plane z = 5: from z = -3 with a direction of z
        // = 1 that is 8 lengths. It needs a camera that looks along z, and it has to be called
        // after the gun is taken, because the gun moves the camera. The node goes 1 below the
        // point met, so the ray hits the 1.6 high body and not the feet.
        auto ray = Camera()->ViewportToRay({0.5f, 2 / 3.f});
        Vector3 place = ray.origin + ray.direction * ((5 - ray.origin.z) / ray.direction.z);
        other->ThisNode().SetPosition({place.x, place.y - 1, place.z});
    }
    static Ref<engine::Camera> Camera() { return CameraController::GetInstance()->GetCamera(); }
    static int Darts() { return int(Node::FindBehaviours<FPSEngine::Projectile>().size()); }

    // What the room was told since the last time, without places.
    std::string Told() {
        // Clips appear as key=value, other entries as their bare key. The position under 7001 is
        // left out, as it would come between the words that the tests compare. Since the list is
        // emptied at the end, a test calls this once without using the result when it wants to
        // count from there on.
        std::string text;
        for (const auto& info : server->received) {
            if (Network::Opcode(info.Opcode) == Network::Opcode::SyncRequest)
                for (const auto& [key, value] :
                     Protos::SyncRequest::Parse(info.Message)->UserState->Values)
                    text += key == "PushFpsClip" ? Clip(*Protos::MoxFpsClipSync::Parse(value))
                            : key == "7001"      ? ""
                                                 : key + " ";
            if (Network::Opcode(info.Opcode) == Network::Opcode::SetUserRequest) {
                auto request = *Protos::SetUserRequest::Parse(info.Message);
                // Six letters of the key are enough to tell the kinds apart: MoxTps for a gun over
                // the shoulder, MoxWea for one seen through the eyes. Both values are read as the
                // same message type, as only their State is wanted.
                for (const auto& [key, value] :
                     Protos::UserInfoExt::Parse(request.UserInfo->Ext)->Values)
                    text += key.substr(0, 6) + " " +
                            std::string(Protos::MoxTpsSync::Parse(value)->State) + " ";
            }
        }
        server->received.clear();
        return text;
    }

    // The looks of the gun, which others fetch.
    static void BringModel() {
        // The bundle is built in memory under the name that the guns give as their model or
        // prefab. A test that calls this late can thus have a gun announced before its looks are
        // there.
        engine::BundleWriter writer({.main = "templates/blaster.yaml"});
        writer.Add("templates/blaster.yaml", "/part: {}");
        ResourceManager::GetInstance()->AddSceneBundle("blaster",
                                                       AssetBundle::Open(*writer.Finish()));
    }
    // A toy gun that stands in the room.
    static Ref<SceneElement> Toy() {
        auto element = Create<Node>("toy")->Add<SceneElement>();
        // The guid g1 is the name by which messages about guns of the room refer to this one. Each
        // component is a JSON text within the JSON, hence the escaped quotes.
        element->SetInfo(
            engine::FromJson<BuildsData>(*Json::Parse(R"({"guid": "g1", "objcomponents": [
            "{\"componentkey\": \"BoxExtendSave\"}", "{\"componentkey\": \"IconPositonSave\"}",
            "{\"componentkey\": \"FPSControllerSave\"}"]})")),
            Create<ElementData>(), false, false);
        return element;
    }

    // Goes through the bytes: this works as long as both messages keep State and Weaponkey under
    // the same field numbers. It lets a test write one message and send it as either kind.
    static Protos::MoxFpsSync FromTps(const Protos::MoxTpsSync& gun) {
        return *Protos::MoxFpsSync::Parse(gun.Serialize());
    }

    Shared<TPSWeaponData> gun;
    Ref<Player> user;

private:
    static std::string Clip(const Protos::MoxFpsClipSync& clip) {
        return std::string(clip.Playkey) + (clip.Args.empty() ? "" : "=" + std::string(clip.Args)) +
               " ";
    }
};

} // namespace

// -- The user's own --------------------------------------------------------------------------------------------------

TEST_F(DartsTest, TheGunPointsAheadWhereverOneLooks) {
    Take();
    auto weapon = user->Shooter()->MainPlayer()->mweapon;
    // For directions of length 1, 0.95 allows an angle of about 18 degrees, and the 0.9 below
    // about 26.
    EXPECT_GT(Vector3::Dot(weapon->ThisNode().Forward(), user->ThisNode().Forward()), 0.95f);
    float level = weapon->ThisNode().Forward().y;
    Watcher::Dispatch(M::camerahandle, 200.f, 300.f);
    Run(0.5);
    EXPECT_GT(Vector3::Dot(weapon->ThisNode().Forward(), Camera()->ThisNode().Forward()), 0.9f);
    // The dot product alone would also pass if neither camera nor gun had turned; the greater
    // height shows that both went up.
    EXPECT_GT(weapon->ThisNode().Forward().y, level + 0.2f);
}

TEST_F(DartsTest, AGunTakesCameraAndStickAndGivesThemBack) {
    // A reference, so every later check reads the present value. Parent and view are noted before
    // the gun is taken, to be compared once it is gone.
    auto& steering = PlayerController::GetInstance()->IsContorl;
    auto parent = Camera()->ThisNode().Parent();
    float view = Camera()->fieldOfView;
    Take();
    EXPECT_EQ(Told(), "MoxTps 1 ");
    EXPECT_FALSE(steering);
    EXPECT_TRUE(Camera()->watched) << "a door behind the user hides them";

    Vector3 start = user->ThisNode().Position();
    Watcher::Dispatch(M::movehandle, 0.f, 2.f);
    // Both pushes come out as FpsY=1, so the second changes nothing and the text below has one set
    // of entries, not two. The way of 2.8 in 0.8 s means 3.5 a second, however far the stick was
    // pushed.
    Watcher::Dispatch(M::movehandle, 0.f, 1.f); // the same way, just as fast
    Run(0.8);
    EXPECT_NEAR((user->ThisNode().Position() - start).Length(), 2.8f, 0.3f);
    EXPECT_EQ(Told(), "normalWalk=1 normalRun=1 FpsX=0 FpsY=1 ");
    // Nothing changes in this second, yet the same entries have to come once more.
    Run(1);
    EXPECT_EQ(Told(), "normalWalk=1 normalRun=1 FpsX=0 FpsY=1 ") << "for who has come since";
    Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    Run(0.2);
    // Standing is told by the two flags alone, without a direction.
    EXPECT_EQ(Told(), "normalWalk=0 normalRun=0 ");

    user->ExitTPS();
    Run(0.2);
    // Putting the gun away reports both kinds as gone, not just the one that was held.
    EXPECT_EQ(Told(), "MoxWea 0 MoxTps 0 ");
    EXPECT_TRUE(steering);
    EXPECT_EQ(Camera()->ThisNode().Parent(), parent);
    EXPECT_EQ(Camera()->fieldOfView, view);
    EXPECT_TRUE(Camera()->IsRunning());
    EXPECT_EQ(user->animator->Graph()->Name(), "person");
    EXPECT_FALSE(Node::FindInWorld("blaster"));
    Take(); // and once more
    EXPECT_TRUE(user->CurGetTPS());
}

TEST_F(DartsTest, AStandOffersItsGunToWhoGoesRoundIt) {
    user->ThisNode().Add<PlayerGameComponentManager>()->Init(user);
    auto settings = Create<ObjComponentConfig::FPSWeaponComponentData>();
    settings->collidertrigger = 1;
    settings->istrigger = "1";
    settings->colliderboxpos = "0,0.8,0";
    // The box reaches 1.3 to each side of the stand: the places 1.2 or less away along an axis lie
    // within it, the one 3 away lies outside.
    settings->colliderboxscale = "2.6,1.6,2.6";
    auto stand = Create<Node>("stand");
    auto gun = stand->Add<FPSWeaponComponent>();
    gun->SetGuId("offer");
    gun->Init(settings);
    // An icon that exists isn't enough: it counts as offered only while it takes clicks. A missing
    // one gives false instead of a failure.
    auto isOffered = [&](Vector3 place) {
        user->ThisNode().SetPosition(stand->Position() + place);
        Run(0.5);
        auto icon = Node::FindInWorld("offer");
        return icon && icon->Get<engine::CanvasGroup>()->BlocksPointers();
    };
    stand->SetPosition({0, 0, 10});
    EXPECT_FALSE(isOffered({0, 0, -3}));
    for (Vector3 place : {Vector3(0, 0, -1.2f), {-1, 0, 0.5f}, {0.5f, 0, 1}, {1, 0, -0.5f}})
        EXPECT_TRUE(isOffered(place)) << place.x;
    // The place asked for next is the last one of the loop, so the user stays within the box. The
    // offer has to go and come back although nobody walks in or out.
    stand->SetActive(false);
    EXPECT_FALSE(isOffered({1, 0, -0.5f})) << "a story has taken it away";
    stand->SetActive(true);
    EXPECT_TRUE(isOffered({1, 0, -0.5f}));
    EXPECT_FALSE(isOffered({0, 0, -3}));
}

// Seats, slides and rides switch the steering off; swimming puts everything away.
TEST_F(DartsTest, WhatNeedsTheHandsTakesTheGun) {
    Take();
    auto& steering = PlayerController::GetInstance()->IsContorl;
    // Stands for a seat or slide that takes the steering. The gun has to be gone without a frame
    // in between, and it mustn't switch the steering on again as it does after an ordinary exit.
    steering = false;
    EXPECT_FALSE(user->CurGetTPS());
    EXPECT_FALSE(steering) << "somebody else has it now";
    steering = true;
    Run(0.1);
    Take();
    Taken story;
    // With a gun in hand the steering is off already. If the story noted that as the state to
    // return to, GiveBack would leave the user unable to walk.
    story.Take(Taken::Controls);
    EXPECT_FALSE(user->CurGetTPS());
    story.GiveBack();
    EXPECT_TRUE(steering) << "since the story they can't walk";
    Run(0.1);
    Take();
    auto camera = Camera();
    // The gun is still held here, so its end comes with the avatar's and not through ExitTPS. The
    // camera has to outlive both, and the steering has to be on again.
    Destroy(&user->ThisNode()); // the scene is left
    Run(0.1);
    ASSERT_TRUE(camera);
    EXPECT_TRUE(camera->IsRunning());
    EXPECT_TRUE(steering);
}

// Nobody writes or sings with the camera over their shoulder, as it is with a gun.
TEST_F(DartsTest, WhatIsSeenFromElsewhereTakesTheGun) {
    auto board = engine::BuildTemplate("Model/blackboard", nullptr);
    auto thing = board->Add<SceneElement>();
    auto page = Create<Node>("page");
    auto stage = Create<Node>("stage");
    PlaceThing(stage, "stage", R"({"componentkey":"CameraTranslateTacticsSave"})");
    auto view = stage->Get<CameraTranslateTacticsComponent>();
    // Each round takes a new gun first, and the ASSERT makes sure of it; otherwise a later action
    // would pass just because an earlier one had emptied the hands.
    const std::pair<const char*, std::function<void()>> all[] = {
        {"writes", [&] { BoardPlace::Take(thing, {}, {}, ""); }},
        {"colours a picture", [&] { DestroyNow(BoardCamera::Look(board, page)); }},
        {"sings", [] { MusicSingMeshSet::PutSinger({1, 0, 1}, 0); }},
        {"enjoys a view", [&] {
             view->Play();
             // The view is over again before the check, so its end mustn't bring the gun back.
             view->Stop();
         }}};
    for (const auto& [name, does] : all) {
        SCOPED_TRACE(name);
        Take();
        ASSERT_TRUE(user->CurGetTPS());
        does();
        EXPECT_FALSE(user->CurGetTPS());
        Run(0.1);
    }
}

TEST_F(DartsTest, WhoHoldsAGunSeesAStorysFlight) {
    auto toy = Toy();
    Run(0.1);
    // The three kinds of guns, none of which is put away at the end of its round: the next is
    // taken with the one before still about.
    const std::function<void()> guns[] = {
        [&] { user->PlayTPS(Create<Node>("blaster"), gun); },
        [&] {
            user->PlayFPS(Create<Node>("blaster"),
                          Create<ObjComponentConfig::FPSWeaponComponentData>());
        },
        [&] { toy->Get<FPSControllerComponent>()->Play(); }};
    for (const auto& take : guns) {
        take();
        Run(0.2);
        Taken flight;
        flight.Take(Taken::Camera);
        Node& eye = Camera()->ThisNode();
        // A held gun places the camera itself from frame to frame. While the flight has the
        // camera, the place set here must last through 0.2 s of frames.
        eye.SetPosition({0, 9, 0});
        Run(0.2);
        // The number in a failure is the index of the gun: 0 over the shoulder, 1 through the
        // eyes, 2 of the room.
        EXPECT_EQ(eye.Position(), Vector3(0, 9, 0)) << &take - guns;
    }
}

TEST_F(DartsTest, ShootsAtItsPaceAndHitsOnce) {
    auto other = Avatar<Ai>("1002", "AIPlayer");
    other->AiUserId = "1002";
    other->ThisNode().SetPosition({0.75f, 0, 6});                 // where the gun's cross is
    auto wall = Create<Node>("Wall")->Add<engine::BoxCollider>(); // a thin wall behind them
    // At 0.02 it is thinner than what a quick dart may cover in one frame, so a check of the
    // dart's new place alone could miss it.
    wall->SetSize({20, 20, 0.02f});
    wall->SetCentre({0, 0, 8});
    Run(0.1);
    Take();
    StandInTheWay(other);
    Told();
    Watcher::Dispatch(M::FireDown, true);
    Run(1);
    Watcher::Dispatch(M::FireDown, false);
    const std::string told = Told();
    // At 0.4 s apart, shots fall at about 0, 0.4 and 0.8 within the second. Three separators split
    // the text into four pieces.
    EXPECT_EQ(engine::Split(told, "PushFpsFire ").size(), 4u) << told;
    // Two pieces mean a single MoxWea entry for the three shots.
    EXPECT_EQ(engine::Split(told, "MoxWea ").size(), 2u) << "a laugh isn't over yet: " << told;
    EXPECT_EQ(other->curClipname, "tps_hit");
    Run(1);
    EXPECT_EQ(Darts(), 0) << "one went through the wall";
    Run(0.6);
    EXPECT_EQ(other->curClipname, "idle");

    // The trigger is held from the start of the loading. Nothing may be fired for 0.9 s, and then
    // shooting has to begin within the next 0.5 s without another press.
    Watcher::Dispatch(MoxEventType::FpsReload);
    Watcher::Dispatch(M::FireDown, true);
    Run(0.9);
    EXPECT_EQ(Told(), "reload ") << "it shoots while it is open";
    Run(0.5);
    EXPECT_TRUE(Told().starts_with("fpsfire "));
}

// Through the avatar's eyes.
TEST_F(DartsTest, AnEmptyMagazineIsFilledOnce) {
    auto parent = Camera()->ThisNode().Parent();
    auto settings = Create<ObjComponentConfig::FPSWeaponComponentData>();
    settings->shootingRate = 10;
    settings->shootingDensity = 3;
    settings->shootingCapacity = 2;
    // Noted before the gun is taken, because aiming through the eyes moves the hand, and it has to
    // be back exactly here at the end.
    Vector3 hand = user->Get<PlayerSet>()->HandRightRoot()->LocalPosition();
    user->PlayFPS(Create<Node>("blaster"), settings);
    Run(0.2);
    EXPECT_TRUE(Camera()->ThisNode().IsUnder(user->ThisNode()));
    EXPECT_EQ(Told(), "MoxWea 1 ");
    Watcher::Dispatch(M::FireDown, true);
    Run(4);
    // The density of 3 gives three PushFpsFire for one fpsfire, and the capacity of 2 gives two
    // such shots before a reload. The trigger stays down for the whole 4 s, yet only one reload
    // comes, followed by the second two shots.
    std::string shot = "PushFpsFire PushFpsFire PushFpsFire fpsfire ";
    EXPECT_EQ(Told(), shot + shot + "reload " + shot + shot);
    Vector3 start = user->ThisNode().Position();
    Watcher::Dispatch(M::movehandle, 0.f, 1.f);
    Run(1);
    EXPECT_GT((user->ThisNode().Position() - start).Length(), 2);
    // Leaves by the button's event and not by ExitFPS, and has to undo as much: the camera's
    // parent, the steering, the hand and the gun's node.
    Watcher::Dispatch(M::OnClickExitProp);
    Run(0.1);
    EXPECT_EQ(Camera()->ThisNode().Parent(), parent);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_FALSE(user->CurGetFPS());
    EXPECT_EQ(user->Get<PlayerSet>()->HandRightRoot()->LocalPosition(), hand);
    EXPECT_FALSE(Node::FindInWorld("blaster"));
}

TEST_F(DartsTest, WhoChangesTheGunGoesOnSeeingThroughTheirEyes) {
    auto parent = Camera()->ThisNode().Parent();
    auto settings = Create<ObjComponentConfig::FPSWeaponComponentData>();
    user->PlayFPS(Create<Node>("blaster"), settings);
    Run(0.2);
    // No frame runs between putting away and taking. Whatever the first gun leaves for later
    // mustn't pull the camera out of the second one's view, and the second mustn't take the first
    // one's place for the camera's home, which the last check would notice.
    user->ExitFPS();
    user->PlayFPS(Create<Node>("another"), settings);
    Run(0.2);
    EXPECT_TRUE(Camera()->ThisNode().IsUnder(user->ThisNode()));
    user->ExitFPS();
    Run(0.1);
    EXPECT_EQ(Camera()->ThisNode().Parent(), parent);
}

// Another phone of theirs has chosen the clothes, or these took long to come.
TEST_F(DartsTest, NothingNewToWearCoversTheirEyes) {
    user->PlayFPS(Create<Node>("blaster"), Create<ObjComponentConfig::FPSWeaponComponentData>());
    Run(0.2);
    // The hat joins the figure after the gun was taken, so hiding the renderers once at the start
    // wouldn't reach it. The exit has to show it again too, although it wasn't there at the
    // beginning.
    auto hat = Create<Node>("hat", &user->animator->ThisNode())->Add<engine::SkinnedMeshRenderer>();
    Run(0.1);
    EXPECT_FALSE(hat->IsEnabled());
    user->ExitFPS();
    Run(0.1);
    EXPECT_TRUE(hat->IsEnabled());
}

// With a keyboard, round a corner.
TEST_F(DartsTest, AHeldStickWalksWithTheNextGunAsWell) {
    auto gun = Toy()->Get<FPSControllerComponent>();
    for (const char* time : {"first", "second"}) {
        gun->Play(); // puts the one before away
        Run(0.1);
        const Vector3 start = user->ThisNode().Position();
        // Twenty steps of 0.05 s make one second, with the same value sent each time, as a held
        // key does. The second gun has to act on it even though the stick hasn't changed since the
        // first.
        for (int i = 0; i < 20; ++i) {
            Watcher::Dispatch(M::movehandle, 0.f, 1.f);
            Run(0.05);
        }
        EXPECT_GT((user->ThisNode().Position() - start).Length(), 2) << time;
    }
}

TEST_F(DartsTest, OneLeansToTheSideAndBack) {
    user->PlayFPS(Create<Node>("blaster"), Create<ObjComponentConfig::FPSWeaponComponentData>());
    Run(1);
    // Measured after a second, when the camera has settled, and kept as the zero for every lean
    // below.
    const Vector3 ahead = Camera()->ThisNode().Position(), right = user->ThisNode().Right();
    auto hold = [&](Key key, bool down) {
        engine::Keys::Handle(
            {.kind = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .key = key});
        Run(1.5);
    };
    // Only the share along the user's right counts, so a sway forwards or upwards doesn't disturb
    // the result.
    auto aside = [&] { return Vector3::Dot(Camera()->ThisNode().Position() - ahead, right); };
    auto tilt = [&] { return Vector3::Dot(Camera()->ThisNode().Up(), right); };
    // E leans to the right, the positive side, and Q to the left. A lean moves the camera by 0.35
    // and tilts it by about 4 degrees, whose sine is 0.07.
    for (auto [key, side] : {std::pair(Key::E, 1), {Key::Q, -1}}) {
        hold(key, true);
        EXPECT_NEAR(aside(), 0.35f * float(side), 0.03f);
        EXPECT_NEAR(tilt(), 0.07f * float(side), 0.01f);
        hold(key, false);
        EXPECT_NEAR(aside(), 0, 0.03f);
        EXPECT_NEAR(tilt(), 0, 0.01f);
    }
}

// -- Those of others -------------------------------------------------------------------------------------------------

TEST_F(DartsTest, OthersAreSeenWithTheirs) {
    auto other = Avatar<Ai>("1002", "AIPlayer");
    Protos::MoxTpsSync worn, away;
    worn.State = "1";
    // The message carries the gun's data as JSON, not just its number.
    worn.Weaponkey = engine::ToJson(gun).Write();
    away.State = "0";
    other->UpdataTps(worn); // the gun is on its way
    // Both messages come before the model can be loaded. When it arrives through BringModel, the
    // gun mustn't appear in a hand that has put it away meanwhile.
    other->UpdataTps(away);
    BringModel();
    Run(0.5);
    EXPECT_FALSE(other->CurGetTPS());

    other->UpdataTps(worn);
    // An empty message says that no gun of the other kind is held; it mustn't put away the one
    // that is.
    other->UpdataFps({}); // the other kind is in no hand, as newcomers are told
    Run(0.5);
    ASSERT_TRUE(other->CurGetTPS());
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl) << "the user's controls are the user's";
    auto held = [&] { return other->Shooter()->MainPlayer()->mweapon; };
    auto first = held();
    other->UpdataTps(worn); // told again, as with every change of theirs
    Run(0.5);
    EXPECT_EQ(held(), first);
    // There is no message of putting away in between: the different data alone has to replace the
    // gun. The old weapon is destroyed with that, and so the reference first becomes empty.
    gun->gun_id = "6"; // changed while the user had no link
    worn.Weaponkey = engine::ToJson(gun).Write();
    other->UpdataTps(worn);
    Run(0.5);
    ASSERT_TRUE(held());
    EXPECT_EQ(held()->weapondata->gun_id, "6");
    EXPECT_FALSE(first);
    Protos::MoxFpsClipSync step;
    // With this type the key is a parameter of the animator: FpsX arrives as the number -0.7, and
    // normalWalk leads to tps_walk.
    step.Playtype = "1";
    for (auto [key, value] : {std::pair("FpsX", "-0.7"), {"normalWalk", "1"}}) {
        step.Playkey = key;
        step.Args = value;
        other->UpdataFpsClip(step);
    }
    Run(0.3);
    EXPECT_EQ(other->animator->Now().state, "tps_walk");
    EXPECT_FLOAT_EQ(other->animator->GetFloat("FpsX"), -0.7f);
    // The step still has the key normalWalk from the loop, so only its value changes here and
    // below.
    step.Args = "0";
    other->UpdataFpsClip(step);
    other->Shooter()->BeHit();
    // Repeated word that they stand mustn't cut the hit short, whereas walking, a few lines down,
    // has to end it.
    other->UpdataFpsClip(step); // told again
    Run(0.3);
    EXPECT_EQ(other->animator->Now().state, "tps_hit");
    step.Args = "1";
    other->UpdataFpsClip(step);
    Run(0.5);
    EXPECT_EQ(other->animator->Now().state, "tps_walk") << "they glide";
    step.Args = "0";
    other->UpdataFpsClip(step);
    // The second hit comes 0.8 s after the first. At the check it is 1 s old and the first 1.8 s,
    // so an end still planned for the first would show as idle.
    other->Shooter()->BeHit();
    Run(1);
    EXPECT_EQ(other->animator->Now().state, "tps_hit") << "the first hit's time ends the second";

    Protos::MoxFpsFireSync shot;
    // Too few parts, letters, no number, too large and without length: none of these gives a
    // direction, and so no dart may appear.
    for (const char* damaged : {"", "1,0", "a,b,c", "nan,0,0", "1e30,0,0", "0,0,0"}) {
        shot.MoxFpsFireDir = damaged;
        other->UpdataFpsFire(shot);
        EXPECT_EQ(Darts(), 0) << damaged;
    }
    shot.MoxFpsFireDir = "1,0,0";
    other->UpdataFpsFire(shot);
    EXPECT_EQ(Darts(), 1);
    other->UpdataTps(away); // put away with a dart in the air
    // The dart has to end by itself, although the gun that shot it is gone.
    Run(5.5);
    EXPECT_EQ(Darts(), 0);
    EXPECT_EQ(other->animator->Now().state, "idle");
    // This is the test's first Told, so it covers everything since the start: nothing that the
    // other avatar did went out in the user's name.
    EXPECT_EQ(Told(), "") << "others speak for themselves";
}

// Everything that the user's client tells goes to another avatar, which has to do the same.
TEST_F(DartsTest, OthersSeeWhatTheUserDoes) {
    BringModel();
    auto other = Avatar<Ai>("1002", "AIPlayer");
    other->Get<engine::CharacterController>()->SetEnabled(false); // others stand in one place
    // The user's place is sent under this key, by which hear below recognises it.
    user->keyvalue = "7001";
    auto sync = PlayerSync::Instance();
    sync->AddSyncPosition(user);
    sync->StartPush();
    // Plays the part of another client: it hands each entry to the method for its key and ignores
    // the rest.
    auto hear = [&](const std::string& key, const std::string& value) {
        if (key == "PushFpsClip")
            other->UpdataFpsClip(*Protos::MoxFpsClipSync::Parse(value));
        else if (key == "7001")
            other->AddSyncState(*Protos::SyncUserPosition::Parse(value));
        else if (key.starts_with("MoxTps"))
            other->UpdataTps(*Protos::MoxTpsSync::Parse(value));
        else if (key.starts_with("MoxWeaponUser"))
            other->UpdataFps(*Protos::MoxFpsSync::Parse(value));
    };
    auto relay = [&] {
        // The exchange empties the list before the entries are handled, so each message is relayed
        // once and the next call begins with new ones.
        for (const auto& info : std::exchange(server->received, {})) {
            if (Network::Opcode(info.Opcode) == Network::Opcode::SyncRequest)
                for (const auto& [key, value] :
                     Protos::SyncRequest::Parse(info.Message)->UserState->Values)
                    hear(key, value);
            if (Network::Opcode(info.Opcode) == Network::Opcode::SetUserRequest)
                for (const auto& [key, value] :
                     Protos::UserInfoExt::Parse(
                         Protos::SetUserRequest::Parse(info.Message)->UserInfo->Ext)
                         ->Values)
                    hear(key, value);
        }
    };
    // Joins the state of the body, the state of the arms and the clip's name. A graph without a
    // second layer has no arms of its own, which is written as free.
    auto shown = [](const Ref<RoleBase>& avatar) {
        const auto& animator = *avatar->animator;
        std::string arms(animator.LayerCount() > 1 ? animator.Now(1).state : "free");
        return std::string(animator.Now().state) + " " + arms + " " + avatar->curClipname;
    };
    auto stick = [](float x, float y) { Watcher::Dispatch(M::movehandle, x, y); };
    // The steps build on each other, as the stick stays where it was put: the first jump happens
    // while running and the second while standing. A push of 0.7 walks and one of 1.2 runs.
    const std::pair<std::function<void()>, const char*> steps[] = {
        {[&] { user->PlayTPS(Create<Node>("blaster"), gun); }, "idle tps_hold idle"},
        {[&] { stick(0, 0.7f); }, "tps_walk tps_hold idle"},
        {[&] { stick(0, 1.2f); }, "tps_run tps_hold idle"},
        {[&] { Watcher::Dispatch(M::jumphandle); }, "tps_run tps_hold jumpfallnor"},
        {[&] { stick(0, 0); }, "idle tps_hold idle"},
        {[&] { Watcher::Dispatch(M::jumphandle); }, "idle tps_hold idle"},
        {[&] { user->SwitchState("dance"); }, "dance tps_hold dance"},
        {[&] { stick(1, 0); }, "tps_run tps_hold idle"},
        {[&] { user->ExitTPS(); }, "idle free idle"}};
    for (const auto& [act, expected] : steps) {
        act();
        // Two seconds in steps of 0.05 s, with a relay after each. The other avatar thus hears
        // things as they happen and not in one heap at the end.
        for (int i = 0; i < 40; ++i) {
            Run(0.05);
            relay();
        }
        EXPECT_EQ(shown(user), expected);
        EXPECT_EQ(shown(other), expected) << "as others see it";
    }
}

// A lost link may have swallowed it, theirs or the user's.
TEST_F(DartsTest, OthersHearMoreThanOnceThatTheUserStands) {
    Take();
    // One push and its release, with no frame in between.
    for (float way : {1.f, 0.f})
        Watcher::Dispatch(M::movehandle, way, 0.f);
    Run(0.1);
    // Drops the first word of standing, so the check below can be met only by a repetition.
    Told();
    Run(2);
    EXPECT_TRUE(Told().contains("normalWalk=0 "));
}

TEST_F(DartsTest, WhoPutsItAwayOnTheWayWalksOn) {
    // The fixture doesn't connect the stick with the controller, which has to take over the
    // walking once the gun is gone.
    Watcher::On(M::movehandle, Callback<float, float>(PlayerController::GetInstance(),
                                                      &PlayerController::SetInput));
    Take();
    Watcher::Dispatch(M::movehandle, 0.f, 1.f);
    // The stick is neither moved nor sent again after this, so the direction it was held in has to
    // pass from the gun to the controller.
    user->ExitTPS();
    const Vector3 from = user->ThisNode().Position();
    Run(1);
    EXPECT_GT(Vector3::Distance(user->ThisNode().Position(), from), 1);
}

// For instance while the user takes a photo without them.
TEST_F(DartsTest, WhoIsHiddenTakesAndPutsAwayAsWell) {
    BringModel();
    Toy();
    auto other = Avatar<Ai>("1002", "AIPlayer");
    auto hand = other->Get<PlayerSet>()->HandRightRoot();
    // The bare hand has children of its own, so guns are counted from this number on.
    const int free = hand->ChildCount();
    Protos::MoxTpsSync worn;
    worn.State = "1";
    worn.Weaponkey = engine::ToJson(gun).Write();
    auto settings = Create<ObjComponentConfig::FPSWeaponComponentData>();
    settings->prefab = "blaster";
    // Keeps the State and changes only the data: settings of a gun for the eyes, whose prefab is
    // the bundle's name.
    Protos::MoxTpsSync seenThrough = worn;
    seenThrough.Weaponkey = engine::ToJson(settings).Write();
    Protos::FpsWeapon ofTheRoom;
    ofTheRoom.Used = true;
    ofTheRoom.Guid = "g1";
    struct {
        const char* name;
        std::function<void()> take, putAway;
    } kinds[] = {
        {"over the shoulder", [&] { other->UpdataTps(worn); }, [&] { other->UpdataTps({}); }},
        {"through the eyes", [&] { other->UpdataFps(FromTps(seenThrough)); },
         [&] { other->UpdataFps({}); }},
        {"of the room", [&] { other->PushFpsWeapon(ofTheRoom); },
         [&] { other->PushFpsWeapon({}); }}};
    // The message arrives and 1.3 s go by while the avatar is inactive. What it missed has to be
    // made up for within 0.3 s of being shown again.
    auto hidden = [&](const std::function<void()>& act) {
        other->ThisNode().SetActive(false);
        act();
        Run(1.3);
        other->ThisNode().SetActive(true);
        Run(0.3);
    };
    for (const auto& kind : kinds) {
        SCOPED_TRACE(kind.name);
        hidden(kind.take);
        // Exactly one more: a gun taken both while hidden and again on return would make two.
        EXPECT_EQ(hand->ChildCount(), free + 1);
        EXPECT_EQ(other->animator->Graph()->Name(), "tps_male");
        EXPECT_EQ(other->animator->LayerWeight(1), 1);
        hidden(kind.putAway);
        EXPECT_EQ(hand->ChildCount(), free);
        EXPECT_EQ(other->animator->Graph()->Name(), "person");
    }
}

// What a peer sends may be anything: the figure stays whole, and a gun may vanish under the hand that fires it.
TEST_F(DartsTest, NonsenseOfOthersHarmsNobody) {
    auto other = Avatar<Ai>("1002", "AIPlayer");
    Protos::MoxTpsSync worn;
    worn.State = "1";
    // Some of these aren't JSON, some are JSON of the wrong kind, and the last is an object
    // without any data. Each goes to both kinds, and neither may end with a gun in hand.
    for (const char* damaged : {"", "7", "[]", "null", "{", "{}"}) {
        worn.Weaponkey = damaged;
        other->UpdataTps(worn);
        other->UpdataFps(FromTps(worn));
        Run(0.1);
        EXPECT_FALSE(other->CurGetTPS() || other->CurGetFPS()) << damaged;
    }
    other->PlayTPS(Create<Node>("blaster"), gun);
    Protos::MoxFpsClipSync step;
    // Numbers that are too large or none at all, an empty key, an unknown one and an unknown type,
    // with one proper step among them that makes the avatar walk.
    for (auto [type, key, value] : {std::tuple("1", "FpsX", "1e30"),
                                    {"1", "FpsY", "nan"},
                                    {"1", "", "1"},
                                    {"1", "normalWalk", "1"},
                                    {"0", "nothing", ""},
                                    {"x", "", ""}}) {
        step.Playtype = type;
        step.Playkey = key;
        step.Args = value;
        other->UpdataFpsClip(step);
    }
    Run(0.3);
    Vector3 hand = other->Get<PlayerSet>()->HandRightRoot()->Position();
    // A wild number that reached the animation would throw the hand far off. If the place became
    // NaN, the comparison would be false and fail as well.
    EXPECT_LT((hand - other->ThisNode().Position()).Length(), 2) << ToText(hand);
    // The avatar isn't told that its gun is gone, so firing and putting away meet an empty
    // reference.
    DestroyNow(Node::FindInWorld("blaster"));
    Protos::MoxFpsFireSync shot;
    shot.MoxFpsFireDir = "1,0,0";
    other->UpdataFpsFire(shot);
    Run(0.1);
    other->ExitTPS();

    auto settings = Create<ObjComponentConfig::FPSWeaponComponentData>();
    other->PlayFPS(Create<Node>("blaster"), settings);
    // Once with the gun and, after its end, once without, as this kind has its own way of firing.
    other->UpdataFpsFire(shot);
    DestroyNow(Node::FindInWorld("blaster"));
    other->UpdataFpsFire(shot);
    other->ExitFPS();

    BringModel();
    Protos::MoxTpsSync vast;
    vast.State = "1";
    // This is well-formed, so the gun is taken, but no number in it can be used as it stands: a
    // density of two thousand million would be that many darts for one shot.
    vast.Weaponkey = R"({"prefab": "blaster", "launcherSpeed": 1e38, "shootingDensity": 2000000000,
        "muzzleTransform": {"pos": {"x": 3e38, "y": -3e38, "z": 1}, "scale": {"x": 1e38, "y": 0, "z": 1}},
        "holdGunTransform": {"pos": {"x": 3e38, "y": 3e38, "z": 0}, "rot": {"x": 3e38, "y": 1, "z": 1},
                             "scale": {"x": 3e38, "y": 3e38, "z": 3e38}}})";
    other->UpdataFps(FromTps(vast));
    Run(0.3);
    EXPECT_TRUE(other->CurGetFPS());
    other->UpdataFpsFire(shot);
    Run(0.3);
    other->ExitFPS();
    Run(0.1);
    EXPECT_EQ(other->animator->Graph()->Name(), "person");
}

// -- Guns that stand in the room -------------------------------------------------------------------------------------

TEST_F(DartsTest, AGunOfTheRoomIsTakenAndPutAway) {
    // A toy of its own instead of Toy(), because the counts below need known settings: magazines
    // of 2 out of 5 in all, at a rate of 4.
    auto element = Create<Node>("toy")->Add<SceneElement>();
    element->SetInfo(engine::FromJson<BuildsData>(*Json::Parse(R"({"guid": "g1", "objcomponents": [
        "{\"componentkey\": \"BoxExtendSave\"}", "{\"componentkey\": \"IconPositonSave\"}",
        "{\"componentkey\": \"FPSControllerSave\", \"shootingRate\": 4, \"shootingDensity\": 1, \"shootingDamage\": 60, \"shootingCapacity\": 2, \"totalCapacity\": 5, \"launcherSpeed\": 15}"]})")),
                     Create<ElementData>(), false, false);
    Run(0.1);
    auto gun = element->Get<FPSControllerComponent>();
    ASSERT_TRUE(gun);
    auto other = Avatar<Ai>("1002", "AIPlayer");
    other->AiUserId = "1002";

    auto& steering = PlayerController::GetInstance()->IsContorl;
    gun->Play();
    Run(0.3);
    EXPECT_FALSE(steering);
    // The hand holds a copy; the element itself stays in the room.
    EXPECT_TRUE(user->Get<PlayerSet>()->HandRightRoot()->Find("toy(Clone)"));
    EXPECT_TRUE(Told().contains("FpsWeapon "));
    Watcher::Dispatch(M::RoomJoinOK); // the link was lost, and maybe the word that the user stands
    Run(0.1);
    // After joining again both the gun and the state of the figure are told, though neither has
    // changed.
    EXPECT_EQ(Told(), "FpsWeapon FpsAnimatorState ");
    StandInTheWay(other);
    std::string left;
    Watcher::On(
        FpsController::FpsPersonController::BulletCount,
        Callback<int, int>([&](int one, int all) { left += Format("{0}/{1} ", one, all); }));
    Watcher::Dispatch(M::FireDown, true);
    Run(2.4); // with a pause to load
    Watcher::Dispatch(M::FireDown, false);
    // Each pair is what the magazine holds and what is left in all. From 5, the first shot gives
    // 1/4 and the second 0/3; the empty magazine is reported once more, and after loading the
    // count goes on with 1/2 and 0/1.
    EXPECT_EQ(left, "1/4 0/3 0/3 1/2 0/1 0/1 ");
    EXPECT_TRUE(Told().contains("FpsBulletBloom "));

    auto holdsToy = [&] { return user->Get<PlayerSet>()->HandRightRoot()->Find("toy(Clone)"); };
    Take(); // another one in its place
    EXPECT_FALSE(holdsToy());
    // Both kinds use the second layer for the arms. The gun that leaves mustn't set its weight to
    // 0 after the new one has raised it.
    EXPECT_EQ(user->animator->LayerWeight(1), 1) << "the arms hang";
    user->ExitTPS();
    gun->Play();
    Run(0.1);
    EXPECT_TRUE(holdsToy());
    Told();

    // Unlike an exit of the user's own, this one leaves the steering off, as it now belongs to
    // somebody else. The others still have to be told that the gun is gone.
    steering = false; // for instance by a slide
    Run(0.1);
    EXPECT_FALSE(steering);
    EXPECT_FALSE(holdsToy());
    EXPECT_EQ(user->animator->Graph()->Name(), "person");
    EXPECT_TRUE(Told().contains("FpsWeapon "));
}

TEST_F(DartsTest, OthersTakeGunsOfTheRoom) {
    auto other = Avatar<Ai>("1002", "AIPlayer");
    Protos::FpsWeapon taken;
    taken.Used = true;
    taken.Guid = "g1";
    other->PushFpsWeapon(taken); // told before the scene is there
    // No element has the guid g1 during this time. The message has to be remembered, so that the
    // gun gets into the hand within 1.2 s of the toy's arrival.
    Run(1.5);
    auto element = Toy();
    Run(1.2);
    auto hand = other->Get<PlayerSet>()->HandRightRoot();
    ASSERT_TRUE(hand->Find("toy(Clone)"));
    Protos::BulletDirect shot;
    shot.Pos = {0, 1, 1};
    // It has a place but no rotation yet. The ones below are no rotations either: without length,
    // far too long, and not a number.
    other->Fire(shot); // half a message
    for (const std::vector<float>& damaged :
         std::vector<std::vector<float>>{{0, 0, 0, 0}, {9000, 0, 0, 0}, {NAN, 0, 0, 1}}) {
        shot.Rot = damaged;
        other->Fire(shot);
    }
    EXPECT_EQ(Node::FindBehaviours<ProjectileBullet>().size(), 0u);
    // The rotation that turns nothing is the simplest valid one, and it shows that the earlier
    // shots failed only by their rotation.
    shot.Rot = {0, 0, 0, 1};
    other->Fire(shot);
    EXPECT_EQ(Node::FindBehaviours<ProjectileBullet>().size(), 1u);
    // Both come without a frame in between, so the late effects of putting away mustn't remove the
    // gun that was just taken.
    other->PushFpsWeapon({}); // put away, and taken at once again
    other->PushFpsWeapon(taken);
    Run(1.2);
    ASSERT_TRUE(hand->Find("toy(Clone)"));
    EXPECT_EQ(other->animator->Graph()->Name(), "tps_male");

    auto dart = Create<TPSWeaponData>(); // a gun of the other kind
    dart->target_action = "tps_hit";
    other->BeHitByBullet(dart);
    Run(0.5);
    ASSERT_TRUE(other->animator->Now().clip);
    // The clip is compared here and not the state, and the ASSERT before it keeps a missing clip
    // from being read.
    EXPECT_EQ(other->animator->Now().clip->name, "tps_hit");
    Run(1.5);
    EXPECT_EQ(other->animator->Now().state, "idle");

    other->BulletHarm(100.5f);
    Run(0.3);
    EXPECT_EQ(other->animator->Now().state, "tps_hit");
    // Hidden in the middle of the hit. Its end mustn't get lost with that, or the avatar would
    // stay in tps_hit after coming back.
    other->ThisNode().SetActive(false); // the user sees nobody for a while
    Run(0.1);
    other->ThisNode().SetActive(true);
    Run(1);
    EXPECT_EQ(other->animator->Now().state, "idle");
    EXPECT_EQ(other->GetResiduBloom(), 100);

    // The copy in the hand outlives its element. Firing and putting away have to manage without
    // the original, and the hand still has to become empty.
    DestroyNow(&element->ThisNode()); // somebody has taken it out of the room
    other->Fire(shot);
    other->PushFpsWeapon({});
    Run(0.1);
    EXPECT_FALSE(hand->Find("toy(Clone)"));
    EXPECT_EQ(other->animator->Graph()->Name(), "person");
}
