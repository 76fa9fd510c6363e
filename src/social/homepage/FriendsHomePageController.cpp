#include "social/homepage/FriendsHomePageController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(FriendsHomePageController, brask::uikit::BaseController)

void FriendsHomePageController::Init() {
    BaseController::Init();
    instance = this;
}

void FriendsHomePageController::OpenPageUI(const std::string&, const Callback<>&, bool) {
    FeatureDoor::NotYetBuilt();
}
void FriendsHomePageController::OpenPageUI(const std::string&, const Callback<>&,
                                           const Callback<>&) {
    FeatureDoor::NotYetBuilt();
}
void FriendsHomePageController::SetCloseAction(const Callback<>&) { NotYetBuilt(); }
Callback<> FriendsHomePageController::GetUICloseAction() {
    NotYetBuilt();
    return {};
}
void FriendsHomePageController::ClosePageUI() { NotYetBuilt(); }
void FriendsHomePageController::JupdePageUI() { NotYetBuilt(); }
void FriendsHomePageController::SetRenderShow(bool) { NotYetBuilt(); }
void FriendsHomePageController::OpenFanAndFollow(bool, const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void FriendsHomePageController::OpenFriend(const std::string&) { FeatureDoor::NotYetBuilt(); }
void FriendsHomePageController::ShowPhotoVideo(EnumId) { FeatureDoor::NotYetBuilt(); }
