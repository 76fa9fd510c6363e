#include "social/messages/MyMessNewsFeedController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(MyMessNewsFeedController, brask::uikit::BaseController)

void MyMessNewsFeedController::Init() {
    BaseController::Init();
    instance = this;
}

void MyMessNewsFeedController::NewsFeed_Chat(int, const std::string&) {
    FeatureDoor::NotYetBuilt();
}
