// UIShopDetail: the page of one of the goods: what it looks like, what goes well with it, and what it costs. From there one
// gets to the pages of others and back.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "core/util/Latest.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class Banner;
class GoodsStage;
class PriceTag;

class UIShopDetail final : public Behaviour {
    DESCRIBED(UIShopDetail)

    void Open(const Shared<GoodBase>& goods);
    Shared<GoodBase> Goods() const { return way_.empty() ? nullptr : way_.back().goods; }
    Callback<> left; // nothing was open before

    // -- For the template ------------------------------------------------------------------------------------
    void Back();
    void SwitchWish();
    void SwitchCollect();
    void Enlarge(); // the picture, over the whole screen
    void Shrink();
    void LookAround();
    void AddToCart();
    void Buy();

protected:
    void Created() override;
    void PerFrame() override;

private:
    void ShowAnother();
    void Load(); // what the server knows of it
    void OnDetail(const Shared<GoodDetail>& detail);
    void Refresh();
    void FitStage();
    void ShowPictures();
    void ShowMatching(const List<Shared<GoodBase>>& matching);
    void ShowOwned();
    void ShowPrice();
    void OnMoney(const Any& money);
    void OnPrices();
    void OnOwnsMore();
    void OnWished(const std::string& id, const bool& isWished);
    void OnBought(const std::vector<std::string>& ids);
    void SetWishing(bool isBusy);
    void ShowCollected();
    void ShowCart();

    struct Stop {
        Shared<GoodBase> goods;
        float along = 0; // how far what goes with it was pulled aside, for the way back
    };
    std::vector<Stop> way_;     // the last one shows
    Shared<GoodDetail> detail_; // of it; none until it is known
    Latest asked_{this};

    // From the template.
    Ref<Node> Parts, Sheet, Small, Wish, Unwish, Collect, Uncollect, Large, Door, Pictures, Dots,
        Inside, By, Dot, With, List, item, Yours;
    Ref<GoodsStage> Stage;
    Ref<engine::Label> Name, Who, Sold, Full, About;
    Ref<engine::Picture> Face, Itself;
    Ref<engine::Button> AddIt, BuyIt;
    Ref<PriceTag> Price;
};
