/*
 * Fills the bar with the picture, name and price of a room, and passes its two buttons on to
 * ShopController, one to go back and one to take the room to the cart.
 */
#include "commerce/preview/ShopScenePreview.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ShopScenePreview, brask::uikit::BaseView)

void ShopScenePreview::OnCreate() {
    BaseView::OnCreate();
    auto tap = [this](const char* name, const Callback<>& action) {
        // The template must have a button under each of these names, as nothing here checks for
        // null.
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add(action);
    };
    tap("backBtn", [] { ShopController::Instance()->LeaveScene(); });
    tap("buyBtn", {this, [this] {
                       ShopController::Instance()->LeaveSceneToShopCart(
                           Shared<GoodDetail>(DetailData)); // this page goes on the way
                   }});
}

void ShopScenePreview::OpenView(const Shared<GoodDetail>& goods) {
    DetailData = goods;
    PictureLoader::Show(Frame()->FindDeep("sceneIcon")->Get<engine::Picture>(), goods->goods_icon,
                        DownType::Texture);
    Frame()->FindDeep("sceneName")->Get<engine::Label>()->SetText(GoodsCell::NameOf(*goods));
    auto buy = Frame()->FindDeep("buyBtn");
    buy->SetActive(!ShopModel::Instance()->Owns(*goods));
    // Inactive ones have to be included: for goods the user owns, the line above has just switched
    // off the button that holds the price.
    buy->GetBelow<PriceTag>(Inactive::Include)->Show(*goods);
}
