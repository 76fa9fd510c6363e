// The tour through the create hub: its tabs, a scene that is taken over, and what becomes of it among one's own.
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ugc/create/UgcCreateForm.h"

// Of the hub's page, by its path there.
static Ref<Node> Part(const std::string& path) {
    return UgcCreateForm::instanceview->ThisNode().Find(path);
}

static void Tap(Tour& tour, const Ref<Node>& node) {
    if (auto scroll = node->GetAbove<engine::ScrollView>())
        scroll->ScrollTo(*node);
    tour.Wait(0.2);
    auto tapped = engine::Touch::Tap(node);
    tour.Expect(tapped.has_value(), tapped ? "" : tapped.error());
    tour.Wait(0.3);
}

static void Tap(Tour& tour, const std::string& path) {
    tour.Expect(bool(Part(path)), "the hub has no " + path);
    Tap(tour, Part(path));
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
        tour.Wait(1);
        tour.Picture(picture);
    }
}

// A scene for coins, which Juno has enough of.
static void TakeAScene(Tour& tour) {
    Tap(tour, "Pages/Scenes/Grid/List/Viewport/Content/item(Clone)/1");
    tour.Arrive("UISceneDetail0");
    tour.Wait(1);
    tour.Picture("for-sale");
    tour.Tap("joinBtn");
    tour.Wait(0.4);
    tour.Picture("how-much");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("RefreshSceneNode");
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the scene doesn't open");
    tour.Wait(1);
    tour.Picture("taken");
}

static void LeaveEditor(Tour& tour) { // without a question, as nothing was changed
    Tap(tour, Node::FindInWorld("topmenu")->Find("Back"));
    tour.Arrive("UgcCreateView");
    tour.Wait(1.5);
}

// Rows are used again, so their order among the nodes isn't that of the list.
static Ref<Node> OwnScene(const std::string& cell) {
    return Part("Drafts/List")->Get<engine::ListView>()->Row(0)->ThisNode().Find(cell);
}

static void LookAtOwn(Tour& tour) {
    Tap(tour, "Kinds/Viewport/Content/Scenes");
    Tap(tour, "Pages/Scenes/CaogaoBtn/Button");
    tour.Wait(1);
    tour.Picture("own-scenes");
    Tap(tour, OwnScene("2/Door/Menu"));
    tour.Wait(0.5);
    tour.Picture("what-to-do-with-it");
    Tap(tour, "Drafts/Menu/Sheet/Box/Content/Menu/Rename");
    tour.Type(" by the sea");
    tour.Wait(0.3);
    tour.Picture("another-name");
    Tap(tour, "Drafts/Menu/Sheet/Box/Content/Naming/Save");
    tour.Wait(0.7);
    tour.Picture("renamed");
    Tap(tour, "Drafts/Which/Published");
    tour.Wait(0.7);
    tour.Picture("nothing-published");
    Tap(tour, "Drafts/Which/Unpublished");
    Tap(tour, OwnScene("2"));
    tour.Arrive("topmenu", 30);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the draft doesn't open");
    tour.Wait(1);
    tour.Picture("a-draft-goes-on");
    LeaveEditor(tour);
}

static void OpenHome(Tour& tour) {
    UgcCreateForm::instanceview->ShowDrafts();
    tour.Wait(1);
    Tap(tour, OwnScene("1"));
    tour.Arrive("SceneHomeView", 30);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the home doesn't open");
    tour.Wait(1);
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
    tour.Wait(1);
    tour.Picture("closed");
}
