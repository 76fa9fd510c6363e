// Seats: icons offer what is free, the stick gets one up again, and whatever ends it gives everything back.
#include "avatar/body/CustomRoleController.h"
#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/cameras/CameraTranslateTacticsController.h"
#include "components/framework/SceneElement.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/motion/TweenComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/tables/CfgManager.h"
#include "core/world/Visit.h"
#include "engine/draw/Camera.h"
#include "media/recording/RecordVideoManager.h"
#include "player/HeldCamera.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/BuildsData.h"
#include "server/commands/RoomEvents.h"
#include "tests/TemplateText.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Drives a bench with two places through the user's icons, stick and button, and through messages
// told in another user's name. Bench() builds the seat from JSON, and a short Run() follows so
// that its icons are there before a test taps them. What the tests then look at is shared state:
// the player's PlayerSet with its seat, the avatar's parent, the input in PlayerController and the
// one camera. TellOfOther() speaks of place 1 only, so a test where both want one place taps
// Icon(1), and one where they sit side by side taps Icon(0).
class SeatTest : public OwnAvatar {
protected:
    SeatTest() { player->ThisNode().SetPosition({0, 0.02f, 1.2f}); }
    // What is given as more is pasted behind the action list inside the seat's JSON, so it has to
    // begin with a comma. The second text is a whole component of its own and is left out when
    // empty. The places are at x -0.4 and 0.4, 0.1 high, and one gets up from them at z 0.6.
    Ref<SceneElement> Bench(const char* more = "", const char* others = "") {
        std::string seat =
            R"({"componentkey":"SingPersonActionSave","personLimits":2,"BinderActionLists":[
            {"LocalPosition":{"x":-0.4,"y":0.1,"z":0},"endLocalPosition":{"x":-0.4,"y":0,"z":0.6},"actionDesc":"sitdown",
             "iconLoaclPosition":{"x":-0.8,"y":1,"z":0}},
            {"LocalPosition":{"x":0.4,"y":0.1,"z":0},"endLocalPosition":{"x":0.4,"y":0,"z":0.6},"actionDesc":"sitdown",
             "iconLoaclPosition":{"x":0.8,"y":1,"z":0}}])" +
            std::string(more) + "}";
        auto record = Create<BuildsData>();
        // The same word is the node's name, the start of the names Icon() looks for and the Guid
        // in TellOfOther(). Changed here alone, messages about the other user would no longer
        // match this bench.
        record->guid = "bench";
        record->objcomponents = {
            R"({"componentkey":"BoxExtendSave","LocalScale":{"x":3,"y":4,"z":4}})",
            R"({"componentkey":"IconPositonSave"})", seat};
        if (*others)
            record->objcomponents.push_back(others);
        auto element = Create<Node>("bench")->Add<SceneElement>();
        element->SetInfo(record, nullptr, false, false);
        return element;
    }
    // Looks the icon up anew at each call, so one that went away in between gives null. The test
    // about the end of the room relies on that.
    static Ref<Node> Icon(int index) { return Node::FindInWorld("bench_sing_" + ToText(index)); }

    // The id has to be the one given to TellOfOther() and GetAi(), since the key of each message
    // ends with it. A test that needs the avatar calls this before it tells anything of that user.
    static void OtherComes(const std::string& id = "1") {
        auto other = Create<Protos::RoomUserInfo>();
        other->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(other, false);
    }
    // Stands in for the other user's client: the key carries the id, and the message says whether
    // place 1 is taken or given up. The last argument is for tests where it matters who shared the
    // key and whether it is part of the initial state.
    static void TellOfOther(bool sits, const std::string& id = "1", const SharedBy& by = {}) {
        Protos::SinglePersonActionSync message;
        message.Guid = "bench";
        message.Index = 1;
        message.Isexecute = sits;
        SharedKeys::Tell("SinglePersonActionSync_" + id, message.Serialize(), by);
    }
};

} // namespace

TEST_F(SeatTest, OneSitsDownAndWalksOn) {
    Bench();
    Run(0.3);
    ASSERT_TRUE(Icon(1) && CanTap(Icon(1)));
    Tap(Icon(1));
    Run(1);
    Node& avatar = player->ThisNode();
    EXPECT_NEAR(avatar.Position().x, 0.4f, 0.01f);
    EXPECT_NEAR(avatar.Position().y, 0.1f, 0.01f);
    EXPECT_FALSE(player->characterController()->IsEnabled());
    EXPECT_FALSE(CanTap(Icon(0))) << "while one sits there is nothing to offer";

    Vector3 body = avatar.Find("Body")->Position();
    PlayerController::GetInstance()->SetInput(0, 1); // straight ahead, as with a key
    // There is no Run() after the push, so SetInput() itself has to detach the avatar from the
    // seat and switch its character controller on again. The body is measured as well as the node,
    // because a node that moves while the figure stays in place is no visible jump.
    EXPECT_FALSE(avatar.Parent());
    EXPECT_LT((avatar.Find("Body")->Position() - body).Length(), 0.02f) << "it doesn't jump there";
    EXPECT_TRUE(player->characterController()->IsEnabled());
    Vector3 before = avatar.Position();
    Run(0.5);
    EXPECT_GT((avatar.Position() - before).Length(), 0.3f);
    // The input is kept by PlayerController and not by the avatar, so it has to be put back to
    // zero or the stick counts as still pushed.
    PlayerController::GetInstance()->SetInput(0, 0);
}

TEST_F(SeatTest, ThickSolesLiftWhoStandsAndNobodyWhoSits) {
    // This needs a figure whose feet are worked out by a CustomRoleController, so the fixture's
    // avatar makes way for another one.
    Destroy(&player->ThisNode());
    player = StandOnFloor("FE_standard");
    Node& body = player->animator->ThisNode();
    auto role = body.Get<VantaClient::CustomRoleController>();
    role->SetEnabled(false); // as in rooms
    role->UpdatePos();
    // Toes that reach 0.06 lower have to lift the body by as much, or the soles would sink in. The
    // height afterwards is the one that the rest of the test builds on.
    role->KeepFeet([&] { role->toeOffset -= 0.06f; });
    float stands = body.LocalPosition().y;
    ASSERT_GT(stands, 0.05f);

    auto seat = Bench()->ThisNode().Get<SingPersonActionComponent>();
    auto standing = Create<CFG_Vantor_Action_Sys>();
    standing->action_pose = "1";
    auto& rows = CfgManager::Instance().dicActionItem;
    // The table belongs to the shared CfgManager, so its rows are kept aside and put back at the
    // end. With no row for "sitdown" the first round counts as sitting.
    auto before = std::exchange(rows, {});
    for (bool isStanding : {false, true}) {
        ASSERT_TRUE(seat->Use(true));
        Run(0.5);
        // The shoes change while the seat is in use. In the first round the body has to stay at 0,
        // and only after getting up is it 0.04 higher than before. In the second round the row
        // says that one stands, so the body rises at once.
        role->KeepFeet([&] { role->toeOffset -= 0.04f; }); // other shoes
        stands += 0.04f;
        EXPECT_NEAR(body.LocalPosition().y, isStanding ? stands : 0, 0.001f);
        seat->Use(false);
        Run(0.5);
        EXPECT_NEAR(body.LocalPosition().y, stands, 0.001f) << "its feet are in the ground";
        rows["sitdown"] = standing; // from now on people stand on it
    }
    rows = before;
}

TEST_F(SeatTest, WhoHoldsARodIsOfferedNone) {
    using M = MessageTypes;
    Bench();
    Run(0.3);
    ASSERT_TRUE(CanTap(Icon(1)));
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::Fishing);
    // A request to deal with the icons must not bring this one back while the state is Fishing.
    // Later the state None has to be enough by itself, as no second message of this kind follows.
    Watcher::Dispatch(M::TriggerICONCLOSE);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon(1)));
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    Run(0.1);
    EXPECT_TRUE(CanTap(Icon(1)));
}

// Another thumb taps the seat.
TEST_F(SeatTest, AThumbThatRestsOnTheStickGetsNobodyUp) {
    Bench();
    Run(0.3);
    auto controls = PlayerController::GetInstance();
    // So small a push is no wish to walk, and neither is the change to (0.02, 0.02) later, though
    // both are new input that is not zero. Letting go keeps one seated too; only the full push to
    // (0, 1) ends it.
    controls->SetInput(0.02f, 0.01f);
    Tap(Icon(1));
    Run(0.5);
    controls->SetInput(0.02f, 0.02f);
    Run(0.5);
    EXPECT_TRUE(player->Get<PlayerSet>()->seat);
    EXPECT_NEAR(player->ThisNode().Position().x, 0.4f, 0.01f);
    controls->SetInput(0, 0);
    EXPECT_TRUE(player->Get<PlayerSet>()->seat);
    controls->SetInput(0, 1);
    EXPECT_FALSE(player->Get<PlayerSet>()->seat);
    controls->SetInput(0, 0);
}

TEST_F(SeatTest, WhoGetsUpByTheButtonGoesWhereTheThumbPoints) {
    Bench();
    Run(0.3);
    auto controls = PlayerController::GetInstance();
    // The stick is pushed all the way before the tap and never moves again. Sitting down must
    // therefore not be undone by a push that was already there, and after EndUse() that same push
    // has to move the avatar without another SetInput().
    controls->SetInput(0, 1);
    Tap(Icon(1));
    Run(0.5);
    ASSERT_TRUE(player->Get<PlayerSet>()->seat);
    controls->EndUse();
    const Vector3 before = player->ThisNode().Position();
    Run(0.5);
    EXPECT_GT((player->ThisNode().Position() - before).Length(), 0.3f);
    controls->SetInput(0, 0);
}

TEST_F(SeatTest, TheEndOfTheRoomGivesControlBack) {
    // With isNotRemoteSensing the seat takes the control away, so the stick cannot end it. That
    // makes the seat the only one that can give control back when it is destroyed.
    auto bench = Bench(R"(,"isNotRemoteSensing":true)");
    Run(0.3);
    Tap(Icon(0));
    Run(0.5);
    auto controls = PlayerController::GetInstance();
    EXPECT_FALSE(controls->IsContorl);
    controls->SetInput(1, 1);
    EXPECT_TRUE(player->Get<PlayerSet>()->seat) << "only the button gets one up";
    SceneElement::ForgetAll();
    DestroyNow(&bench->ThisNode());
    Run(0.02);
    // Somebody seated hangs below another node, so the avatar could be destroyed along with the
    // bench. It has to be detached before that, and the checks below would have nothing to look at
    // otherwise.
    ASSERT_TRUE(player);
    EXPECT_TRUE(controls->IsContorl);
    // This flag is static and outlives the bench. Left at true it would still hold for whatever is
    // built next.
    EXPECT_FALSE(*SceneElement::isClearAction);
    EXPECT_TRUE(player->characterController()->IsEnabled());
    EXPECT_FALSE(Icon(0));
}

TEST_F(SeatTest, ItsCameraWatchesMeanwhile) {
    Bench(R"(,"cameraImmediatelyUsed":true)",
          R"({"componentkey":"CameraTranslateTacticsSave","offsetPositoin":{"x":0,"y":5,"z":0}})");
    Run(0.3);
    auto camera = &CameraController::GetInstance()->GetCamera()->ThisNode();
    Tap(Icon(0));
    Run(0.5);
    // Measured from the avatar and not from the ground, since the place itself is 0.1 high. The
    // offset of 5 in the JSON can then be compared directly.
    const auto above = [&] { return camera->Position().y - player->ThisNode().Position().y; };
    EXPECT_NEAR(above(), 5, 0.1f);
    // ChangeNegative() switches to and fro: the first call brings the camera down to 1.5 above the
    // avatar, the second has to find the way back to the seat's own view at 5 and not to the usual
    // one.
    for (float height : {1.5f, 5.f}) { // to the user's own face, and back again
        RecordVideoManager::Instance()->ChangeNegative();
        Run(1.5);
        EXPECT_NEAR(above(), height, 0.1f);
    }
    RecordVideoManager::Instance()->Clear();
    PlayerController::GetInstance()->SetInput(0, 1);
    Run(0.1);
    PlayerController::GetInstance()->SetInput(0, 0);
    EXPECT_FALSE(camera->Get<CameraTranslateTacticsController>());
}

TEST_F(SeatTest, ATelescopePointsWhereItDoesWhereverOneComesFrom) {
    Bench(
        R"(,"cameraImmediatelyUsed":true)",
        R"({"componentkey":"CameraTranslateTacticsSave","offsetPositoin":{"x":0,"y":3,"z":8},"moveFollowLerp":2})");
    Run(0.3);
    const Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    for (float from : {90.f, 200.f}) {
        // If the offset turned with the avatar, a heading of 90 would put its 8 along x and leave
        // z near 0. Both headings must therefore end at the same z and the same angle.
        player->ThisNode().SetAngles({0, from, 0});
        Tap(Icon(0));
        // The camera follows gradually here, so it gets three seconds to arrive before it is
        // measured.
        Run(3);
        // An angle just below 360 is as good as one just above 0. The remainder makes -0.2 of
        // 359.8, which the tolerance accepts.
        EXPECT_NEAR(std::remainder(camera.Angles().y, 360.f), 0, 0.5f) << from;
        EXPECT_NEAR(camera.Position().z, 8, 0.1f) << from;
        PlayerController::GetInstance()->SetInput(0, 1);
        Run(0.1);
        PlayerController::GetInstance()->SetInput(0, 0);
        Run(0.5);
    }
}

TEST_F(SeatTest, WhoStandsUpStaysInThePictureOfThemselves) {
    Bench(R"(,"cameraImmediatelyUsed":true)", R"({"componentkey":"CameraTranslateTacticsSave"})");
    Run(0.3);
    Tap(Icon(0));
    Run(0.5);
    // The picture of oneself begins while the seat's view has the camera. Getting up ends that
    // view, but must not let go of the camera that the picture still holds; only the second
    // ChangeNegative() does.
    RecordVideoManager::Instance()->ChangeNegative();
    Run(1.5);
    PlayerController::GetInstance()->EndUse(); // for instance to wave
    Run(0.5);
    ASSERT_FALSE(player->Get<PlayerSet>()->seat);
    EXPECT_TRUE(HeldCamera::IsHeld()); // otherwise it hides them, since they stand before it
    RecordVideoManager::Instance()->ChangeNegative();
    Run(1.5);
    EXPECT_FALSE(HeldCamera::IsHeld());
}

TEST_F(SeatTest, OneViewAtATimeHasTheCamera) {
    std::vector<Ref<CameraTranslateTacticsComponent>> views;
    for (const char* name : {"stage", "swing"}) {
        auto node = Create<Node>(name);
        PlaceThing(node, name, R"({"componentkey":"CameraTranslateTacticsSave"})");
        views.push_back(node->Get<CameraTranslateTacticsComponent>());
        views.back()->Play();
    }
    Run(0.1);
    auto camera = CameraController::GetInstance()->GetCamera();
    // The second Play() has to take the camera from the first view and stop it. Two controllers on
    // one camera would both move it.
    EXPECT_EQ(camera->ThisNode().GetAll<CameraTranslateTacticsController>().size(), 1u);
    EXPECT_FALSE(views[0]->isPlay());
    views[1]->Stop();
}

TEST_F(SeatTest, AThumbThatRestsOnTheStickEndsNoView) {
    auto stick = BuildText("{joystick: card, MoveHandle: }", At("UGUI/UILayerSys"));
    Run(0.02);
    const Vector2 thumb = engine::Canvas::ToPixel(*stick, {});
    // The thumb goes down and moves before the view begins, so its touch is already under way when
    // Play() is called. This goes by way of the real stick, unlike the tests that call SetInput().
    engine::Touch::Down(thumb);
    engine::Touch::Move(thumb + Vector2(0, 60));
    auto node = Create<Node>("stage");
    PlaceThing(node, "stage", R"({"componentkey":"CameraTranslateTacticsSave"})");
    auto view = node->Get<CameraTranslateTacticsComponent>();
    view->Play();
    Run(0.1);
    EXPECT_TRUE(view->isPlay());
    engine::Touch::Up();
    view->Stop();
}

TEST_F(SeatTest, WhoSitsOnASwingSetsItGoingAndCanBeginAnew) {
    auto swing = Bench("", R"({"componentkey":"TweenBinderSave","loopType":2,"tweenSets":[
        {"Ease":1,"RunTimes":10,"Position":{"z":10},"Scale":{"x":1,"y":1,"z":1}}]})");
    Run(0.3);
    Tap(Icon(0));
    Run(0.5);
    // The swing has an icon of its own beside those of the places. It is looked for after sitting
    // down, and each round checks that it can still be tapped.
    auto icon = Node::FindInWorld("UGUI/UILayerPop/ScreenIcon/bench");
    // The tween covers 10 in 10 seconds, so about 1 a second. The taps have to leave it near 1,
    // then near 2, then near 1 again: the third begins anew where going on would give 3.
    for (float there : {1, 2, 1}) {
        ASSERT_TRUE(CanTap(icon)) << there;
        Tap(icon);
        Run(1);
        EXPECT_NEAR(swing->ThisNode().Position().z, there, 0.3f);
    }
    PlayerController::GetInstance()->SetInput(0, 1);
    Run(0.1);
    PlayerController::GetInstance()->SetInput(0, 0);
    EXPECT_FALSE(player->Get<PlayerSet>()->seat);
}

// Whoever gets up leaves the swing where it hangs by itself, on all phones.
TEST_F(SeatTest, AnEmptySwingHangsStillForEverybody) {
    TweenComponent::Share();
    OtherComes();
    // With this setting nobody taps a second icon: sitting down alone has to set the swing going,
    // for the user as well as for the other one.
    auto swing = Bench(R"(,"isExcuteGenerIcon":true)",
                       R"({"componentkey":"TweenBinderSave","loopType":2,"tweenSets":[
        {"Ease":1,"RunTimes":10,"Position":{"z":10},"Scale":{"x":1,"y":1,"z":1}}]})");
    Run(0.3);
    auto where = [&] { return swing->ThisNode().Position().z; };
    for (bool isOther : {false, true}) {
        // For the user a tap or EndAction() does everything. For the other one both keys have to
        // be told, since the seat and the swing are shared separately.
        auto sit = [&](bool sits) {
            if (!isOther)
                return sits ? Tap(Icon(0)) : player->Get<PlayerSet>()->EndAction();
            Protos::TweenComponentSync message;
            message.Guid = "bench";
            message.Start = sits;
            TellOfOther(sits);
            SharedKeys::Tell("TweenComponentSync_1", message.Serialize(), {});
        };
        sit(true);
        Run(1);
        EXPECT_NEAR(where(), 1, 0.1f) << isOther;
        sit(false);
        Run(0.1);
        EXPECT_NEAR(where(), 0, 0.01f) << isOther;
    }
    // The other one has place 1 and the user place 0. When the user gets up after one second the
    // swing must go on, so it is at 2 after the next.
    TellOfOther(true);
    Tap(Icon(0));
    Run(1);
    player->Get<PlayerSet>()->EndAction();
    Run(1);
    EXPECT_NEAR(where(), 2, 0.1f) << "somebody still sits there";

    std::string told;
    auto hear = [&](const std::string&, const std::string& bytes) { told = bytes; };
    // Kept in a variable because Off() has to be given the same callback that On() got.
    Callback<std::string, std::string> newcomers = hear;
    Watcher::On(RoomEvents::BoardShared, newcomers);
    auto leave = [](const std::string& id) { // goes without telling anything
        AiController::GetInstance()->GoOut(id);
        Watcher::Dispatch(MessageTypes::RoomLeave, id);
    };
    // User 2 never sat here, so that leave must change nothing. Only when user 1 goes, the last
    // one seated, does the swing return to 0, and what is kept for newcomers then says that it
    // stands.
    for (const char* gone : {"2", "1"}) {
        leave(gone);
        EXPECT_EQ(where() < 0.01f, gone == std::string("1"));
    }
    Watcher::Off(RoomEvents::BoardShared, newcomers);
    EXPECT_EQ(told, "bench|0");

    // Whoever comes back to the swing swings again.
    Protos::TweenComponentSync start;
    start.Guid = "bench";
    start.Start = true;
    for (bool isBack : {false, true}) {
        OtherComes();
        TellOfOther(true);
        SharedKeys::Tell("TweenComponentSync_1", start.Serialize(), {"", false, isBack});
        Run(1);
        EXPECT_NEAR(where(), 1, 0.1f) << isBack;
        leave("1");
    }
    Tap(Icon(0));
    // The stored word that the swing stands is older than the user's sitting down. Arriving late
    // it must not stop the swing, which is at 1 a second later as usual.
    SharedKeys::Tell("TweenUnderway", told, {"", true});
    Run(1);
    EXPECT_NEAR(where(), 1, 0.1f);
}

// Two may sit down at the same moment, and all clients let the same one have the place. Later nobody drives others away.
TEST_F(SeatTest, TheFirstOneStays) {
    player->keyvalue = "7";
    OtherComes();
    Bench();
    Run(0.3);
    // User 7 gives way to user 1 if the two claims are half a second apart, and keeps the place if
    // they are five seconds apart. When the other one gets up again nothing changes: whoever
    // yielded is not put back, whoever stayed still sits.
    for (bool isAtOnce : {true, false}) {
        Tap(Icon(1));
        Run(isAtOnce ? 0.5 : 5);
        ASSERT_TRUE(player->ThisNode().Parent());
        for (bool starts : {true, false}) {
            TellOfOther(starts);
            Run(0.5);
            EXPECT_EQ(!player->ThisNode().Parent(), isAtOnce);
        }
    }
}

// Two who have just come may both take it; who was there before them keeps it.
TEST_F(SeatTest, WhoComesYieldsOnlyToWhoWasThere) {
    player->keyvalue = "0";
    OtherComes();
    Bench();
    // Says that the user has only just come in. With key 0 against id 1 the user wins over an
    // ordinary claim, but the same claim marked as initial comes from somebody who was already
    // seated, and then the key no longer helps.
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    Run(0.3);
    Tap(Icon(1));
    Run(0.5);
    TellOfOther(true);
    EXPECT_TRUE(player->ThisNode().Parent());
    TellOfOther(true, "1", {.userId = "1", .isInitial = true});
    EXPECT_FALSE(player->ThisNode().Parent());
}

TEST_F(SeatTest, WhoLosesThePlaceToAnotherWalksOn) {
    for (const char* id : {"2", "1"})
        OtherComes(id);
    Bench();
    Run(0.3);
    // Both claim place 1 with no time in between, and user 1 speaks last but has to win. User 2
    // must then be free to move again and not stay frozen at a seat that is taken.
    for (const char* id : {"2", "1"})
        TellOfOther(true, id);
    auto moves = [](const char* id) {
        return !AiController::GetInstance()->GetAi(id)->IsStopUpdata;
    };
    EXPECT_FALSE(moves("1"));
    EXPECT_TRUE(moves("2"));
}

// Where others go from a seat is known a moment later.
TEST_F(SeatTest, OthersGetUpBesideItNotWhereTheyStoodBefore) {
    OtherComes();
    Bench();
    Run(0.3);
    auto other = AiController::GetInstance()->GetAi("1");
    ASSERT_TRUE(other);
    // Puts them far off, so that a return to the old position cannot be mistaken for the right
    // one, which is the seat's end position (0.4, 0, 0.6).
    other->PutTo({3, 0, 3}, 0);
    TellOfOther(true);
    Run(1);
    EXPECT_NEAR(other->ThisNode().Position().z, 0, 0.01f);
    TellOfOther(false);
    Run(0.1);
    EXPECT_LT((other->ThisNode().Position() - Vector3(0.4f, 0, 0.6f)).Length(), 0.01f);
    EXPECT_EQ(other->curClipname, "idle");
}

TEST_F(SeatTest, NobodyGetsUpOntoTheHeadOfWhoStandsBeforeIt) {
    OtherComes();
    Bench();
    Run(0.3);
    Tap(Icon(1));
    Run(0.5);
    // This is only 0.1 from where one gets up from place 1. The user has to come down elsewhere,
    // more than 0.5 away on the ground, and not be lifted onto the other one, hence the limit on
    // the height.
    const Vector3 taken{0.4f, 0, 0.7f};
    AiController::GetInstance()->GetAi("1")->PutTo(taken, 0);
    player->Get<PlayerSet>()->EndAction();
    Run(1);
    Vector3 apart = player->ThisNode().Position() - taken;
    EXPECT_LT(apart.y, 0.3f);
    EXPECT_GT(Vector3(apart.x, 0, apart.z).Length(), 0.5f);
}

// Others tell only once that they have ended something, and the user's link was broken just then.
TEST_F(SeatTest, WhatOthersHaveEndedThereShowsNoMoreOnceTheLinkIsBack) {
    OtherComes();
    Bench();
    Run(0.3);
    auto other = AiController::GetInstance()->GetAi("1");
    TellOfOther(true);
    for (bool isTheirs : {true, false}) {
        // Something else plays over the sitting pose, and no message says that it has ended.
        // Either the other one's repeated claim or the user's own return to the room has to bring
        // the pose of the seat back.
        other->SetSyncAniState("swidle");
        isTheirs ? TellOfOther(true) : Watcher::Dispatch(MessageTypes::RoomJoinOK);
        EXPECT_EQ(other->curClipname, "sitdown");
    }
}

// The server lets others into a car before their own phone tells that they have got up.
TEST_F(SeatTest, WhoGoesFromTheBenchIntoACarLeavesTheOthersWhereTheyAre) {
    OtherComes();
    Bench();
    Run(0.3);
    auto other = AiController::GetInstance()->GetAi("1");
    Node& body = other->animator->ThisNode();
    auto role = body.Get<VantaClient::CustomRoleController>();
    role->KeepFeet([&] { role->toeOffset -= 0.06f; });
    const float stands = body.LocalPosition().y;
    TellOfOther(true);
    Tap(Icon(0));
    Run(0.5);
    auto car = Create<Node>("car");
    // The other one is taken off the seat and into the car first, and only then does their own
    // message about getting up arrive. That late message must neither pull them out of the car nor
    // touch the user, who sits on place 0 of the same bench.
    other->Get<PlayerSet>()->EndAction();
    other->ThisNode().SetParent(car);
    TellOfOther(false);
    EXPECT_TRUE(player->Get<PlayerSet>()->seat) << "the user is thrown off the bench";
    EXPECT_EQ(other->ThisNode().Parent(), car);
    Run(0.4);
    EXPECT_NEAR(body.LocalPosition().y, stands, 0.001f) << "later its feet are in the ground";
}

// Copies of a room have the same seats.
TEST_F(SeatTest, WhoSatBeforeTheirSeatWasThereSitsInThatRoomOnly) {
    for (bool isNextRoom : {false, true}) {
        OtherComes();
        // Told before there is a bench, so the claim has to be kept and applied once a seat with
        // this guid is built. After Visit::End() the same guid belongs to another room, and the
        // kept claim must not count there.
        TellOfOther(true);
        if (isNextRoom)
            Visit::End();
        auto bench = Bench();
        Run(0.3);
        EXPECT_EQ(AiController::GetInstance()->GetAi("1")->IsStopUpdata, !isNextRoom);
        TellOfOther(false);
        DestroyNow(&bench->ThisNode());
    }
}
