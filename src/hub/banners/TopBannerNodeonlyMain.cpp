/*
 * Lays the banners out as twenty rounds of copies in one long row and moves on by one every four
 * seconds. ShowBanner builds the row once; after that SetDian, AutoTween and Enabled restart the
 * same timer, and Disabled kills it.
 */
#include "hub/banners/TopBannerNodeonlyMain.h"

#include "engine/controls/ItemStops.h"
#include "engine/controls/PageDots.h"
#include "hub/HomeBannerData.h"
#include "hub/banners/TopBannerItem.h"

DESCRIBE(TopBannerNodeonlyMain, Behaviour, FIELDS(bannerGrid, bannerobj, scrollRect, dots))

void TopBannerNodeonlyMain::ShowBanner(const List<Shared<HomeBannerData>>& banners) {
    if (kinds_ > 0)
        return;
    ThisNode().SetActive(!banners.empty());
    if (banners.empty())
        return;
    kinds_ = int(banners.size());
    constexpr int rounds = 20;
    for (int i = 0; i < rounds * kinds_; ++i) {
        auto item = bannerobj->Copy(bannerGrid);
        item->SetActive(true);
        item->Get<TopBannerItem>()->SetData(banners[i % kinds_]);
    }
    DestroyNow(bannerobj); // the stops count it
    dots->SetCount(kinds_);
    scrollRect->changed.Add({this, &TopBannerNodeonlyMain::SetDian});
    // Starts in the middle, so that one can swipe both ways: three banners make 60 items, and item
    // 30 is the first banner again.
    scrollRect->GoToAtOnce(rounds / 2 * kinds_);
    StartGameDoajiShi();
}

void TopBannerNodeonlyMain::Enabled() {
    if (kinds_ > 0)
        StartGameDoajiShi();
}
void TopBannerNodeonlyMain::Disabled() { CloseReadyTime(); }

// Whoever swipes has all the time again.
void TopBannerNodeonlyMain::SetDian(const int& index) {
    // The index counts along the whole row: with three banners, item 31 lights dot 1.
    dots->SetPage(float(index % kinds_));
    StartGameDoajiShi();
}

void TopBannerNodeonlyMain::StartGameDoajiShi() {
    CloseReadyTime();
    readygameTimer = engine::CallLater(this, 4, {this, &TopBannerNodeonlyMain::AutoTween});
}

void TopBannerNodeonlyMain::AutoTween() {
    // After the last item it jumps to the first, which is also the banner that comes next: item 59
    // shows banner 2, item 0 shows banner 0.
    int next = scrollRect->Current() + 1;
    if (next < bannerGrid->ChildCount())
        scrollRect->GoTo(next);
    else
        scrollRect->GoToAtOnce(0);
    StartGameDoajiShi();
}
