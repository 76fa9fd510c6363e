// SaveScenePhotoController: opens the page for a fresh photo, drawing or film: see RecordSaveVideoView.
#pragma once

#include "ui/mvc/FormPages.h"

class SaveScenePhotoView final : public FormView {
    DESCRIBED(SaveScenePhotoView)
    SaveScenePhotoView()
        : FormView({.mPrefabPath = "PersonCenter/SaveScenePhotoView",
                    .mRootNodeLayer = UILayer::Popup}) {}
};

class SaveScenePhotoController final : public PageController {
    DESCRIBED(SaveScenePhotoController)
    SaveScenePhotoController()
        : PageController({EnumUIView::SaveScenePhotoView, GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW,
                          GameCustomEvent::CLOSE_SAVESCENEPHOTO_VIEW}) {}

    void Init() override;
};
