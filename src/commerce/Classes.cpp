/*
 * Makes the classes for shops, payment, gifts, offers, VIP, carts and wish lists known to the
 * engine, then ties them to services used by the rest of the program. All of it happens in one
 * function: first come the type lists, which name classes and make no objects, then the hooks,
 * which hand over functions to be called later. The lambdas among the hooks capture nothing and
 * fetch the object they need when they run, so they do not depend on what exists at registration.
 */
#include "commerce/Classes.h"

#include "commerce/adverts/AdController.h"
#include "commerce/cart/ShopCartLine.h"
#include "commerce/cart/ShopCartView.h"
#include "commerce/creators/CreatorShopController.h"
#include "commerce/creators/CreatorShopView.h"
#include "commerce/creators/UICreatorShop.h"
#include "commerce/dialog/CommonBuyController.h"
#include "commerce/dialog/CommonBuyView.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/dialog/buyitemview.h"
#include "commerce/gifts/GiftCr.h"
#include "commerce/gifts/GiftSendContorller.h"
#include "commerce/gifts/GiftView.h"
#include "commerce/gifts/RoomGiftsSendPushCommad.h"
#include "commerce/gifts/UIGifPrefab.h"
#include "commerce/gifts/UIGiftCtr.h"
#include "commerce/gifts/UIGiftSend.h"
#include "commerce/gifts/UIGiftSendCtr.h"
#include "commerce/gifts/UIGiftSendDetail.h"
#include "commerce/offers/CommentControl.h"
#include "commerce/offers/FirstChargeController.h"
#include "commerce/offers/FirstChargeView.h"
#include "commerce/offers/PageDescriptionController.h"
#include "commerce/offers/PageDescriptionView.h"
#include "commerce/offers/SignInController.h"
#include "commerce/offers/SignInView.h"
#include "commerce/offers/TimeActivityControl.h"
#include "commerce/offers/TimeActivityView.h"
#include "commerce/offers/ValentineActivContorller.h"
#include "commerce/payment/FreeCoinsNodeUI.h"
#include "commerce/payment/GradePrefectNodeUI.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyItem.h"
#include "commerce/payment/PayMoneyMono.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PayMoneyRoundCorona.h"
#include "commerce/payment/PayMoneyView.h"
#include "commerce/payment/PlayGameNodeUI.h"
#include "commerce/payment/Purse.h"
#include "commerce/payment/RoundCorona.h"
#include "commerce/payment/UniversalMoneyTip.h"
#include "commerce/preview/Banner.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/preview/ShopDetailController.h"
#include "commerce/preview/ShopPreview.h"
#include "commerce/preview/ShopScenePreview.h"
#include "commerce/preview/UIShopDetail.h"
#include "commerce/shop/ShopControl.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopForm.h"
#include "commerce/shop/ShopGoodItem.h"
#include "commerce/shop/ShopNewControl.h"
#include "commerce/shop/ShopShelves.h"
#include "commerce/shop/ShopSift.h"
#include "commerce/shop/ShopStage.h"
#include "commerce/shop/ShopTwoControl.h"
#include "commerce/shop/ShopTwoList.h"
#include "commerce/shop/ShopView.h"
#include "commerce/showcase/CommodityShowcaseController.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "commerce/showcase/CommodityShowcaseView.h"
#include "commerce/vip/ChargeVIPItem.h"
#include "commerce/vip/GiftVIPWindowController.h"
#include "commerce/vip/UpdataOpenVipUIPlane.h"
#include "commerce/vip/UpdataVIPMIDUIOperation.h"
#include "commerce/vip/UpdateVIPOperation.h"
#include "commerce/vip/UpgradeVIPNodeUI.h"
#include "commerce/vip/VIPPopWindowController.h"
#include "commerce/wishlist/UIWishList.h"
#include "commerce/wishlist/Wish2OtherView.h"
#include "commerce/wishlist/WishListController.h"
#include "commerce/wishlist/WishListView.h"
#include "core/events/Watcher.h"
#include "core/world/Visit.h"
#include "net/http/WebManager.h"
#include "social/CloseForRooms.h"

// A new class needs its header above and its name in one of these lists. Several types have no
// header of their own name among the includes, such as ShopShelf or PriceTag, and come in with the
// header of a related class.
void RegisterCommerceClasses() {
    engine::RegisterTypes<UniversalMoneyTip, CommodityShowcaseController,
                          CommodityShowcaseDataModel, CommodityShowcaseProxy, CommodityShowcaseView,
                          UICommodityShowcase, UICommodityShowcase_ListItem>();
    // GoodsStage is listed beside ShopController, though its header is in the preview folder; the
    // lists do not follow the folders strictly.
    engine::RegisterTypes<ShopController, GoodsStage>();
    // There is no using directive here, so a type inside a namespace has to be written with it, as
    // ShopPreview is.
    engine::RegisterTypes<Banner, ShopDetailController, ShopDetailView, ShopScenePreview,
                          UIShopDetail, VantaClient::ShopPreview>();
    engine::RegisterTypes<PayMoneyController, PayMoneyProxy, PayMoneyView, PayMoneyViewLandscape,
                          PayMoneyMono, PayMoneyItem, FreeCoinsNodeUI, FreeCoinsItem,
                          GradePrefectNodeUI, PlayGameNodeUI, PlayGameUIITem, PayMoneyRoundCorona,
                          RoundCorona>();
    // ShopForm and ShopControl are in the namespace, while ShopTwoControl and ShopNewControl are
    // not, so the prefix cannot be given to the whole group.
    engine::RegisterTypes<ShopView, VantaClient::ShopForm, ShopStage, ShopShelves, ShopShelf,
                          ShopGoodItem, ShopSift, ShopTwoControl, ShopTwoView, ShopTwoList,
                          ShopNewControl, ShopNewView, VantaClient::ShopControl>();
    engine::RegisterTypes<ChargeVIPItem, GiftVIPAvaterItem, GiftVIPWindow, GiftVIPWindowController,
                          GiftVIPWindowView, UpdataOpenVipUIPlane, UpdataVIPMIDUIOperation,
                          UpdateVIPItem, UpdateVIPOperation, UpgradeVIPNodeUI,
                          VIPExclusiveBadgeView, VIPPopWindowController, VIPUniversalPopView,
                          VipChatBubbleView>();
    // Names that differ by a few letters are separate types here: UIGiftSendView and GiftSendView,
    // or UIGiftSend and UIGiftSendCtr. Each has to be spelled just as its class is declared.
    engine::RegisterTypes<UIGiftCtr, UIGIftView, GiftView, GiftUiItem, UIGiftSendCtr,
                          UIGiftSendView, GiftSendView, GiftSendContorller, GiftSendWishView,
                          GiftSendDetailView, UIGiftSend, UIGiftSendDetail, GiftAmount, UIGifPrefab,
                          RoomGiftsSendPushCommad>();
    engine::RegisterTypes<ChargeRaid, Chargetem, CommentControl, CommentView, FirstChangeMono,
                          FirstChargeController, FirstChargeView, PageDescriptionController,
                          PageDescriptionDataModel, PageDescriptionView, SignInController,
                          SignInView, TimeActivityControl, TimeActivityView, UIPageDescription,
                          UISignIn, ValentineActivContorller, ValentineActiView>();
    engine::RegisterTypes<ShopCartView, UIShopCart, ShopCartLine, PriceTag, GoodsCell,
                          CommonBuyController, CommonBuyView, buyitemview, WishListController,
                          WishListView, UIWishList, Wish2OtherView, CreatorShopController,
                          CreatorShopView, UICreatorShop>();
    // The return type is written out so that the lambda yields a reference to the base,
    // RoomService, whatever type GetInstance() itself gives. GetInstance() runs when the service
    // is asked for, not at registration.
    RoomService::Register([]() -> Ref<RoomService> { return GiftCr::GetInstance(); });
    Visit::Ends(Visit::Doing, &ShopController::ForgetScene);
    // A lambda is needed because ExitAd belongs to an object and takes an argument. It names
    // RewardVideo alone, so another type of advert that should end with the visit needs a call of
    // its own.
    Visit::Ends(Visit::Doing,
                [] { AdController::GetInstance()->ExitAd(MediationAdType::RewardVideo); });
    // The function itself is passed, not its result, so the answer is found when somebody asks and
    // not fixed at registration.
    LeadsBack(&ShopController::IsVisiting);
    // The listener is built from a lambda alone, without an object beside it as in {this, ...},
    // since Purse::Refresh() is called without one.
    Watcher::On(WebManager::LostMoney, {[] { Purse::Refresh(); }});
}
