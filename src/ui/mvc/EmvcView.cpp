/*
 * Keeps the stack of views and moves the focus along it. PushView adds a view, gives it the focus
 * and shows it; PopView and CloseView take it out and let FocusTop hand the focus to the last one
 * left. OnFocus is called only on that way back, not for a view just pushed. Views run hooks that
 * may call in here again, so the loops that show, hide or close them walk copies of the lists.
 */
#include "ui/mvc/EmvcView.h"

#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "ui/mvc/ViewCfgTemplate.h"

#include <algorithm>

namespace brask::uikit {

DESCRIBE(EmvcView, Object)

template <class T>
static bool Contains(const std::vector<T>& items, const std::type_identity_t<T>& item) {
    return std::find(items.begin(), items.end(), item) != items.end();
}

// Errors are caught here: they mustn't keep other views from opening and closing.
static void TellFocus(const Ref<IView>& view, void (IView::*hook)()) {
    if (view)
        engine::Guarded("the focus of " + view->ViewName(), [&] { ((*view).*hook)(); });
}

void EmvcView::PushView(const Ref<IView>& view, const Any& data) {
    if (!view || !view->IsUICreated())
        return;
    // A view already in the list keeps its place. After pushing A, B and A again the order is
    // still A, B, with the focus on A.
    if (!Contains(mListShow, view))
        mListShow.push_back(view);
    std::erase(mListHide, view);
    if (!CheckViewExist(view->IntViewId()))
        mListAllViewIds.push_back(view->IntViewId());
    TellFocus(mCurrentFocusView, &IView::OnLostFocus);
    mCurrentFocusView = view;
    view->Show(data);
}

// Taken by value, so that the focused view can stand in for an empty argument. The id stays in
// mListAllViewIds, unlike in CloseView.
void EmvcView::PopView(Ref<IView> view) {
    if (!view)
        view = mCurrentFocusView;
    if (!view || !Contains(mListShow, view))
        return;
    std::erase(mListShow, view);
    view->Hide();
    mListHide.push_back(view);
    FocusTop();
}

void EmvcView::CloseView(const Ref<IView>& given) {
    Ref<IView> view = given; // a copy: `given` may lie in the list that changes
    if (!view || !Contains(mListShow, view))
        return;
    std::erase(mListShow, view);
    std::erase(mListAllViewIds, view->IntViewId());
    view->Close();
    FocusTop();
}

void EmvcView::FocusTop() {
    std::erase(mListShow, nullptr); // views may close themselves
    mCurrentFocusView = mListShow.empty() ? Ref<IView>() : mListShow.back();
    TellFocus(mCurrentFocusView, &IView::OnFocus);
}

Ref<IView> EmvcView::GetView(EnumId viewId) const {
    for (const auto& view : mListShow)
        if (view && view->IntViewId() == viewId)
            return view;
    return {};
}

bool EmvcView::CheckViewExist(EnumId viewId) const {
    return Contains(mListAllViewIds, int(viewId));
}

void EmvcView::PopAllView(bool isDestroy) {
    std::vector<Ref<IView>> views; // each once: a hidden one can stand in both lists, and twice
    for (const auto& list : {mListHide, mListShow})
        for (const auto& view : list)
            if (!Contains(views, view))
                views.push_back(view);
    if (isDestroy) { // emptied first, since what hears of the end may close its view
        mListShow.clear();
        mListHide.clear();
        mListAllViewIds.clear();
        mCurrentFocusView = nullptr;
    }
    for (const auto& view : views)
        if (view)
            isDestroy ? view->Close() : view->Hide();
}

// No view is meant to be spared. The id -1 wouldn't do, since a BaseView without an id of its own
// has it.
void EmvcView::HideAllView() { HideAllViewExpect(-2); }

// Hidden views stay in mListShow as well, and the focus doesn't move, so GetView still finds them.
void EmvcView::HideAllViewExpect(EnumId viewId) {
    for (const auto& view : std::vector(mListShow)) {
        if (!view || view->IntViewId() == viewId)
            continue;
        view->Hide();
        if (!Contains(mListHide, view))
            mListHide.push_back(view);
    }
}

// Draws on mListHide, so popped views come back too, while ShowAllViewExpect draws on mListShow.
// Neither changes the lists or the focus.
void EmvcView::ShowAllView() {
    for (const auto& view : std::vector(mListHide))
        if (view)
            view->Show();
}

void EmvcView::ShowAllViewExpect(EnumId viewId) {
    for (const auto& view : std::vector(mListShow))
        if (view && view->IntViewId() != viewId)
            view->Show();
}

void EmvcView::SetViewLayerInShowStack(const Ref<IView>& view) {
    // Starting from 0, negative orders don't count. Shown canvases at 5 and 40 put the view at 60;
    // with none it gets 20. A shown view's own canvas counts too, so each further call lifts it
    // higher.
    int highest = 0;
    for (const auto& shown : mListShow)
        if (auto holder = shown ? shown->ParentHolder() : Ref<Node>())
            if (auto canvas = holder->Get<engine::Canvas>())
                highest = std::max(highest, canvas->SortingOrder());
    if (!view || !view->ViewCfgData().mIsCanvas || !view->ParentHolder())
        return;
    auto canvas = view->ParentHolder()->GetOrAdd<engine::Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(highest + 20);
    canvas->SetSortingLayer(view->ViewCfgData().mCanvasSortLayer);
}

void EmvcView::SetViewLanguage(const Callback<Ref<Node>>& action) {
    // A view hidden by HideAllView stands in both lists and gets the action twice, so the action
    // must bear being repeated.
    for (const auto& list : {std::vector(mListShow), std::vector(mListHide)})
        for (const auto& view : list)
            if (view)
                action(view->Frame());
}

} // namespace brask::uikit
