#include "commerce/dialog/GoodsGrid.h"

#include "commerce/shop/ShopProxy.h"
#include "engine/controls/ListRow.h"

DESCRIBE(GoodsGrid, GrowingList, FIELDS(columns))

int GoodsGrid::Count() const { return (int(Shown().size()) + columns - 1) / columns; }

void GoodsGrid::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto goods = Shown();
    auto next = std::size_t(index * columns);
    for (Node* cell : row->ThisNode().Children()) {
        cell->SetActive(next < goods.size());
        if (next < goods.size())
            ShowCell(cell, goods[next++]);
    }
}

void GoodsGrid::AskPrices() {
    AskAnew();
    auto came = [this](const ShopProxy::Goods& told) {
        ShopProxy::Renew(pages_.rows, told);
        Refresh();
        OnPrices(told);
    };
    ShopProxy::AskAgain(pages_.rows, {this, came});
}
