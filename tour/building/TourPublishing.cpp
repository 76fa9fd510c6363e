// The tour through publishing: a new scene goes from its first floor to its first guest, past a server that refuses and
// one that breaks off.
#include "editor/DecorationManager.h"
#include "editor/page/DecorationForm.h"
#include "editor/publish/RawIconBtn.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "net/http/PROTOCOLS.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"
#include "ugc/create/UgcCreateForm.h"

// Takes a new scene from the create hub through the editor and the publishing form until another
// user finds it by its new name, and then publishes the home too. Begin hands back the scene's id,
// by which the guest asks for it at the end. Each trouble is made right before the tap that is to
// run into it: after the first, form and editor must still be there for another try; after the
// second, the scene must count as published. Tap looks for its path below the given page.
static void Tap(Tour& tour, const Behaviour& page, const std::string& path) {
    tour.Tap(page.ThisNode().Find(path));
    tour.Wait(0.5);
}

static std::string Begin(Tour& tour) {
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    tour.Wait(1.5);
    const Behaviour& hub = *UgcCreateForm::instanceview;
    Tap(tour, hub, "Kinds/Viewport/Content/Scenes");
    tour.Picture("hub");
    tour.Tap("New");
    tour.Wait(0.5);
    Tap(tour, hub, "NewScene/Box/Content/Name");
    tour.Type("Draft");
    tour.Picture("a-name-for-it");
    Tap(tour, hub, "NewScene/Box/Content/Create");
    tour.Arrive("DecorationView");
    tour.Vanish("LoadView");
    tour.Picture("a-new-scene");
    // The manager is asked only once the editor has arrived and LoadView is gone, so that the id
    // is that of the new scene.
    return DecorationManager::Instance()->sceneid;
}

// Publishing asks first whether to save; a yes leads on to the form. The form counts as open only
// when its cover has bytes, as the tour goes on to replace that picture.
static void OpenForm(Tour& tour) {
    Tap(tour, *DecorationForm::Instance(), "viewpan/topmenu/Publish");
    tour.Picture("sure");
    Tap(tour, *DecorationForm::Instance(), "savescene/Box/Buttons/Yes");
    tour.Arrive("ReleaseSceneView");
    tour.Until(
        [] { return !Node::FindInWorld("capture_icon")->Get<RawIconBtn>()->Bytes().empty(); },
        "no picture of the scene");
    tour.Picture("form");
}

static void TakeAnotherPicture(Tour& tour) {
    tour.Tap("More1");
    tour.Wait(0.5);
    // Moves the frame 60 pixels, so that the new picture differs from the one the form came with.
    tour.Drag("cutrect", {0, 60});
    tour.Picture("another-picture");
    Tap(tour, *ReleaseSceneForm::Instance(), "captureView/Take");
    // The cover shows again only when the form is back, so this awaits the way back as well.
    tour.Arrive("capture_icon");
    tour.Wait(0.3);
}

// One goes on furnishing afterwards.
static void PublishHome(Tour& tour) {
    OpenHome(tour);
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto sofa = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(0);
    (void)engine::Touch::Tap(&sofa->ThisNode());
    tour.Wait(0.5); // the sofa is chosen, but the home's own picture must not show that
    tour.Picture("chosen");
    TapInHome(tour, "topmenu/Publish");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    tour.Arrive("ReleaseSceneView");
    tour.Wait(1);
    Tap(tour, *ReleaseSceneForm::Instance(), "viewpan/Box/Texts/Name");
    tour.Type("The nest");
    tour.Picture("home-form");
    Tap(tour, *ReleaseSceneForm::Instance(), "viewpan/Box/Texts/Foot/Publish");
    // The form going away is the sign of success here; the home itself stays open, which is why
    // LeaveHome has to follow.
    tour.Until([] { return !ReleaseSceneForm::Instance(); }, "the home isn't published");
    tour.Picture("home-published");
    LeaveHome(tour);
}

void TourPublishing(Tour& tour) {
    SignInAsJuno(tour);
    const std::string id = Begin(tour);
    OpenForm(tour);
    TakeAnotherPicture(tour);
    Tap(tour, *ReleaseSceneForm::Instance(), "viewpan/Box/Texts/Name");
    tour.Type("Draft on the lake");
    tour.Picture("named");
    // It holds for one request, so the second tap on Publish gets past this step.
    MakeTrouble("upload/uploadScene", "refuse=7&times=1");
    Tap(tour, *ReleaseSceneForm::Instance(), "viewpan/Box/Texts/Foot/Publish");
    // Waits for the saving to end and not for the form to go, because a refusal has to leave the
    // form open. The same form is then used for the second try, with its name and picture.
    tour.Until([] { return !ReleaseSceneForm::Instance()->ThisNode().Find("saveing")->IsActive(); },
               "it publishes for ever", 40);
    tour.Picture("cover-refused");
    tour.Expect(bool(Node::FindInWorld("DecorationView")), "the editor went before the answer");
    MakeTrouble("scene/sceneMineSave", "break=1&times=1"); // it is saved, but the answer breaks off
    Tap(tour, *ReleaseSceneForm::Instance(), "viewpan/Box/Texts/Foot/Publish");
    // The form has to close although the answer never came whole, since the server did save the
    // scene.
    tour.Until([] { return !ReleaseSceneForm::Instance(); }, "it isn't published");
    tour.Picture("published");
    tour.Arrive("UgcCreateView");
    tour.Wait(2);
    tour.Picture("back");

    // A guest with a name of her own asks the server directly, so what she gets doesn't come from
    // the editor's memory. The scene's id serves as the room's id.
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Json seen = mia->Ask("room/roomScene", {{"room_id", id}});
    tour.Expect(seen["scene_info"]["scene_name"].AsText() == "Draft on the lake",
                "nobody finds it");
    PublishHome(tour);
}
