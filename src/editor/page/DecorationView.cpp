#include "editor/page/DecorationView.h"

#include "editor/page/DecorationForm.h"

DESCRIBE(DecorationView, brask::uikit::BaseView)

void DecorationView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "PersonCenter/DecorationView";
}
void DecorationView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<DecorationForm>();
}
void DecorationView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void DecorationView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}
