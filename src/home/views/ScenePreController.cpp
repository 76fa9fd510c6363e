/*
 * Ties the form to the life of its page: ScenePreView finds it on creation, shows it on activation
 * and closes it on destruction. When either editor opens, the form is told that the visit is over.
 */
#include "home/views/ScenePreController.h"

#include "home/views/ScenePreForm.h"

DESCRIBE(ScenePreController, PageController)
DESCRIBE(ScenePreView, brask::uikit::BaseView)

void ScenePreView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<ScenePreForm>();
    for (auto editor :
         {GameCustomEvent::OPEN_Decoration_VIEW, GameCustomEvent::OPEN_SCENEHOME_VIEW})
        BindMsg(editor, {this, &ScenePreView::OnEditorOpens});
}

void ScenePreView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}

void ScenePreView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}

void ScenePreView::OnEditorOpens() const { mview->OnCompleteClose(); }
