// Ways into the user's own home and out of it that aren't the usual ones: it can't be had, an invitation leads away while it
// loads and from inside, and a door leads there. By name only.
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/doors/JumpSceneSaveData.h"
#include "hub/team/PlayMateManager.h"
#include "room/RoomSync.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

// Takes the home through a refused start, two invitations and a door. FollowInvitation needs a
// home that is open or opening, and ends outside after LeaveRoom; ComeByDoor brings its own room
// and ends outside after LeaveHome. So whoever calls them has to open a home or enter a room anew
// before the next step.
static void FollowInvitation(Tour& tour, const std::string& room) {
    PlayMateManager::GetInstance()->NewsFeed_RoomJump(room, room, 0, "");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
    tour.Arrive("UIRefreshScene");
    tour.Wait(1);
    tour.Picture("away-to-" + room);
    tour.Expect(!SceneHomeManager::Instance() && !SceneHomeForm::Instance(), "the home stays open");
    LeaveRoom(tour);
}

static void ComeByDoor(Tour& tour, const std::string& room) {
    EnterRoom(tour, room);
    tour.Wait(1);
    auto doors = SceneElement::WithComponent(ComponentClass::JumpSceneSave);
    tour.Expect(!doors.empty(), "there is no door");
    auto door = doors.front()->Get<JumpSceneComponent>();
    // Whatever the room's own data says, this door now leads home; it has to be set before the
    // event below is raised.
    door->data->roomid = ObjComponentConfig::JumpSceneSaveData::ToOwnHome;
    StandAt(door->ThisNode().PointToWorld({0.3f, 0, 1.5f}), door->ThisNode().Angles().y);
    tour.Wait(0.5);
    // The event is raised by hand, so nothing depends on a trigger noticing who stands there.
    door->m_TriggerExtendComponent->ExecuteEvent(ComponentClass::JumpSceneSave);
    tour.Arrive("SceneHomeView", 40);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the home doesn't open");
    tour.Wait(1);
    tour.Picture("by-a-door");
    LeaveHome(tour);
}

void TourHomeJumps(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("family/familySceneData", "refuse=7&delay=1&times=1");
    StartHome(tour);
    // Waits for the manager to come before waiting for it to go: asking for its absence alone
    // would pass at once, before the home had begun to open.
    tour.Until([] { return bool(SceneHomeManager::Instance()); }, "no home opens");
    tour.Until([] { return !SceneHomeManager::Instance(); }, "the home stays open");
    tour.Arrive("UIHome11");
    tour.Wait(0.5);
    tour.Picture("not-to-be-had");
    StartHome(tour);
    // Stops at the first sign of the manager, unlike OpenHome below, so that the invitation
    // arrives in the middle of loading.
    tour.Until([] { return bool(SceneHomeManager::Instance()); }, "no home opens");
    FollowInvitation(tour, "moon-garden");
    OpenHome(tour);
    FollowInvitation(tour, "playground");
    ComeByDoor(tour, "moon-garden");
    EnterRoom(tour, "playground");
    tour.Wait(1);
    tour.Picture("seen-from-the-front");
    LeaveRoom(tour);
}
