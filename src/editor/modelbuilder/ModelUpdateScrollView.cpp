/*
 * Fills a row of toggles from a list, using the children that are there before it copies more; a
 * toggle that changes tells its state, data and place to the callback it was given last.
 */
#include "editor/modelbuilder/ModelUpdateScrollView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

DESCRIBE(ModelUpdateItem, Behaviour, FIELDS(Label))
DESCRIBE(ModelUpdateScrollView, Behaviour, FIELDS(Content))

void ModelUpdateItem::Created() {
    m_toggle = Get<engine::Toggle>();
    // Added once for the life of the row. It looks up the fields at each change, so a row that is
    // used again reports its latest data.
    m_toggle->changed.Add({this, [this](bool isOn) { callback(isOn, data, m_index); }});
}

void ModelUpdateItem::SetData(const ModelScrollData& item, const Chosen& itemCallback, int index) {
    data = item;
    callback = itemCallback;
    m_index = index;
    ShowTranslated(Label, data.type_name);
}

void ModelUpdateScrollView::InitItems(const Ref<Node>& item,
                                      const std::vector<ModelScrollData>& lists,
                                      const ModelUpdateItem::Chosen& callback) {
    m_datas = lists;
    // With 5 children and 3 entries it runs to 5 and switches the last two off; with 3 children
    // and 5 entries it copies two more.
    for (int i = 0; i < std::max(Content->ChildCount(), int(lists.size())); ++i) {
        auto child = i < Content->ChildCount() ? Content->Child(i) : item->Copy(Content);
        auto row = child->Get<ModelUpdateItem>();
        const bool isUsed = i < int(lists.size());
        child->SetActive(isUsed);
        row->ResetData();
        if (isUsed)
            row->SetData(lists[std::size_t(i)], callback, i);
    }
}

void ModelUpdateScrollView::ClickFirst(int index) {
    if (index >= 0 && index < int(m_datas.size()))
        Content->Child(index)->Get<engine::Toggle>()->SetOn(true);
}
