// OnlineRewardView: a small gift at the edge of the screen. It counts down to the next reward; once there is
// one, a tap takes it.
#pragma once

#include "engine/scene/Tween.h"
#include "proto/records/OnlineTimePVE.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}

class OnlineRewardView final : public brask::uikit::BaseView {
    DESCRIBED(OnlineRewardView)
    OnlineRewardView() : BaseView({.mPrefabPath = "OnlineTimeRewardView/OnlineTimeRewardView"}) {}

    // `wait` is in seconds until `next` is reached; 0 when there is no next one.
    using Step = OnlineTimePVE::OnlineListClass;
    void RefreshReward(const Shared<OnlineTimePVE>& record, bool isClaimable, int wait,
                       const Shared<Step>& next);

    void OnCreate() override;
    void OnDestroy() override;

private:
    void SetIsGetReward(bool isThere);
    void CountDown(double end, const Shared<Step>& next);
    void OnlineTimeGetReward();
    static void Take(const Shared<OnlineTimePVE>& record, const Json& reply);

    Ref<engine::Label> m_onlineRewardTime_text;
    Ref<Node> gift_;
    bool IsGetReward = false;
    Shared<OnlineTimePVE> pve;
    engine::Tween countdown_;
};
