#include "social/messages/MyMessNewsFeedController.h"

DESCRIBE(MyMessNewsFeedController, brask::uikit::BaseController)

void MyMessNewsFeedController::Init() {
    BaseController::Init();
    instance = this;
}

void MyMessNewsFeedController::NewsFeed_Chat(int, const std::string&) { NotYetBuilt(); }
