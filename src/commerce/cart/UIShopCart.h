// UIShopCart: what is in the cart, as the server has it now, and the user with what is ticked on. Lines come and go with
// ShopModel's cart.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsSaveData.h"
#include "engine/controls/ListRow.h"
#include "net/http/WebManager.h"

namespace engine {
class Button;
class Label;
class ListView;
class Toggle;
} // namespace engine
class GoodsStage;
class PriceTag;

class UIShopCart final : public Behaviour {
    DESCRIBED(UIShopCart)

    struct Line {
        Shared<GoodsSaveData> line;
        Shared<GoodBase> goods;
        bool IsTicked() const { return line->isSelect && goods->IsForUser(); }
    };

    // What shows, is ticked and can be bought, and its price.
    List<Shared<GoodsSaveData>> Ticked() const;
    int Coins() const;
    int Diamonds() const;

    void Refresh();
    void Load() { Ask(Asking::Busy); } // also after a failure
    void TickAll(bool isOn);

protected:
    void Created() override;

private:
    // Of the goods from the server. Outdated: under way, but prices or what the user owns have changed since.
    enum class Loading { Idle, UnderWay, Outdated, Failed };

    void Ask(Asking how);
    void AskAgain();
    void EndLoading(Loading end);
    void OnGoods(const std::vector<std::string>& asked, const List<Shared<GoodBase>>& goods);
    void SayGone();
    void ShowSum();
    void OnMoney(const Any& money);
    void Dress();
    Ref<engine::ListRow> RowOf(const Ref<engine::ListView>& list, int index);

    // From the template.
    Ref<engine::ListView> Lines;
    Ref<engine::Label> Title, Together;
    Ref<engine::Toggle> All;
    Ref<PriceTag> SumCoins, SumDiamonds;
    Ref<engine::Button> Word, Buy;
    Ref<GoodsStage> Stage;
    Ref<Node> Nothing, Failed, Gone;

    std::vector<Line> lines_;                  // that show
    Map<std::string, Shared<GoodBase>> goods_; // that the server was asked for; null: it has none
    std::string owned_;                        // what has left the cart therefore
    std::set<std::string> gone_;               // what isn't sold any more, since it opened
    Loading loading_ = Loading::Idle;
    std::optional<List<Shared<GoodBase>>> worn_; // by the figure; none before it shows
};
