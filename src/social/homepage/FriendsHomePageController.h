// FriendsHomePageController: opens the home pages of other users.
#pragma once

#include "ui/mvc/BaseController.h"

class FriendsHomePageController final : public brask::uikit::BaseController {
    DESCRIBED(FriendsHomePageController)

    // `closed` is called once when the page closes; `ignore` keeps an earlier one instead.
    void OpenPageUI(const std::string& userId, const Callback<>& closed, bool ignore);
};
