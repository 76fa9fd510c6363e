/*
 * Fills three sections of somebody's page: facts about them, goods they sell, and other people to
 * follow. Each tells through showOkCall whether it has something to show. The facts come from the
 * record that the show list holds already. The other two ask the server; when refused, they report
 * false and ask again later. The shop section hands goods and seller to its cells, which draw
 * themselves again after a purchase, while new prices come in through the section and are passed
 * on by ShowGoods.
 */
#include "social/homepage/sections/AboutSections.h"

#include "commerce/dialog/GoodsCell.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/friends/PersonRow.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

DESCRIBE(UIHomePageItem_About, UIHomePageItemBase, FIELDS(ageText, likeText, city))
DESCRIBE(UIHomePageItem_CreatorShop, UIHomePageItemBase, FIELDS(All, Goods), METHODS(OpenAll))
DESCRIBE(UIHomePageItem_CreatorShop_Item, Behaviour, FIELDS(Cell, Icon, nick, moneyText, Owned),
         METHODS(OnTap))
DESCRIBE(UIHomePageItem_Recommend, UIHomePageItemBase, FIELDS(Rows, More), METHODS(OpenMore))

using ShowList = Ref<UIFriendsHomePage_ShowList>;

// -- Who they are --------------------------------------------------------------------------------------------------

void UIHomePageItem_About::OnShow(const ShowList& showList, const Callback<bool>& showOkCall) {
    // Kept before anything else, as ShowPerson reports through it.
    shows_ = showOkCall;
    if (const auto& person = showList->Person())
        ShowPerson(*person);
    else
        shows_(false);
}

void UIHomePageItem_About::ShowPerson(const JsonUserInfoData& person) {
    ShowTranslated(ageText, "{0}岁", {ToText(person.age)});
    ShowTranslated(likeText, "共{0}个赞", {ConstantUtils::SetLargeNumber(person.zan_num)});
    const std::string place = engine::PeersText(person.city);
    city->SetText(place);
    const std::pair<Ref<engine::Label>, bool> parts[] = {
        {ageText, person.age > 0}, {likeText, person.zan_num > 0}, {city, !place.empty()}};
    // Switches the parent, so that whatever surrounds a text goes with it. An age of 0, no likes,
    // and an empty city each count as unknown.
    for (const auto& [text, isKnown] : parts)
        text->ThisNode().Parent()->SetActive(isKnown);
    // One known part is enough: with only a city told, the section shows that alone.
    shows_(std::ranges::any_of(parts, [](const auto& part) { return part.second; }));
}

// -- What they sell ------------------------------------------------------------------------------------------------

void UIHomePageItem_CreatorShop::Created() {
    Watcher::On(ShopModel::PricesChanged, {this, &UIHomePageItem_CreatorShop::OnPrices});
}

void UIHomePageItem_CreatorShop::OnShow(const ShowList& showList,
                                        const Callback<bool>& showOkCall) {
    userId_ = showList->UserId();
    // The copy of prices_ is the count at the time of asking. If it is 3 here and OnPrices has
    // made it 4 meanwhile, the answer may carry old prices, so it is dropped and the goods are
    // asked for again. showOkCall then waits for the newer answer.
    Callback<List<Shared<GoodBase>>> show(this, [=, this, prices = prices_](const auto& goods) {
        if (prices != prices_)
            return OnShow(showList, showOkCall);
        goods_ = goods;
        ShowGoods();
        showOkCall(!goods.empty());
    });
    auto refused = [=, this](const Json&) {
        showOkCall(false);
        // Starts from OnShow again, so the later attempt takes the person from the show list as it
        // is then.
        again_.Later({this, [=, this] { OnShow(showList, showOkCall); }});
    };
    SharedCall::Ask(PROTOCOLS::user_userGoods, {{"uid", userId_}},
                    SharedCall::Read("goods_list.list", show), {this, refused},
                    Asking::Quiet | Asking::Regular);
}

void UIHomePageItem_CreatorShop::OnPrices() {
    // Counts up first, so that an answer of OnShow still under way is recognised as older. The
    // goods already here are renewed by the call below, without asking for the whole list.
    ++prices_;
    auto came = [this](const ShopProxy::Goods& told) {
        ShopProxy::Renew(goods_, told);
        ShowGoods();
    };
    ShopProxy::AskAgain(newPrices_, goods_, {this, came});
}

// Fills the cells from the front and hides the rest, so it serves for the first goods as well as
// for renewed ones.
void UIHomePageItem_CreatorShop::ShowGoods() {
    std::size_t index = 0;
    for (Node* cell : Goods->Children()) {
        cell->SetActive(index < goods_.size());
        if (index < goods_.size())
            cell->Get<UIHomePageItem_CreatorShop_Item>()->OnShow(goods_[index++], userId_);
    }
    // index is now the number of goods shown. Five goods in three cells leave it at 3, so All
    // appears; with three goods nothing is left over and it stays hidden.
    All->SetActive(index < goods_.size());
}

void UIHomePageItem_CreatorShop::OpenAll() {
    SendMessage(GameCustomEvent::OPEN_CreatorShop_VIEW, userId_);
}

void UIHomePageItem_CreatorShop_Item::Created() {
    ShopModel::Instance(); // made first, so that it hears of a purchase before this cell does
    Watcher::On(GoodsOrder::Bought, {this, &UIHomePageItem_CreatorShop_Item::OnBought});
    Watcher::On(ShopModel::OwnsMore, {this, &UIHomePageItem_CreatorShop_Item::Refresh});
}
// News of purchases can reach a cell before it was given any goods; then there is nothing to draw.
void UIHomePageItem_CreatorShop_Item::Refresh() {
    if (mJsonDataList)
        OnShow(mJsonDataList, seller_);
}

void UIHomePageItem_CreatorShop_Item::OnShow(const Shared<GoodBase>& goods,
                                             const std::string& seller) {
    // Goods and seller are both kept for Refresh, which calls this method again with them, and
    // OnTap opens the same goods.
    mJsonDataList = goods;
    seller_ = seller;
    GoodsCell::ShowPicture(*goods, Cell, Icon);
    ConstantUtils::SetMultipleLanguageText(nick, engine::PeersText(goods->goods_name));
    // The seller sees what others pay.
    const bool isOwned = seller != OwnId() && ShopModel::Instance()->Owns(*goods);
    // The sign for owned goods takes the place of the price. On the seller's own page isOwned is
    // false, so the price stays.
    Owned->SetActive(isOwned);
    moneyText->Show(*goods);
    if (isOwned)
        moneyText->ThisNode().SetActive(false);
}

void UIHomePageItem_CreatorShop_Item::OnTap() {
    // Within a person's page, the page itself opens the goods. A cell used elsewhere finds no such
    // page above it and sends a message instead.
    if (auto page = ThisNode().GetAbove<UIFriendsHomePage_ShowList>())
        page->OpenGoods(mJsonDataList);
    else
        SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, mJsonDataList);
}

// -- Whom else one may like ----------------------------------------------------------------------------------------

void UIHomePageItem_Recommend::OnShow(const ShowList& showList, const Callback<bool>& showOkCall) {
    // pageOf is taken when asking, so the answer leaves out the person it was asked for.
    Callback<List<Shared<UserRecommendList>>> show(
        this, [=, this, pageOf = showList->UserId()](const auto& people) {
            showOkCall(ShowPeople(pageOf, people) > 0);
        });
    auto refused = [=, this](const Json&) {
        showOkCall(false);
        again_.Later({this, [=, this] { OnShow(showList, showOkCall); }});
    };
    SharedCall::Ask(PROTOCOLS::userRecommendList, {{"count", 4}},
                    SharedCall::Read("user_list", show), {this, refused},
                    Asking::Quiet | Asking::Regular);
}

// Leaves out whose page it is. Returns how many people show.
std::size_t UIHomePageItem_Recommend::ShowPeople(const std::string& pageOf,
                                                 const List<Shared<UserRecommendList>>& people) {
    auto rows = Rows->Children();
    std::size_t index = 0;
    // People beyond the last row are passed over. index moves only for those who show, so leaving
    // somebody out makes no empty row.
    for (const auto& person : people)
        if (person->user_id != pageOf && index < rows.size()) {
            rows[index]->SetActive(true);
            rows[index++]->Get<PersonRow>()->Show({.id = person->user_id,
                                                   .name = person->nickname,
                                                   .avatar = person->avatar,
                                                   .more = "",
                                                   .fans_num = person->follow_count,
                                                   .gender = person->gender,
                                                   .follow = person->type});
        }
    // Rows may still show people from an earlier answer.
    for (std::size_t free = index; free < rows.size(); ++free)
        rows[free]->SetActive(false);
    // More appears only when the rows are full. If the person of the page is among the four asked
    // for, at most three remain, which fill three rows but not four.
    More->SetActive(index == rows.size());
    return index;
}

// Opens for the user, not for the person of the page.
void UIHomePageItem_Recommend::OpenMore() {
    SendMessage(GameCustomEvent::Open_AddFriendView, OwnId());
}
