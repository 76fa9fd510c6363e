// ShopStage: the user in the shop, with what they have put on there, and what that costs together.
#pragma once

namespace engine {
class Label;
}
class GoodsStage;
class PriceTag;

class ShopStage final : public Behaviour {
    DESCRIBED(ShopStage)

    void TakeAllOff();
    void OpenPage(); // of what was put on last
    void Buy();

protected:
    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;

private:
    void OnLook() { isNew_ = true; }
    void Refresh();
    void OnShown(bool isWhole);

    bool isNew_ = false;

    Ref<GoodsStage> Stage;
    Ref<Node> Last, TakeOff, Bar;
    Ref<engine::Label> LastName, Count;
    Ref<PriceTag> Coins, Diamonds;
};
