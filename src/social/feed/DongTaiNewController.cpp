#include "social/feed/DongTaiNewController.h"

DESCRIBE(DongTaiNewController, brask::uikit::BaseController)

void DongTaiNewController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void DongTaiNewController::ShowList(DongTaiType, bool, bool, bool, int) { NotYetBuilt(); }
void DongTaiNewController::FollowFriend(const std::string&) { NotYetBuilt(); }
void DongTaiNewController::CancelFollowFriend(const std::string&) { NotYetBuilt(); }
void DongTaiNewController::DianZan(const std::string&) { NotYetBuilt(); }
void DongTaiNewController::AddDongTaiStatistics(const std::string&, int) { NotYetBuilt(); }
void DongTaiNewController::ToUserInfo(const std::string&) { NotYetBuilt(); }
