/*
 * Lays a flat list of goods out in rows of `columns` cells and renews their prices in place. The
 * number of rows is rounded up, so 5 goods in 2 columns take 3 rows.
 */
#include "commerce/dialog/GoodsGrid.h"

#include "commerce/shop/ShopProxy.h"
#include "engine/controls/ListRow.h"

DESCRIBE(GoodsGrid, GrowingList, FIELDS(columns))

int GoodsGrid::Count() const { return (int(Shown().size()) + columns - 1) / columns; }

void GoodsGrid::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto goods = Shown();
    // With 2 columns, row 2 starts at goods 4.
    auto next = std::size_t(index * columns);
    std::string ids;
    for (Node* cell : row->ThisNode().Children()) {
        cell->SetActive(next < goods.size());
        if (next >= goods.size())
            continue;
        ids += goods[next]->goods_id + " ";
        ShowCell(cell, goods[next++]);
    }
    row->SetThing(ids); // goods move up when one is removed
}

void GoodsGrid::AskPrices() {
    AskAnew();
    auto came = [this](const ShopProxy::Goods& told) {
        ShopProxy::Renew(pages_.rows, told);
        // Comes after Renew, since the rows are drawn from what it has changed.
        Refresh();
        OnPrices(told);
    };
    ShopProxy::AskAgain(prices_, pages_.rows, {this, came});
}
