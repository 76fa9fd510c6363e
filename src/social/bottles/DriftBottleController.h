// DriftBottleController: bottles with letters of others, which drift ashore in some rooms.
#pragma once

#include "ui/mvc/BaseController.h"

class DriftBottleController final : public brask::uikit::BaseController {
    DESCRIBED(DriftBottleController)

    static Ref<DriftBottleController> GetInstance() { return instance; }

    void Init() override;
    void ClearAllVBottles(); // those in the room; others come later

private:
    static inline Ref<DriftBottleController> instance;
};
