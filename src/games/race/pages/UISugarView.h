// UISugarView: the page of the obstacle race over its course. UISugarController tells its panels what happens.
#pragma once

#include "ui/mvc/BaseView.h"

class CountDown;
class SugarGameStartPopPanel;
class SugarPassPanel;
class SugarReadyPanel;
class SugarSettlementPanel;
class SugarStageSettlementPanel;
class UISugarLoadView;
namespace engine {
class Label;
}

class UISugarView final : public brask::uikit::BaseView {
    DESCRIBED(UISugarView)
    UISugarView() : BaseView({.mPrefabPath = "Sugar/UISugar", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void ShowRunningRank(int now, int total); // how many are through
    void HideRunningRank();

    Ref<SugarPassPanel> m_PassPanel;
    Ref<SugarReadyPanel> m_ReadyPanel;
    Ref<SugarGameStartPopPanel> m_StageStartPopPanel;
    Ref<UISugarLoadView> m_LoadPanel;
    Ref<SugarSettlementPanel> m_SettlementPanel;
    Ref<SugarStageSettlementPanel> m_StageSettlementPanel;
    Ref<CountDown> m_CountDown;

private:
    Ref<Node> m_RunningGameRankFlag;
    Ref<engine::Label> m_RunningGameRank;
};
