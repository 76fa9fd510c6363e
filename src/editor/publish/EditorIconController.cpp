#include "editor/publish/EditorIconController.h"

#include "engine/gfx/Texture.h"
#include "social/settings/PhotoFrame.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(EditorIconForm, MoxForm, FIELDS(rectpan), METHODS(Apply, OnClickClose))
DESCRIBE(EditorIconView, brask::uikit::BaseView)
DESCRIBE(EditorIconController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The page --------------------------------------------------------------------------------------------------------

void EditorIconForm::ShowTexture(const Ref<engine::Texture>& texture,
                                 const Callback<std::string>& done) {
    rectpan->SetZoom(0);
    rectpan->Centre();
    rectpan->Show(texture);
    Destroy(std::exchange(photo_, texture));
    getrescomplete = done;
}

void EditorIconForm::Apply() {
    constexpr int side = 938;
    auto jpeg = rectpan->Cut(side).ToJpeg();
    if (!jpeg)
        return Log::Error(jpeg.error());
    getrescomplete(*jpeg);
    OnClickClose();
}

void EditorIconForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_EDITORICON_VIEW); }

void EditorIconForm::Destroyed() { Destroy(photo_); }

// -- Its view and controller -----------------------------------------------------------------------------------------

void EditorIconView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PersonCenter/EditorIconView";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
void EditorIconView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<EditorIconForm>();
}
void EditorIconView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void EditorIconView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}

void EditorIconController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_EDITORICON_VIEW, {this, &EditorIconController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_EDITORICON_VIEW, {this, &EditorIconController::OnCloseView});
}

void EditorIconController::OnOpenView() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::EditorIconView).As<EditorIconView>();
}

void EditorIconController::OnCloseView() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
