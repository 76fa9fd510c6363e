// ShopPreview: a window over the shop with one of the goods, while one looks further. Small, it stands in a corner, and a
// finger brings it to another one; large, one can turn and buy what it shows.
//
//   VantaClient::ShopPreview::Open(sofa);
//
// Not in use yet: IsBig.
#pragma once

#include "engine/input/PointerEvent.h"
#include "net/http/UntilThere.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class GoodBase;
class GoodsStage;
class PriceTag;

namespace VantaClient {

class ShopPreview final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ShopPreview)

    // In the same window when it is open.
    static void Open(const Shared<GoodBase>& goods, bool canBuy = false); // large if one can
    static Ref<ShopPreview> Instance() { return *instance_; }
    bool IsBig() const { return mIsBig; }

    // -- For the template ------------------------------------------------------------------------------------
    void OnScaleBtnClick();
    void OnClose();
    void Buy();

    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

protected:
    void Created() override;
    void PerFrame() override;

private:
    void Show(const Shared<GoodBase>& goods);
    void OnPrices();
    void Take(const ::List<Shared<GoodBase>>& now); // what the server knows of it
    void OnBought(const std::vector<std::string>& ids);
    void SetBig(bool isBig);
    Vector2 Corner() const; // the nearest one
    void GlideTo(Vector2 place, Vector2 size);

    static inline PerWorld<Ref<ShopPreview>> instance_;
    Shared<GoodBase> good;
    bool mIsBig = false;
    UntilThere prices_{this}; // that have changed

    // From the template.
    Ref<Node> Window, Handle, About, Yours;
    Ref<GoodsStage> Stage;
    Ref<engine::Picture> Place; // for one that is for sale
    Ref<engine::Label> goodName;
    Ref<engine::Button> mShopcartBtn;
    Ref<PriceTag> Price;
};

} // namespace VantaClient
