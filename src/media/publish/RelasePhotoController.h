// RelasePhotoController: opens and closes the page for new posts: see RelasePhotoForm.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class RelasePhotoForm;

class RelasePhotoView final : public brask::uikit::BaseView {
    DESCRIBED(RelasePhotoView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<RelasePhotoForm> mview;
};

class RelasePhotoController final : public brask::uikit::BaseController {
    DESCRIBED(RelasePhotoController)

    void Init() override;

private:
    void OnOpenRelasePhoto();
    void OnCloseRelasePhoto();

    Ref<RelasePhotoView> mview;
};
