/*
 * Keeps a single emoji panel, loaded at first use and afterwards only shown or hidden. The grid
 * asks for whole rows, each row spreads its numbers over its cells, and a tapped cell sends its
 * own label text to sendClick, which is shared by the whole panel.
 */
#include "chat/panel/ExpressionGridRect.h"

#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(ExpressionGridRect, AnimatorEditor::AddGroupBase,
         FIELDS(mListItemTotalCount, mItemCountPerRow))
DESCRIBE(ExpressionGridItem, Behaviour)
DESCRIBE(ExpressionGridTexts, Behaviour)

Ref<ExpressionGridRect> ExpressionGridRect::LoadLayGirdEmo(int statue,
                                                           const Callback<std::string>& act) {
    // A call with 0 loads the panel too if there is none yet. If loading fails, the caller gets an
    // empty Ref and `act` isn't stored.
    if (!Instance) {
        auto root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
        Instance =
            ConstantUtils::LoadResouces<ExpressionGridRect>("UI/Common/ExpressionGrid", root);
        if (!Instance)
            return {};
    }
    if (statue != 0) {
        Instance->Group_Show();
        // Replaces the listener before it, so picks go to whoever showed the panel last.
        sendClick = act;
    } else {
        Instance->Group_Hide();
    }
    return Instance;
}

void ExpressionGridRect::Created() {
    AddGroupBase::Created();
    Instance = this;
    mLoopListView = ThisNode().GetBelow<engine::ListView>(engine::Inactive::Include);
    // Rounds up: 30 emojis at 5 a row give 34 / 5 = 6 rows, and 31 would give 7. The row length
    // must not be 0.
    int rows = (mListItemTotalCount + mItemCountPerRow - 1) / mItemCountPerRow;
    mLoopListView->Start(rows, this, &ExpressionGridRect::OnGetItemByIndex);
}

Ref<engine::ListRow> ExpressionGridRect::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                          int row) {
    auto made = list->NewRow("Texts");
    const auto& cells = made->Get<ExpressionGridTexts>()->MatItems;
    for (int i = 0; i < mItemCountPerRow; ++i) {
        // Row 2, cell 3 is emoji 2 * 5 + 3 = 13. Cells past the total are hidden, and a row must
        // have at least mItemCountPerRow children, or at() throws.
        int emoji = row * mItemCountPerRow + i;
        bool isThere = emoji < mListItemTotalCount;
        cells.at(i)->ThisNode().SetActive(isThere);
        if (isThere)
            cells.at(i)->SetItemData(emoji);
    }
    return made;
}

void ExpressionGridTexts::Created() {
    for (Node* cell : ThisNode().Children())
        MatItems.push_back(cell->GetOrAdd<ExpressionGridItem>());
}

void ExpressionGridItem::Created() {
    ThisText = ThisNode().GetBelow<engine::Label>();
    Get<engine::Button>()->clicked.Add({this, &ExpressionGridItem::OnClick});
}

void ExpressionGridItem::SetItemData(int index) {
    ThisText->SetText(Format("<sprite={0}>", index));
}

void ExpressionGridItem::OnClick() { ExpressionGridRect::sendClick(ThisText->Text()); }
