/*
 * Rebuilds a panel from a list of records, with one copy of the template for each. Nodes and
 * records are kept in two vectors of the same order, so an index from ItemIndex fits both.
 */
#include "ui/older/BaseListPanel.h"

#include "util/GameTool.h"

DESCRIBE(BaseListPanel, Behaviour, FIELDS(Item, Content))

void BaseListPanel::Init(const AnyList& data) {
    Clear();
    BeforeRenderList();
    // Stored before the loop, so that RenderList can already ask ItemIndex.
    m_ItemDataList = data;
    for (const Any& record : data) {
        m_ItemList.push_back(Item->Copy(Content));
        RenderList(m_ItemList.back(), record);
    }
    AfterRenderList();
}

void BaseListPanel::Clear() {
    GameTool::ClearChild(Content);
    m_ItemList.clear();
    m_ItemDataList.clear();
}

template <class... T>
static bool HaveSame(const Any& a, const Any& b) {
    return ((a.Is<T>() && a.TryAs<T>() == b.TryAs<T>()) || ...);
}

// The same record or object, or an equal text or number.
static bool IsSame(const Any& a, const Any& b) {
    if (a.TypeId() != b.TypeId())
        return false;
    if (a.AsRecord() || a.AsObject())
        return a.AsRecord() == b.AsRecord() && a.AsObject() == b.AsObject();
    return HaveSame<std::string, int, long long, bool, float, double, Json>(a, b);
}

// Of equal records the first one counts: 5 in {3, 5, 5} gives 1.
int BaseListPanel::ItemIndex(const Any& data) const {
    auto found =
        std::ranges::find_if(m_ItemDataList, [&](const Any& other) { return IsSame(data, other); });
    return found == m_ItemDataList.end() ? -1 : int(found - m_ItemDataList.begin());
}
