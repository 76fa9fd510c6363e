#include "hub/HomeView.h"

DESCRIBE(HomeView, brask::uikit::BaseView)

void HomeView::ShowHomeView(bool) { NotYetBuilt(); }
