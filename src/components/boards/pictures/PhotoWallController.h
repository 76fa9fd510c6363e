// PhotoWallController: opens and closes the page of photo walls, which PhotoWallView owns.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PhotoWallForm;

class PhotoWallView final : public brask::uikit::BaseView {
    DESCRIBED(PhotoWallView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<PhotoWallForm> mview;
};

class PhotoWallController final : public brask::uikit::BaseController {
    DESCRIBED(PhotoWallController)

    void Init() override;

private:
    void OnOpen();
    void OnClose();

    Ref<PhotoWallView> mview;
};
