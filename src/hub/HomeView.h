// HomeView: the hub's tab bar, below its main pages.
#pragma once

#include "ui/mvc/BaseView.h"

class HomeView final : public brask::uikit::BaseView {
    DESCRIBED(HomeView)

    void ShowHomeView(bool show); // above everything else, or away for a while
};
