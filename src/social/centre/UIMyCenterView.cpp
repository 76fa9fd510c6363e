/*
 * Passes each activation of the view on to MyCenterView, which refreshes the page.
 */
#include "social/centre/UIMyCenterView.h"

#include "social/centre/MyCenterView.h"

DESCRIBE(UIMyCenterView, brask::uikit::BaseView)

void UIMyCenterView::OnActive() { Frame()->Get<MyCenterView>()->OnShow(); }
