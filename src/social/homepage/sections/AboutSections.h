// What the first tab of somebody's page tells: UIHomePageItem_About who they are, UIHomePageItem_CreatorShop what they
// sell, and UIHomePageItem_Recommend whom else one may like.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "core/timers/Retry.h"
#include "net/http/UntilThere.h"
#include "social/homepage/sections/UIHomePageItemBase.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class PersonRow;
class PriceTag;
class UserRecommendList;

// Stands first in its tab. UIFriendsHomePage_ShowList keeps its node off until showOkCall has
// answered, and no section below it appears before that, even one that is ready.
class UIHomePageItem_About final : public UIHomePageItemBase {
    DESCRIBED(UIHomePageItem_About)

    void OnShow(const Ref<UIFriendsHomePage_ShowList>& showList,
                const Callback<bool>& showOkCall) override;
    // Renew calls this on sections that are still waiting too, so it may come before showOkCall
    // has been answered.
    void ShowPerson(const JsonUserInfoData& person) override;

private:
    Callback<bool> shows_;
    Ref<engine::Label> ageText, likeText, city;
};

// If this one answers false, its node stays off and Recommend can follow on directly; as long as
// it doesn't answer, Recommend is held back and the Waiting sign stays on.
class UIHomePageItem_CreatorShop final : public UIHomePageItemBase {
    DESCRIBED(UIHomePageItem_CreatorShop)

    void OnShow(const Ref<UIFriendsHomePage_ShowList>& showList,
                const Callback<bool>& showOkCall) override;
    void OpenAll();

protected:
    void Created() override;

private:
    void ShowGoods();
    void OnPrices();

    Ref<Node> All, Goods;
    std::string userId_;
    List<Shared<GoodBase>> goods_;
    int prices_ = 0; // counts price changes: an answer from before one is too old
    UntilThere newPrices_{this};
    Retry again_{this, 5};
};

// Somebody's goods; also in their shop.
class UIHomePageItem_CreatorShop_Item final : public Behaviour {
    DESCRIBED(UIHomePageItem_CreatorShop_Item)

    void OnShow(const Shared<GoodBase>& goods, const std::string& seller);
    void OnTap();

protected:
    void Created() override;

private:
    // Takes no notice of what was bought: each call just runs Refresh.
    void OnBought(const std::vector<std::string>&) { Refresh(); }
    void Refresh();

    Shared<GoodBase> mJsonDataList;
    std::string seller_;
    Ref<engine::Picture> Cell, Icon;
    Ref<engine::Label> nick;
    Ref<PriceTag> moneyText;
    Ref<Node> Owned;
};

// Last in its tab, so a slow answer holds up no other section; only the Waiting sign stays on
// until it comes.
class UIHomePageItem_Recommend final : public UIHomePageItemBase {
    DESCRIBED(UIHomePageItem_Recommend)

    void OnShow(const Ref<UIFriendsHomePage_ShowList>& showList,
                const Callback<bool>& showOkCall) override;
    void OpenMore();

private:
    std::size_t ShowPeople(const std::string& pageOf,
                           const List<Shared<UserRecommendList>>& people);

    Ref<Node> Rows, More;
    Retry again_{this, 5};
};
