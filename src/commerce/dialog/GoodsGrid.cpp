#include "commerce/dialog/GoodsGrid.h"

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
