/*
 * Answers the banner and each of the jumps behind it with NotYetBuilt, without reading the
 * arguments, so nothing here changes the room, the page or the chat that is open.
 */
#include "social/messages/MyMessNewsFeedController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(MyMessNewsFeedController, brask::uikit::BaseController)

void MyMessNewsFeedController::Init() {
    BaseController::Init();
    // Until this has run, GetInstance gives an empty reference.
    instance = this;
}

void MyMessNewsFeedController::NewsFeed(const Shared<JsonChatDataList>&) { NotYetBuilt(); }

// Static like the jumps below, so it works without the instance and before Init; NewsFeed above is
// the one that has to be called on the controller.
void MyMessNewsFeedController::NewsFeed_Chat(int, const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void MyMessNewsFeedController::NewsFeed_RoomJump(const std::string&, const std::string&,
                                                 const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void MyMessNewsFeedController::NewsFeed_FriendsHomePage(const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void MyMessNewsFeedController::NewFeed_GunZhu(const std::string&) { FeatureDoor::NotYetBuilt(); }
void MyMessNewsFeedController::NewsFeed_DongTai() { FeatureDoor::NotYetBuilt(); }
void MyMessNewsFeedController::NewsFeed_SceneDetails(const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void MyMessNewsFeedController::NewsFeed_TaskReceive(int, const std::string&) {
    FeatureDoor::NotYetBuilt();
}
void MyMessNewsFeedController::NewsFeed_TaskJump() { FeatureDoor::NotYetBuilt(); }
void MyMessNewsFeedController::NewsFeed_UserHome() { FeatureDoor::NotYetBuilt(); }
