// EmvcView: which views are shown, in which order, and which one has the focus. UIManager makes the
// views and pushes them here.
// Not in use yet: GetCurrentView, SetViewLayerInShowStack, SetViewLanguage.
#pragma once

#include "ui/mvc/IView.h"

namespace brask::uikit {

class EmvcView final : public Object {
    DESCRIBED(EmvcView)

    void PushView(const Ref<IView>& view, const Any& data = {});
    void PopView(Ref<IView> view = {}); // none: the one with the focus
    void CloseView(const Ref<IView>& view);
    void CloseView(EnumId viewId) { CloseView(GetView(viewId)); }

    Ref<IView> GetView(EnumId viewId) const; // among the shown ones
    // Hidden ones too, unless popped.
    const std::vector<Ref<IView>>& Shown() const { return mListShow; }
    Ref<IView> GetCurrentView() const { return mCurrentFocusView; }
    int GetCurrentViewId() const { return mCurrentFocusView ? mCurrentFocusView->IntViewId() : -1; }
    bool IsShowView(EnumId viewId) const { return bool(GetView(viewId)); }
    bool CheckViewExist(EnumId viewId) const; // popped ones count too

    void PopAllView(bool isDestroy);
    void HideAllView();
    void ShowAllView();
    void HideAllViewExpect(EnumId viewId);
    void ShowAllViewExpect(EnumId viewId);

    // Brings the view's own canvas in front of all shown ones.
    void SetViewLayerInShowStack(const Ref<IView>& view);
    void SetViewLanguage(const Callback<Ref<Node>>& action); // with the frame of every view

private:
    void FocusTop();

    std::vector<int> mListAllViewIds;
    std::vector<Ref<IView>> mListShow;
    std::vector<Ref<IView>> mListHide;
    Ref<IView> mCurrentFocusView;
};

} // namespace brask::uikit
