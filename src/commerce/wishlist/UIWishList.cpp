/*
 * Fills a grid with one person's wishes, page by page, and keeps it in step with purchases, prices
 * and removals. ShowOf sets whose list it is and starts afresh through Reload; Ask then fetches a
 * page, and Shown narrows the loaded rows to those that match the search word. News that a wish is
 * settled ends in OnItemRemove, which drops the row and corrects the total. Whether the list is
 * the user's own decides both what a tap opens and whether news about their own goods touches it.
 */
#include "commerce/wishlist/UIWishList.h"

#include "avatar/stage/AvatarStage.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/wishlist/WishRecords.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/text/PeersText.h"
#include "engine/text/TypedText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UIWishList, GoodsGrid, FIELDS(Title, Number, Why, Newest, Dream, Search, Person),
         METHODS(OpenSearch, SearchGoods))

void UIWishList::Created() {
    // Set before the base class starts, so that it finds nothing left to load while pageOwnerID is
    // still empty. Reload replaces pages_ as a whole and drops this mark with it.
    pages_.isComplete = true; // until it is known whose they are
    GoodsGrid::Created();
    ShopModel::Instance(); // tells of the prices
    Watcher::On(ShopProxy::Wished, {this, &UIWishList::OnWished});
    Watcher::On(GoodsOrder::Bought, {this, &UIWishList::OnBought});
    Watcher::On(ShopModel::OwnsMore, {this, &UIWishList::OnOwnsMore});
    Watcher::On(ShopModel::PricesChanged, {this, &UIWishList::AskPrices});
}

bool UIWishList::IsOwn() const { return pageOwnerID == OwnId(); }

// -- Whose they are ------------------------------------------------------------------------------------------------

void UIWishList::ShowOf(const std::string& userId) {
    // Comes first, since IsOwn() below and the request that follows Reload both read it.
    pageOwnerID = userId;
    Search->SetActive(false);
    // A word left from the list before would filter the new one too.
    SearchGoods("");
    Title->SetText(Translated(IsOwn() ? "我的心愿单" : "心愿单"));
    Person->ShowColour("mood_mint");
    if (IsOwn()) {
        // An answer still due for the person shown before would otherwise put their name and
        // figure on the user's own list.
        person_.End();
        Person->ShowOwn();
    } else {
        Person->Clear();
        person_.Ask(userId);
    }
    Reload();
}

void UIWishList::OnPerson(const Shared<JsonUserInfoData>& person) {
    Title->SetText(Translated("{0}的心愿单", {engine::PeersText(person->nickname)}));
    // Without a mould only the name is shown, and the figure stays as ShowOf cleared it.
    if (person->mould)
        Person->Show(person->user_id, person->mould->mould_gender, person->mould->mould_wear);
}

// -- What they are -------------------------------------------------------------------------------------------------

void UIWishList::Reload() {
    pages_ = {};
    total_ = 0;
    ShowCount();
    Restart();
}

// The server counts these pages from 0.
void UIWishList::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 15;
    // Takes the server's total before the rows are added, as Add needs it, and brings the count up
    // to date before reporting success. On a refusal the rows and the total stay as they were.
    auto take = [=, this](const Shared<WishListData>& wishes) {
        // The pages hold the base type, so the pointers go into a new list; the records themselves
        // stay shared.
        List<Shared<GoodBase>> rows(wishes->list.begin(), wishes->list.end());
        total_ = wishes->total;
        pages_.Add(rows, total_, &GoodBase::goods_id);
        ShowCount();
        done(true);
    };
    SharedCall::Ask(
        PROTOCOLS::giftsWishList,
        {{"uid", pageOwnerID}, {"page", pages_.page}, {"pageSize", pageSize}},
        SharedCall::Read<WishListData>("wish_list", IfWanted(take)),
        [=](const Json&) { done(false); }, Asking::Quiet);
}

void UIWishList::ShowCount() {
    Number->SetText(Translated("{0}件商品", {ToText(total_)}));
    Number->ThisNode().SetActive(total_ > 0);
    // Goes by the loaded rows and not by Shown(), so a search doesn't change what the person
    // dreams of.
    Dream->SetActive(!pages_.rows.empty());
    if (!pages_.rows.empty())
        GoodsCell::ShowPicture(*pages_.rows[0], Dream->Get<engine::Picture>(), Newest);
}

void UIWishList::OnItemRemove(const std::string& goodsId) {
    auto isIt = [&](const auto& wish) { return wish->goods_id == goodsId; };
    // The same goods can be reported twice, say as bought and again with their new price. With 12
    // wishes the first report leaves 11; the second finds no row and must not count down to 10.
    if (std::erase_if(pages_.rows, isIt) == 0)
        return;
    pages_.Shrink();
    AskAnew();
    --total_;
    ShowCount();
    Refresh();
}

void UIWishList::OnWished(const std::string& goodsId, const bool& isWished) {
    if (!IsOwn())
        return;
    // A new wish is fetched with the whole list, as only its id is known here. A withdrawn one can
    // be taken out on the spot.
    if (isWished)
        Reload();
    else
        OnItemRemove(goodsId);
}
void UIWishList::OnBought(const std::vector<std::string>& goodsIds) {
    for (const std::string& id : goodsIds)
        OnWished(id, false);
}
// A friend may have fulfilled one of them. Of some things one can have more, so that only the wish tells.
void UIWishList::OnLetter() {
    if (IsOwn())
        AskPrices();
}
void UIWishList::OnPrices(const List<Shared<GoodBase>>& told) {
    for (const auto& goods : told)
        if (goods->wish == 0)
            OnWished(goods->goods_id, false);
}
void UIWishList::OnOwnsMore() {
    // Walks over a copy, because OnWished erases from pages_.rows and would invalidate the loop's
    // iterators.
    for (const auto& wish : List<Shared<GoodBase>>(pages_.rows))
        if (ShopModel::Instance()->Owns(*wish))
            OnWished(wish->goods_id, false);
}

// -- Looking for one -----------------------------------------------------------------------------------------------

void UIWishList::OpenSearch() {
    Search->SetActive(!Search->IsSwitchedOn());
    // The field is emptied on opening and on closing alike; just after closing it is inactive,
    // hence Include.
    Search->GetBelow<engine::InputField>(engine::Inactive::Include)->SetText("");
    SearchGoods("");
}

void UIWishList::SearchGoods(const std::string& keyword) {
    if (keyword_ == keyword)
        return;
    keyword_ = keyword;
    // An empty grid has two reasons: without a keyword there are no wishes, with one nothing
    // matches it.
    Why->SetText(Translated(keyword.empty() ? "现在没有心愿" : "没有找到商品"));
    Refresh();
}

List<Shared<GoodBase>> UIWishList::Shown() const {
    if (keyword_.empty())
        return pages_.rows;
    List<Shared<GoodBase>> found;
    // Compares with the translated name, the one the user reads, and looks only through the rows
    // loaded so far.
    for (const auto& wish : pages_.rows)
        if (engine::HasTyped(Translated(wish->goods_name), keyword_))
            found.push_back(wish);
    return found;
}

// -- One of them ---------------------------------------------------------------------------------------------------

void UIWishList::ShowCell(const Ref<Node>& cell, const Shared<GoodBase>& goods) {
    // Has to precede Show, so that the cell gets the price a present costs.
    PriceAsPresent(*goods);
    cell->Get<GoodsCell>()->Show(goods);
    auto& tapped = cell->Get<engine::Button>()->clicked;
    tapped.Clear(); // the cell may have shown another wish
    tapped.Add({this, [=, this] { OnTap(goods); }});
}

void UIWishList::OnTap(const Shared<GoodBase>& wish) {
    if (IsOwn()) { // also for the body that one had: else it would stay on the list for ever
        // A clone, because the gender written into it must not reach the row that the grid still
        // shows.
        auto own = Clone(wish);
        own->goods_gender = ToText(int(MainAccountData::Instance()->userMould->mould_gender));
        return ShopController::OpenDetail(own);
    }
    auto data = Create<Wish2OtherData>();
    data->userId = pageOwnerID;
    data->goodsId = wish->goods_id;
    data->IsGold = wish->IsJb();
    SendMessage(GameCustomEvent::ON_SENDTOOTHER_OPEN, data);
}
