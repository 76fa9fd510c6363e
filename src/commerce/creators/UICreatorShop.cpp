/*
 * Shows one person's shop: a head with name, face and figure, and a grid of goods. OnShow clears
 * the head, asks for the person and starts the pages anew. OnPerson fills the head once the person
 * is known, while Ask gathers the goods page by page in pages_.
 */
#include "commerce/creators/UICreatorShop.h"

#include "avatar/stage/AvatarStage.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopRecords.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/friends/FollowButton.h"
#include "social/homepage/sections/AboutSections.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UICreatorShop, GoodsGrid, FIELDS(Person, Face, Name, More, Follow))

void UICreatorShop::Created() {
    // Has to precede GoodsGrid::Created, so that the grid finds nothing left to ask for while
    // mUser_id is unset. OnShow replaces pages_ and so lifts this.
    pages_.isComplete = true; // until it is known whose it is
    GoodsGrid::Created();
    Watcher::On(ShopModel::PricesChanged, {this, &UICreatorShop::AskPrices});
}

void UICreatorShop::OnShow(const std::string& userId) {
    mUser_id = userId;
    Name->SetText("");
    More->SetText("");
    PictureLoader::ShowHead(Face, "");
    Person->Clear();
    Person->ShowColour("stage");
    // Hidden until OnPerson, which learns whether the user follows this person and hides it for
    // the user's own shop.
    Follow->ThisNode().SetActive(false);
    person_.Ask(userId);
    pages_ = {};
    Restart();
}

void UICreatorShop::OnPerson(const Shared<JsonUserInfoData>& person) {
    Name->SetText(Translated("{0}的小店", {engine::PeersText(person->nickname)}));
    PictureLoader::ShowHead(Face, person->avatar, person->user_id);
    if (person->mould)
        Person->Show(person->user_id, person->mould->mould_gender, person->mould->mould_wear);
    const bool isOwn = mUser_id == OwnId();
    Follow->ThisNode().SetActive(!isOwn);
    if (!isOwn)
        Follow->Show(person->user_id, person->follow);
}

void UICreatorShop::Ask(const Callback<bool>& done) {
    auto take = [=, this](const Shared<GoodsPage>& page) {
        pages_.Add(page->list, page->total, &GoodBase::goods_id);
        More->SetText(Translated("{0}件商品", {ToText(page->total)}));
        done(true);
    };
    // Asks for the page after the last one added: with pages_.page at 2 it is page 3. A failure
    // leaves pages_ as it was, so the next Ask wants the same page.
    SharedCall::Ask(
        PROTOCOLS::user_userGoods, {{"uid", mUser_id}, {"page", pages_.page + 1}, {"pageSize", 20}},
        SharedCall::Read<GoodsPage>("goods_list", IfWanted(take)),
        [=](const Json&) { done(false); }, Asking::Quiet);
}

void UICreatorShop::ShowCell(const Ref<Node>& cell, const Shared<GoodBase>& goods) {
    cell->Get<UIHomePageItem_CreatorShop_Item>()->OnShow(goods, mUser_id);
}
