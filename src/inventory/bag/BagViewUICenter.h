// BagViewUICenter: the things of one kind in the bag, three beside each other, page by page. BagThingItem is one of them.
#pragma once

#include "inventory/BagList.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class BagViewUICenter final : public GrowingList {
    DESCRIBED(BagViewUICenter)

    void OnShow(const std::string& bagType, int order); // before it is switched on

protected:
    int Count() const override;
    bool IsComplete() const override { return things_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    std::string mbag_type;
    int mBag_ordertype = 0;
    ListPages<BagList> things_;
};

class BagThingItem final : public Behaviour {
    DESCRIBED(BagThingItem)

    void SetData(const Shared<BagList>& thing);
    void OnClick();

private:
    Ref<engine::Label> txt_name, txt_num;
    Ref<engine::Picture> Cell, rawImage_icon;
    Ref<Node> image_new, image_hasUse;
    Shared<BagList> bagList;
};
