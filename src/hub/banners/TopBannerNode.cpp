/*
 * Builds a row of banners that moves on by itself. It holds the whole set several times over and
 * starts in a middle round, so that it can be swiped both ways. A timer drives it: every stop and
 * the end of a drag start the wait anew, and the beginning of a drag ends it.
 */
#include "hub/banners/TopBannerNode.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/PageDots.h"
#include "hub/HomeBannerData.h"

DESCRIBE(TopBannerNode, Behaviour, FIELDS(bannerGrid, bannerobj, scrollRect, dots))
DESCRIBE(TopBannerNodeonlyMain, TopBannerNode)

void TopBannerNode::ShowBanner_ToShop(const Banners& banners) {
    int own = MainAccountData::Instance()->userMould->mould_gender;
    auto shown = Banners::Empty();
    for (const auto& banner : banners) {
        // A banner without a jump names no gender and is shown to everybody.
        int gender =
            banner->jumpTabData ? engine::ToInt(banner->jumpTabData->gender) : Gender::Both;
        if (gender == Gender::Both || gender == own)
            shown.push_back(banner);
    }
    Show(shown, TopBannerTyple::shop);
}

void TopBannerNode::Show(const Banners& banners, TopBannerTyple typle) {
    // The row is filled once, as its template is destroyed below. An empty list leaves kinds_ at
    // 0, so a later call can still fill it.
    if (kinds_ > 0)
        return;
    ThisNode().SetActive(!banners.empty());
    if (banners.empty())
        return;
    kinds_ = int(banners.size());
    // With 3 banners and, say, 4 rounds this makes 12 items, and item 7 shows banner 7 % 3 = 1.
    for (int i = 0; i < Rounds() * kinds_; ++i) {
        auto item = bannerobj->Copy(bannerGrid);
        item->SetActive(true);
        item->Get<TopBannerItem>()->SetData(banners[i % kinds_], typle);
    }
    DestroyNow(bannerobj); // at once, or the stops would count it
    dots->SetCount(kinds_);
    scrollRect->changed.Add({this, &TopBannerNode::SetDian});
    scrollRect->enough = 0.1f;
    auto scroll = scrollRect->Get<engine::ScrollView>();
    scroll->dragBegan.Add({this, [this](const engine::PointerEvent&) { CloseReadyTime(); }});
    scroll->dragEnded.Add({this, [this](const engine::PointerEvent&) { StartGameDoajiShi(); }});
    // Lands on the first banner of a round: 4 rounds of 3 start at item 6.
    scrollRect->GoToAtOnce(Rounds() / 2 * kinds_);
    StartGameDoajiShi();
}

void TopBannerNode::PicRefresh() {
    if (kinds_ > 0)
        for (const auto& item : bannerGrid->GetAllBelow<TopBannerItem>(Inactive::Include))
            item->PicRefresh();
}

void TopBannerNode::Enabled() {
    if (kinds_ > 0)
        StartGameDoajiShi();
}

// Whoever swipes has all the time again.
void TopBannerNode::SetDian(const int& index) {
    dots->SetPage(float(index % kinds_));
    StartGameDoajiShi();
}

void TopBannerNode::StartGameDoajiShi() {
    // Ends the earlier wait first, so that no two timers move the row.
    CloseReadyTime();
    if (Rounds() * kinds_ > 1)
        readygameTimer = engine::CallLater(this, 4, {this, &TopBannerNode::AutoTween});
}

void TopBannerNode::AutoTween() {
    int next = scrollRect->Current() + 1;
    // Behind the last item comes item 0, reached without scrolling back over the whole row. It
    // shows the first banner, which is next in turn anyway.
    if (next < bannerGrid->ChildCount())
        scrollRect->GoTo(next);
    else
        scrollRect->GoToAtOnce(0);
    StartGameDoajiShi();
}
