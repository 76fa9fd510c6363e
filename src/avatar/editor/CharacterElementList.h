// CharacterElementList: what there is to choose of one kind in the avatar editor, four in a row. Only the rows in
// sight exist. Whoever pulls it up beyond its end gets the next page.
#pragma once

namespace engine {
class ListRow;
class ListView;
} // namespace engine
class ElementListData;

class CharacterElementList final : public Behaviour {
    DESCRIBED(CharacterElementList)
    using Elements = List<Shared<ElementListData>>;

    void Init(const Elements& array); // the first page, instead of what was there
    void RefreshList(const Elements& array, int page);
    void Mark(const Shared<ElementListData>& element); // the one that is chosen; or none

protected:
    void Created() override;

private:
    void OnListDrag();
    void RefreshRequest();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& listView, int row);
    int RowCount() const;

    static constexpr int mItemCountPerRow = 4, maxPage = 10;

    Ref<engine::ListView> loopList;
    Elements m_ElementListDataList;
    int curPage = 0;
    bool isRefreshing = false; // the next page is under way
};
