// PhotoWallController: opens and closes the page of photo walls, which PhotoWallView owns.
#pragma once

#include "ui/mvc/FormPages.h"

class PhotoWallView final : public FormView {
    DESCRIBED(PhotoWallView)
    PhotoWallView()
        : FormView(
              {.mPrefabPath = "PersonCenter/PhotoWallView", .mRootNodeLayer = UILayer::System}) {}
};

class PhotoWallController final : public PageController {
    DESCRIBED(PhotoWallController)
    PhotoWallController()
        : PageController({EnumUIView::PhotoWallView, GameCustomEvent::OPEN_PHOTOWALL_VIEW,
                          GameCustomEvent::CLOSE_PHOTOWALL_VIEW}) {}
};
