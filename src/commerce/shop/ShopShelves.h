// ShopShelves: the shop's first page: below each title its kinds of goods, a row for each. ShopShelf is one of these,
// with the first eight.
#pragma once

#include "commerce/shop/ShopRecords.h"
#include "core/events/Watcher.h"
#include "ui/lists/GrowingList.h"

namespace engine {
class Label;
class ScrollView;
} // namespace engine

class ShopShelves final : public GrowingList {
    DESCRIBED(ShopShelves)

    static constexpr Event<> Came{"ShopShelves.Came"}; // the rows have

    // `title` is its goods_type_id. Also when it is the same: its goods are others now.
    void ShowTitle(const std::string& title);

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override { return isComplete_; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void OnPrices();
    void OnBought(const std::vector<std::string>& ids);

    bool isComplete_ = false;
};

class ShopShelf final : public Behaviour {
    DESCRIBED(ShopShelf)

    void SetData(const Shared<GoodsType>& type);
    void Load(); // also after a refusal
    void ShowAll();

protected:
    void Created() override;
    void Disabled() override;

private:
    static constexpr Event<Shared<GoodsType>> GoodsCame{"ShopShelf.GoodsCame"};
    void OnGoods(const Shared<GoodsType>& type);
    void Refresh();

    Shared<GoodsType> type_;
    Ref<engine::Label> title;
    Ref<engine::ScrollView> scroll;
    Ref<Node> cells, LoadImg, Failed, Nothing;
};
