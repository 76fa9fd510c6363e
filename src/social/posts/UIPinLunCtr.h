// UIPinLunCtr: what people say about a post, over whatever is open, and UIPinLunCtr2 the same of a music game:
//
//   SendMessage(GameCustomEvent::OPen_PinLun_View, postId);
//   SendMessage(GameCustomEvent::OPen_PinLun2_View, gameId);
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class UIPinLunView : public brask::uikit::BaseView {
public:
    DESCRIBED(UIPinLunView)
    explicit UIPinLunView(const char* page = "PinLun/PinLun")
        : BaseView({.mPrefabPath = page, .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
};
class UIPinLunView2 final : public UIPinLunView {
    DESCRIBED(UIPinLunView2)
    UIPinLunView2() : UIPinLunView("PinLun/PinLun2") {}
};

class UIPinLunCtr : public brask::uikit::BaseController {
public:
    DESCRIBED(UIPinLunCtr)

    static constexpr Event<std::string> PinLunId{"PinLunId"}; // whose comments are wanted

    void Init() override { Opens(GameCustomEvent::OPen_PinLun_View, EnumUIView::UIPinLunView); }

protected:
    void Opens(GameCustomEvent message, EnumUIView view);

private:
    Ref<UIPinLunView> uIPinLunView;
};
class UIPinLunCtr2 final : public UIPinLunCtr {
    DESCRIBED(UIPinLunCtr2)

    void Init() override { Opens(GameCustomEvent::OPen_PinLun2_View, EnumUIView::UIPinLunView2); }
};
