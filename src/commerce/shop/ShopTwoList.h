// ShopTwoList: all goods of a kind, three beside each other, below the kinds beside it; or what was found by a name or by
// sifting.
#pragma once

#include "commerce/shop/ShopProxy.h"
#include "net/http/UntilThere.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
}

class ShopTwoList final : public GrowingList {
    DESCRIBED(ShopTwoList)

    // Without a `title` it is that of the kind.
    void Open(const ShopProxy::Wanted& wanted, const std::string& title = "");

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override { return goods_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    bool HasTypes() const;
    void OnTypes(const List<Shared<tab_list>>& types);
    Routine BringToSight(Ref<Node> chip);
    void Choose(const Shared<tab_list>& type);
    void AskGoods(const Callback<bool>& done);
    void AskAnew();
    void ShowSum(int sum);
    void OnPrices();

    ShopProxy::Wanted wanted_;
    bool knowsTypes_ = false;
    ListPages<GoodBase> goods_;
    UntilThere prices_{this}; // that have changed
    int sum_ = 0;             // of the server's list
    Ref<engine::Label> mType, sumText;
    Ref<Node> TypeTwoList, TypeItem;
};
