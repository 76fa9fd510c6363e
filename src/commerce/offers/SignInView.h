// SignInView: the page with the presents of a week. UISignIn is its content.
#pragma once

#include "core/util/DateTime.h"
#include "proto/records/RewardData.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class SignListMsg final : public Record {
    DESCRIBED(SignListMsg)

    Text day; // "1" to "7"
    Shared<RewardData> reward;
};

class UISignIn final : public Behaviour {
    DESCRIBED(UISignIn)

    // `taken`: how many of them the user has already.
    void Show(const List<Shared<SignListMsg>>& days, int taken);

    const Shared<RewardData>& Today() const { return today_; }

    // From the template.
    Ref<Node> node_List, Last;
    Ref<engine::Label> DayNumber, timeCountDown;
    Ref<engine::Button> btn_take, btn_close;

    static std::string UntilMidnight(DateTime now); // "03:44:12"

protected:
    void PerFrame() override;

private:
    std::string ShowPresent(const Ref<Node>& cell, const Shared<RewardData>& reward) const;

    Shared<RewardData> today_;
    std::chrono::local_seconds second_; // that shows
};

class SignInView final : public brask::uikit::BaseView {
    DESCRIBED(SignInView)
    SignInView()
        : BaseView({.mPrefabPath = "Common/UISignForward",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnOpen(const List<Shared<SignListMsg>>& days);

private:
    void OnTake();
    void OnRefused(const Json& refusal);

    Ref<UISignIn> view;
};
