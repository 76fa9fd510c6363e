/*
 * Takes pages away on behalf of a token and gives them back. A page is remembered in pages_ only
 * if its KeepAway agrees, and Show calls LetBack on those that the view manager still lists. The
 * lowest layer goes another way: its canvas is made invisible, under a count that all tokens of a
 * world share.
 */
#include "ui/stack/HiddenPages.h"

#include "engine/base/Ending.h"
#include "engine/scene/Frame.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/stack/UIManager.h"

using brask::uikit::BaseView;
using brask::uikit::Emvc;
using brask::uikit::UIManager;

namespace {

// These end by themselves, which they wouldn't while hidden.
constexpr EnumUIView passing[] = {EnumUIView::LoadView,       EnumUIView::LoadJumpView,
                                  EnumUIView::PromptView,     EnumUIView::UINoticeView,
                                  EnumUIView::UIGiftSendView, EnumUIView::MyMessNewsFeedView};

// Tokens that hold the lowest layer. Only the steps from 0 to 1 and from 1 to 0 touch the canvas.
PerWorld<int> buttonsTaken;

bool IsOneOf(const BaseView& page, std::span<const EnumUIView> ids) {
    return std::ranges::count(ids, page.IntViewId(), [](auto id) { return int(id); }) > 0;
}

} // namespace

// Returns a list of its own, so pages can be hidden while walking it even if that changes what
// Shown() holds. Views of the System layer are left out as well.
std::vector<Ref<BaseView>> HiddenPages::Others(std::initializer_list<EnumUIView> but) {
    std::vector<Ref<BaseView>> others;
    for (const auto& view : Emvc::Inst()->ViewMgr()->Shown())
        if (auto page = view.As<BaseView>();
            page && page->ViewCfgData().mRootNodeLayer != UILayer::System &&
            !IsOneOf(*page, passing) && !IsOneOf(*page, but))
            others.push_back(page);
    return others;
}

void HiddenPages::Hide(std::initializer_list<EnumUIView> but) {
    for (const auto& page : Others(but))
        if (page && page->KeepAway(*this))
            pages_.push_back(page);
}

void HiddenPages::HideOne(EnumUIView id) {
    auto page = Emvc::Inst()->ViewMgr()->GetView(id).As<BaseView>();
    if (page && page->KeepAway(*this))
        pages_.push_back(page);
}
void HiddenPages::HideTabs() { HideOne(EnumUIView::HomeView); }

void HiddenPages::HideControlsIf(bool hides) {
    // False gives back everything this token holds, not just the controls.
    if (!hides)
        return Show();
    for (auto controls : {EnumUIView::VechicleOperateView, EnumUIView::UIYueQiView})
        HideOne(controls);
}

void HiddenPages::HideButtons() {
    // A token counts once, however often it asks; otherwise its single Show couldn't bring the
    // count back to 0.
    if (buttons_)
        return;
    buttons_ = UIManager::Inst()->FindRootCanvasNode(UILayer::Default);
    if (buttons_ && ++*buttonsTaken == 1)
        UIManager::Inst()->SetUIRootCanvasActive(false, {.ugui = false, .root = true});
}

void HiddenPages::Show() {
    if (engine::IsEverythingEnding())
        return;
    // If two tokens hold the layer, the first Show takes the count from 2 to 1 and changes
    // nothing; the second reaches 0 and the layer is visible again.
    if (std::exchange(buttons_, nullptr) && --*buttonsTaken == 0)
        UIManager::Inst()->SetUIRootCanvasActive(true, {.ugui = false, .root = true});
    // pages_ is emptied before the first page returns, so a later Show, such as the destructor's,
    // doesn't let the same pages back twice.
    for (const auto& page : std::exchange(pages_, {})) {
        if (!page)
            continue;
        // Pages that have ended don't show again. An error of one mustn't keep the others away.
        const auto& shown = Emvc::Inst()->ViewMgr()->Shown();
        if (std::ranges::find(shown, page) != shown.end())
            engine::Guarded("showing " + page->ViewName(), [&] { page->LetBack(*this); });
    }
}
