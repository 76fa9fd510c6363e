/*
 * Makes one copy of the node Item under Content for each record. Init() clears the old ones and
 * calls the hooks in order: before, once for each item, after. Nodes and records are kept in the
 * same order, so an index from ItemIndex() fits both lists.
 */
#include "ui/lists/BaseListPanel.h"

#include "util/GameTool.h"

DESCRIBE(BaseListPanel, Behaviour, FIELDS(Item, Content))

void BaseListPanel::Init(const AnyList& data) {
    Clear();
    BeforeRenderList();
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

// Compares as records if `data` holds one, else as objects. Other values give -1, and so does one
// that isn't found.
int BaseListPanel::ItemIndex(const Any& data) const {
    auto found = std::ranges::find_if(m_ItemDataList, [&](const Any& other) {
        return data.AsRecord() ? data.AsRecord() == other.AsRecord()
                               : data.AsObject() && data.AsObject() == other.AsObject();
    });
    return found == m_ItemDataList.end() ? -1 : int(found - m_ItemDataList.begin());
}
