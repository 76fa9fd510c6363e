// Fishing: a float that comes down on water or not, a fish for the bag, what the others see, and that whatever ends it
// gives everything back.
#include "components/fishing/BuoyRotateGD.h"
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/held/HoldObjectComponent.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/TemplateText.h"
#include "tests/chat/ChatTest.h"
#include "tests/components/Downloaded.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"
#include "ui/dialogs/UniversalHnit.h"

#include <atomic>
#include <thread>

using M = MessageTypes;

namespace {

// Tests that place a rod in a scene append Rod + 1 to an opened JSON object: the + 1 skips the
// brace, so fishingItems becomes one more field of that object.
constexpr const char* Rod = R"({"fishingItems":[{"desc":"fishing_rod","nodetype":1}]})";

// Lets a real avatar fish on a bare floor while the server's answers are scripted. A test usually
// lays water, takes a rod with Take(), then drives it with the same Watcher messages that the
// buttons send, and lets simulated time pass with Run(). The outcome is read from the avatar's
// clip, from the float's parent and from the requests that went out. PlayerController and the
// register of used bag ids are shared by the whole program, so ExpectFree() checks them once a rod
// is gone.
class FishingTest : public ChatTest {
protected:
    FishingTest() {
        panel->Open(false); // the open panel would lie over what is offered
        HaveDownloaded("fishing_rod", "templates/Model/fishing_rod.yaml");
        CameraController::GetInstance()->Init();
        // The box is one unit thick and centred half a unit down, which puts its top at y = 0. The
        // avatar starts 0.02 above that and settles during the Run().
        Box("Floor", {0, -0.5f, 0}, {80, 1, 80});
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
        CameraController::GetInstance()->SetCharactor(&player->ThisNode());
        Watcher::Dispatch(M::camerastartpos);
        player->ThisNode().SetPosition({0, 0.02f, 0});
        Run(0.2);
    }
    // The node hangs under a parent with an "s" added to its name, so "Lake" lies in "Lakes", and
    // destroying the node leaves that parent behind.
    static Ref<Node> Box(const char* name, Vector3 at, Vector3 size) {
        auto node = Create<Node>(name, Create<Node>(std::string(name) + "s"));
        node->SetPosition(at);
        node->Add<engine::BoxCollider>()->SetSize(size);
        return node;
    }
    // The pond is 40 deep and centred 20 beyond its near edge, so Water(1) covers z from 1 to 41.
    // As a trigger it stops nobody, and its layer is what marks it as water.
    static void Water(float from) { // ahead of the player
        auto pond = Box("Pond", {0, 0.1f, from + 20}, {40, 0.02f, 40});
        pond->SetLayer(engine::Layers::Number("Water"));
        pond->Get<engine::BoxCollider>()->SetTrigger(true);
    }
    // The result is null when the rod is refused, which several tests expect. The default id "7"
    // is the one that ExpectFree() looks for.
    Ref<FishingBinderComponent> Take(const char* rod = Rod, const char* bagId = "7") {
        auto taken = FishingBinderComponent::InitObject(rod, bagId, player);
        Run(0.1);
        return taken;
    }
    // Looks before it waits, so a clip that is already playing counts at once. It samples every
    // 0.1 seconds, and a clip shorter than that can slip through.
    bool Plays(const char* clip, double seconds) {
        for (double time = 0; time < seconds; time += 0.1) {
            if (PlayerController::GetInstance()->roles()->curClipname == clip)
                return true;
            Run(0.1);
        }
        return false;
    }
    // Searches the whole world and doesn't tell whose float it finds.
    Ref<BuoyRotateGD> Float() const { return Node::FindBehaviour<BuoyRotateGD>(); }
    void ExpectFree(const char* after) const {
        EXPECT_TRUE(PlayerController::GetInstance()->IsContorl) << after;
        EXPECT_FALSE(FishingBinderComponent::IsFish()) << after;
        EXPECT_FALSE(FishingBinderComponent::UsedBagId("7")) << after;
        EXPECT_FALSE(Node::FindInWorld("fupiao")) << after;
    }
    // What another person's phone tells about their rod. With holds false, the same rod is put
    // away.
    static Protos::FishingComponentSync Holds(const char* guid, bool holds = true) {
        Protos::FishingComponentSync rod;
        rod.Guid = guid;
        rod.Isexecute = holds;
        rod.IsDaoju = true;
        rod.DaojuString = Rod;
        return rod;
    }
    // The state travels inside the person's own record, as it does for somebody who was in the
    // room first; later news goes through SharedKeys instead. The avatar may take a while to
    // appear, so this waits up to 50 steps of 0.1 seconds and returns null after that.
    Ref<Ai> Come(const std::string& id, const Map<std::string, std::string>& state = {}) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        Protos::UserInfoExt ext;
        for (const auto& [key, value] : state)
            ext.Values[key] = value;
        record->UserInfo->Ext = ext.Serialize();
        AiController::GetInstance()->CreateRoomUser(record, true);
        for (int i = 0; i < 50 && !AiController::GetInstance()->GetAi(id); ++i)
            Run(0.1);
        return AiController::GetInstance()->GetAi(id);
    }
    Ref<Player> player;
};

} // namespace

TEST_F(FishingTest, AFishGoesIntoTheBag) {
    // Only the first part of fish_extend is usable: the second has no known form, and the rotation
    // has two numbers instead of three. The position must still be applied, and the angles must
    // stay at zero.
    answers["room/roomFishing"] =
        R"({"code": "0", "fishing": {"type": "2", "fish": {"fish_id": "801", "fish_name": "Koi",
            "fish_prefab": "fish_koi", "fish_extend": "[pos:0,0.1,0]+[oops]+[rot:0,90]"}}})";
    Water(1);
    auto rod = Take();
    ASSERT_TRUE(rod && FishingBinderComponent::IsFish());
    EXPECT_TRUE(FishingBinderComponent::UsedBagId("7"));
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);

    // Three seconds are enough for the throw, the flight and the landing. A float that is out has
    // no parent, while one that hangs at the rod has one; the other tests rely on this too.
    auto cast = [&] {
        Watcher::Dispatch(M::fishThrowPoleClick);
        Watcher::Dispatch(M::movehandle, 0.f, 1.f); // the stick moves nobody meanwhile
        Run(3);
        AwaitAnswers();
        EXPECT_LT(player->ThisNode().Position().Length(), 0.1f);
        EXPECT_TRUE(Float() && !Float()->ThisNode().Parent()) << "the float isn't out";
    };
    cast(); // and pulled in again before anything bites
    Asked();
    Watcher::Dispatch(M::fishCollectPoleClick);
    EXPECT_TRUE(Plays("fish_nayuguan_idle", 3));
    // Pulling in before IsBitten() brings no fish, and the room gets to read that.
    EXPECT_EQ(Sent(), "room: Nothing this time ");
    EXPECT_TRUE(Float()->ThisNode().Parent()) << "the float isn't back";

    // catchOne() steers with a finger on a real stick, where cast() only sends the message that a
    // stick would send.
    auto stick = BuildText("{joystick: card, MoveHandle: }", At("UGUI/UILayerSys"));
    // Waits up to 12 seconds for a bite, with the thumb pushed 60 pixels up all the while, then
    // pulls in. The finger must be lifted at the end, or the next catch would begin with it still
    // down.
    auto catchOne = [&] {
        cast();
        const Vector2 thumb = engine::Canvas::ToPixel(*stick, {});
        engine::Touch::Down(thumb, 2); // the thumb rests there
        engine::Touch::Move(thumb + Vector2(0, 60), 2);
        for (int i = 0; i < 120 && !Float()->IsBitten(); ++i)
            Run(0.1);
        Watcher::Dispatch(M::fishCollectPoleClick);
        EXPECT_TRUE(Plays("fish_baoyu_idle", 6));
        Run(0.3);
        engine::Touch::Up(2);
    };
    catchOne();
    auto fish = player->Get<PlayerSet>()->FishModel;
    ASSERT_TRUE(fish);
    EXPECT_EQ(fish->Parent(), player->Get<PlayerSet>()->HandLeftRoot());
    EXPECT_EQ(fish->LocalPosition(), Vector3(0, 0.1f, 0));
    EXPECT_EQ(fish->LocalAngles(), Vector3()) << "not three numbers";
    // First the bag refuses. The user has to be told, and the fish has to stay in the hand so that
    // the button can be pressed again.
    answers["bag/bagGet"] = R"({"code": "5"})";
    AllowErrors("Http request complete");
    Tap("m_sure_button");
    AwaitAnswers();
    Run(0.1);
    EXPECT_TRUE(Node::FindBehaviour<UniversalHnit>()) << "nobody is told that there is no room";
    Watcher::Dispatch("TakeRideReconnect"); // the link is lost
    Run(0.1);
    EXPECT_TRUE(player->Get<PlayerSet>()->FishModel);
    answers["bag/bagGet"] = R"({"code": "0"})";
    // Reading the list of requests empties it, so the exact comparison below sees only what the
    // second press sends.
    Asked();
    Tap("m_sure_button");
    AwaitAnswers();
    EXPECT_EQ(Asked(), "bag/bagGet?type=1&item_id=801 ");
    EXPECT_FALSE(player->Get<PlayerSet>()->FishModel);
    EXPECT_EQ(player->curClipname, "fish_nayuguan_idle");

    catchOne();
    answers["bag/bagGet"] = "-"; // the fish is in the bag, but the answer is lost
    ExpectError("bag/bagGet");
    Tap("m_sure_button");
    // The answer may be changed only after the first request has gone out, or that one would get
    // the refusal. Asked() empties its list with each call, hence the pieces are added up.
    for (std::string asked; !asked.contains("bag/bagGet"); asked += Asked())
        Run(0.1);
    // The same code left the fish in the hand above. After a lost answer it has to count as
    // success, since the first request may have been carried out, and so the fish must go.
    answers["bag/bagGet"] = R"({"code": "5"})"; // the server has no second fish to give
    Await([&] { return !player->Get<PlayerSet>()->FishModel; });

    // Another bag id must not touch this rod; only its own id ends it.
    FishingBinderComponent::RemoveBagid("8");
    EXPECT_TRUE(FishingBinderComponent::UsedBagId("7"));
    FishingBinderComponent::RemoveBagid("7");
    Run(0.1);
    ExpectFree("the bag");
}

TEST_F(FishingTest, APlaceHasARodForEverybodyWhoAsks) {
    // The box of 4 by 4 by 4 is the area in which the rods are offered, and the user already
    // stands in it.
    PlaceThing(Create<Node>("rods"), "rods",
               std::string(R"({"componentkey":"FishingSave",)") + (Rod + 1),
               R"({"componentkey":"BoxExtendSave","LocalScale":{"x":4,"y":4,"z":4}})");
    Run(0.3);
    const char* icon = "UGUI/UILayerPop/ScreenIcon/rods";
    for (int i = 0; i < 2; ++i) { // twice, without walking away
        Tap(icon);
        Run(0.3);
        EXPECT_TRUE(FishingBinderComponent::IsFish());
        EXPECT_FALSE(CanTap(Node::FindInWorld(icon)));
        // The user never leaves the box, so no new entry can bring the icon back. Putting the rod
        // away has to do it, which the second round proves by tapping again.
        Watcher::Dispatch(M::fishPickUpExitController);
        Run(0.3);
    }
}

// The line is thrown once and the first question is refused. A fish can then be on the hook only
// if the question was repeated without another throw.
TEST_F(FishingTest, WhatBitesIsAskedForAgainWhileTheLineIsOut) {
    AllowErrors("Http request complete");
    Water(1);
    Take();
    // Starts with a refusal each time. An ASSERT in a lambda leaves only the lambda, so the test
    // goes on after a failure here.
    auto cast = [&] {
        answers["room/roomFishing"] = R"({"code": "5"})";
        Watcher::Dispatch(M::fishThrowPoleClick);
        Run(3);
        AwaitAnswers();
        ASSERT_TRUE(Asked().contains("roomFishing"));
    };
    cast();
    answers["room/roomFishing"] =
        R"({"code": "0", "fishing": {"type": "2", "fish": {"fish_id": "801"}}})";
    for (int i = 0; i < 120 && !Float()->IsBitten(); ++i)
        Run(0.1);
    // A question that is still under way gets its answer before the line is pulled in, so it is
    // settled by then what hangs on the hook.
    AwaitAnswers();
    Watcher::Dispatch(M::fishCollectPoleClick);
    EXPECT_TRUE(Plays("fish_baoyu_idle", 6)) << "the hook is empty";

    cast();
    Watcher::Dispatch(M::fishCollectPoleClick);
    AwaitAnswers();
    // Drops what was asked up to the moment the line came in. Only a question from the 8 seconds
    // that follow would fail the test.
    Asked();
    Run(8);
    AwaitAnswers();
    EXPECT_FALSE(Asked().contains("roomFishing"));
}

TEST_F(FishingTest, TheBagGetsAFishBeforeTheNextCast) {
    // Both are shared with the server's handler, which waits on isSlow while the test goes on, so
    // they have to be atomic. They stand before the server because locals are destroyed in reverse
    // order, and the handler must not outlive them.
    std::atomic<bool> isSlow = true;
    std::atomic<int> catches = 0;
    TestServer server([&](const TestServer::Question& question) {
        if (question.path.ends_with("roomFishing")) {
            ++catches;
            return TestServer::Ok(
                R"({"code": "0", "fishing": {"type": "2", "fish": {"fish_id": "801"}}})");
        }
        // Holds back the bag's answer until the test allows it, which keeps the first fish on its
        // way to the bag during the second cast.
        while (isSlow && question.path.contains("/bag/"))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(R"({"code": "0"})");
    });
    *PROTOCOLS::URL = server.Address("/api/");
    Water(1);
    Take();
    // Doesn't wait for answers as the other tests do: during the second cast the bag's answer is
    // held back, and waiting for it would get nowhere.
    auto cast = [&] {
        Watcher::Dispatch(M::fishThrowPoleClick);
        Run(3);
    };
    cast();
    AwaitAnswers();
    for (int i = 0; i < 120 && !Float()->IsBitten(); ++i)
        Run(0.1);
    Watcher::Dispatch(M::fishCollectPoleClick);
    EXPECT_TRUE(Plays("fish_baoyu_idle", 6));
    Run(0.3);
    Tap("m_sure_button");
    cast();
    // The second cast has had its three seconds but must not have asked for a fish, as the first
    // isn't in the bag yet. Once the bag has answered, the third cast raises the count to 2.
    EXPECT_EQ(catches, 1) << "the server has forgotten the first one";
    isSlow = false;
    AwaitAnswers();
    cast();
    AwaitAnswers();
    EXPECT_EQ(catches, 2);
}

TEST_F(FishingTest, OnDryLandTheFloatComesBack) {
    // Stands across the float's way, from z = 2 to 4. It is a trigger like the water but not on
    // the water's layer, so the float must not take it for a pond.
    auto box = Box("Trigger", {0, 1, 3}, {9, 9, 2}); // which only notices people
    box->Get<engine::BoxCollider>()->SetTrigger(true);
    Take();
    Watcher::Dispatch(M::fishThrowPoleClick);
    Run(0.3);
    EXPECT_EQ(player->curClipname, "fish_paogan");
    // Nobody pulls the line in here. The float has to come back by itself, and without a question
    // to the server.
    EXPECT_TRUE(Plays("fish_nayuguan_idle", 3));
    EXPECT_TRUE(Float()->ThisNode().Parent());
    EXPECT_EQ(Asked().find("roomFishing"), std::string::npos);
    Watcher::Dispatch(M::fishThrowPoleClick); // thrown again at once
    Run(0.3);
    EXPECT_EQ(player->curClipname, "fish_paogan");
}

TEST_F(FishingTest, WhoFallsKeepsTheRodInHand) {
    Take();
    player->ThisNode().SetPosition({0, 5, 0}); // falls over an edge
    Watcher::Dispatch(M::movehandle, 0.f, 1.f);
    Run(0.5);
    // A jump pressed in mid-air, with the stick held forward, must not bring the ordinary clips
    // back. After landing, the avatar has to run and stand with the rod.
    Watcher::Dispatch(M::jumphandle);
    Run(3);
    EXPECT_EQ(player->curClipname, "fish_nayuguan_run");
    Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    Run(0.3);
    EXPECT_EQ(player->curClipname, "fish_nayuguan_idle");
    Watcher::Dispatch(M::fishThrowPoleClick);
    Run(0.3);
    EXPECT_EQ(player->curClipname, "fish_paogan") << "the rod can't be used any more";
}

TEST_F(FishingTest, WhateverEndsItGivesEverythingBack) {
    Water(1);
    // Each ending is tried at three moments. Deep water has to be the last row, since its lake
    // stays and every later Take() is refused; this row therefore gets only the first moment.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the button", [] { Watcher::Dispatch(M::fishPickUpExitController); }},
        {"the end of the scene", [] { Watcher::Dispatch(M::SceneQuit); }},
        {"the rod's own end",
         [&] { Destroy(&FishingBinderComponent::ReturnBinderFish(player)->ThisNode()); }},
        {"deep water",
         [&] {
             // The lake surrounds the user at a height of 0.6, well above the feet, whereas the
             // pond lies almost on the floor.
             auto lake = Box("Lake", {0, 0.6f, 0}, {4, 0.02f, 4});
             lake->SetLayer(engine::Layers::Number("Water"));
             lake->Get<engine::BoxCollider>()->SetTrigger(true);
         }},
    };
    for (const auto& [name, end] : ends)
        for (double after : {0.05, 1.0, 2.5}) { // in the hand, in the air, on the water
            auto rod = Take();
            if (!rod)
                continue; // nobody takes a rod in deep water, and the lake is still there
            // At 0.05 nothing is thrown, so the rod is still in the hand when the end comes.
            if (after > 0.1)
                Watcher::Dispatch(M::fishThrowPoleClick);
            Run(after);
            end();
            Run(0.1);
            ExpectFree(name);
            EXPECT_EQ(player->curClipname, "idle") << name;
        }
    EXPECT_FALSE(Take()) << "there is a rod in deep water";
    Destroy(Node::FindInWorld("Lake"));
    Run(0.1);
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::RideTake);
    EXPECT_FALSE(Take()) << "there is a rod on horseback";
    // Riding has to be over before the next checks, or they would pass for the wrong reason.
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    // Nothing at all, a text cut short, no list, and a list with an empty entry: each has to be
    // refused without a crash.
    for (const char* settings : {"", "{", "{}", R"({"fishingItems":[null]})"})
        EXPECT_FALSE(Take(settings));
}

TEST_F(FishingTest, NobodyFishesWithARodThatDoesNotCome) {
    // Only fishing_rod was made available as a download, so this one can't be loaded. The user
    // must keep control, get no float and be told about it.
    EXPECT_FALSE(Take(R"({"fishingItems":[{"desc":"lost_rod","nodetype":1}]})"));
    ExpectFree("a rod that isn't there");
    EXPECT_TRUE(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit"));
}

TEST_F(FishingTest, ABorrowedRodNeedsTheHand) {
    const char* box =
        R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 4, "y": 4, "z": 4}})";
    auto balloon = Create<Node>("balloon");
    PlaceThing(balloon, "balloon", R"({"componentkey": "HoldObjectSave", "holdPosiiton": 1})", box);
    PlaceThing(Create<Node>("rods"), "rods",
               std::string(R"({"componentkey": "FishingSave",)") + (Rod + 1), box);
    Run(0.3);
    // RetHoldString() is filled as long as something is held. It has to be empty once the rod is
    // taken, because the rod pushes the balloon out of the hand.
    balloon->Get<HoldObjectComponent>()->Play();
    Run(0.3);
    EXPECT_FALSE(player->Get<PlayerSet>()->RetHoldString().empty());
    Tap("UGUI/UILayerPop/ScreenIcon/rods");
    Run(0.3);
    EXPECT_TRUE(FishingBinderComponent::IsFish());
    EXPECT_TRUE(player->Get<PlayerSet>()->RetHoldString().empty()) << "both are in one hand";
}

// Otherwise the icon would follow the user through the room.
TEST_F(FishingTest, WhatIsTakenForAToolIsNoLongerOffered) {
    PlaceThing(Create<Node>("balloon"), "balloon", R"({"componentkey": "HoldObjectSave"})",
               R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 4, "y": 4, "z": 4}})");
    Run(0.3);
    // As tools do when they are put away.
    Watcher::On(M::FireworkOnQuit, {player, &TriggerExtendComponent::OfferAll});
    Tap("UGUI/UILayerPop/ScreenIcon/balloon");
    Run(0.3);
    EXPECT_FALSE(player->Get<PlayerSet>()->RetHoldString().empty());
    EXPECT_FALSE(CanTap(Node::FindInWorld("UGUI/UILayerPop/ScreenIcon/balloon")));
}

TEST_F(FishingTest, OthersFishTooAndLeaveOnesOwnRodAlone) {
    Water(1);
    Take();
    Protos::FishedModelSync caught;
    caught.Guid = "hers";
    caught.Desc = "fish_sky";
    caught.Isexecute = true;
    caught.Pos = caught.Rot = {0, 0, 0};
    // She was fishing before the user came.
    auto mia = Come("7002", {{"RoomFishingModel", caught.Serialize()},
                             {"RoomFishing", Holds("hers").Serialize()}});
    ASSERT_TRUE(mia);
    auto hands = mia->Get<PlayerSet>();
    ASSERT_TRUE(hands->fishGame);
    EXPECT_TRUE(hands->FishModel);
    EXPECT_FALSE(FishingBinderComponent::UsedBagId("hers"));

    // Passes on news as if it came from her, then gives it a moment to take effect.
    auto tell = [this](const char* key, const Protos::Message& message) {
        SharedKeys::Tell(key, message.Serialize(), {"7002", false});
        Run(0.1);
    };
    caught.Isexecute = false;
    tell("RoomFishingModel", caught);
    EXPECT_FALSE(hands->FishModel);
    EXPECT_TRUE(hands->fishGame);
    // No message tells where her float is. It follows from her clip: fish_paogan throws it, and
    // fish_nayuguan_idle brings it back.
    mia->SetSyncAniState("fish_paogan");
    Run(2);
    EXPECT_TRUE(Float() && !Float()->ThisNode().Parent()) << "her line isn't out";
    mia->SetSyncAniState("fish_nayuguan_idle");
    Run(0.1);
    EXPECT_TRUE(Float()->ThisNode().Parent());
    const Vector3 atTheRod = Float()->ThisNode().LocalPosition();
    mia->SetSyncAniState("fish_paogan");
    // Small steps of 0.02 seconds stop right after the float has left the rod. Calling it back
    // then catches it in flight, and it has to end where it hung before, within a centimetre.
    for (int i = 0; i < 100 && Float()->ThisNode().Parent(); ++i)
        Run(0.02);
    mia->SetSyncAniState("fish_nayuguan_idle"); // on her phone the float came down beside the water
    Run(1);
    EXPECT_LT((Float()->ThisNode().LocalPosition() - atTheRod).Length(), 0.01f) << "it fell off";

    // A rod with another guid takes the place of hers, and putting away that guid empties her
    // hands. The user's own rod has to survive this, and so does the lock on walking that comes
    // with it.
    tell("RoomFishing", Holds("another one"));
    EXPECT_TRUE(hands->fishGame);
    tell("RoomFishing", Holds("another one", false));
    EXPECT_FALSE(hands->fishGame);
    EXPECT_TRUE(FishingBinderComponent::IsFish()) << "one's own went with it";
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    tell("RoomFishing", Holds("a third", false)); // there is nothing to put away
    // Both rods below come under a new guid into empty hands, so it is their content that gets
    // them refused: first an address in place of a name, then a scale of 30.
    auto foreign = Holds("foreign");
    foreign.DaojuString = R"({"fishingItems":[{"desc":"http://elsewhere/fishing_rod"}]})";
    tell("RoomFishing", foreign);
    EXPECT_FALSE(hands->fishGame) << "it loads from anywhere";
    foreign.Guid = "giant";
    foreign.DaojuString =
        R"({"fishingItems":[{"desc":"fishing_rod","localScale":{"x":30,"y":30,"z":30}}]})";
    tell("RoomFishing", foreign);
    EXPECT_FALSE(hands->fishGame) << "it fills the room";
    tell("RoomFishing", Holds("hers"));
    AiController::GetInstance()->GoOut("7002"); // her link breaks
    Run(0.1);
    EXPECT_TRUE(FishingBinderComponent::IsFish());
}
