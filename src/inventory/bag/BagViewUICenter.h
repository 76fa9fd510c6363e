// BagViewUICenter: the things of one kind in the bag, three beside each other, page by page. BagThingItem is one of them.
// BagActivities is the same for what goes on in the app.
#pragma once

#include "inventory/BagList.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class MainHomeActivitySub;

class BagViewUICenter final : public GrowingList {
    DESCRIBED(BagViewUICenter)

    void OnShow(const std::string& bagType, int order); // before it is switched on
    void Renew(); // they have changed: each shows until the server has told what takes its place

protected:
    int Count() const override;
    bool IsComplete() const override { return things_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    std::string mbag_type;
    int mBag_ordertype = 0;
    ListPages<BagList> things_;
    List<Shared<BagList>> shown_;
};

// Those that have no other place where they show by themselves.
class BagActivities final : public GrowingList {
    DESCRIBED(BagActivities)

protected:
    int Count() const override { return int(shown_.size()); }
    bool IsComplete() const override { return isComplete_; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    List<Shared<MainHomeActivitySub>> shown_;
    bool isComplete_ = false;
};

class BagThingItem final : public Behaviour {
    DESCRIBED(BagThingItem)

    void SetData(const Shared<BagList>& thing);
    const Shared<BagList>& Thing() const { return bagList; }
    void OnClick();
    void About();

private:
    void ShowGrowTime();

    Ref<engine::Label> txt_name, txt_num, m_time_text;
    Ref<engine::Picture> Cell, rawImage_icon;
    Ref<Node> image_new, image_hasUse, m_time_Game;
    Shared<BagList> bagList;
};
