/*
 * Extends a list panel by pages. Init starts over at page one and scrolls back before it watches
 * for the end; the watcher calls RefreshAction, and RefreshList appends what was fetched.
 */
#include "ui/older/PageListPanel.h"

#include "engine/controls/ScrollView.h"
#include "ui/lists/EndInSight.h"

DESCRIBE(PageListPanel, BaseListPanel, FIELDS(ScrollRect))

void PageListPanel::Created() {
    ScrollRect->keepsDrags = true; // so that a swipe over few rows asks for more, too
}

void PageListPanel::Init(const AnyList& data) {
    BaseListPanel::Init(data);
    CurPageSize = 1;
    ScrollRect->SetOffset({});
    EndInSight::Watch(ScrollRect, {this, [this] { RefreshAction(); }});
}

void PageListPanel::RefreshList(const AnyList& data, int page) {
    CurPageSize = page;
    // Rows already built stay; records and nodes are appended in pairs, in the same order.
    for (const Any& record : data) {
        m_ItemDataList.push_back(record);
        m_ItemList.push_back(Item->Copy(Content));
        RenderList(m_ItemList.back(), record);
    }
}
