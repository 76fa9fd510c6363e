// CollectionSceneController: the page with the scenes that the user keeps.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"

class CollectionSceneController final : public brask::uikit::BaseController {
    DESCRIBED(CollectionSceneController)

    // On Watcher: the user likes a scene (1) or no longer does (2).
    static constexpr Event<std::string, int> dianzan_or_Undianzan{"dianzan_or_Undianzan"};

    void Init() override;
};
