// GoodsListUI: the shop's goods, for things that sell them.
#pragma once

#include "editor/components/libraries/KindsListUI.h"

class GoodsListUI final : public KindsListUI {
    DESCRIBED(GoodsListUI)

    using KindsListUI::Enter;
    void Enter(const std::string& goodsType, const Callback<Entry>& callback); // only of that type

protected:
    void LoadKinds(const Callback<std::optional<Kinds>>& done) override;
    void LoadPage(const std::string& kind, int page,
                  const Callback<std::optional<Page>>& done) override;
};
