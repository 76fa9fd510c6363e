#include "ui/older/PageListPanel.h"

#include "engine/controls/ScrollView.h"

DESCRIBE(PageListPanel, BaseListPanel, FIELDS(ScrollRect))

void PageListPanel::Created() {
    ScrollRect->keepsDrags = true;
    ScrollRect->dragBegan.Add({this, [this](const engine::PointerEvent&) { hasAsked_ = false; }});
    ScrollRect->moved.Add({this, &PageListPanel::OnMoved});
}

void PageListPanel::Init(const AnyList& data) {
    BaseListPanel::Init(data);
    CurPageSize = 1;
    ScrollRect->SetOffset({});
}

void PageListPanel::RefreshList(const AnyList& data, int page) {
    CurPageSize = page;
    for (const Any& record : data) {
        m_ItemDataList.push_back(record);
        m_ItemList.push_back(Item->Copy(Content));
        RenderList(m_ItemList.back(), record);
    }
}

void PageListPanel::OnMoved(const Vector2&) {
    constexpr float beyond = 50;
    bool isPulled = ScrollRect->IsDragged() &&
                    ScrollRect->Offset().y > std::max(ScrollRect->Room().y, 0.f) + beyond;
    if (isPulled && !std::exchange(hasAsked_, true))
        RefreshAction();
}
