/*
 * Fills the tabs once, and the grid of actions anew for each chosen kind. ChangeTable marks the
 * tab and lets CreateList2 ask AniController for the actions. When it has none yet, the waiting
 * sign shows until an event calls GetList2DataCom or OnRefused. The list view gets its rows from
 * OnGetItemByIndex, which reads listdata, so listdata has to be set before Start.
 */
#include "player/actions/AniUi.h"

#include "config/tables/CfgManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "player/actions/AniItems.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(AniUi, Behaviour,
         FIELDS(list1, grid1, anitopItem, mLoopListView, waiting, failed, mItemCountPerRow),
         METHODS(PointerClickDown, GetList2DataCom))

using engine::ListRow, engine::ListView;

void AniUi::Created() {
    Watcher::On(AniController::GetList2DataCom, {this, &AniUi::GetList2DataCom});
    Watcher::On(AniController::ListRefused, {this, &AniUi::OnRefused});
    CreateList1();
    // Comes after CreateList1, as only tabs that exist can be marked and centred.
    ChangeTable(AniController::GetInstance()->lastAniType);
}
void AniUi::Destroyed() {
    Watcher::Off(AniController::GetList2DataCom, {this, &AniUi::GetList2DataCom});
    Watcher::Off(AniController::ListRefused, {this, &AniUi::OnRefused});
}

// Called when the list has come. The page may have it already.
void AniUi::GetList2DataCom() {
    // The event does not say which kind has come, so an empty page simply asks again, while a
    // filled one keeps its rows and its place. A second tap on a tab comes here too, which gives
    // another try after a refusal.
    if (listdata.empty())
        CreateList2(curAniType);
}

void AniUi::OnRefused(const AniType& type) {
    // A refusal for a tab that was left meanwhile must not cover the present one.
    if (type != curAniType)
        return;
    waiting->SetActive(false);
    failed->SetActive(true);
}

void AniUi::CreateList1() {
    constexpr int Hidden = 1;
    for (const auto& [id, type] : CfgManager::Instance().dicActionType) {
        if (engine::ToInt(type->action_type_status, Hidden) == Hidden)
            continue;
        auto tab = anitopItem->CopyAs(type->action_type_id, grid1);
        tab->SetActive(true);
        aniItemTops.push_back(tab->Get<AniItemTop>());
        aniItemTops.back()->SetData(type, this);
        tab->Get<engine::Toggle>()->tappedAgain.Add({this, &AniUi::GetList2DataCom});
    }
}

void AniUi::ChangeTable(AniType type) {
    curAniType = type;
    for (const auto& tab : aniItemTops)
        tab->RefreshData(type);
    auto bringTab = [this] { // a frame later, when the tabs have their places
        for (const auto& tab : aniItemTops)
            if (tab->Type() == curAniType)
                list1->ScrollTo(tab->ThisNode(), engine::ScrollView::Bring::ToCentre);
    };
    engine::CallLater(this, 0, {this, bringTab});
    listdata = {};
    CreateList2(type);
}

void AniUi::CreateList2(AniType type) {
    auto controller = AniController::GetInstance();
    // lastIndex is a row in the list of lastAniType, so another kind starts at the top.
    if (controller->lastAniType != type)
        controller->lastIndex = 0;
    int first = controller->lastIndex;
    const auto* actions = controller->GetSysData(type);
    listdata = actions ? *actions : AniController::Actions();
    waiting->SetActive(!actions);
    failed->SetActive(false);
    // Rounds up, so that a last row that is partly filled counts: 7 actions by 3 are (7 + 2) / 3 =
    // 3 rows, and none are 0 rows.
    int rows = (int(listdata.size()) + mItemCountPerRow - 1) / mItemCountPerRow;
    mLoopListView->Start(rows, this, &AniUi::OnGetItemByIndex);
    // The list may be shorter than when the row was kept: row 5 of 3 rows becomes row 2.
    if (first > 0 && rows > 0)
        mLoopListView->MoveTo(std::min(first, rows - 1));
}

Ref<ListRow> AniUi::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index < 0 || index * mItemCountPerRow >= int(listdata.size()))
        return {};
    auto row = list->NewRow("AniItemContents");
    // The row needs as many children as mItemCountPerRow: more would repeat actions of the next
    // row, fewer would leave some out. With 7 actions by 3, row 2 has the numbers 6, 7 and 8, of
    // which only 6 is shown.
    for (int i = 0; i < row->ThisNode().ChildCount(); ++i) {
        int number = index * mItemCountPerRow + i;
        // The child, as switching off the cell itself would move the others.
        auto cell = row->ThisNode().Child(i)->Child(0);
        bool isThere = number < int(listdata.size());
        cell->SetActive(isThere);
        if (isThere)
            cell->Get<AniItemContent>()->SetData(listdata[number]);
    }
    return row;
}

void AniUi::PointerClickDown() {
    AniController::GetInstance()->lastIndex = std::max(mLoopListView->NearestRow(), 0);
    SendMessage(GameCustomEvent::CLOSE_PREANI_VIEW);
}
