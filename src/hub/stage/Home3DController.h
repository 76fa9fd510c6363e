// Home3DController: opens and closes the page over the user's own home while that is got ready.
#pragma once

#include "ui/mvc/FormPages.h"

class Home3DController final : public PageController {
    DESCRIBED(Home3DController)
    Home3DController()
        : PageController({EnumUIView::Home3DView, GameCustomEvent::OPEN_HOME3D_VIEW,
                          GameCustomEvent::CLOSE_HOME3D_VIEW}) {}
};
