// ListsPage: a test page with a list of 10,000 people. It tells how many of its rows exist.
#pragma once

#include "ui/lists/UniversityLoopDataItem.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class UniversityLoopDataVerticalScrollView;

class ListsPage final : public Behaviour {
    DESCRIBED(ListsPage)

    void FirstRun() override;
    void LateFrame() override;

private:
    Ref<UniversityLoopDataVerticalScrollView> mPeople;
    Ref<engine::Label> mRows;
};

class ListsPageCell final : public UniversityLoopDataItem {
    DESCRIBED(ListsPageCell)

    void SetItemData(const Any& itemData, int itemIndex) override;

private:
    Ref<engine::Picture> mHead;
    Ref<engine::Label> mName, mMore;
};
