// A microphone in somebody's room: its icon opens the songs, the one that is picked plays at once, and the next tap ends it.
#include "components/framework/SceneElement.h"
#include "games/singing/SongQueue.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

static bool Plays() { return bool(SongQueue::Of(ChatMusicPage::Component)->Playing()); }

void TourMicrophone(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "finns-attic");
    auto microphone = FindThing(tour, ComponentClass::SingSave);
    StandAt(microphone->ThisNode().PointToWorld({0.8f, 0, 0.9f}), 180);
    TapIcon(tour, microphone);
    tour.Arrive("AddSing");
    tour.Wait(1);
    tour.Snap("songs");
    tour.Tap("AddSing");
    tour.Until(&Plays, "nobody sings");
    tour.Wait(8);
    tour.Snap("sings");
    TapIcon(tour, microphone);
    tour.Until([] { return !Plays(); }, "it goes on");
    tour.Wait(1);
    tour.Snap("over");
    TapIcon(tour, microphone);
    tour.Arrive("AddSing");
    tour.Tap("CloseButton");
    LeaveRoom(tour);
}
