/*
 * Registers the box views and gives them one shared end: a destroyed view looks on its frame for a
 * page whose prize is still unseen.
 */
#include "hub/boxes/EyelessBoxViews.h"

#include "hub/boxes/EyelessBoxFirstMono.h"
#include "hub/boxes/EyelessBoxScondMono.h"

DESCRIBE(EyelessBoxView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxFirstVerticalView, EyelessBoxView)
DESCRIBE(EyelessBoxFirstLandscapeView, EyelessBoxView)
DESCRIBE(EyelessBoxSecondVerticalView, EyelessBoxView)
DESCRIBE(EyelessBoxSecondLanscapeView, EyelessBoxView)
DESCRIBE(EyelessBoxRewardVerticalView, EyelessBoxView)
DESCRIBE(EyelessBoxRewardLandscapeView, EyelessBoxView)

// Also when the user is called away while the box opens.
void EyelessBoxView::OnDestroy() {
    BaseView::OnDestroy();
    if (!Frame())
        return;
    // A frame may carry either page, so each is looked up and tested for null; one unseen prize is
    // enough.
    auto box = Frame()->Get<EyelessBoxFirstMono>();
    auto shelf = Frame()->Get<EyelessBoxScondMono>();
    if ((box && box->HasUnseenPrize()) || (shelf && shelf->HasUnseenPrize()))
        EyelessBoxFirstProxy::TellOfBag();
}
