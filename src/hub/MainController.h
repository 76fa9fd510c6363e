// MainController: the main page of older accounts: its lists of rooms, banners and tiles.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"

class MainController final : public brask::uikit::BaseController {
    DESCRIBED(MainController)

    static constexpr Event<> MianRequestCom{"MianRequestCom"}; // on Watcher: its data is there

    static Ref<MainController> GetInstance() { return instance; }

    void Init() override;

private:
    static inline Ref<MainController> instance;
};
