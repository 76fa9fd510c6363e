// The tour through the create hub: its tabs, a scene that is taken over, and what becomes of it among one's own.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ugc/create/UgcCreateForm.h"

// Of the hub's page, by its path there.
static Ref<Node> Part(const std::string& path) {
    return UgcCreateForm::instanceview->ThisNode().Find(path);
}

static void Tap(Tour& tour, const std::string& path) {
    tour.Expect(bool(Part(path)), "the hub has no " + path);
    tour.Tap(Part(path));
}

static void OpenHub(Tour& tour) {
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    tour.Wait(1.5);
}

static void LookAround(Tour& tour) {
    tour.Picture("ideas");
    for (auto [tab, picture] : {std::pair("Clothing", "clothes"),
                                {"Models", "models"},
                                {"Videos", "videos"},
                                {"Collection", "clothes-for-sale"},
                                {"Scenes", "scenes"}}) {
        Tap(tour, std::string("Kinds/Viewport/Content/") + tab);
        tour.Picture(picture);
    }
}

// A scene for coins, which Juno has enough of.
static void TakeAScene(Tour& tour) {
    Tap(tour, "Pages/Scenes/Grid/List/Viewport/Content/item(Clone)/1");
    tour.Arrive("UISceneDetail0");
    tour.Picture("for-sale");
    tour.Tap("joinBtn");
    tour.Picture("how-much");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("RefreshSceneNode");
    tour.Vanish("LoadView");
    tour.Picture("taken");
}

static void LeaveEditor(Tour& tour) { // without a question, as nothing was changed
    tour.Tap(Node::FindInWorld("topmenu")->Find("Back"));
    tour.Arrive("UgcCreateView");
    tour.Wait(1.5);
}

// Rows are used again, so their order among the nodes isn't that of the list.
static Ref<Node> OwnScene(Tour& tour, const std::string& cell) {
    auto list = Part("Drafts/List")->Get<engine::ListView>();
    tour.Until([&] { return bool(list->Row(0)); }, "one's own scenes aren't listed");
    return list->Row(0)->ThisNode().Find(cell);
}

static void LookAtOwn(Tour& tour) {
    Tap(tour, "Kinds/Viewport/Content/Scenes");
    Tap(tour, "Pages/Scenes/CaogaoBtn/Button");
    tour.Picture("own-scenes");
    tour.Tap(OwnScene(tour, "2/Door/Menu"));
    tour.Picture("what-to-do-with-it");
    Tap(tour, "Drafts/Menu/Sheet/Box/Content/Menu/Rename");
    tour.Type(" by the sea");
    tour.Picture("another-name");
    Tap(tour, "Drafts/Menu/Sheet/Box/Content/Naming/Save");
    tour.Picture("renamed");
    Tap(tour, "Drafts/Which/Published");
    tour.Picture("nothing-published");
    Tap(tour, "Drafts/Which/Unpublished");
    tour.Tap(OwnScene(tour, "2"));
    tour.Arrive("topmenu", 30);
    tour.Vanish("LoadView");
    tour.Picture("a-draft-goes-on");
    LeaveEditor(tour);
}

static void OpenHome(Tour& tour) {
    UgcCreateForm::instanceview->ShowDrafts();
    tour.Tap(OwnScene(tour, "1"));
    tour.Arrive("SceneHomeView", 30);
    tour.Vanish("LoadView");
    tour.Picture("home-opens-as-home");
    LeaveEditor(tour);
}

void TourMaking(Tour& tour) {
    SignInAsJuno(tour);
    OpenHub(tour);
    LookAround(tour);
    TakeAScene(tour);
    LeaveEditor(tour);
    tour.Picture("back");
    LookAtOwn(tour);
    OpenHome(tour);
    Tap(tour, "Drafts/Top/Back"); // it is where they were
    Tap(tour, "Top/Actions/Close");
    tour.Arrive("UIMain");
    tour.Picture("closed");
}
