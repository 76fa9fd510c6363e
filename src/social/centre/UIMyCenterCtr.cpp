#include "social/centre/UIMyCenterCtr.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(UIMyCenterCtr, brask::uikit::BaseController)

void UIMyCenterCtr::Init() {
    BaseController::Init();
    instance = this;
}
bool UIMyCenterCtr::ChickIsHave() const {
    NotYetBuilt();
    return false;
}
void UIMyCenterCtr::OnDongTaiDataRefersh() { NotYetBuilt(); }
void UIMyCenterCtr::OpenFanAndFollow(bool, const std::string&) { FeatureDoor::NotYetBuilt(); }
void UIMyCenterCtr::OpenFriend(const std::string&) { FeatureDoor::NotYetBuilt(); }
