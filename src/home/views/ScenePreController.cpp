#include "home/views/ScenePreController.h"

#include "home/views/ScenePreForm.h"

DESCRIBE(ScenePreController, PageController)
DESCRIBE(ScenePreView, brask::uikit::BaseView)

void ScenePreView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<ScenePreForm>();
}

void ScenePreView::OnActive() {
    BaseView::OnActive();
    for (auto editor :
         {GameCustomEvent::OPEN_Decoration_VIEW, GameCustomEvent::OPEN_SCENEHOME_VIEW}) {
        UnBindMsg(editor, {this, &ScenePreView::OnEditorOpens}); // it may have been hidden
        BindMsg(editor, {this, &ScenePreView::OnEditorOpens});
    }
    mview->ShowForm();
}

void ScenePreView::OnDestroy() {
    BaseView::OnDestroy();
    for (auto editor :
         {GameCustomEvent::OPEN_Decoration_VIEW, GameCustomEvent::OPEN_SCENEHOME_VIEW})
        UnBindMsg(editor, {this, &ScenePreView::OnEditorOpens}); // only this page's listener
    if (mview)
        mview->CloseForm();
}

void ScenePreView::OnEditorOpens() const { mview->OnCompleteClose(); }
