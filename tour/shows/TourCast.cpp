// The tour through the cast of a show: somebody gets another look and goes on as before, others come until the stage is
// full, one leaves, and all stand in their places when the show is opened again.
#include "animaker/stage/AniMoveCamera.h"
#include "engine/draw/Camera.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"

using Maker::Page, Maker::Stage, Maker::Tap;

// One show is changed step by step and counted after each change: one person, then five, then
// four, and four again after loading. Choose taps somebody in the bar at the top, or "Add" for a
// new one, and leaves time for the panel to follow. The last part hands the stage its own saved
// strings and compares what it says afterwards, so the strings must be taken before
// EnterFun_Change.
static void Choose(Tour& tour, const char* who) {
    Tap(tour, "Panels/Top/PlayerChange/" + std::string(who));
    tour.Wait(1.5);
}

void TourCast(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    Maker::AddMove(tour, "其他");

    Choose(tour, "P1");
    Tap(tour, "Panels/ChooseChar/NextPlayerBtn");
    tour.Wait(1.5);
    tour.Picture("another-look");
    // Another look brings another manager, so the old one is kept to tell the two apart. Waiting
    // for any manager at all would end at once.
    const auto before = Stage()->aniManager;
    Tap(tour, "Panels/ChooseChar/Buttons/bottom");
    tour.Until([=] { return Stage()->aniManager && Stage()->aniManager != before; },
               "they don't come in their new look");
    tour.Picture("moves-as-before");
    tour.Expect(Stage()->aniManagerList.size() == 1, "the old one is still there");
    tour.Expect(Stage()->aniManager->aniPicMgr->GetAllTime() > 1, "they forgot their move");

    // One person is there already, so counting starts at 2, and others is the number expected once
    // the newcomer stands on the stage.
    for (std::size_t others = 2; others <= AnimationControl::maxPlayerNum; ++others) {
        Choose(tour, "Add");
        Tap(tour, "Panels/ChooseChar/Buttons/bottom");
        tour.Until([=] { return Stage()->aniManagerList.size() == others; }, "nobody else comes");
        tour.Wait(0.5);
    }
    tour.Expect(!Page()->Find("Panels/Top/PlayerChange/Add")->IsActive(), "a sixth may come");
    Choose(tour, "P1"); // to be edited
    tour.Picture("five");
    // P1 was chosen last, so the first tap goes over to P3 and the second is for the panel with
    // DelectPlayer. At the start a single tap on P1, who was alone, was enough.
    Choose(tour, "P3");
    Choose(tour, "P3");
    Tap(tour, "Panels/ChooseChar/Buttons/DelectPlayer");
    tour.Expect(Stage()->aniManagerList.size() == 4, "nobody left");

    // The camera is keyed meanwhile, and stays where it was.
    Tap(tour, "Panels/Editor/Tools/ChooseView/CharToCamera");
    tour.Wait(0.5);
    // The node is held by reference and gives its present position later on, while stood and keys
    // are copies from before P1 is chosen.
    const Node& eye = Stage()->camera->MainCamera()->ThisNode();
    const Vector3 stood = eye.Position();
    const std::string keys = Stage()->GetCameraKeyDic();
    Choose(tour, "P1");
    tour.Picture("chosen-from-the-camera");
    tour.Expect(!Stage()->camera->aniMoveCamera->IsEnabled(), "fingers move the show's camera");
    Tap(tour, "Panels/Top/BackBtn");
    // Positions are floats, so a tiny difference is allowed. The keys are text and must be exactly
    // the same.
    tour.Expect(Vector3::Distance(eye.Position(), stood) < 1e-3f, "the camera went away");
    tour.Expect(Stage()->GetCameraKeyDic() == keys, "the camera has other keys");
    Tap(tour, "Panels/Editor/Tools/ChooseView/CameraToChar");

    const std::string looks = Stage()->GetMoudleData();
    Stage()->EnterFun_Change(Stage()->GetSaveMusicFun(), Stage()->GetSaveScene(), looks,
                             Stage()->GetSaveKey_NN(), Stage()->GetCameraKeyDic(),
                             Stage()->GetExtend());
    tour.Until([] { return Stage()->aniManagerList.size() == 4; }, "not all of them come back");
    tour.Picture("four-again");
    tour.Expect(Stage()->GetMoudleData() == looks, "they stand in other places");
    // Four people could also stand in P1 to P4. P3 left, so that place has to stay free after
    // loading.
    tour.Expect(!Stage()->InPlace(AniCharacter::P3), "somebody stands in the free place");

    Tap(tour, "Panels/Top/BackBtn");
    Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    tour.Until([] { return !Stage(); }, "the stage stays");
    tour.Arrive("UgcCreateView");
}
