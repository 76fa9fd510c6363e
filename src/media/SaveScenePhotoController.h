// SaveScenePhotoController: opens the page for a fresh photo, drawing or film: see RecordSaveVideoView.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class RecordSaveVideoView;

class SaveScenePhotoView final : public brask::uikit::BaseView {
    DESCRIBED(SaveScenePhotoView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<RecordSaveVideoView> mview;
};

class SaveScenePhotoController final : public brask::uikit::BaseController {
    DESCRIBED(SaveScenePhotoController)

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    Ref<SaveScenePhotoView> mview;
};
