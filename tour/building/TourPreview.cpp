// The tour through one's own home as a visitor sees it, and back to furnishing it.
#include "room/RoomSync.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

void TourPreview(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    tour.Arrive("playbtn");
    tour.Wait(1);
    tour.Picture("before");
    for (const char* time : {"first", "second"}) {
        tour.Tap("playbtn");
        tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
        tour.Arrive("stopbtn");
        tour.Wait(2);
        tour.Picture(std::string("in-it-") + time);
        tour.Tap("stopbtn");
        tour.Arrive("SceneHomeView", 40);
        tour.Arrive("playbtn");
        tour.Wait(2);
        tour.Picture(std::string("back-") + time);
        tour.Expect(!RoomSync::GetInstance()->IsInRoom(), "the room is still there");
    }
    tour.Tap("playbtn");
    tour.Arrive("stopbtn", 40);
    tour.Wait(1);
    tour.Tap("closebtn");
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
    tour.Picture("hub");
    tour.Expect(!Node::FindInWorld("ScenePreView"), "the bar stays");
}
