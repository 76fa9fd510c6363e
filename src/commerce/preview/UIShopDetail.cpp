/*
 * Runs the page of one of the goods and remembers the way through others opened from it. The last
 * entry of way_ is the one on show; Open and Back change the way and call ShowAnother, which shows
 * what is known already and loads the rest. While the answer is under way detail_ is null, and
 * buying, walking in and the favourite buttons wait for it. OnDetail then puts the full record
 * into way_ and adds the goods that match. News of money, prices, wishes, purchases or the cart
 * leads to a refresh or a new load.
 */
#include "commerce/preview/UIShopDetail.h"

#include "assets/cache/ResourceUtility.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/Purse.h"
#include "commerce/preview/Banner.h"
#include "commerce/preview/BuyOne.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "net/http/WebManager.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

#include <cmath>

DESCRIBE(UIShopDetail, Behaviour,
         FIELDS(Parts, Sheet, Small, Wish, Unwish, Collect, Uncollect, Large, Door, Pictures, Dots,
                Inside, By, Dot, With, List, item, Yours, Stage, Name, Who, Sold, Full, About, Face,
                Itself, AddIt, BuyIt, Price),
         METHODS(Back, SwitchWish, SwitchCollect, Enlarge, Shrink, LookAround, AddToCart, Buy))

using brask::uikit::Emvc;

void UIShopDetail::Created() {
    item->SetActive(false);
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &UIShopDetail::OnMoney});
    ShopModel::Instance(); // made first: it has to know of a purchase before this page
    Watcher::On(GoodsOrder::Bought, {this, &UIShopDetail::OnBought});
    Watcher::On(ShopModel::OwnsMore, {this, &UIShopDetail::OnOwnsMore});
    Watcher::On(ShopProxy::Wished, {this, &UIShopDetail::OnWished});
    Watcher::On(ShopModel::CollectedChanged, {this, &UIShopDetail::ShowCollected});
    Watcher::On(ShopModel::CartChanged, {this, &UIShopDetail::ShowCart});
    Watcher::On(ShopModel::PricesChanged, {this, &UIShopDetail::OnPrices});
}

// -- Which one -----------------------------------------------------------------------------------------------------

// Stops a way into a room, when the user has left the page that led there.
static void StayHere() {
    if (auto shop = ShopController::Instance())
        shop->LeaveScene();
}

void UIShopDetail::Open(const Shared<GoodBase>& goods) {
    StayHere();
    // Has to come before the new entry: the list still belongs to the goods being left. OnDetail
    // scrolls back to this offset when Back returns to them.
    if (!way_.empty())
        way_.back().along = List->Get<engine::ScrollView>()->Offset().x;
    way_.push_back({goods});
    ShowAnother();
}

void UIShopDetail::Back() {
    StayHere();
    // The first goods have nothing before them, so the page itself closes.
    if (way_.size() < 2)
        return left();
    way_.pop_back();
    ShowAnother();
}

// What the list knew of it shows meanwhile.
void UIShopDetail::ShowAnother() {
    SetWishing(false); // the last goods' wish was under way
    if (!Parts->IsSwitchedOn())
        Shrink();
    // Clears the matching goods of the previous entry until OnDetail brings the new ones.
    ShowMatching({});
    List->Get<engine::ScrollView>()->SetHorizontalPosition(0);
    // Before ShowPictures, which reads from detail_ whether the look is known, and Load is what
    // sets that to null.
    Load();
    ShowPictures();
}

void UIShopDetail::Load() {
    detail_ = nullptr;
    Refresh();
    asked_.Next();
    auto refused = [this](const Json& reply) {
        // OnDetail puts full records into way_, so finding one here means that this was a reload.
        // The old record then goes on serving, unless the refusal is about the request itself; in
        // that case, or without a full record, the user is told and taken back.
        const auto before = Goods().As<GoodDetail>();
        if (before && !WebManager::IsAboutRequest(reply)) { // only new prices failed to come
            detail_ = before;
            return Refresh();
        }
        ShopProxy::SayGone(reply);
        Back();
    };
    ShopProxy::ShopGoodsInfo(Goods()->goods_id, asked_.IfWanted(this, &UIShopDetail::OnDetail),
                             asked_.IfWanted(refused));
}

void UIShopDetail::OnDetail(const Shared<GoodDetail>& detail) {
    // A pointer of its own, as the entry in way_ is replaced below. The comparison needs the old
    // record: it tells whether ShowPictures could already show the right thing from what the list
    // knew.
    const Shared<GoodBase> known = Goods();
    const bool isShown =
        detail->Is(GoodBase::Scene)
            ? known->Is(GoodBase::Scene) && known->goods_banner == detail->goods_banner
            : known->element || known->face;
    detail_ = detail;
    way_.back().goods = detail;
    Refresh();
    if (!isShown)
        ShowPictures();
    auto told = ShopModel::Instance()->curGoodDetail;
    ShowMatching(told ? told->wear_recommend : ::List<Shared<GoodBase>>());
    // Taken out and set to 0, so a later reload for new prices doesn't scroll the list again. The
    // layout is rebuilt first, since the new cells have to have their places before an offset
    // among them means anything.
    if (const float along = std::exchange(way_.back().along, 0.f); along > 0) {
        engine::RebuildLayout(*item->Parent());
        auto scroll = List->Get<engine::ScrollView>();
        scroll->SetOffset({along, scroll->Offset().y});
    }
}

// -- What it looks like --------------------------------------------------------------------------------------------

// What goes well together is worn together.
void UIShopDetail::ShowPictures() {
    const bool isPlace = Goods()->Is(GoodBase::Scene);
    Stage->ThisNode().SetActive(!isPlace);
    for (const auto& part : {Pictures, Dots, Inside})
        part->SetActive(isPlace);
    if (isPlace) {
        auto pictures = Goods()->goods_banner;
        // Without a banner the icon serves as the only picture.
        if (pictures.empty())
            pictures.push_back(Goods()->goods_icon);
        return Pictures->Get<Banner>()->InitList(pictures);
    }
    ::List<Shared<GoodBase>> shown;
    for (const auto& [goods, along] : way_)
        if (GoodsLook::IsWorn(*goods) || GoodsLook::IsFace(*goods))
            shown.push_back(goods);
    // The goods on show must be the last, as the stage aims its camera at those. After a hat, a
    // sofa isn't in the list, so the hat is last there and the sofa is shown alone instead.
    if (shown.empty() || shown.back() != Goods())
        shown = {Goods()};
    auto seeAll = [this](bool) { // enlarged before the goods were there
        if (!Parts->IsSwitchedOn())
            Stage->SeeAll();
    };
    // OnDetail calls this method again in that case.
    if (detail_ || Goods()->element || Goods()->face) // otherwise the server tells its look
        Stage->Show(shown, {this, seeAll});
}

void UIShopDetail::Enlarge() {
    // Whether Parts is switched on also tells ShowAnother, ShowPictures and FitStage if the page
    // is enlarged.
    Parts->SetActive(false);
    Small->SetActive(true);
    Stage->SeeAll();
}
void UIShopDetail::Shrink() {
    Parts->SetActive(true);
    Small->SetActive(false);
    Stage->SeeGoods();
}

// Down to below the round corners of the sheet, however much stands on that.
void UIShopDetail::FitStage() {
    constexpr float Above = 96, Corners = 64; // it begins behind the phone's own bar
    const Rect page = ThisNode().Rectangle().Area();
    float height = page.height + Above * 2;
    // With the page's top at 960 and the sheet's at -100, this gives 960 + 100 + 96 + 64 = 1220.
    // Enlarged, it is the whole page and 96 more at either end.
    if (Parts->IsSwitchedOn())
        height = page.Top() - Sheet->Rectangle().AreaIn(ThisNode()).Top() + Above + Corners;
    for (const auto& picture : {Ref<Node>(&Stage->ThisNode()), Pictures})
        if (std::abs(picture->Rectangle().Size().y - height) > 1)
            picture->Rectangle().SetHeight(height);
}

void UIShopDetail::LookAround() {
    // Only the full record will do, as JumpToScene takes a GoodDetail.
    if (detail_)
        ShopController::Instance()->JumpToScene(detail_);
}

// -- What is said of it --------------------------------------------------------------------------------------------

void UIShopDetail::Refresh() {
    const Shared<GoodBase> now = Goods();
    const GoodBase& goods = *now;
    Name->SetText(GoodsCell::NameOf(goods));
    Itself->ThisNode().SetActive(GoodsLook::IsWorn(goods) || GoodsLook::IsFace(goods));
    GoodsCell::ShowPicture(goods, Itself, Itself->ThisNode().Find("Thing")->Get<engine::Picture>());
    const std::string maker =
        goods.master && !goods.master->user_id.empty() ? std::string(goods.master->nickname) : "";
    for (const auto& part : {Ref<Node>(&Face->ThisNode()), Ref<Node>(&Who->ThisNode()), Dot})
        part->SetActive(!maker.empty());
    if (!maker.empty()) {
        PictureLoader::ShowHead(Face, goods.master->avatar);
        Who->SetText(engine::PeersText(maker));
    }
    Sold->SetText(Format(Translated("已售 {0}"), goods.buy_num));
    About->SetText(engine::PeersText(Translated(goods.goods_desc)));
    About->ThisNode().SetActive(!goods.goods_desc.empty());
    const bool isPlace = goods.Is(GoodBase::Scene), isOwned = ShopModel::Instance()->Owns(goods);
    Large->SetActive(!isPlace);
    Door->SetActive(!isPlace);
    // Of the two hearts one shows, or neither once the user owns the goods.
    Wish->SetActive(!isOwned && goods.wish == 0);
    Unwish->SetActive(!isOwned && goods.wish != 0);
    ShowCollected();
    ShowCart();
    ShowPrice();
    ShowOwned();
}

void UIShopDetail::ShowPrice() {
    const Shared<GoodBase> now = Goods();
    const GoodBase& goods = *now;
    const bool isOwned = ShopModel::Instance()->Owns(goods);
    Price->Show(goods);
    if (isOwned)
        Price->ThisNode().SetActive(false);
    Full->ThisNode().SetActive(!isOwned && goods.IsCheaper());
    Full->SetText(Translated("原价 {0}", {MainAccountData::MoneyNumShow(goods.FullPrice())}));
    // Purse::Has takes one amount for each currency, so the other one is 0: goods at 30 for which
    // IsJb holds ask for Has(30, 0).
    if (!BuyIt->IsBusy()) // a busy button hides its price, and shows it afterwards
        Price->SetLacks(
            !Purse::Has(goods.IsJb() ? goods.Price() : 0, goods.IsJb() ? 0 : goods.Price()));
    Yours->SetActive(isOwned);
    BuyIt->ThisNode().SetActive(!isOwned);
}

void UIShopDetail::ShowMatching(const ::List<Shared<GoodBase>>& matching) {
    With->SetActive(!matching.empty());
    List->SetActive(!matching.empty());
    auto content = item->Parent();
    // The first child stays, as it is `item`, which the cells are copied from.
    VantaClient::ResourceUtility::ClearChildren(content, 1);
    for (const auto& goods : matching) {
        auto cell = item->Copy(content);
        cell->SetActive(true);
        cell->Get<GoodsCell>()->Show(goods);
        // Goes by the message and not straight to Open, so the controller checks first whether the
        // goods are for this user.
        cell->Get<engine::Button>()->clicked.Add(
            {this, [goods] { SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, goods); }});
    }
    ShowOwned();
}

// Of what goes with it.
void UIShopDetail::ShowOwned() {
    for (const auto& cell : List->GetAllBelow<GoodsCell>(engine::Inactive::Include)) {
        if (!cell->Goods())
            continue; // what the others are copied from
        const bool isOwned = ShopModel::Instance()->Owns(*cell->Goods());
        cell->ThisNode().Find("Owned")->SetActive(isOwned);
        // Goods that cost nothing show no price.
        cell->ThisNode().Find("Price")->SetActive(!isOwned && cell->Goods()->Price() > 0);
    }
}

// -- Wishing for it ------------------------------------------------------------------------------------------------

void UIShopDetail::SetWishing(bool isBusy) {
    for (const auto& heart : {Wish, Unwish})
        heart->Get<engine::Button>()->SetBusy(isBusy);
}

void UIShopDetail::SwitchWish() {
    const std::string id = Goods()->goods_id;
    // The state that is wanted, the opposite of the present one.
    const bool isWished = Goods()->wish == 0;
    SetWishing(true);
    auto done = [=, this](bool isDone) {
        // The user may have gone on to other goods meanwhile, whose hearts could be busy with a
        // wish of their own.
        if (Goods()->goods_id == id)
            SetWishing(false);
        if (isDone)
            Toast(isWished ? "已加入心愿单" : "已移出心愿单");
    };
    ShopProxy::SetWish(id, isWished, {this, done});
}

void UIShopDetail::OnWished(const std::string& id, const bool& isWished) {
    // The same goods can be on the way more than once, so the search doesn't stop at the first
    // entry.
    for (const auto& [goods, along] : way_)
        if (goods->goods_id == id)
            goods->wish = isWished;
    if (!detail_ && Goods() && Goods()->goods_id == id)
        return Load(); // the answer under way may be older
    OnOwnsMore();
}
void UIShopDetail::OnBought(const std::vector<std::string>& ids) {
    // What has been bought is no longer wished for; OnWished also refreshes the page.
    for (const std::string& id : ids)
        OnWished(id, false);
}

// -- Favourites ----------------------------------------------------------------------------------------------------

// Neither button shows until the server has told.
void UIShopDetail::ShowCollected() {
    // Null detail_ makes this false, so both buttons stay off.
    const bool isCollected = detail_ && ShopModel::Instance()->IsCollected(detail_->goods_id);
    Collect->SetActive(detail_ && !isCollected);
    Uncollect->SetActive(isCollected);
}

void UIShopDetail::SwitchCollect() { ShopController::SwitchCollect(Goods()->goods_id); }

// -- The cart -------------------------------------------------------------------------------------------------------

void UIShopDetail::ShowCart() {
    if (!Goods())
        return;
    auto cart = ShopModel::Instance();
    // Goods that are in the cart but gone count as not in it, so the button can be pressed for
    // them.
    const bool isIn = cart->HasShopCartGoods(Goods()->goods_id) && !cart->IsGone(Goods()->goods_id);
    AddIt->ThisNode().SetActive(!cart->Owns(*Goods()));
    AddIt->SetInteractable(!isIn);
    // Inactive ones have to be included, as the button may have been switched off just above.
    AddIt->ThisNode().GetBelow<engine::Icon>(Inactive::Include)->SetIcon(isIn ? "check" : "cart");
}

void UIShopDetail::AddToCart() {
    ShopModel::Instance()->AddShopCartGoods(Goods()->goods_id);
    Toast("已加入购物车");
}

// -- Buying it -----------------------------------------------------------------------------------------------------

void UIShopDetail::OnMoney(const Any&) {
    if (Goods())
        ShowPrice();
}
void UIShopDetail::OnPrices() {
    if (Goods())
        Load();
}
void UIShopDetail::OnOwnsMore() {
    if (Goods())
        Refresh();
}

void UIShopDetail::PerFrame() {
    if (!Goods())
        return;
    const bool isBusy = !detail_; // its price must be known
    if (isBusy != BuyIt->IsBusy()) {
        BuyIt->SetBusy(isBusy);
        // ShowPrice leaves the mark for too little money alone while the button is busy, so it has
        // to run again after the change.
        ShowPrice();
    }
    FitStage();
}

void UIShopDetail::Buy() {
    if (!detail_ || ShopModel::Instance()->Owns(*detail_))
        return;
    // Keeps the record that was on show at the tap. When BuyOne calls back the page may show
    // something else, and going back from that would take away the wrong entry.
    auto closed = [this, bought = detail_] {
        if (Goods() == Shared<GoodBase>(bought))
            Back();
    };
    BuyOne(*detail_, {this, closed});
}
