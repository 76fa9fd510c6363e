/*
 * Finds the parts of a folding panel by their paths, and folds, unfolds and resets it. Each
 * showing starts unfolded, and a reset runs DataSet again on the new record.
 */
#include "editor/components/FlodUiBase.h"

#include "components/framework/ComponentData.h"
#include "components/framework/SceneElement.h"
#include "engine/controls/Button.h"

#include <algorithm>

DESCRIBE(FoldingPanel, DecComponentBase)

void FoldingPanel::Created() {
    DecComponentBase::Created();
    const Node& top = *ThisNode().Find("Top");
    FlodButton = top.Find("flod");
    GosCanvas = ThisNode().Find("CanvasGroup");
    this_Button = top.Find("click")->Get<engine::Button>();
    this_Button->clicked.Add({this, [this] {
                                  // OnClick comes second, so it sees the new state in isFlod.
                                  Unfold(!isFlod);
                                  OnClick();
                              }});
    RestBut = top.Find("reset")->Get<engine::Button>();
    RestBut->clicked.Add({this, &FoldingPanel::ResetData});
}

void FoldingPanel::Unfold(bool open) {
    isFlod = open;
    GosCanvas->SetActive(open);
    FlodButton->SetLocalAngles({0, 0, open ? 90.f : 0.f});
}

void FoldingPanel::DataSet() {
    DecComponentBase::DataSet();
    Unfold(true);
}

void FoldingPanel::ResetData() {
    // Whatever the panel has open still belongs to the old record, so it is ended before the
    // exchange.
    Exit();
    auto& records = m_selement->ComDataTotal;
    auto place = std::ranges::find(records, m_data);
    if (place != records.end()) {
        auto fresh = NewData();
        // Copies the base part alone; the fields of the derived record keep their initial values.
        static_cast<ObjComponentConfig::ComponentData&>(*fresh) = *m_data;
        // List and panel must hold the same object, or later edits would miss the saved record.
        // DataSet below then renews the typed pointer of FlodUiBase. A record outside the list,
        // such as a lamp's own light, is not replaced.
        m_data = *place = fresh;
    }
    DataSet();
}
