/*
 * Lets the user pay for one wish of somebody else and add a few words. OnCreate wires the controls
 * once; each OnOpen clears what the last wish left, then asks for the person and the goods
 * separately, and either answer may come first. Both redraw the title from what is known by then,
 * while the goods also set the price and unlock the give button. Paying is left to
 * WishListController, and closing is requested from it by an event.
 */
#include "commerce/wishlist/Wish2OtherView.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/wishlist/WishListController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Sheet.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/Draft.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(Wish2OtherView, brask::uikit::BaseView)

using engine::Button, engine::Label, engine::Picture;

void Wish2OtherView::OnCreate() {
    BaseView::OnCreate();
    auto onTap = [this](const char* button, void (Wish2OtherView::*action)()) {
        mFrameObj->FindDeep(button)->Get<Button>()->clicked.Add({this, action});
    };
    give_ = mFrameObj->FindDeep("Give")->Get<Button>();
    onTap("Give", &Wish2OtherView::OnClickSend);
    onTap("Behind", &Wish2OtherView::OnClose);
    mFrameObj->Find("Box")->Get<engine::Sheet>()->closed.Add({this, &Wish2OtherView::OnClose});
    // Opens the payment page for the currency the goods cost; while goods_ is still null that is
    // the one for diamonds.
    auto charge = [this] {
        const auto page =
            goods_ && goods_->IsJb() ? PayMoneyController::Coins : PayMoneyController::Diamonds;
        SendMessage(GameCustomEvent::PayMoneyViewPage, int(page));
    };
    mFrameObj->FindDeep("Purse")->Get<Button>()->clicked.Add({this, charge});
    BindMsg(GameCustomEvent::CalculateMoneyEvent, {this, &Wish2OtherView::OnMoney});
}

// -- Who gets what -------------------------------------------------------------------------------------------------

void Wish2OtherView::OnOpen(const Shared<Wish2OtherData>& wish) {
    wish_ = wish;
    goods_ = nullptr;
    name_.clear();
    give_->SetInteractable(false); // until the price is known
    // The key joins person and goods, so that each wish has a draft of its own: user 7 and goods
    // 42 give "wish 7 42".
    Draft::Show(Words(), "wish " + wish->userId + " " + wish->goodsId);
    ShowTitle();
    person_.Ask(wish->userId);
    // The callback came captures the sign without using it, only to keep it alive. Once OnOpen
    // returns no other copy is left, so the sign goes when that callback is dropped.
    auto sign = std::make_shared<Awaited>(); // ends with the request
    sign->Set(true);
    auto came = [this, wish, sign](const Shared<GoodDetail>& goods) {
        // Compares the records themselves, not their ids: an answer to an earlier opening is
        // ignored even if it was about the same wish.
        if (wish_ == wish)
            OnGoods(goods);
    };
    auto refused = [=, this](const Json& reply) {
        if (wish_ != wish)
            return;
        ShopProxy::SayGone(reply);
        OnClose();
    };
    // The answer to OnPrices goes straight to OnGoods with no check of the wish, so one still due
    // for the last wish has to be dropped here.
    prices_.End();
    ShopProxy::ShopGoodsInfo(wish->goodsId, {this, came}, {this, refused});
}

// Needs wish_, so OnOpen must have run. The old goods stay on show until the new ones arrive.
void Wish2OtherView::OnPrices() {
    prices_.Ask(
        PROTOCOLS::shopGoodsInfo, {{"goods_id", wish_->goodsId}},
        SharedCall::Read("goods_info", Callback<Shared<GoodBase>>(this, &Wish2OtherView::OnGoods)));
}

// Goes by the ids, so that a sheet closed and opened again for the same wish still counts as the
// one a gift was about.
bool Wish2OtherView::IsAbout(const Wish2OtherData& wish) const {
    return wish_ && wish_->userId == wish.userId && wish_->goodsId == wish.goodsId;
}

void Wish2OtherView::OnPerson(const Shared<JsonUserInfoData>& person) {
    name_ = person->nickname;
    auto head = mFrameObj->FindDeep("Friend")->Get<Picture>();
    PictureLoader::ShowHead(head, person->avatar, person->user_id);
    GenderSign::Show(head->ThisNode().Find("Kind"), person->gender);
    ShowTitle();
}

void Wish2OtherView::OnGoods(const Shared<GoodBase>& goods) {
    goods_ = goods;
    // Comes before everything below, since the cell, the price tag, the button and the purse all
    // read the price.
    PriceAsPresent(*goods);
    mFrameObj->GetBelow<GoodsCell>(engine::Inactive::Include)->Show(goods);
    give_->ThisNode().GetBelow<PriceTag>(engine::Inactive::Include)->Show(*goods);
    // Goods without a price above 0 can't be given, and the button stays locked.
    give_->SetInteractable(goods->Price() > 0);
    ShowTitle();
    ShowPurse();
}

void Wish2OtherView::ShowTitle() {
    auto text = [this](const char* name) { return mFrameObj->FindDeep(name)->Get<Label>(); };
    const std::string goods = goods_ ? GoodsCell::NameOf(*goods_) : "";
    // Without goods the title is empty, without a name it is the goods alone, and only with both
    // does it become the question.
    text("Title")->SetText(goods.empty() || name_.empty()
                               ? goods
                               : Translated("把{0}送给{1}？", {goods, engine::PeersText(name_)}));
    const auto master = goods_ ? goods_->master : nullptr;
    // The line about the maker is hidden when there is no master or the master has no user id.
    const std::string maker =
        master && !master->user_id.empty() ? std::string(master->nickname) : "";
    text("More")->SetText(maker.empty() ? "" : "By " + engine::PeersText(maker));
    text("More")->ThisNode().SetActive(!maker.empty());
}

// -- What the user has ---------------------------------------------------------------------------------------------

void Wish2OtherView::ShowPurse() {
    const auto& purse = *MainAccountData::Instance()->userBase;
    const bool isForCoins = goods_->IsJb();
    const int has = isForCoins ? purse.jb : purse.zs;
    auto tag = mFrameObj->FindDeep("Has")->Get<PriceTag>();
    tag->Show(has, isForCoins ? PriceTag::Coins : PriceTag::Diamonds);
    // Having 30 at a price of 50 is marked as lacking; having exactly 50 is not.
    tag->SetLacks(has < goods_->Price());
}
void Wish2OtherView::OnMoney(const Any&) {
    // The balance may change before the goods have come, and ShowPurse reads goods_ unchecked.
    if (goods_)
        ShowPurse();
}

// -- Giving it -----------------------------------------------------------------------------------------------------

Ref<engine::InputField> Wish2OtherView::Words() const {
    return mFrameObj->FindDeep("Words")->Get<engine::InputField>();
}

void Wish2OtherView::OnClickSend() {
    const std::string words = Words()->Text();
    // Both values are copied now, as by the time the gift is confirmed the sheet may show another
    // wish with other words.
    auto given = [about = Draft::About(Words()), words] { // also once this sheet has gone
        Draft::Forget(about, words);
    };
    // goods_ is set here, since the button is locked in OnOpen and released only by OnGoods.
    WishListController::Instance()->Give(wish_, goods_, name_, words, given);
}
void Wish2OtherView::OnClose() { SendMessage(GameCustomEvent::ON_SENDTOOTHER_CLOSE); }
