/*
 * Shows one of the goods in a single window over the shop, small in a corner or large in the
 * middle. Open builds the window if there is none, shows at once what the caller knows, and then
 * asks the server; Take puts the answer in its place. Created sets instance_ and OnClose clears
 * it, which keeps it to one window at a time. The other methods rely on `good`, which Open sets
 * through Show right after building.
 */
#include "commerce/preview/ShopPreview.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/preview/BuyOne.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/shop/ShopView.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

namespace VantaClient {

DESCRIBE(ShopPreview, Behaviour,
         FIELDS(Window, Handle, About, Yours, Stage, Place, goodName, mShopcartBtn, Price),
         METHODS(OnScaleBtnClick, OnClose, Buy))

constexpr Vector2 Small{400, 620}, Big{960, 1500};

void ShopPreview::Created() {
    *instance_ = this;
    Watcher::On(GoodsOrder::Bought, {this, &ShopPreview::OnBought});
    Watcher::On(ShopModel::PricesChanged, {this, &ShopPreview::OnPrices});
}

void ShopPreview::Open(const Shared<GoodBase>& goods, bool canBuy) {
    // Created has to run within BuildTemplate, as instance_ is dereferenced right after this
    // block.
    if (!*instance_) {
        auto shop = ShopController::Instance()->View();
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
            engine::BuildTemplate("UI/Shop/ShopPreview", shop->Frame())); // it goes with the shop
        shop->turned.Add({*instance_, &ShopPreview::OnClose});
    }
    ShopPreview& window = **instance_;
    window.Show(goods);
    window.SetBig(canBuy);
    ShopProxy::ShopGoodsListByGoodsids(goods->goods_id, {&window, &ShopPreview::Take});
}

void ShopPreview::OnPrices() {
    ShopProxy::AskAgain(prices_, std::vector<std::string>{good->goods_id},
                        {this, &ShopPreview::Take});
}
void ShopPreview::Take(const ::List<Shared<GoodBase>>& now) {
    // An answer may come late, when the window already shows something else, or come back empty;
    // either leaves things as they are.
    if (now.size() == 1 && now[0]->goods_id == good->goods_id)
        Show(now[0]);
}

void ShopPreview::Show(const Shared<GoodBase>& goods) {
    // Has to be worked out before `good` is replaced. The same goods come again from Take with new
    // prices, and the stage is then left alone, so nothing loads anew and the view that fingers
    // chose stays.
    const bool isSame = good && good->goods_id == goods->goods_id;
    good = goods;
    goodName->SetText(GoodsCell::NameOf(*goods));
    Price->Show(*goods);
    const bool isPlace = goods->Is(GoodBase::Scene);
    Stage->ThisNode().SetActive(!isPlace);
    Place->ThisNode().SetActive(isPlace);
    if (isPlace)
        PictureLoader::Show(Place, goods->goods_icon, DownType::Texture);
    else if (!isSame)
        Stage->Show({goods});
}

void ShopPreview::OnClose() {
    *instance_ = nullptr; // at once: another one may open in this frame
    Destroy(&ThisNode());
}

// -- Where it is ---------------------------------------------------------------------------------------------------

void ShopPreview::SetBig(bool isBig) {
    mIsBig = isBig;
    Handle->SetActive(!isBig); // fingers turn the goods instead of moving the window
    About->SetActive(isBig);
    // Places count from the middle of the page, so the zero vector centres the large window.
    GlideTo(isBig ? Vector2() : Corner(), isBig ? Big : Small);
}
void ShopPreview::OnScaleBtnClick() { SetBig(!mIsBig); }

// Clear of the page's own bars. Below to the right unless somebody has moved it.
Vector2 ShopPreview::Corner() const {
    constexpr Vector2 Margin{48, 260};
    // How far the middle of the small window may be from the middle of the page. On a page of 1080
    // by 1920 that is (680 / 2 - 48, 1300 / 2 - 260) = (292, 390). A window let go at (-10, 50)
    // then goes to (-292, 390), and one at (0, 0) to (292, -390).
    Vector2 room = (ThisNode().Rectangle().Size() - Small) / 2 - Margin;
    Vector2 now = Window->Rectangle().AnchoredPosition();
    return {now.x < 0 ? -room.x : room.x, now.y > 0 ? room.y : -room.y};
}

void ShopPreview::GlideTo(Vector2 place, Vector2 size) {
    // A glide still under way would go on setting place and size against the new one.
    engine::KillTweens(Window);
    auto& window = Window->Rectangle();
    // Starts from where the window is now, so a glide that was cut short goes on without a jump.
    engine::StartTween(
        Window, 0.3f,
        [&window, place, size, from = window.AnchoredPosition(), before = window.Size()](float t) {
            window.SetAnchoredPosition(engine::Mix(from, place, t));
            window.SetSize(engine::Mix(before, size, t));
        })
        .SetEase(engine::Ease::OutCubic);
}

void ShopPreview::OnDrag(const engine::PointerEvent& event) {
    if (mIsBig)
        return;
    // Otherwise a glide to the corner would pull the window away from under the finger.
    engine::KillTweens(Window);
    auto& window = Window->Rectangle();
    window.SetAnchoredPosition(window.AnchoredPosition() + event.DeltaIn(ThisNode()));
}
void ShopPreview::OnEndDrag(const engine::PointerEvent&) {
    if (!mIsBig)
        GlideTo(Corner(), Small);
}

// -- Buying it -----------------------------------------------------------------------------------------------------

void ShopPreview::PerFrame() {
    // Asked in every frame, so the buttons follow a change of ownership without a message for it.
    const bool isOwned = good && ShopModel::Instance()->Owns(*good);
    mShopcartBtn->ThisNode().SetActive(!isOwned);
    Yours->SetActive(isOwned);
}

void ShopPreview::Buy() {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "buy_clothes", Json::Object({{"model_id", std::string(good->goods_id)},
                                     {"cost_type", good->IsJb() ? 1 : 2},
                                     {"buy_place", 1}}));
    BuyOne(*good);
}

void ShopPreview::OnBought(const std::vector<std::string>& ids) {
    // One purchase can hold several goods; the window closes if the one it shows is among them.
    if (good && std::ranges::find(ids, std::string(good->goods_id)) != ids.end())
        OnClose();
}

} // namespace VantaClient
