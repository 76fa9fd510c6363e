// The tour poses somebody by hand: a hand is turned, an arm dragged, the eyes shut; and all of it stays.
#include "animaker/stage/AniRoByTime.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"

using Maker::Page, Maker::Stage, Maker::Tap;

// Poses the avatar at key 60 through the page's own controls, jumps to other keys and back, and
// compares the skeleton with what was measured before. Bones are looked up by name among the
// avatar's marks for each reading, so a reading shows the stage at the current key. The
// measurements `rest`, `turned` and `lifted` are taken early and checked after the jumps, which
// makes the order of the steps part of the test. A second drag from key 100 goes on while the time
// steps, then the whole body is moved, and at last the moves are copied to see the length double.
static Ref<Node> Bone(const char* name) {
    for (const auto& mark : Stage()->aniManager->bonePicTarget)
        if (mark.bone->Name() == name)
            return mark.bone;
    return nullptr;
}

// The search passes over inactive nodes, so a mark must be showing to be tapped. The half second
// gives the page time to take the choice before the caller uses a tool on that bone.
static void TapMark(Tour& tour, const char* bone) {
    Tap(tour, Page()->FindDeep("BonePicView")->FindDeep(bone, Inactive::Skip), bone);
    tour.Wait(0.5);
}

static Ref<Node> Tool(const char* group, const char* name) {
    return Page()->FindDeep(group)->Find(name);
}

// The centre is in the node's own coordinates, while touches are given in pixels, hence the
// conversion.
static Vector2 MiddleOf(const Ref<Node>& node) {
    return engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre());
}

// One finger drags the arm down, and another steps on to the next frame: each frame keeps what it showed.
static void DragWhileStepping(Tour& tour) {
    using engine::Touch;
    const Vector2 pad = MiddleOf(Page()->FindDeep("MovePic"));
    Touch::Down(pad, 1);
    // The finger makes 29 small moves and ends at the pad's middle minus (87, 145), so the drag is
    // spread over many frames instead of being one jump.
    for (int i = 1; i < 30; ++i) {
        Touch::Move(pad - Vector2(3, 5) * float(i), 1);
        tour.Wait(0.02);
    }
    tour.Wait(0.3);
    // Time and hand are read while finger 1 is still down: this is what the frame shows just
    // before the step, and what it has to show again later.
    const int time = Stage()->GetNowKey();
    const Vector3 dragged = Bone("Hand_L")->Position();
    // Finger 2 goes down and up while finger 1 stays on the pad, so the key changes in the middle
    // of a drag. Lifting finger 1 first would end the drag before the step and test nothing.
    Touch::Down(MiddleOf(Page()->FindDeep("RightKeyBtn")), 2);
    tour.Wait(0.05);
    Touch::Up(2);
    tour.Wait(0.2);
    Touch::Up(1);
    tour.Expect(Stage()->GetNowKey() == time + 1, "the time stands still");
    // Back to the frame that was left: had the drag gone on writing into it, or been dropped, the
    // hand would be more than 0.01 away from `dragged`.
    Stage()->uIAnimationMaker->KeyMove(time);
    tour.Wait(0.2);
    tour.Expect(Vector3::Distance(Bone("Hand_L")->Position(), dragged) < 0.01f, "the drag is lost");
}

void TourPoses(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    Tap(tour, "Panels/Editor/Film/Bar/Way/SeniorBtn");
    auto to = [](int time) { Stage()->uIAnimationMaker->KeyMove(time); };
    to(60);
    tour.Picture("marks");

    TapMark(tour, "Hand_L");
    Tap(tour, Tool("BodyStyple", "RotateX"), "RotateX");
    // Taken before the button is held, so it is the hand without a pose. It serves twice: to
    // measure the turn here, and to check the start of the show at key 0.
    const Quaternion rest = Bone("Hand_L")->LocalRotation();
    tour.Hold(engine::Touch::PathOf(*Tool("RotateBone", "RotateX/left")));
    tour.Wait(2);
    tour.Release();
    tour.Picture("hand");
    const Quaternion turned = Bone("Hand_L")->LocalRotation();
    tour.Expect(Quaternion::Angle(rest, turned) > 15, "the hand doesn't turn");

    Tap(tour, Tool("BodyStyple", "RotateX"), "RotateX"); // back to moving
    TapMark(tour, "Forearm_L");
    tour.Picture("chain");
    // Measured after the hand was turned and before the forearm is dragged, so the difference in
    // height comes from the drags alone.
    const Vector3 hung = Bone("Hand_L")->Position();
    for (int i = 0; i < 3; ++i)
        tour.Drag("MovePic", {0, 150});
    tour.Picture("arm");
    const Vector3 lifted = Bone("Hand_L")->Position();
    tour.Expect(lifted.y > hung.y + 0.05f, "the arm doesn't rise");

    Stage()->FaceChange(EAniBlenderShapes::ZUOYANKAIHE, 1);
    Stage()->FaceChange(EAniBlenderShapes::ZUI_A, 0.8f);
    tour.Wait(3); // the eyes could blink in that time
    tour.Picture("wink");

    to(0);
    tour.Wait(0.3);
    // The pose belongs to key 60. At key 0 the hand must be within one degree of `rest`, or the
    // pose has spread to the start.
    tour.Expect(Quaternion::Angle(Bone("Hand_L")->LocalRotation(), rest) < 1,
                "the start is posed as well");
    to(60);
    tour.Wait(0.3);
    // The hand's position depends on the arm above it, and its local rotation on the hand itself,
    // so the two checks cover the drag and the turn separately.
    tour.Expect(Vector3::Distance(Bone("Hand_L")->Position(), lifted) < 0.01f,
                "the arm springs back");
    tour.Expect(Quaternion::Angle(Bone("Hand_L")->LocalRotation(), turned) < 1,
                "the hand springs back");
    to(30);
    tour.Picture("between");

    to(100);
    tour.Wait(0.3);
    const Vector3 up = Bone("Hand_L")->Position();
    DragWhileStepping(tour);
    // The helper has gone back to the frame it dragged, so this reads that frame and not the one
    // stepped to.
    tour.Expect(Bone("Hand_L")->Position().y < up.y - 0.05f, "the arm doesn't come down");
    tour.Picture("down");
    Stage()->aniManager->MoveBone(false);
    TapMark(tour, "Bip_01");
    const Vector3 stood = Bone("Bip_01")->Position();
    tour.Drag("MovePic", {120, 60});
    tour.Wait(0.3);
    const float way = Vector3::Distance(Bone("Bip_01")->Position(), stood);
    // The lower bound catches a body that stays, the upper one a body that runs far ahead of the
    // finger.
    tour.Expect(way > 0.2f && way < 1.5f, "the whole body doesn't follow the finger");
    tour.Picture("body");

    // All of it is copied among the moves, and there twice from then on.
    const std::string film = "Panels/Editor/Film/";
    // Read before the copy, as the length grows with it: if it is 101 here, at least 202 is asked
    // for afterwards.
    const int once = Stage()->aniManager->GetAllTime();
    Tap(tour, film + "Bar/Way/SimpleBtn");
    Tap(tour, film + "KeyView/Rows/Viewport/Content/Moves/Track/PicItem(Clone)");
    Tap(tour, film + "Bar/Edit/CopyBtn");
    Tap(tour, film + "Bar/Edit/PauseBtn");
    Tap(tour, film + "Bar/Way/SeniorBtn");
    Tap(tour, film + "Bar/Keys/PlayBtn");
    Tap(tour, "Panels/Top/BackBtn");
    tour.Picture("twice");
    tour.Expect(Stage()->aniManager->GetAllTime() >= 2 * once, "half of the poses are gone");
    Tap(tour, "Panels/Top/BackBtn");
    Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    tour.Until([] { return !Stage(); }, "the stage stays");
}
