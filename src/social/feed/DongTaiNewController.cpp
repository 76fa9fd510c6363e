#include "social/feed/DongTaiNewController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(DongTaiNewController, brask::uikit::BaseController)

void DongTaiNewController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void DongTaiNewController::ShowList(DongTaiType, bool, bool, bool, int) { NotYetBuilt(); }
void DongTaiNewController::FollowFriend(const std::string&) { FeatureDoor::NotYetBuilt(); }
void DongTaiNewController::CancelFollowFriend(const std::string&) { FeatureDoor::NotYetBuilt(); }
void DongTaiNewController::DianZan(const std::string&) { FeatureDoor::NotYetBuilt(); }
void DongTaiNewController::AddDongTaiStatistics(const std::string&, int) { NotYetBuilt(); }
void DongTaiNewController::ToUserInfo(const std::string&) { FeatureDoor::NotYetBuilt(); }
