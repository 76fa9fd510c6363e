// PhotoGraphController: opens and closes photo mode: see PhotoGraphForm.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PhotoGraphForm;

class PhotoGraphView final : public brask::uikit::BaseView {
    DESCRIBED(PhotoGraphView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<PhotoGraphForm> mview;
};

class PhotoGraphController final : public brask::uikit::BaseController {
    DESCRIBED(PhotoGraphController)

    void Init() override;

private:
    void OnOpenPhotoGraph();
    void OnClosePhotoGraph();

    Ref<PhotoGraphView> mview;
};
