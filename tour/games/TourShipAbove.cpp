// Over the starship as a bird sees it, and to another room, where one walks and looks round as ever.
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "player/CameraController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static Vector3 CameraAboveUser() {
    auto camera = CameraController::GetInstance()->GetCamera();
    return camera->ThisNode().Position() - Place();
}

void TourShipAbove(Tour& tour) {
    SignInAsJuno(tour);
    SetOut("ship-from-above"); // nobody else is there
    tour.Arrive("UIRefreshScene", 30);
    tour.Wait(1);
    tour.Snap("below-the-gallery");
    Go(0, 1);
    tour.Wait(2);
    Go(0, 0);
    tour.Wait(1);
    tour.Snap("from-above");
    tour.Expect(CameraAboveUser().y > 4, "the camera stays below");
    tour.Tap("recorabtn");
    tour.Arrive("RecordVideoView");
    tour.Tap(Node::FindInWorld("maskpan")->FindDeep("Close"));
    tour.Arrive("UIBagEnterView"); // the camera gives back what it took away
    tour.Tap("backBtn");
    tour.Arrive("UIHome11");
    EnterRoom(tour, "playground");
    WalkElsewhere(tour, [&](double seconds) { tour.Wait(seconds); });
    tour.Expect(CameraAboveUser().y < 3, "the camera stays above");
    LeaveRoom(tour);
}
