// The tour through buying: on the page of a room whose scene is for sale, once without enough money and once with it.
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "net/http/SharedCall.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/hub/BuyScene.h"
#include "ugc/SceneDetailsController.h"

// Buys the scene of a room from its page. TourCopies tries it first with moss-and-stones, where a
// hint has to come up, and then with rooftop, where the editor has to open on the copy.
// OpenScenePage leaves the goods in view, Buy taps the button and agrees to the question, and
// BuyScene joins the two and waits for the editor; TourCrawl starts from it too.
void OpenScenePage(Tour& tour, const char* room) {
    OpenRoomPage(tour, room);
    tour.Arrive("goods");
    tour.Wait(1);
    Node::FindInWorld("parcontent")
        ->Get<engine::ScrollView>()
        ->ScrollTo(*Node::FindInWorld("goods"), engine::ScrollView::Bring::ToCentre);
    tour.Wait(0.3);
}

static void Buy(Tour& tour) {
    tour.Tap("buyBtn");
    tour.Picture("how-much");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
}

void BuyScene(Tour& tour, const char* room) {
    OpenScenePage(tour, room);
    Buy(tour);
    // The editor is awaited first: right after the tap LoadView may not be up yet, and its absence
    // would pass for a finished load.
    tour.Arrive("DecorationView");
    tour.Vanish("LoadView");
    tour.Wait(1);
}

void TapInEditor(Tour& tour, const std::string& path) {
    tour.Tap("UGUI/UGUIRoot/DecorationView/DecorationView/" + path);
}

void StartSaving(Tour& tour) {
    const char* buy = "UGUI/UILayerPop/hintbillboard/GB/Sure";
    TapInEditor(tour, "viewpan/topmenu/Save");
    tour.Wait(0.7); // until it knows what is new
    // The question about paying doesn't come on every save, so its button is tapped only if a
    // touch can reach it.
    if (engine::Touch::CanReach(Node::FindInWorld(buy)))
        tour.Tap(buy);
}

void TourCopies(Tour& tour) {
    SignInAsJuno(tour);
    OpenScenePage(tour, "moss-and-stones");
    tour.Picture("for-sale");
    Buy(tour);
    tour.Arrive("UniversalHnit");
    tour.Picture("too-little-money");
    SceneDetailsController::GetInstance()->CloseScene();

    BuyScene(tour, "rooftop");
    tour.Picture("the-copy");
    TapInEditor(tour, "viewpan/topmenu/Back"); // it is as it was bought
    tour.Arrive("UgcCreateView");
    tour.Picture("back");
    bool isOwn = false;
    // The callback writes to isOwn by reference, and Until below waits for that. Failures are
    // ignored here, so a failed call shows as the wait running out.
    SharedCall::Ask(PROTOCOLS::sceneMine, {}, Callback<Json>([&isOwn](const Json& reply) {
                        isOwn = reply["scene_list"]["list"][0]["scene_name"].AsText() == "Rooftop";
                    }),
                    &SharedCall::Ignore);
    tour.Until([&] { return isOwn; }, "the copy isn't among the user's scenes");
}
