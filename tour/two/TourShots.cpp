// Both are at the shooting range. Juno chooses a toy gun and shoots; Milo sees it in her hand, its darts, and how she puts
// it away.
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "games/shooter/range/FPSGameMain.h"
#include "player/PlayerController.h"
#include "player/guns/Projectile.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

using engine::Touch;

// Plays two scripts side by side at a shooting range: one player fetches a gun, fires and puts it
// away, while the other watches the gun and its darts appear and the gun vanish. The Meets
// "armed", "shot" and "done" tie them together and come in the same order on both sides.
static bool CanTap(const char* name) {
    auto node = Node::FindInWorld(name);
    return node && Touch::CanReach(node);
}
// If the node can't be reached, the tap is left out, but the pause still follows.
static void Tap(Two& two, const char* name) {
    if (two.Expect(std::string("one can tap ") + name, [=] { return CanTap(name); }))
        Touch::Tap(name);
    two.Live(0.5);
}

static void Shoot(Tour& tour, Two& two) {
    two.Expect("she has the gun", [] { return OwnPlayer()->CurGetFPS(); }, 40);
    StandAt({0, 0, 2}, 180);
    two.Meet("armed");
    // The touch stays down until Up, so that darts keep coming while the other one looks for them.
    Touch::Down(engine::Canvas::ToPixel(*Node::FindInWorld("gunfire"), {}));
    two.Live(3);
    tour.Snap("shoots");
    Touch::Up();
    two.Meet("shot");
    // Only after "shot", when he has already looked for gun and darts; any sooner, and he might
    // miss the gun.
    Tap(two, "gunaway");
}

static void Watch(Tour& tour, Two& two) {
    auto isOpen = [] { return FPSGameMain::Instance() && FPSGameMain::Instance()->IsPlaying(); };
    two.Expect("the range is open", isOpen, 40);
    StandAt({-2.2f, 0, 0.2f}, 28); // she is beside him on the picture
    two.Meet("armed");
    two.Expect("he sees her gun", [&] { return two.Other() && two.Other()->CurGetFPS(); });
    two.Expect("he sees her darts",
               [] { return bool(Node::FindBehaviour<FPSEngine::Projectile>()); });
    tour.Snap("sees-it");
    two.Meet("shot");
    two.Expect("it is gone", [&] { return two.Other() && !two.Other()->CurGetFPS(); });
}

void TourShots(Tour& tour) {
    Two two(tour, "shooting-range");
    if (two.isFirst) {
        Tap(two, "getweaponbtn");
        Tap(two, "takegun");
        Shoot(tour, two);
    } else {
        Watch(tour, two);
    }
    two.Meet("done");
}
