// MusicBoxController: opens and closes the page with the songs of a music box.
#pragma once

#include "ui/mvc/FormPages.h"

class MusicBoxController final : public PageController {
    DESCRIBED(MusicBoxController)
    MusicBoxController()
        : PageController({EnumUIView::MusicBoxView, GameCustomEvent::OPEN_MUSICBOX_VIEW,
                          GameCustomEvent::CLOSE_MUSICBOX_VIEW}) {}

    void Init() override;
};
