// ListsPage: a test page with a list of 10,000 people. It tells how many of its rows exist.
#pragma once

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class ListsPage final : public Behaviour {
    DESCRIBED(ListsPage)

    void FirstRun() override;
    void LateFrame() override;

private:
    static Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ListView> mPeople;
    Ref<engine::Label> mRows;
};

class ListsPageCell final : public Behaviour {
    DESCRIBED(ListsPageCell)

    void Show(int index);

private:
    Ref<engine::Picture> mHead;
    Ref<engine::Label> mName, mMore;
};
