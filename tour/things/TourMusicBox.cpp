// The tour to a music box in one's own place: the keys above it, and the page where its songs are chosen.
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/placed/PointBtnBar.h"
#include "media/YoutuBeController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using engine::Touch;
using Mox_HL::MusicBoxObject;

// As a finger does on the screen, where the key is in the world.
static void TapKey(Tour& tour, const std::string& name) {
    auto key = Node::FindBehaviour<MusicBoxObject>()->ThisNode().FindDeep(name);
    // Only x and y are used for the touch. The key has to be in the camera's view, which is why
    // the tour places the user before the box first.
    Vector3 pixel = engine::Camera::Main()->WorldToScreen(key->Position());
    Touch::Down({pixel.x, pixel.y});
    tour.Wait(0.1);
    Touch::Up();
    // Gives the key time to act, so that callers can check the box right after this returns.
    tour.Wait(0.2);
}

// The same keys as buttons.
static void PressOnScreen(Tour& tour, const Ref<MusicBoxObject>& box) {
    auto bar = Mox_HL::PointBtnBar::GetBar("MusicBoxBar");
    // Ties the bar to this box, so that its buttons act on the box whose state is compared below.
    bar->Init(&box->ThisNode());
    bar->SetFollow(0, 1.2f, 0);
    tour.Wait(0.5);
    // Remembered before the tap, so the check holds whether the box was playing or not.
    bool plays = box->isplaying();
    tour.Tap("UGUI/UILayerPop/ScreenIcon/MusicBoxBar/playbtn");
    tour.Wait(0.3);
    tour.Expect(box->isplaying() != plays, "the button doesn't do what the key does");
    tour.Snap("buttons");
    tour.Tap("UGUI/UILayerPop/ScreenIcon/MusicBoxBar/rightbtn");
    bar->Clear();
}

void TourMusicBox(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "home-" + OwnId());
    tour.Until([] { return bool(Node::FindBehaviour<MusicBoxObject>()); }, "there is no box");
    auto box = Node::FindBehaviour<MusicBoxObject>();
    // Also needed for the next step: the "Play" key switches between playing and not, and stops
    // the box only if it has begun.
    tour.Until([&] { return box->isplaying(); }, "it doesn't begin by itself");
    tour.Expect(box->showeditor, "it is somebody else's place");
    StandAt({2.6f, 0, -0.2f}, 150);
    tour.Wait(1);
    tour.Snap("keys");
    TapKey(tour, "Play");
    tour.Expect(!box->isplaying(), "it doesn't stop");
    TapKey(tour, "After");
    // The box was stopped just before, so "After" has to do two things: go on from song 0 to song
    // 1, and start playing.
    tour.Expect(box->isplaying() && box->playindex == 1, "there is no next song");
    TapKey(tour, "Sound");
    tour.Expect(!box->isaudio, "it can't be silenced");
    tour.Snap("silent");
    // Turns the sound on again, so the rest of the tour doesn't run silenced.
    TapKey(tour, "Sound");

    TapKey(tour, "Songs");
    const std::string page = "UGUI/UILayerSys/MusicBoxView/MusicBoxView/Sheet/";
    tour.Until([&] { return bool(Node::FindInWorld(page + "Here")); }, "the page doesn't open");
    tour.Wait(1);
    tour.Snap("songs");
    // Counted before anything is added, so the check doesn't depend on how many songs the box has.
    // With 3 at first, the two rows picked below must make it 5.
    auto songs = box->Songs().size();
    tour.Tap(page + "Tabs/Others");
    tour.Wait(0.5);
    // Picks the children 1 and 2 of the list and leaves out child 0.
    for (int row : {1, 2})
        tour.Tap(&*Node::FindInWorld(page + "More/Songs/Viewport/Content")->Child(row));
    tour.Wait(0.3);
    tour.Snap("more");
    tour.Tap(page + "More/Foot/Add");
    tour.Until([&] { return box->Songs().size() == songs + 2; }, "nothing is added");
    tour.Wait(0.5);
    tour.Snap("added");
    tour.Tap("UGUI/UILayerSys/MusicBoxView/MusicBoxView/closebtn");
    tour.Wait(1);
    tour.Snap("back");
    tour.Expect(IsFree(), "one can't walk");
    PressOnScreen(tour, box);
    LeaveRoom(tour);
    // The player is reached through its own instance and not through the box, so it can still be
    // asked after the room is gone.
    tour.Expect(!YoutuBeController::GetInstance()->IsPlaying(), "the box is still heard");
}
