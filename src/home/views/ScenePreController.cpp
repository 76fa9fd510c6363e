#include "home/views/ScenePreController.h"

#include "home/views/ScenePreForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ScenePreController, brask::uikit::BaseController)
DESCRIBE(ScenePreView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void ScenePreController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_SCENEPRE_VIEW, {this, &ScenePreController::OnOpenScenePRE});
    BindMsg(GameCustomEvent::CLOSE_SCENEPRE_VIEW, {this, &ScenePreController::OnCloseScenePRE});
}

void ScenePreController::OnOpenScenePRE() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::ScenePreView).As<ScenePreView>();
}

void ScenePreController::OnCloseScenePRE() {
    if (auto open = std::exchange(mview, nullptr))
        UIManager::Inst()->CloseView(open);
}

void ScenePreView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mPrefabPath = "PersonCenter/ScenePreView";
}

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
        UnBindMsg(editor, {this, &ScenePreView::OnEditorOpens}); // and nobody else's
    if (mview)
        mview->CloseForm();
}

void ScenePreView::OnEditorOpens() const { mview->OnCompleteClose(); }
