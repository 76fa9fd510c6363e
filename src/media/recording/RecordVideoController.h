// RecordVideoController: opens and closes the page for photos and films of the room: see RecordVideoForm.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class RecordVideoMainForm;

class RecordVideoView final : public brask::uikit::BaseView {
    DESCRIBED(RecordVideoView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<RecordVideoMainForm> mform;
};

class RecordVideoController final : public brask::uikit::BaseController {
    DESCRIBED(RecordVideoController)

    void Init() override;

private:
    void OnOPEN_RECORDVIDEO_VIEW();
    void OnCLOSE_RECORDVIDEO_VIEW();

    Ref<RecordVideoView> mview;
};
