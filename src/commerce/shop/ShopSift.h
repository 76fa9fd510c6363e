// ShopSift: by what the shop's goods can be sifted. Each group has one choice, or none.
#pragma once

#include "commerce/shop/ShopRecords.h"

#include <functional>

namespace engine {
class Toggle;
class ToggleGroup;
} // namespace engine

class ShopSift final : public Behaviour {
    DESCRIBED(ShopSift)

    void Open(const Shared<FilterCondition>& condition); // with nothing chosen
    void Refresh();                                      // forgets what was chosen
    void Confirm();
    void Close();

private:
    using Choose = std::function<void(GoodsSiftData&)>;
    Ref<Node> AddGroup(const std::string& title);
    Ref<engine::Toggle> AddOption(const Ref<Node>& group, const std::string& name,
                                  const Choose& choose);
    template <class R>
    void AddChoices(const std::string& title, const List<Shared<R>>& choices, Text R::* name,
                    int R::* id, Shared<R> GoodsSiftData::* chosen);
    void AddTypes(const GoodsTopType& top);

    std::vector<std::pair<Ref<engine::Toggle>, Choose>> options_;
    Ref<engine::ToggleGroup> types_; // one choice among the groups of all kinds
    Ref<Node> filterCellGo;          // a group, with an option
};
