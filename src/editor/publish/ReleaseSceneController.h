// ReleaseSceneController: opens the page that publishes a scene, see ReleaseSceneForm.
#pragma once

#include "ui/mvc/FormPages.h"

// Ties the publishing page to its messages: the controller names the view with the messages that
// open and close it, and the view names the prefab and puts it on the popup layer.
class ReleaseSceneView final : public FormView {
    DESCRIBED(ReleaseSceneView)
    ReleaseSceneView()
        : FormView(
              {.mPrefabPath = "PersonCenter/ReleaseSceneView", .mRootNodeLayer = UILayer::Popup}) {}
};

class ReleaseSceneController final : public PageController {
    DESCRIBED(ReleaseSceneController)
    ReleaseSceneController()
        : PageController({EnumUIView::ReleaseSceneView, GameCustomEvent::OPEN_RELEASESCENE_VIEW,
                          GameCustomEvent::CLOSE_RELEASESCENE_VIEW}) {}
};
