// CreatorShopController: the shop of what one person made. OPEN_CreatorShop_VIEW with whose it is opens it.
#pragma once

#include "ui/mvc/BaseController.h"

class CreatorShopView;

class CreatorShopController final : public brask::uikit::BaseController {
    DESCRIBED(CreatorShopController)

    static Ref<CreatorShopController> GetInstance() { return instance; }
    void Init() override;

private:
    void OnOpenView(const Any& userId);
    void OnCloseView();

    static inline Ref<CreatorShopController> instance;
    Ref<CreatorShopView> mView;
};
