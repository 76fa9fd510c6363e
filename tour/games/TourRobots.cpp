// The tour past the players that aren't people: copies of the user that show what a crowd costs, and the panel that
// brings robots into a game of werewolves. At the end the user is where path robots are to play.
#include "engine/ui/Label.h"
#include "games/framework/robots/RobotPanel.h"
#include "games/scripted/CDRGameMainController.h"
#include "room/RoomSync.h"
#include "scene/quality/PerformmanceTest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

void TourRobots(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "moon-garden");
    PerformmanceTest::Open();
    for (int i = 0; i < 4; ++i)
        tour.Tap("jia");
    tour.Wait(3);
    tour.Snap("crowd");
    tour.Tap("jian");
    tour.Expect(Node::FindInWorld("aicount")->Get<engine::Label>()->Text() == "AI3",
                "one of four doesn't go");
    tour.Tap("jia"); // another one is on its way when the panel closes
    tour.Tap("closeBBB");
    tour.Wait(2);
    tour.Snap("alone-again");
    tour.Tap("closeBBB");
    tour.Expect(Node::FindInWorld("aicount")->Get<engine::Label>()->Text() == "AI0",
                "the crowd doesn't go with the panel");
    tour.Tap("closeBBB");

    RobotPanel::Open();
    const std::string panel = "UGUI/UILayerSys/RobotUiTest/";
    auto people = RoomSync::GetInstance()->ListRoomUserInfo.size();
    tour.Tap(panel + "Title");
    tour.Wait(0.3);
    tour.Snap("panel");
    tour.Tap("addbot");
    tour.Until([=] { return RoomSync::GetInstance()->ListRoomUserInfo.size() > people; },
               "no robot comes");
    tour.Wait(0.5); // the robot finds no seat here and leaves, and the screen is free again
    tour.Tap(panel + "scrollRect/Wolf");
    tour.Snap("not-open");
    tour.Tap(panel + "Title");
    tour.Expect(!Node::FindInWorld(panel + "scrollRect"), "the panel doesn't fold up");
    RobotPanel::Open();
    LeaveRoom(tour);

    EnterRoom(tour, "robot-glade");
    tour.Wait(1);
    Vector3 place = Place();
    tour.Expect(std::abs(std::abs(place.x) - 6) <= 2, "the user begins elsewhere");
    auto game = brask::uikit::Emvc::Inst()
                    ->ControllerMgr()
                    ->GetController(EnumUIController::CDRGameMainController)
                    .As<CDRGameMainController>();
    Ref<Node> robot;
    auto came = [&](const Ref<Node>& one) { robot = one; };
    game->CreatRobot("robot", 1, "", came);
    tour.Until([&] { return bool(robot); }, "no robot stands there");
    robot->SetPosition(place + Vector3{1, 0, 0});
    auto first = std::exchange(robot, {});
    game->CreatRobot("robot", 1, "", came);
    tour.Expect(robot == first, "it comes twice");
    tour.Wait(0.5);
    tour.Snap("glade");
    LeaveRoom(tour);
    tour.Expect(!first, "it stays when the user goes");
}
