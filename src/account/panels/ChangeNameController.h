// ChangeNameController: the panel in which users change their nickname.
//
//   SendMessage(GameCustomEvent::OPEN_ChangeName_VIEW, Callback<bool>{this, &Guide::OnNamed});
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class ChangeNameDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(ChangeNameDataModel)
};

class ChangeNameProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ChangeNameProxy)
};

class ChangeNameView final : public brask::uikit::BaseView {
    DESCRIBED(ChangeNameView)
    ChangeNameView()
        : BaseView({.mPrefabPath = "ChangeName/UIChangeName",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnActive() override;
    void OnUncovered() override {} // what was typed stays
};

class ChangeNameController final : public brask::uikit::BaseController {
    DESCRIBED(ChangeNameController)

    static Ref<ChangeNameController> GetInstance() { return instance; }

    void Init() override;

private:
    void OnOpenView(const Any& call); // none or a Callback<bool>: whether there is a new name
    void OnCloseView(const Any& isConfirmed);

    static inline Ref<ChangeNameController> instance;
    Ref<ChangeNameView> mView;
    Callback<bool> mClickCall;
};
