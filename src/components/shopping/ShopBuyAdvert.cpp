// What the panel offers for watching an advertisement: one piece at a time, for a quarter of a minute.
#include "commerce/adverts/AdController.h"
#include "commerce/shop/GoodsOrder.h"
#include "components/shopping/ShopBuyUI.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

constexpr float Patience = 15;

void ShopBuyUI::WatchAdAcquire(const Shared<GoodsList>& goods) {
    if (!goods->IsForAdvert() || goods == m_goodsList_ad)
        return;
    if (auto before = std::exchange(m_goodsList_ad, goods))
        RemoveItemEvent(before);
    m_openAdPlan_Game->SetActive(true);
    tweenOp.Kill();
    auto count = [this, shown = -1](float part) mutable {
        int left = int(std::ceil(Patience * (1 - part)));
        if (std::exchange(shown, left) != left)
            ConstantUtils::SetMultipleLanguageText(m_watchAd_Text, "观看{0}", {ToText(left)});
    };
    tweenOp = engine::StartTween(this, Patience, count)
                  .SetEase(engine::Ease::Linear)
                  .OnComplete({this, &ShopBuyUI::WatchAdFail});
}

void ShopBuyUI::WatchAdFail() {
    tweenOp.Kill();
    m_goodsList_ad = nullptr;
    m_openAdPlan_Game->SetActive(false);
}

// The panel may have closed by the answer; if it is open, it hears GoodsOrder::Bought.
static void Claim(const std::string& goodsId, bool isWatched) {
    if (!isWatched)
        return Toast("未观看完整广告视频");
    GoodsOrder::SendForAdvert(goodsId, Callback<Json>([](const Json&) { Toast("恭喜获得"); }),
                              &GoodsOrder::SayRefused);
}

void ShopBuyUI::WatchAd() {
    auto goods = m_goodsList_ad;
    if (!goods)
        return;
    WatchAdFail(); // closes the offer
    auto closed = [id = std::string(goods->goods_id)](bool isWatched) { Claim(id, isWatched); };
    AdController::GetInstance()->ShowAd(MediationAdType::RewardVideo, "", {}, {},
                                        Callback<bool>(closed), [] { Toast("广告加载失败"); });
}
