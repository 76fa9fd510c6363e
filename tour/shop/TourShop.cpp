// The tour through the shop: from the hub's tab to clothes that one tries on, to all of a kind, to what one looks for, and
// back; and once more from the user's own page.
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static std::string Page(const std::string& path) {
    return "UGUI/UILayerPop/ShopView/UIShop/" + path;
}
static std::string Shelf(const std::string& path) {
    return Page("Sheet/Centre/Main/Shelves/List/Viewport/Content/Rows/item(Clone)/" + path);
}
static std::string Found(const std::string& path) {
    return Page("Sheet/Centre/UIShopTwo/Goods/List/Viewport/Content/item(Clone)/" + path);
}

static void LookFor(Tour& tour) {
    tour.Tap("searchBtn");
    tour.Type("hat");
    tour.Tap(Page("Search/Go"));
    tour.Arrive(Found("3"));
    tour.Picture("found");
    tour.Tap(Page("Top/Back"));
    tour.Tap(Page("Search/Back"));
    tour.Tap("filterBtn");
    tour.Arrive("Highest price");
    tour.Tap("Highest price");
    tour.Tap("Hats");
    tour.Picture("sifting");
    tour.Tap(Page("Filter/Box/Content/Buttons/Confirm"));
    tour.Arrive(Found("1"));
}

void TourShop(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("shangchengBtn");
    tour.Arrive(Shelf("Goods/Viewport/Content/2"));
    tour.Tap(Shelf("Goods/Viewport/Content/1/Cell"));
    tour.Wait(1.5);
    tour.Picture("a-dress-on");
    tour.Tap("title1");
    tour.Arrive(Shelf("Goods/Viewport/Content/1"));
    tour.Tap(Shelf("Head/All"));
    tour.Arrive(Found("1"));
    tour.Tap(Found("2/Cell"));
    tour.Wait(1.5);
    tour.Tap(Found("2/Cell/Keep"));
    tour.Arrive(Found("2/Cell/Keep/Kept"));
    tour.Picture("all-of-a-kind");
    tour.Tap(Found("2/Cell/Keep"));
    tour.Arrive(Found("2/Cell/Keep/Icon"));
    tour.Tap(Page("Top/Back"));
    LookFor(tour);
    tour.Tap(Found("1/About"));
    tour.Arrive("UIShopDetail");
    tour.Tap("UGUI/UILayerPop/ShopDetailView/UIShopDetail/Parts/Top/Back");
    tour.Tap(Page("Sheet/Bar/Buy"));
    tour.Arrive("UIShopCart");
    tour.Tap("UGUI/UILayerPop/ShopCartView/UIShopCart/Top/Back");
    tour.Tap(Page("Top/Back")); // first back from the search
    tour.Tap(Page("Top/Back"));
    tour.Arrive("UIHome11");

    tour.Tap("myBtn");
    tour.Arrive("MyCenter");
    tour.Tap("Shop");
    tour.Arrive("title3");
    tour.Tap("title3");
    tour.Arrive(Shelf("Goods/Viewport/Content/1"));
    tour.Picture("places");
    tour.Tap(Page("Top/Back"));
    tour.Vanish("UIShop");
    tour.Tap("Shop"); // the tab is there again
}
