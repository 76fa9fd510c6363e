// ShopGoodItem: one of the goods in the shop's lists. A tap on its picture puts it on or takes it off again, one on its
// name leads to its page, and so does either for what nobody can wear.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class GoodBase;

class ShopGoodItem final : public Behaviour {
    DESCRIBED(ShopGoodItem)

    void LoadData(const Shared<GoodBase>& goods);
    void Tap();
    void OpenPage();
    void SwitchCollect(); // makes it a favourite, or none

protected:
    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;

private:
    void Refresh(); // what changes while it shows
    void ChangeBackground();
    void ShowStars();
    void ShowLeftNum();
    void ShowVipDiscount();
    void ShowSellTime();

    Shared<GoodBase> data;
    int shownTime_ = -1; // seconds

    // In the template.
    Ref<engine::Picture> backImage, icon, place;
    Ref<engine::Label> txt_name, sellTimeText, leftNumText, vipText, originPrice, curPrice;
    Ref<Node> sellTimeRect, leftNumRect, vipRect, priceDeleteLine, starsRect, prices, coin, diamond,
        owned, chosen, collect, collected;
};
