/*
 * Puts a guide's step on the screen and answers whether a given step is showing. The wish to show
 * or hide is kept in mShow, so a step that arrives while the view is hidden is loaded but stays
 * out of sight.
 */
#include "tasks/guide/NewbieGuideView.h"

#include "config/tables/rows/GuideRows.h"
#include "tasks/guide/UINewbieGuide.h"

DESCRIBE(NewbieGuideView, brask::uikit::BaseView)

void NewbieGuideView::OnCreate() {
    BaseView::OnCreate();
    mUI = mFrameObj->Get<UINewbieGuide>();
}

void NewbieGuideView::ShowAllList(const Shared<NewbieGuideConfig>& config) {
    if (!mUI)
        return;
    mUI->ThisNode().SetActive(mShow);
    mUI->ShowGuild(config);
    if (auto holder = mFrameObj->Parent())
        holder->SetLastSibling();
}

void NewbieGuideView::SetViewShow(bool show) {
    mShow = show;
    if (mUI)
        mUI->ThisNode().SetActive(show && mUI->Shown());
}
bool NewbieGuideView::ViewIsShow() const { return mUI && mUI->ThisNode().IsActive(); }

// Row and page must both match, so the same row on another page counts as not shown.
bool NewbieGuideView::Shows(const CFG_Vantor_guide& step, const Ref<Node>& page) const {
    return ViewIsShow() && mUI->Shown() && mUI->Shown()->mguide->guide_id == step.guide_id &&
           mUI->Shown()->mView == page;
}
