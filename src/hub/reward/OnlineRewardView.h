// OnlineRewardView: a small gift at the edge of the screen. It counts down to the next reward; once there is
// one, a tap takes it.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}
class OnlineTimePVE;

class OnlineRewardView final : public brask::uikit::BaseView {
    DESCRIBED(OnlineRewardView)

    // `wait` is in seconds; 0 when there is no next one.
    void RefreshReward(const Shared<OnlineTimePVE>& record, bool isClaimable, int wait);

    void OnCreate() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    void SetIsGetReward(bool isThere);
    void CountDown(double end);
    void OnlineTimeGetReward();
    void OnReward(const bool& worked, const Json& reply);

    Ref<engine::Label> m_onlineRewardTime_text;
    Ref<Node> gift_;
    bool IsGetReward = false;
    Shared<OnlineTimePVE> pve;
    engine::Tween countdown_;
};
