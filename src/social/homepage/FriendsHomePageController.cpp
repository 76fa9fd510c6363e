#include "social/homepage/FriendsHomePageController.h"

DESCRIBE(FriendsHomePageController, brask::uikit::BaseController)

void FriendsHomePageController::OpenPageUI(const std::string&, const Callback<>&, bool) {
    NotYetBuilt();
}
