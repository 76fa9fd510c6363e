/*
 * Shows the user's models from one source at a time, two to a row. Load empties CommonList and
 * asks for the current source, the reply fills it, and Refresh turns it into rows whose cells
 * OnGetItemByIndex supplies. Nothing is kept for the other source, so each change of tab loads
 * again, and asked_ ties the replies to the latest request. A cell opens its model through
 * UGCPropView, or has it deleted and then tells the list.
 */
#include "ugc/create/UGCDraftScrollView.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "editor/modelbuilder/RTCElementSegment.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/Pages.h"
#include "ugc/create/UGCPropView.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UGCDraftItem, Behaviour, FIELDS(m_icon_raw, m_name_text), METHODS(OnClick, OnDelete))
DESCRIBE(UGCDraftScrollView, Behaviour,
         FIELDS(list, Drag_Button, Publish_Button, nothing, failed, waiting), METHODS(Close, Load))

// -- A model -------------------------------------------------------------------------------------------------------

void UGCDraftItem::SetItemData(const Shared<RTCElementSegment>& model) {
    itemdata = model;
    PictureLoader::Show(m_icon_raw, model->model_icon, DownType::Texture);
    m_name_text->SetText(engine::PeersText(model->element_name));
}

void UGCDraftItem::OnClick() { UGCPropView::OnClickBack(itemdata); }

void UGCDraftItem::OnDelete() {
    auto list = ThisNode().GetAbove<UGCDraftScrollView>();
    // Holds the model itself, not the cell: while the question is open, the cell may be given
    // another model.
    auto remove = [list, model = itemdata](bool isSure) {
        if (!isSure)
            return;
        // Shared, because the answer comes after this function has returned; the reply's callback
        // keeps it alive and ends the wait whether or not the deletion worked.
        auto busy = std::make_shared<Awaited>(); // or they would delete it twice
        busy->Set(true);
        RTCBuildProProxy::ElementMineDelete(model->element_id, [=](bool worked) {
            busy->Set(false);
            Toast(worked ? "移出成功" : "移出失败");
            // The list may be gone by the time the answer comes, hence the check.
            if (worked && list)
                list->RemoveData(model);
        });
    };
    HintBillboard::Show("提示", "是否删除此作品", Callback<bool>(remove));
}

// -- All of them ---------------------------------------------------------------------------------------------------

void UGCDraftScrollView::Created() {
    list->Start(0, this, &UGCDraftScrollView::OnGetItemByIndex);
    for (auto [button, source] : {std::pair(Drag_Button, Drafts), {Publish_Button, Published}})
        button->changed.Add({this, [=, this](bool isOn) {
                                 // The toggle that is switched off reports as well; without this
                                 // check it would load its own source.
                                 if (!isOn)
                                     return;
                                 source_ = source;
                                 Load();
                             }});
}

void UGCDraftScrollView::Open() {
    ThisNode().SetActive(true);
    // Silently, so that the models are loaded once, by the call below, even if this toggle was on
    // already.
    Drag_Button->SetOnSilently(true);
    source_ = Drafts;
    Load();
}

void UGCDraftScrollView::Load() {
    CommonList = {};
    Refresh();
    // Has to follow Refresh, which has just switched this on because CommonList is empty;
    // otherwise "nothing" would show while the models are still on their way.
    nothing->SetActive(false);
    failed->SetActive(false);
    waiting->SetActive(true);
    // Before the callbacks are wrapped below: earlier requests lapse, so a late reply for the
    // other tab cannot replace this one's models.
    asked_.Next();
    auto take = [this](const Json& models) {
        waiting->SetActive(false);
        CommonList = SharedCall::Rows<RTCElementSegment>(models);
        Refresh();
    };
    auto refused = [this] {
        waiting->SetActive(false);
        failed->SetActive(true);
    };
    Pages::ReadAll(
        {"element/elementModelDraft", {{"page", 1}, {"source", int(source_)}}, "element_list.list"},
        asked_.IfWanted(take), Asking::Quiet, asked_.IfWanted(refused));
}

void UGCDraftScrollView::RemoveData(const Shared<RTCElementSegment>& model) {
    // By its id: the list may have been loaded anew meanwhile.
    auto isIt = [&](const auto& one) { return one->element_id == model->element_id; };
    // No match means that the model is not in the list now shown, for example after a change of
    // tab; then there is nothing to redraw.
    if (std::erase_if(CommonList, isIt) > 0)
        Refresh();
}

constexpr int ModelsInRow = 2;

void UGCDraftScrollView::Refresh() {
    // Rounds up: 3 models make (3 + 2 - 1) / 2 = 2 rows, the last of them half full.
    list->SetCount((int(CommonList.size()) + ModelsInRow - 1) / ModelsInRow);
    list->Refresh();
    nothing->SetActive(CommonList.empty());
}

Ref<engine::ListRow> UGCDraftScrollView::OnGetItemByIndex(const Ref<engine::ListView>& rows,
                                                          int index) {
    auto row = rows->NewRow("item");
    auto model = std::size_t(index) * ModelsInRow;
    // Hidden cells count too, so that one left without a model can be shown again later. With 3
    // models, row 1 starts at model 2 and hides its second cell.
    for (const auto& cell : row->ThisNode().GetAllBelow<UGCDraftItem>(Inactive::Include)) {
        cell->ThisNode().SetActive(model < CommonList.size());
        if (model < CommonList.size())
            cell->SetItemData(CommonList[model++]);
    }
    return row;
}
