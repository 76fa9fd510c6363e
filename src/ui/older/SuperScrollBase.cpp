/*
 * Ties CommonList to a list view on the same node, which is added if there is none. After a change
 * it sets the new count, then redraws.
 */
#include "ui/older/SuperScrollBase.h"

#include "engine/controls/ListView.h"
#include "proto/records/PersonList.h"

namespace AnimatorEditor {

DESCRIBE(SuperScrollBase, Behaviour)

SuperScrollBase::SuperScrollBase() = default;
SuperScrollBase::~SuperScrollBase() = default;

void SuperScrollBase::Created() { mLoopListView = ThisNode().GetOrAdd<engine::ListView>(); }

void SuperScrollBase::OnDeleteBtnClicked(int count) {
    // More rows than entries would ask for entries that do not exist.
    if (!mLoopListView->IsStarted() || count < 0 || count > int(CommonList.size()))
        return;
    mLoopListView->SetCount(count);
    mLoopListView->Refresh();
}

} // namespace AnimatorEditor
