// The tour through the catalogue of things to place: a chair is carried about, and back; filters; and what one lacks is
// bought.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

using engine::Touch;

static Node& Row(int index) {
    return HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(index)->ThisNode();
}

static void Carry(Tour& tour) {
    Vector2 from = engine::Canvas::ToPixel(Row(1), {});
    Touch::Down(from);
    auto move = [&](float up, const char* picture) {
        Touch::Move(from + Vector2{up / 2, up});
        tour.Wait(0.2);
        tour.Picture(picture);
    };
    move(60, "lifted");
    move(300, "over-the-place");
    move(560, "further-away");
    move(80, "back");
    Touch::Up();
    tour.Wait(0.3);
    tour.Picture("let-go");
}

static void Filter(Tour& tour) {
    TapInHome(tour, "Goods/Bar/All/Head/Filter");
    tour.Picture("filters");
    auto free = HomePage().Find("Goods/menuView/Choices/Viewport/Content/Prices/Free");
    free->GetAbove<engine::ScrollView>()->ScrollTo(*free);
    tour.Wait(0.1);
    tour.Expect(Touch::Tap(free).has_value(), "what is free can't be chosen");
    TapInHome(tour, "Goods/menuView/Foot/Start");
    tour.Wait(0.7);
    tour.Picture("for-nothing");
    TapInHome(tour, "Goods/Bar/All/Head/Filter");
    TapInHome(tour, "Goods/menuView/Foot/Reset");
    TapInHome(tour, "Goods/menuView/Top/Close");
    tour.Wait(0.7);
}

static void Buy(Tour& tour) {
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(0.7);
    auto price = Row(0).FindDeep("Price");
    tour.Expect(Touch::Tap(price).has_value(), "a price can't be tapped");
    tour.Wait(0.5);
    tour.Picture("buying");
    TapInHome(tour, "Goods/buyitem/Box/Content/Buy");
    tour.Until([&] { return !price->IsActive(); }, "the sofa still has a price");
    tour.Wait(0.3);
    tour.Picture("bought");
    tour.Expect(Touch::Tap(&Row(0)).has_value(), "the sofa can't be tapped");
    tour.Wait(1);
    tour.Picture("placed");
}

void TourCatalogue(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    TapInHome(tour, "Views/Around");
    tour.Wait(1);
    tour.Picture("kinds");
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip2");
    tour.Wait(0.7);
    Carry(tour);
    Filter(tour);
    Buy(tour);
    TapInHome(tour, "topmenu/Back");
    TapInHome(tour, "savescene/Box/Buttons/No");
    tour.Arrive("UIHome11");
}
