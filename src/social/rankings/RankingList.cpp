/*
 * Shows a contest's ranking on a page of its own. The Enter methods add their kind and hand on to
 * ShowOrHide, which builds the page if there is none and has the RankListScrollView on it load the
 * contest. instance_ ties these static calls to the page: Created sets it and Hide empties it.
 */
#include "social/rankings/RankingList.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "hub/HomeController.h"
#include "social/rankings/RankListScrollView.h"
#include "ui/mvc/ViewCfgTemplate.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RankingList, Behaviour, METHODS(Back))

void RankingList::Created() { *instance_ = this; }

void RankingList::EnterPKRank(int status, const std::string& scene_id) {
    ShowOrHide(status, RankView::Scene, scene_id);
}
void RankingList::EnterClothingRank(int status, const std::string& mould_id) {
    ShowOrHide(status, RankView::Mould, mould_id);
}
void RankingList::EnterVideoRank(int status, const std::string& mould_id) {
    ShowOrHide(status, RankView::Video, mould_id);
}

void RankingList::ShowOrHide(int status, int kind, const std::string& id) {
    if (status == 0)
        return Hide();
    // Created has to run within BuildTemplate, as instance_ is used right below. A page that is
    // still there just loads the new contest.
    if (!*instance_) {
        auto page = engine::BuildTemplate(
            "UI/SpecialSceneUI/RankingList",
            brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default));
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(page);
    }
    (*instance_)->Get<RankListScrollView>()->Load(kind, id);
}

void RankingList::Hide() {
    if (auto last = std::exchange(*instance_, nullptr)) // taken first: another may show at once
        Destroy(&last->ThisNode());
}

void RankingList::Back() {
    HomeController::GetInstance()->BackHome();
    Hide();
}
