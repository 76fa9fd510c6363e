// UICiookingCtr: opens the user's recipes at a cooker.
//
//   SendMessage(GameCustomEvent::OPEN_COOKING_VIEW, UICiookingCtr::Opening{.closed = done, .steam = place});
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace Cooking {
class CookingView2;
}

class UICookingView final : public brask::uikit::BaseView {
    DESCRIBED(UICookingView)
    UICookingView()
        : BaseView({.mPrefabPath = "Cooking/CookingView2",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    Ref<Cooking::CookingView2> cookView;

protected:
    void OnCreate() override;
};

class UICiookingCtr final : public brask::uikit::BaseController {
    DESCRIBED(UICiookingCtr)

    struct Opening {
        Callback<> closed; // also when it can't be opened
        Vector3 steam;     // its place in the room
    };

    static Ref<UICiookingCtr> GetInstance() { return instance; }
    void Init() override;

private:
    void OnOpenView(const Any& obj);
    void OnCloseView();

    static inline Ref<UICiookingCtr> instance;
    Ref<UICookingView> uICookingView;
};
