/*
 * A request to open the studio travels from the OPEN_PTK message through a pushed view to the
 * scene inside it, which receives the show, its author and the callbacks.
 */
#include "media/studio/UIPTKCtr.h"

#include "media/studio/PTKViewScene.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPTKCtr, brask::uikit::BaseController)
DESCRIBE(UIPTKView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void UIPTKCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PTK, {this, &UIPTKCtr::OnOpenView});
}

void UIPTKCtr::OnOpenView(const Any& data) {
    // Nothing here clears uIPTKView, so opening again relies on the reference turning empty once
    // the view is gone.
    if (uIPTKView) // a second finger has tapped, too
        return;
    const auto page = data.As<Opening>();
    LandScapeChange::ScreenOrientation(false);
    uIPTKView = UIManager::Inst()->PushView(EnumUIView::UIPTKView).As<UIPTKView>();
    auto studio = uIPTKView->PTKVIREWSCENE();
    studio->Init(uIPTKView);
    studio->LoadFun(page.left, page.entered, page.left, page.show, page.author);
}

Ref<PTKViewScene> UIPTKView::PTKVIREWSCENE() const { return mFrameObj->Get<PTKViewScene>(); }
void UIPTKView::CloseView() { UIManager::Inst()->CloseView(this); }
