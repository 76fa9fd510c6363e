// DECRenderSetController: opens the panel for the look of the scene that is edited.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class DECRenderSetView final : public brask::uikit::BaseView {
    DESCRIBED(DECRenderSetView)
    DECRenderSetView() : BaseView({.mPrefabPath = "DECRenderSetView/DECRenderSetView"}) {}
    void OnCreate() override;
    void OnDeactive() override;
};

class DECRenderSetController final : public brask::uikit::BaseController {
    DESCRIBED(DECRenderSetController)
    void Init() override;

private:
    void OnOpenVIEW(const Any&);
    void OnClickInDoor(); // something else is chosen, or the editor is left

    Ref<DECRenderSetView> decRenderSetView;
};
