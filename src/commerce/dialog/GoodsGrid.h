// GoodsGrid: goods that come page by page, several in a row: each `item` of its list has that many cells.
#pragma once

#include "commerce/shop/GoodBase.h"
#include "net/http/UntilThere.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class GoodsGrid : public GrowingList {
    DESCRIBED(GoodsGrid)

protected:
    int Count() const final;
    bool IsComplete() const override { return pages_.isComplete; }
    void ShowRow(const Ref<engine::ListRow>& row, int index) final;
    virtual List<Shared<GoodBase>> Shown() const { return pages_.rows; }
    virtual void ShowCell(const Ref<Node>&, const Shared<GoodBase>&) {}
    void AskPrices(); // of what is there; it stays where it is
    virtual void OnPrices(const List<Shared<GoodBase>>&) {}

    ListPages<GoodBase> pages_;

private:
    int columns = 2;          // from the template
    UntilThere prices_{this}; // that have changed
};
