// RoomGameRewardCtr: takes what the user has won in a game of a room, as soon as the server tells of it. RewardView is
// an older page for coins and diamonds.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}

class RewardView final : public brask::uikit::BaseView {
    DESCRIBED(RewardView)
    RewardView() : BaseView({.mPrefabPath = "Reward/UIReward", .mRootNodeLayer = UILayer::Popup}) {}

    void SetData(int ajs, int azs);
    void OnCreate() override;
};

class RewardItem final : public Behaviour {
    DESCRIBED(RewardItem)

    void SetReward(int type, int num); // 1: coins, 2: diamonds

private:
    Ref<Node> coin, diamond;
    Ref<engine::Label> num;
};

class RoomGameRewardCtr final : public brask::uikit::BaseController {
    DESCRIBED(RoomGameRewardCtr)

    static Ref<RoomGameRewardCtr> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView(int ajb, int azs);
    void OnCloseView();

    Ref<RewardView> rewardView;

private:
    void RewardPush(const std::string& reward);

    static inline Ref<RoomGameRewardCtr> instance;
};
