// What else one can tap where songs to hop to are chosen, in their room.
#include "engine/controls/Button.h"
#include "proto/records/RoomData.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

void TourSongPages(Tour& tour) {
    SignInAsJuno(tour);
    auto room = Create<RoomData>();
    room->room_id = room->scene_id = "song-way";
    room->scene_hp = "SongWay";
    room->room_type = 100;
    SendMessage(GameCustomEvent::Open_RunBallStart, room);
    tour.Arrive("song", 40);
    tour.Tap("Like");
    tour.Wait(1);
    tour.Snap("liked");
    tour.Tap("Won");
    tour.Arrive("txt_stars");
    tour.Wait(1);
    tour.Snap("stars");
    tour.Tap("Close");
    tour.Tap("Say");
    tour.Arrive("PinLun2");
    tour.Wait(1);
    tour.Snap("comments");
    Node::FindInWorld("PinLun2")->FindDeep("Behind")->Get<engine::Button>()->Click();
    tour.Wait(0.5);
    // Otherwise the level may be there at once.
    MakeTrouble(PROTOCOLS::musicGameData, "delay=2&times=1");
    tour.Tap("Start");
    tour.Arrive("waitView");
    tour.Snap("waits");
    tour.Arrive("startView");
    tour.Tap("Pause");
    tour.Tap("Songs");
    tour.Arrive("UIRunBallStrartView");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 40);
}
