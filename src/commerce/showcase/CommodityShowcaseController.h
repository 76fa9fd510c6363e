// CommodityShowcaseController: a small shop inside a scene, for the few goods that are offered there.
#pragma once

#include "ui/mvc/BaseController.h"

class CommodityShowcaseController final : public brask::uikit::BaseController {
    DESCRIBED(CommodityShowcaseController)

    static Ref<CommodityShowcaseController> GetInstance() { return instance; }

    void Init() override;
    // Once, when it closes: whether something was bought.
    void SetCallAction(const Callback<bool>& action);

private:
    static inline Ref<CommodityShowcaseController> instance;
};
