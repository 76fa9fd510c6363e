// PhotoGraphController: opens and closes photo mode: see PhotoGraphForm.
#pragma once

#include "ui/mvc/FormPages.h"

// Names the template and puts it on the popup layer; what the page does is in PhotoGraphForm.
class PhotoGraphView final : public FormView {
    DESCRIBED(PhotoGraphView)
    PhotoGraphView()
        : FormView(
              {.mPrefabPath = "PersonCenter/PhotoGraphView", .mRootNodeLayer = UILayer::Popup}) {}
};

// Ties the view to the events that open and close it, so other pages only send those.
class PhotoGraphController final : public PageController {
    DESCRIBED(PhotoGraphController)
    PhotoGraphController()
        : PageController({EnumUIView::PhotoGraphView, GameCustomEvent::OPEN_PHOTOGRAPH_VIEW,
                          GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW}) {}

    // Adds the closing on a loaded scene to the base's own setup.
    void Init() override;
};
