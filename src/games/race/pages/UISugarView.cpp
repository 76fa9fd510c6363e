/*
 * Finds the page's panels once, when it is created, and keeps them in public fields through which
 * its controller reaches them. It also shows and hides the count of those who are through.
 */
#include "games/race/pages/UISugarView.h"

#include "engine/ui/Label.h"
#include "games/race/pages/CountDown.h"
#include "games/race/pages/SugarPanels.h"
#include "games/race/pages/UISugarLoadView.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "games/race/results/SugarStageSettlementPanel.h"

DESCRIBE(UISugarView, brask::uikit::BaseView)

void UISugarView::OnCreate() {
    BaseView::OnCreate();
    auto find = [this](auto& panel) {
        using Panel = std::remove_reference_t<decltype(*panel)>;
        // The type to look for comes from the field itself, so each panel has to be of a different
        // type. Panels that are switched off are found too.
        panel = mFrameObj->GetBelow<Panel>(Inactive::Include);
    };
    find(m_PassPanel);
    find(m_ReadyPanel);
    find(m_StageStartPopPanel);
    find(m_LoadPanel);
    find(m_SettlementPanel);
    find(m_StageSettlementPanel);
    find(m_CountDown);
    // Both names have to match nodes of the page's template.
    m_RunningGameRankFlag = mFrameObj->Find("surplus");
    m_RunningGameRank = m_RunningGameRankFlag->Find("runningGameRank")->Get<engine::Label>();
}

void UISugarView::ShowRunningRank(int now, int total) {
    m_RunningGameRankFlag->SetActive(true);
    m_RunningGameRank->SetText(Format("{0}/{1}", now, total));
}
void UISugarView::HideRunningRank() { m_RunningGameRankFlag->SetActive(false); }
