#include "social/feed/RequestListItem.h"

#include "engine/ui/Rectangle.h"

DESCRIBE(RequestListItem, Behaviour, FIELDS(root, loadmore, loading, failed), METHODS(OnAgain))

void RequestListItem::Created() { mLoadingTipItemHeight = ThisNode().Rectangle().Height(); }

void RequestListItem::SetLoaingState(LoadingRowState loadingTipStatus) {
    bool isShown = loadingTipStatus != LoadingRowState::Idle;
    ThisNode().Rectangle().SetHeight(isShown ? mLoadingTipItemHeight : 0);
    root->SetActive(isShown);
    loadmore->SetActive(loadingTipStatus == LoadingRowState::ReleaseToLoad);
    loading->SetActive(loadingTipStatus == LoadingRowState::Loading);
    failed->SetActive(loadingTipStatus == LoadingRowState::Failed);
}
