// WishListController: lists of wishes, one's own and those of others, and buying somebody theirs. ON_WISHLIST_OPEN with
// whose they are opens a list, ON_SENDTOOTHER_OPEN with a Wish2OtherData the sheet that fulfils one.
#pragma once

#include "commerce/dialog/Upright.h"
#include "ui/mvc/BaseController.h"

class GoodBase;
class Wish2OtherData;
class Wish2OtherView;
class WishListView;

class WishListController final : public brask::uikit::BaseController {
    DESCRIBED(WishListController)

    static Ref<WishListController> Instance() { return instance; }
    void Init() override;

    // Buys it for them. The sheet may be closed meanwhile.
    void Give(const Shared<Wish2OtherData>& wish, const Shared<GoodBase>& goods,
              const std::string& name, const std::string& message, const Callback<>& given);

private:
    void OnOpen(const Any& userId);
    void OnCloseView();
    void OnSendViewOpen(const Any& wish);
    void OnSendViewClose();
    void OnPrices();
    void Leave();

    void OnGiven(const Shared<Wish2OtherData>& wish, const std::string& name);
    void OnRefused(const Shared<Wish2OtherData>& wish, const Json& reply);

    static inline Ref<WishListController> instance;
    Ref<WishListView> view;
    Ref<Wish2OtherView> sView;
    Upright upright_;
};
