// AccusationView: the page on which one says what is wrong with somebody's name, picture or post.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class Accusation;

class AccusationView final : public brask::uikit::BaseView {
    DESCRIBED(AccusationView)
    AccusationView()
        : BaseView({.mPrefabPath = "Common/UIReportOther", .mRootNodeLayer = UILayer::Popup}) {}

    void Start(const Shared<Accusation>& accusation) { accusation_ = accusation; }

    void OnCreate() override;

private:
    void SetChooseRes();
    void OnReport();
    void OnAnswer(bool isSure);
    void OnClose();

    Shared<Accusation> accusation_;
    Ref<Node> res;
    Ref<engine::Button> btn_report;
    Ref<engine::Label> txt_choose;
};
