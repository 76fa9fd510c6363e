// RelasePhotoController: opens and closes the page for new posts: see RelasePhotoForm.
#pragma once

#include "ui/mvc/FormPages.h"

// Ties the page's template, on the popup layer, to the events that open and close it. The view
// only hands FormView its settings; the controller names the events and adds a listener in Init.
class RelasePhotoView final : public FormView {
    DESCRIBED(RelasePhotoView)
    RelasePhotoView()
        : FormView(
              {.mPrefabPath = "PersonCenter/RelasePhotoView", .mRootNodeLayer = UILayer::Popup}) {}
};

class RelasePhotoController final : public PageController {
    DESCRIBED(RelasePhotoController)
    RelasePhotoController()
        : PageController({EnumUIView::RelasePhotoView, GameCustomEvent::OPEN_RELASEPHOTO_VIEW,
                          GameCustomEvent::CLOSE_RELASEPHOTO_VIEW}) {}

    void Init() override;
};
