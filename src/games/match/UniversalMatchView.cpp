/*
 * Finds the content on the page's frame once it is created, for the controller to hand out.
 */
#include "games/match/UniversalMatchView.h"

#include "games/match/UniversalMatchMono.h"

DESCRIBE(UniversalMatchView, brask::uikit::BaseView)

void UniversalMatchView::OnCreate() {
    BaseView::OnCreate();
    universalMatchMono = mFrameObj->Get<UniversalMatchMono>();
}
