// RequestListItem: the last row of a list that loads page by page.
#pragma once

ENUM(LoadingRowState, Idle, ReleaseToLoad = 2, Loading, Failed)

class RequestListItem final : public Behaviour {
    DESCRIBED(RequestListItem)

    void SetActive(bool isshow) { ThisNode().SetActive(isshow); }
    void SetLoaingState(LoadingRowState loadingTipStatus);
    Callback<> again; // the user taps what failed
    void OnAgain() { again(); }

    void Created() override;

private:
    Ref<Node> root;
    Ref<Node> loadmore; // what to do
    Ref<Node> loading;  // what happens
    Ref<Node> failed;
    float mLoadingTipItemHeight = 100;
};
