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
    if (uIPTKView) // a second finger has tapped, too
        return;
    const auto about = data.As<std::vector<Any>>();
    auto action = [&](std::size_t i) {
        return about.at(i).TryAs<Callback<>>().value_or(Callback<>());
    };
    LandScapeChange::ScreenOrientation(false);
    uIPTKView = UIManager::Inst()->PushView(EnumUIView::UIPTKView).As<UIPTKView>();
    auto studio = uIPTKView->PTKVIREWSCENE();
    studio->Init(uIPTKView);
    studio->LoadFun(action(0), action(1), action(2), about.at(3).As<std::string>(),
                    about.at(4).As<std::string>());
}

Ref<PTKViewScene> UIPTKView::PTKVIREWSCENE() const { return mFrameObj->Get<PTKViewScene>(); }
void UIPTKView::CloseView() { UIManager::Inst()->CloseView(this); }
