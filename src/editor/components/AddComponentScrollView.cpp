/*
 * Lists the components that can be added and tries to add the one whose button is tapped. OnClick
 * fills the list, which asks OnGetItemByIndex for its rows; a row knows only its index and passes
 * it back to IsAddComponnet, which looks the component up in the same objConfig.
 */
#include "editor/components/AddComponentScrollView.h"

#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(AddComponentScrollView, Behaviour, FIELDS(mLoopListView), METHODS(Close))
DESCRIBE(AddComponentItem, Behaviour, FIELDS(Addbutton))

void AddComponentScrollView::OnClick() {
    ThisNode().SetActive(true);
    // Made anew at each opening, because an added record goes to the element itself and mustn't be
    // given to a second one.
    objConfig = {};
    const int count = objConfig.components.Count();
    // The list is started once, with its source of rows; later openings only set the count and go
    // back to the top.
    if (mLoopListView->IsStarted())
        mLoopListView->SetCount(count, engine::ListView::Place::Start);
    else
        mLoopListView->Start(count, this, &AddComponentScrollView::OnGetItemByIndex);
}

Ref<engine::ListRow> AddComponentScrollView::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                              int index) {
    if (index < 0 || index >= objConfig.components.Count())
        return {};
    auto row = list->NewRow("item");
    row->Get<AddComponentItem>()->SetItemData(objConfig.components.getDataByIndex(index), index);
    return row;
}

void AddComponentScrollView::IsAddComponnet(int index) {
    if (index >= objConfig.components.Count())
        return Toast("添加失败");
    auto hub = DecComponentTotal::Instance();
    auto& records = hub->dataElement->ComDataTotal;
    const auto kind = objConfig.components.getDataByIndex(index);
    // An element has at most one component of a kind: with a SpringComponent there, another is
    // turned down.
    if (std::ranges::any_of(records, [&](const auto& record) {
            return record->componentkey == kind.data->componentkey;
        }))
        return Toast("已存在");
    hub->AddComponent(kind, {this, [&](bool isAllowed) {
                                 if (!isAllowed)
                                     return;
                                 records.push_back(kind.data);
                                 Close();
                             }});
    hub->GoTo(kind);
}

void AddComponentItem::Created() {
    Addbutton->clicked.Add(
        {this, [this] {
             // m_index is read at the tap, so the button is wired once and still follows a later
             // SetItemData.
             DecComponentTotal::Instance()->addComponentScrollView()->IsAddComponnet(m_index);
         }});
}

void AddComponentItem::SetItemData(const ObjComponentConfig::componentinfor& itemData, int index) {
    m_index = index;
    ShowTranslated(Addbutton->ThisNode().GetBelow<engine::Label>(), itemData.componentname);
}
