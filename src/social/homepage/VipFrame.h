// VipFrame: the frame of somebody's VIP level around their head. It goes when their time is over, also while it shows.
//
//   VipFrame::Show(vip, author.vip_level, author.vip_etime);
#pragma once

namespace engine {
class Picture;
}

class VipFrame final : public Behaviour {
    DESCRIBED(VipFrame)

    // As the server tells them, see RoleAvatar::GetUrl. Level 0 shows none.
    static void Show(const Ref<engine::Picture>& picture, int level, int endTime);

protected:
    void PerFrame() override;

private:
    int endTime_ = 0;
};
