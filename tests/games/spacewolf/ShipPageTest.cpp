// The ship's page as the game's controllers drive it: names over heads, what one may do, votes and the arrows in a vent; and
// the camera.
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "games/spacewolf/ESYCameraCtr.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKUserHandIconCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/panels/SKTipUserItem.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSCfg.h"
#include "player/HeldCamera.h"
#include "player/PlayerCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/player/OwnAvatar.h"

using M = SKmessages;

namespace {

// Sends the page the messages that the game's controllers send and reads the outcome from its
// nodes: which parts are active, what labels say, how arrows are turned. The fixture seats the
// user as "7" beside two others and then builds the page from its template, so the page finds the
// people already there. Names over heads also follow the people's data and the camera's view,
// which is why those tests let frames run before they look. The camera tests further down use a
// fixture of their own without the page, and compare places before and after a change of view.
class ShipPage : public OwnAvatar {
protected:
    ShipPage() {
        engine::Window::SetSize(2400, 1080);
        AllowErrors("missing URL"); // the players' heads have no pictures
        people->SetData("7", 1);
        Sit("uid:2", 2, {1, 0, -1});
        Sit("uid:3", 3, {-1, 0, -1});
        page = engine::BuildTemplate("UI/SceneModule/SpaceKill/UISpaceKill", At("UGUI/UILayerPop"));
        Run(0.1);
    }
    void Sit(const std::string& id, int seat, Vector3 place) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(user, false);
        AiController::GetInstance()->GetAi(id)->PutTo(place, 0);
        people->SetData(id, seat);
    }
    // Throws with the path if the template lacks the part, so that a renamed node is told by name
    // and no null is handed on.
    Ref<Node> Part(const std::string& path) const {
        auto part = page->Find(path);
        if (!part)
            throw Error("there is no " + path);
        return part;
    }
    // False means that the part is there but hidden; one that is missing throws in Part.
    bool Shows(const std::string& path) const { return Part(path)->IsActive(); }
    std::vector<Ref<Node>> Tags() const {
        std::vector<Ref<Node>> tags;
        // A name that is out of sight stays in the tree with an alpha of 0, so counting the nodes
        // alone would count too many.
        for (const auto& tag : Part("Heads")->GetAllBelow<SKTipUserItem>())
            if (engine::CanvasGroup::At(tag->ThisNode()).alpha > 0)
                tags.push_back(&tag->ThisNode());
        return tags;
    }

    Ref<SKUserCtr> people = SKUserCtr::Instance();
    Ref<Node> page;
};

} // namespace

TEST_F(ShipPage, NamesStandOverHeadsThatCanBeSeen) {
    auto heads = SKUserHandIconCtr::Instance();
    heads->CreateAi("uid:2");
    heads->CreateAi("uid:3");
    Run(0.1);
    ASSERT_EQ(Tags().size(), 2u);
    for (const char* id : {"uid:2", "uid:3"}) { // both are fellow wolves
        // Changing the data isn't enough for the colour: the message tells the name to read the
        // identity again.
        people->SetIdentity(id, int(eSKIdentity::Bader));
        Watcher::Dispatch(M::SKsetIdentity, people->GetData(id));
    }
    for (const auto& tag : Tags())
        EXPECT_EQ(tag->Find("_name")->Get<engine::Label>()->Colour(),
                  engine::Theme::Current().colours["accent"]);

    auto wall = Create<Node>("Wall");
    // The wall is 20 wide, 8 high and 0.2 thick, enough to hide both heads at z = -1 from the
    // camera. It is destroyed at once afterwards, so that the later counts don't suffer from it.
    wall->SetPosition({0, 1, 1});
    wall->Add<engine::BoxCollider>()->SetSize({20, 8, 0.2f});
    Run(0.1);
    EXPECT_TRUE(Tags().empty());
    DestroyNow(wall);

    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    auto near = AiController::GetInstance()->GetAi("uid:3");
    // Puts the avatar 0.3 in front of the camera and 1.9 below it, so that its head is about level
    // with the lens. A name there would fill the screen.
    near->PutTo(eye.Position() + eye.Forward() * 0.3f - Vector3::Up * 1.9f, 0);
    Run(0.1);
    EXPECT_EQ(Tags().size(), 1u) << "the camera sees nobody who stands around it";
    near->PutTo({-1, 0, -1}, 0);

    // The message alone hides the name here, for the Status in the data hasn't been touched.
    // Further down it is the other way round: the Status is set without a message.
    Watcher::Dispatch(M::SKuserfalldown, "uid:2");
    Run(0.1);
    EXPECT_EQ(Tags().size(), 1u);
    Watcher::Dispatch(M::SKRESETDATA, {SKReset::NextGame}); // they play again
    Run(0.1);
    EXPECT_EQ(Tags().size(), 2u);
    people->SetData("uid:2", 2)->Status = 1; // or the link was lost, and they sleep still
    Run(0.1);
    EXPECT_EQ(Tags().size(), 1u);
}

TEST_F(ShipPage, NamesOfACrowdDontCoverEachOtherNorSlipUnderThePage) {
    auto heads = SKUserHandIconCtr::Instance();
    for (int i = 0; i < 6; ++i) {
        const std::string id = "uid:" + ToText(i + 4);
        // Steps of 0.1 to the side and 0.3 in depth put the heads nearly behind each other, so
        // that the names would overlap if each just hung over its own. uid:2 and uid:3 get no
        // names in this test, hence the six.
        Sit(id, i + 4, {0.1f * float(i), 0, -1 - 0.3f * float(i)});
        heads->CreateAi(id);
    }
    Run(0.2);
    auto areas = [&] {
        std::vector<engine::Rect> all;
        for (const auto& tag : Tags())
            all.push_back(tag->Rectangle().AreaIn(*page));
        return all;
    };
    const auto before = areas();
    ASSERT_EQ(before.size(), 6u);
    // Each pair is compared once: six names make 15 pairs.
    for (std::size_t i = 0; i < before.size(); ++i)
        for (std::size_t k = 0; k < i; ++k)
            EXPECT_FALSE(before[i].Overlaps(before[k])) << i << ' ' << k;

    auto plate = Part("backBtn");
    // With both anchors in the middle the position is counted from there, which puts the button
    // right onto the last name.
    plate->Rectangle().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    plate->Rectangle().SetAnchoredPosition(before.back().Centre());
    // Gives the names time to move aside. All six must still be shown afterwards, so hiding the
    // one under the button is no way out.
    Run(0.6);
    const auto after = areas();
    EXPECT_EQ(after.size(), 6u);
    for (const auto& area : after)
        EXPECT_FALSE(area.Overlaps(plate->Rectangle().AreaIn(*page)));
}

TEST_F(ShipPage, WhoHasNoSeatReadsThatOthersPlay) {
    // Sets how many seats the game has, announces how many are taken, and reads the title that
    // comes of it.
    auto title = [&](unsigned seats) {
        LRSCfg::SetDataBySK({{"Player", seats}});
        Watcher::Dispatch(M::SKReadyCount, people->SeatsTaken());
        return Part("SKreadyplane/un/readycount")->Get<engine::Label>()->Text();
    };
    EXPECT_EQ(title(3), "Waiting for players... (3/3)");
    // Two of three seats are taken now, so the user may still join and waits. With two seats in
    // all, both belong to others, and the same user is a watcher.
    people->ClearData("7");
    EXPECT_EQ(title(3), "Waiting for players... (2/3)");
    EXPECT_EQ(title(2), "You are watching");
}

TEST_F(ShipPage, OnlyWolvesPutToSleepAndClimbThroughVents) {
    const std::string buttons = "SKOperaPlane/_operabtnNode/";
    EXPECT_FALSE(Shows(buttons + "_shiyongBtn"));
    // The second value of the message tells the crew from the wolves. Both get the buttons to
    // report and to use, in their off look at first; putting to sleep and the vents are for
    // wolves.
    for (bool isgood : {true, false}) {
        Watcher::Dispatch(M::SKshowoperabtn, true, isgood);
        EXPECT_EQ(Shows(buttons + "_killbtn"), !isgood);
        EXPECT_EQ(Shows(buttons + "_tongdaoBtn"), !isgood);
        EXPECT_TRUE(Shows(buttons + "_baogaoBtn/off"));
        EXPECT_TRUE(Shows(buttons + "_shiyongBtn/off"));
    }
    Watcher::Dispatch(M::SKkilldaojishi, 12.f, 0.5f);
    EXPECT_EQ(Part(buttons + "_killbtn/waits")->GetBelow<engine::Label>()->Text(), "12");
    Run(0.1);
    // The button can be tapped while it is off and then says why nothing happens.
    Tap(Part(buttons + "_killbtn"));
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Nobody is close enough to fall asleep");
    // Being able to act ends the countdown on the button, even if no message has brought it down
    // to 0.
    Watcher::Dispatch(M::SKshowkillbtn, true);
    EXPECT_FALSE(Shows(buttons + "_killbtn/waits"));
    EXPECT_TRUE(Shows(buttons + "_killbtn/on"));
    Watcher::Dispatch(M::SKhidealloperabtn);
    EXPECT_TRUE(Shows(buttons + "_killbtn/off"));
}

TEST_F(ShipPage, WhoTapsTwiceIsntToldThatThereIsNothingToDo) {
    auto use = Part("SKOperaPlane/_operabtnNode/_shiyongBtn"),
         marker = Part("SKTaskPlane/taskjiantouobj");
    auto isTold = [] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); };
    Watcher::Dispatch(M::SKshowoperabtn, true, true);
    // A task may be opened by the button or by the marker over it. Either first tap must excuse
    // the second one.
    for (const auto& first : {use, marker}) {
        Watcher::Dispatch(M::SKshowusebtn, true);
        marker->SetActive(true);
        Run(0.1);
        Tap(first);
        // The task is done between the two taps, so the second finds the button off, 0.1 seconds
        // after the first. This must not bring up the hint.
        Watcher::Dispatch(M::SKshowusebtn, false); // the task is done
        marker->SetActive(false);
        Run(0.1);
        Tap(use);
        EXPECT_FALSE(isTold());
        // After a second a tap counts as one of its own again. That is why the last tap of the
        // test, with nothing to do, does bring up the hint.
        Run(1);
    }
    Tap(use);
    EXPECT_TRUE(isTold());
}

TEST_F(ShipPage, AVoteCountsOnceItIsConfirmed) {
    std::string voted;
    auto choice = PlayerChoice::Instance();
    // The callback stands for sending the vote, so voted stays empty until the user has confirmed.
    choice->Begin({{"uid:2", "uid:3"}, [&](const std::string& whom) { voted = whom; }});
    auto buttons = [this] { return Part("SKOperaPlane/voteNode")->ChildCount(); };
    const int before = buttons();
    // The vote is announced twice, as after a lost link. The two buttons must be made anew or
    // kept, but not added to: before + 2 both times.
    for (int time = 0; time < 2; ++time) {
        Watcher::Dispatch(M::SKshowvotetime, true);
        Run(0.1);
        EXPECT_EQ(buttons(), before + 2);
    }

    const std::string asks = "SKOperaPlane/votesurenode";
    auto ask = [&] {
        choice->Choose("uid:3");
        Run(0.1);
    };
    ask();
    // The number is the seat that Sit gave to uid:3, not a part of the id.
    EXPECT_EQ(Part(asks + "/Box/Title")->Get<engine::Label>()->Text(), "Vote for No. 3?");
    // Cancelling closes the question and sends nothing, and the same person can be chosen again
    // afterwards.
    Tap(Part(asks + "/Box/Buttons/cancelBtn"));
    EXPECT_FALSE(Shows(asks));
    EXPECT_EQ(voted, "");
    ask();
    Tap(Part(asks + "/Box/Buttons/surevotebtn"));
    EXPECT_EQ(voted, "uid:3");
}

TEST_F(ShipPage, ArrowsPointToTheNextVents) {
    auto camera = CameraController::GetInstance()->GetCamera();
    auto vent = Create<Node>("Vent")->Add<JingGaiModel>();
    // Shows an arrow for a way that starts at the origin and returns its turn, brought into the
    // range from -180 to 180: 270 becomes -90.
    auto points = [&](int index, Vector3 way) {
        way.y = 5; // height doesn't count
        Watcher::Dispatch(M::SKshowjinggaibtn, true, index, vent, Vector3(), way);
        return std::remainder(Part(Format("SKOperaPlane/jiantoutran{0}", index))->LocalAngles().z,
                              360.f);
    };
    // An arrow at 0 points up the screen, which is away from the camera; one to the right is
    // turned by -90. Straight back may come out as 180 or -180, so its size alone is compared.
    EXPECT_NEAR(points(1, camera->ThisNode().Right() * 2), -90, 1);
    EXPECT_NEAR(points(2, camera->ThisNode().Forward() * 2), 0, 1);
    EXPECT_NEAR(std::abs(points(2, camera->ThisNode().Forward() * -20)), 180, 1);
    EXPECT_TRUE(Shows("SKOperaPlane/jiantoutran1"));
    // The user stands low on the screen, and the way may lead towards the camera.
    const float lowest = Part("SKOperaPlane/jiantoutran2")->Rectangle().AreaIn(*page).y;
    constexpr float swing = 74, button = 68;
    // The two together make 142 below the arrow's lower edge. That much must still lie on the
    // page, give or take 1 for rounding.
    EXPECT_GE(lowest - swing - button, page->Rectangle().Area().y - 1);
    // Hiding names index 1 but clears the arrows of both.
    Watcher::Dispatch(M::SKshowjinggaibtn, false, 1, nullptr, Vector3(), Vector3());
    EXPECT_FALSE(Shows("SKOperaPlane/jiantoutran1"));
    EXPECT_FALSE(Shows("SKOperaPlane/jiantoutran2"));
}

// -- The camera -------------------------------------------------------------------------------------------------------------

namespace {
// The views move one and the same camera, so a reference taken once is enough, and each Position()
// read through it is the present one.
class ShipCamera : public OwnAvatar {
protected:
    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
};
} // namespace

TEST_F(ShipCamera, ComesBackToTheAvatarFromWhereverItWas) {
    // The camera needs a moment to settle behind the avatar before its place can serve as the
    // measure.
    Run(1);
    const Vector3 behind = camera.Position();
    auto views = SKCameraCtr::Instance();
    for (int view = 0; view < 3; ++view) {
        if (view == 0)
            views->StartCominGame();
        else if (view == 1)
            views->TargetCameraMove(Create<Node>("Somebody"), 1);
        else
            views->ToFristCamera();
        // Long enough to leave the avatar, but short of the 1 second that the move to Somebody
        // takes, so ToPlayer has to break off a move under way.
        Run(0.3);
        EXPECT_GT((camera.Position() - behind).Length(), 0.3f) << view;
        views->ToPlayer(); // also while it is on its way
        Run(2);
        EXPECT_LT((camera.Position() - behind).Length(), 0.05f) << view;
    }
    // No avatar has the id 9. The call must report this and carry on.
    ExpectError("ai 不存在:9");
    views->TargetCameraMove("9", 1);
}

// After a lost link the others are put to their places while the camera is on its way.
TEST_F(ShipCamera, LooksAtWhoeverTalksWhereTheyArrive) {
    auto views = SKCameraCtr::Instance();
    auto speaker = Create<Node>("Somebody");
    views->TargetCameraMove(speaker, 1);
    Run(0.3);
    const Vector3 seat{7, 0, 3};
    // The speaker moves 0.3 seconds into a flight of 1 second. A camera that kept the goal it set
    // out with would end up before an empty spot.
    speaker->SetPosition(seat);
    speaker->SetAngles({0, 90, 0});
    Run(1);
    // In the camera's own space z is the distance ahead and x the offset to the side: the seat
    // must be more than 3 away and in the middle of the picture.
    const Vector3 seen = camera.PointToLocal(seat);
    EXPECT_GT(seen.z, 3);
    EXPECT_NEAR(seen.x, 0, 0.1f);
    EXPECT_LT(Vector3::Dot(camera.Forward(), speaker->Forward()), -0.9f); // their face
}

TEST_F(ShipCamera, StaysOnThisSideOfAWallThatTheUserFaces) {
    auto wall = Create<Node>("wall");
    wall->SetTag("camera_zoom");
    const Node& who = player->ThisNode();
    wall->SetPosition(who.Position() + who.Forward() * 2);
    // Nine in each direction less 8.8 forward leaves a plate of 9 by 9 by 0.2, whose near side is
    // about 1.9 in front of the user.
    wall->Add<engine::BoxCollider>()->SetSize(Vector3::One * 9 - Vector3::Forward * 8.8f);
    Run(0.1);
    SKCameraCtr::Instance()->StartCominGame();
    for (int time = 0; time < 4; ++time) {
        // How far the camera is in front of the user, along the way they face. Over 0.5 keeps it
        // out of their head, and under 2 on their side of the wall; it is looked at each second,
        // as it may drift on its way.
        const float away = Vector3::Dot(camera.Position() - who.Position(), who.Forward());
        EXPECT_TRUE(away > 0.5f && away < 2) << time << ": " << away;
        Run(1);
    }
}

TEST_F(ShipCamera, ALostLinkTurnsItOnlyIfSomethingElseShowed) {
    auto views = SKCameraCtr::Instance();
    views->ToPlayer();
    Run(1);
    const Vector3 first = camera.Position();
    // Plays a lost link without cutting one: the reset comes first, then the view returns to the
    // avatar as the round goes on.
    auto comeBack = [&] {
        Watcher::Dispatch(M::SKRESETDATA, {SKReset::LostLink});
        views->ToPlayer(); // the round goes on
        Run(1);
        return camera.Position();
    };
    CameraController::GetInstance()->GetPlayerCamera()->SetCameraRotate(90, 0);
    Run(0.5);
    const Vector3 turned = camera.Position();
    ASSERT_GT((turned - first).Length(), 1);
    // The user's own turn of the camera survives the lost link, as the camera was with the avatar
    // all the time. After a look at Somebody it starts from the first direction again, not from
    // the turned one.
    EXPECT_LT((comeBack() - turned).Length(), 0.05f);
    views->TargetCameraMove(Create<Node>("Somebody"), 0.1f);
    Run(0.5);
    EXPECT_LT((comeBack() - first).Length(), 0.05f);
}

TEST_F(ShipCamera, RestsWhereItWasAfterAShake) {
    auto views = SKCameraCtr::Instance();
    views->ToFristCamera();
    const Vector3 rests = camera.LocalPosition();
    views->CameraShake(0.5f);
    Run(0.2);
    EXPECT_NE(camera.LocalPosition(), rests);
    // Comes 0.2 seconds into the first shake. Did it count, the shaking would last until 0.7; the
    // check at 0.6 finds the camera at rest, as the first one ended at 0.5.
    views->CameraShake(0.5f); // changes nothing
    Run(0.4);
    EXPECT_LT((camera.LocalPosition() - rests).Length(), 0.001f);
}

TEST_F(ShipCamera, SeesFromAboveOnlyInItsRoom) {
    const Node& rig = CameraController::GetInstance()->GetPlayerCamera()->ThisNode();
    for (double frame : {0.01, 0.05}) { // the same at any rate of frames
        ESYCameraCtr::GetInstance()->InitCamera();
        Watcher::Dispatch(MessageTypes::camerastartpos); // as a pet does that comes
        const Vector3 from = player->ThisNode().Position();
        PlayerController::GetInstance()->SetRolePosition(from + Vector3{4, 0, 0});
        Run(0.1, frame);
        // The distance left shrinks to 0.7 of itself six times in 0.1 seconds, so of 4 about 3.53
        // are covered. With a fixed share per frame, the ten short frames would give 3.89 and the
        // two long ones 2.04.
        EXPECT_NEAR(rig.Position().x - from.x, 4 * (1 - std::pow(0.7f, 6)), 0.1f);
        EXPECT_GT(camera.Position().y, 5);
        HeldCamera bag;
        // While something else holds the camera, the view from above must leave it alone, and must
        // take it up again once it is given back.
        bag.Hold();
        camera.SetPosition({1, 1, 1});
        Run(0.1, frame);
        EXPECT_EQ(camera.Position(), Vector3(1, 1, 1));
        bag.GiveBack();
        Run(0.1, frame);
        EXPECT_GT(camera.Position().y, 5);
        ESYCameraCtr::GetInstance()->EndCamera();
        Run(1);
        EXPECT_LT(camera.Position().y, 3);
    }
}

TEST_F(ShipCamera, PortraitsShowWhoIsHiddenAndLeaveTheShipAsItIs) {
    auto avatar = MakePlayer("Man");
    PlayerController::GetInstance()->SetRole(avatar);
    auto own = SKUserCtr::Instance()->SetData("7", 1);
    // The avatar is hidden in the room, as it is for a victim. The portrait must show it all the
    // same, and must not unhide the avatar itself, which the last check looks at.
    avatar->HideModel(true);
    // A colour that the portrait's own light would hardly choose, so that a change of the ship's
    // surroundings is noticed.
    engine::Environment::Now().above = {1, 0, 0};
    auto shown = [] {
        return std::ranges::count_if(
            Node::FindBehaviours<engine::SkinnedMeshRenderer>(), [](const auto& part) {
                // Portraits are set up high above the ship, so a part over y = 90 belongs to one;
                // parts that are switched off don't count.
                return part->IsEnabled() && part->ThisNode().Position().y > 90;
            });
    };
    auto portrait = SKModelRenderCtr::Instance();
    // The second time shows that a portrait can be made again after it was cleared.
    for (int time = 0; time < 2; ++time) {
        for (int page = 0; page < 2; ++page) // after a lost link the old one is still there
            portrait->SetRenderModel(nullptr, own, nullptr, "spacewolf_down");
        Run(0.1);
        EXPECT_GT(shown(), 0);
        EXPECT_EQ(engine::Environment::Now().above, engine::Colour(1, 0, 0));
        portrait->Reset(false); // the results still show it
        EXPECT_GT(shown(), 0);
        portrait->ClearModel(nullptr);
        Run(0.1);
        EXPECT_EQ(shown(), 0);
    }
    EXPECT_TRUE(avatar->gethide());
}
