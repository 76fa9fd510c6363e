#include "player/hud/RefreshSceneView.h"

DESCRIBE(RefreshSceneView, brask::uikit::BaseView)

void RefreshSceneView::Allcount(int) { NotYetBuilt(); }
void RefreshSceneView::UpdateSort() { NotYetBuilt(); }
