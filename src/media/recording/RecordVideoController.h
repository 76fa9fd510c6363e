// RecordVideoController: opens and closes the page for photos and films of the room: see RecordVideoForm.
#pragma once

#include "ui/mvc/FormPages.h"

class RecordVideoMainForm;

class RecordVideoView final : public brask::uikit::BaseView {
    DESCRIBED(RecordVideoView)
    RecordVideoView()
        : BaseView(
              {.mPrefabPath = "PersonCenter/RecordVideoView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    // Needs mform, which OnCreate has to find first.
    void OnActive() override;
    // May run without a form, so it checks mform, unlike OnActive.
    void OnDestroy() override;

private:
    Ref<RecordVideoMainForm> mform;
};

class RecordVideoController final : public PageController {
    DESCRIBED(RecordVideoController)
    RecordVideoController()
        : PageController({EnumUIView::RecordVideoView, GameCustomEvent::OPEN_RECORDVIDEO_VIEW,
                          GameCustomEvent::CLOSE_RECORDVIDEO_VIEW}) {}

    // Adds to the open and close events given above a third cause: the end of the scene, which
    // closes the page too.
    void Init() override;
};
