/*
 * Shows or hides a VIP frame; Show leaves the end time with the picture, and PerFrame watches it.
 */
#include "social/homepage/VipFrame.h"

#include "commerce/vip/VipFuntion.h"
#include "engine/ui/Picture.h"
#include "social/homepage/RoleAvatar.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(VipFrame, Behaviour)

void VipFrame::Show(const Ref<engine::Picture>& picture, int level, int endTime) {
    const std::string address = RoleAvatar::GetUrl(level, endTime);
    picture->SetEnabled(!address.empty());
    PictureLoader::Show(picture, address, DownType::Texture);
    auto frame = picture->ThisNode().GetOrAdd<VipFrame>();
    frame->endTime_ = endTime;
    // Ends the watch as well: PerFrame shows level 0 with time 0, which switches this component
    // off.
    frame->SetEnabled(!address.empty() && endTime > 0);
}

void VipFrame::PerFrame() {
    if (!VipFuntion::IsValid(endTime_))
        Show(Get<engine::Picture>(), 0, 0);
}
