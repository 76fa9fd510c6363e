// The tour through the catalogue of things to place: a chair is carried about, and back; filters; and what one lacks is
// bought.
#include "building/BuildObject.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

using engine::Touch;

// Finds the row anew at each call, so after a filter or another kind Row(0) is what the list shows
// now. The row must exist, since a missing one isn't tested for.
static Node& Row(int index) {
    return HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(index)->ThisNode();
}

// Walls between areas are hidden.
static int CountThings() {
    return int(std::ranges::count_if(Node::FindBehaviours<BuildObject>(),
                                     [](const auto& build) { return !build->hide(); }));
}

// Lifts the chair from its row and carries it over the home, then lets go near the row, which must
// leave nothing behind.
static void Carry(Tour& tour) {
    const int before = CountThings();
    Vector2 from = engine::Canvas::ToPixel(Row(1), {});
    Touch::Down(from);
    // The value is the distance from the start, not from the last move: 300 puts the finger at
    // (150, 300) from the row, and the 80 afterwards brings it back to (40, 80).
    auto move = [&](float up, const char* picture) {
        Touch::Move(from + Vector2{up / 2, up});
        tour.Picture(picture);
    };
    move(60, "lifted");
    move(300, "over-the-place");
    move(560, "further-away");
    move(80, "back");
    Touch::Up();
    tour.Picture("let-go");
    tour.Expect(CountThings() == before, "the chair stays where it was only carried");
}

static void Filter(Tour& tour) {
    TapInHome(tour, "Goods/Bar/All/Head/Filter");
    tour.Picture("filters");
    auto free = HomePage().Find("Goods/menuView/Choices/Viewport/Content/Prices/Free");
    tour.Tap(free);
    TapInHome(tour, "Goods/menuView/Foot/Start");
    tour.Picture("for-nothing");
    // One row is enough as a sample: with the filter on, the first offer may not show a price.
    tour.Expect(!Row(0).FindDeep("Price")->IsActive(), "what costs something is offered as free");
    TapInHome(tour, "Goods/Bar/All/Head/Filter");
    // Takes the filter off again. Buy looks for a price on row 0, and with free things alone there
    // would be none to tap.
    TapInHome(tour, "Goods/menuView/Foot/Reset");
    TapInHome(tour, "Goods/menuView/Top/Close");
    tour.Wait(0.7);
}

static void Buy(Tour& tour) {
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(0.7);
    // The node is kept through the purchase, because its disappearance is the sign that the sofa
    // is now owned.
    auto price = Row(0).FindDeep("Price");
    tour.Tap(price);
    tour.Picture("buying");
    TapInHome(tour, "Goods/buyitem/Box/Content/Buy");
    tour.Until([&] { return !price->IsActive(); }, "the sofa still has a price");
    tour.Picture("bought");
    // Counted after the buying, so that the one thing more comes from the tap on the row. Buying
    // by itself places nothing that this would count.
    const int before = CountThings();
    tour.Tap(&Row(0));
    tour.Picture("placed");
    tour.Expect(CountThings() == before + 1, "the sofa isn't placed");
}

void TourCatalogue(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    TapInHome(tour, "Views/Around");
    tour.Picture("kinds");
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip2");
    tour.Wait(0.7);
    Carry(tour);
    Filter(tour);
    Buy(tour);
    // The placed sofa is an unsaved change, so going back brings up a question. No gives the sofa
    // up and the home stays as it was.
    TapInHome(tour, "topmenu/Back");
    TapInHome(tour, "savescene/Box/Buttons/No");
    tour.Arrive("UIHome11");
}
