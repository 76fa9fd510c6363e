/*
 * Switches a list's last row between its loading node, its failed node and nothing at all, and
 * takes its height to 0 when idle, so that the hidden row takes up no room.
 */
#include "social/feed/RequestListItem.h"

#include "engine/ui/Rectangle.h"

DESCRIBE(RequestListItem, Behaviour, FIELDS(root, loading, failed), METHODS(OnAgain))

void RequestListItem::Created() { mLoadingTipItemHeight = ThisNode().Rectangle().Height(); }

void RequestListItem::SetLoaingState(LoadingRowState loadingTipStatus) {
    bool isShown = loadingTipStatus != LoadingRowState::Idle;
    ThisNode().Rectangle().SetHeight(isShown ? mLoadingTipItemHeight : 0);
    root->SetActive(isShown);
    loading->SetActive(loadingTipStatus == LoadingRowState::Loading);
    failed->SetActive(loadingTipStatus == LoadingRowState::Failed);
}
