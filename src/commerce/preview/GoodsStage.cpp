#include "commerce/preview/GoodsStage.h"

#include "commerce/shop/GoodBase.h"

DESCRIBE(GoodsStage, Behaviour)

void GoodsStage::Show(const List<Shared<GoodBase>>&, const Callback<bool>&) { NotYetBuilt(); }
