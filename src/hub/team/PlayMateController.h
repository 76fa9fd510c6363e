// PlayMateController: the page of the user's team. It can hide while the team goes on.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

class PlayMateDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PlayMateDataModel)
};

class PlayMateView final : public brask::uikit::BaseView {
    DESCRIBED(PlayMateView)
    PlayMateView()
        : BaseView({.mPrefabPath = "playmate/UIplaymate",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void SetViewShow(bool show);
};

class PlayMateController final : public brask::uikit::BaseController {
    DESCRIBED(PlayMateController)

    static Ref<PlayMateController> GetInstance() { return instance; }

    void Init() override;
    bool GetViewShow() const { return bool(mView); } // also while it hides
    void SetViewShow(bool show);

private:
    void OnOpenView();
    void CloseView();

    static inline Ref<PlayMateController> instance;
    Ref<PlayMateView> mView;
};
