// MusicBoxController: opens and closes the page with the songs of a music box.
#pragma once

#include "ui/mvc/BaseController.h"

class MusicBoxView;

class MusicBoxController final : public brask::uikit::BaseController {
    DESCRIBED(MusicBoxController)

    void Init() override;

private:
    void OnOPEN_MUSICBOX_VIEW();
    void OnCLOSE_MUSICBOX_VIEW();

    Ref<MusicBoxView> mview;
};
