/*
 * Shows a timed offer of two goods with its price and remaining time, and buys it. InitData keeps
 * the offer, fills the page and asks for the goods' details. A tap on the buy button checks the
 * time and the purse, then asks the server whether the first good is already owned, and only then
 * sends the order. Each stage is reported as an event.
 */
#include "commerce/offers/TimeActivityView.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/Purse.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/AgeText.h"

DESCRIBE(TimeActivityView, brask::uikit::BaseView)

static void OfferTaEvent(const char* what) {
    PalluPlatformSDK::GetInstance()->TaEvent("TimeActivity",
                                             Json::Object({{"openTimeActivity", what}}));
}

void TimeActivityView::OnCreate() {
    BaseView::OnCreate();
    // All three nodes must exist in the template with a button on them; "Behind" closes the page
    // just like the back button.
    auto onTap = [this](const char* name, void (TimeActivityView::*answer)()) {
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, answer});
    };
    onTap("Behind", &TimeActivityView::BackBtnFun);
    onTap("backBtn", &TimeActivityView::BackBtnFun);
    onTap("buyBtn", &TimeActivityView::BuyBtnFun);
}

Ref<engine::Label> TimeActivityView::LabelOf(const char* name) const {
    return Frame()->FindDeep(name)->GetBelow<engine::Label>(Inactive::Include);
}

// -- What it is about ------------------------------------------------------------------------------------------------

bool TimeActivityView::IsForDiamonds() const { return sub_extends->type == "zs"; }

// The end is in server seconds. With 3700 seconds left, (3700 + 59) / 60 is 62 minutes, shown as 1
// hour and 2 minutes. With 90000 it is 1500 minutes, shown as 1 day and 1 hour. A past end counts
// as 0.
static std::string TextOfLeft(long long end) {
    const long seconds = std::max(0l, long(end - MainAccountData::Instance()->ServerTime()));
    const long all = (seconds + 59) / 60; // rounded up, or the last minute would show as 0
    const long day = all / 1440, hour = all / 60 % 24, minute = all % 60;
    return day > 0 ? Format(Translated("还剩{0}天{1}小时"), day, hour)
                   : Format(Translated("还剩{0}小时{1}分钟"), hour, minute);
}

void TimeActivityView::ShowLeft(const Ref<engine::Label>& label, std::chrono::seconds left) {
    // The end is handed over rather than the time left, so the text can be worked out anew from
    // the current server time.
    AgeText::Show(label, MainAccountData::Instance()->ServerTime() + left.count(), &TextOfLeft);
}

void TimeActivityView::InitData(std::chrono::seconds left,
                                const Shared<MainHomeActivitySubExtend>& offer) {
    // Must come first: IsForDiamonds and AskGoods below read it.
    sub_extends = offer;
    const bool hasEnd = left.count() != 0; // see MainHomeActivitySub::TimeLeft
    // Zero means an offer without an end: the time is hidden and end_ stays empty, so BuyBtnFun
    // never refuses it as over. Otherwise the end is kept on the clock since the start, which
    // BuyBtnFun compares with.
    end_ = hasEnd ? std::optional(Clock::SinceStart() + double(left.count())) : std::nullopt;
    Frame()->FindDeep("Left")->SetActive(hasEnd);
    ShowLeft(LabelOf("timeText"), left);
    auto price = Frame()->FindDeep("Price");
    price->SetActive(!offer->one.empty());
    price->Get<PriceTag>()->Show(engine::ToInt(offer->one),
                                 IsForDiamonds() ? PriceTag::Diamonds : PriceTag::Coins);
    AskGoods();
    OfferTaEvent("限时活动展示");
}

void TimeActivityView::AskGoods() {
    // The shop takes in the listed goods before the page shows them.
    auto came = [this](const List<Shared<GoodBase>>& goods) {
        ShopProxy::TakeListed(goods);
        ShowGoods(goods);
    };
    // The order of the ids matters: ShowGoods names the first good once and the second as the
    // pair, and relies on the answer keeping that order.
    goods_.Ask(PROTOCOLS::shop_shopGoodsListByGoodsids,
               {{"goods_ids", sub_extends->goods[0] + "," + sub_extends->goods[1]}},
               SharedCall::Read("goods_list", Callback<List<Shared<GoodBase>>>(this, came)));
}

void TimeActivityView::ShowGoods(const List<Shared<GoodBase>>& goods) {
    // With an incomplete answer the page stays open without new names or figures; buying doesn't
    // depend on them.
    if (goods.size() < 2)
        return;
    LabelOf("Names")->SetText(Format(Translated("{0}，外加两个{1}"),
                                     Translated(goods[0]->goods_name),
                                     Translated(goods[1]->goods_name)));
    Frame()->GetBelow<GoodsStage>(Inactive::Include)->Show(goods); // maybe behind another page
}

void TimeActivityView::BackBtnFun() {
    // Also the way out for an offer that has ended, so that is reported as a closing too. A
    // purchase closes the page by itself and isn't.
    SendMessage(GameCustomEvent::Close_TimeActivityView);
    OfferTaEvent("限时活动关闭");
}

// -- Buying ----------------------------------------------------------------------------------------------------------

void TimeActivityView::BuyBtnFun() {
    OfferTaEvent("限时活动拉起付费");
    if (end_ && Clock::SinceStart() > *end_) {
        Toast("活动已结束"); // the offer's price has ended
        return BackBtnFun();
    }
    const int price = engine::ToInt(sub_extends->one);
    // CanPay takes coins first and diamonds second; the currency that isn't used is passed as 0.
    if (!(IsForDiamonds() ? Purse::CanPay(0, price) : Purse::CanPay(price, 0)))
        return;
    // Each user gets an offer once, so what they own can't be bought again, not even furniture.
    SharedCall::Ask(
        PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", sub_extends->goods[0]}},
        SharedCall::Read("goods_list",
                         Callback<List<Shared<GoodBase>>>{this, &TimeActivityView::OnChecked}),
        {this, &TimeActivityView::BuyError});
}

// Only the first good decides. An empty answer doesn't count as owned, so the order is still sent.
void TimeActivityView::OnChecked(const List<Shared<GoodBase>>& first) {
    if (!first.empty() && first[0]->haved != 0)
        return Toast("你已经有这个了");
    auto lines = GoodsOrder::Of(sub_extends->goods[0]);
    // The order has two lines, one for the first good and one for two of the second. The price
    // isn't part of them.
    lines.push_back(GoodsOrder::Of(sub_extends->goods[1], 2)[0]);
    // The lambda copies the lines and doesn't use the page, hence the global SendMessage. The same
    // lines then tell the reward page what to show.
    auto bought = [lines](const Shared<GoodsBuy>&) { // also when this page has gone
        ::SendMessage(GameCustomEvent::Close_TimeActivityView);
        Watcher::Dispatch(MessageTypes::Open_CommonGet, Any(lines), Callback<>());
        OfferTaEvent("限时活动够买成功");
    };
    GoodsOrder::Send(lines, Callback<Shared<GoodsBuy>>(bought),
                     {this, &TimeActivityView::BuyError});
}

// Serves both the ownership check and the order itself, so a failed check is also reported as a
// failed purchase. The page stays open.
void TimeActivityView::BuyError(const Json& reply) {
    GoodsOrder::SayRefused(reply);
    OfferTaEvent("限时活动够买失败");
}
