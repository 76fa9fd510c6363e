// RequestListItem: the last row of a list that loads page by page.
#pragma once

ENUM(LoadingRowState, Idle, Loading, Failed)

class RequestListItem final : public Behaviour {
    DESCRIBED(RequestListItem)

    void SetActive(bool isshow) { ThisNode().SetActive(isshow); }
    void SetLoaingState(LoadingRowState loadingTipStatus);
    Callback<> again; // the user taps what failed
    void OnAgain() { again(); }

    void Created() override;

private:
    Ref<Node> root;
    Ref<Node> loading;
    Ref<Node> failed;
    float mLoadingTipItemHeight = 100;
};
