/*
 * Calls a player's stop callback when another page has come to lie over its own. Watch stores the
 * callback, Created listens for opening pages, and half a second after one opens Covers looks at
 * what is in front.
 */
#include "ui/widgets/PageAbove.h"

#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "ui/mvc/BaseView.h"
#include "ui/widgets/BackKey.h"

using brask::uikit::BaseView;

DESCRIBE(PageAbove, Behaviour)

void PageAbove::Watch(Node& player, const Callback<>& stop) {
    player.GetOrAdd<PageAbove>()->stop_ = stop;
}

void PageAbove::Created() { Watcher::On(BaseView::PageOpens, {this, &PageAbove::OnPageOpens}); }

void PageAbove::OnPageOpens(const Ref<Node>&) {
    constexpr float UntilItIsThere = 0.5f;
    engine::CallLater(this, UntilItIsThere, {this, &PageAbove::StopIfCovered});
}

// None if the page is hidden.
static Ref<Node> PageOf(Node& node) {
    const auto canvas = engine::Canvas::Of(node);
    if (!canvas)
        return nullptr;
    const Ref<Node> layer(&canvas->Root().ThisNode());
    // Climbs to the node right below the canvas root, which is taken as the page.
    Ref<Node> page(&node);
    while (page->Parent() && page->Parent() != layer)
        page = page->Parent();
    return page;
}

bool PageAbove::Covers(Node& page) {
    const auto back = BackKey::Button(BackKey::When::NotBusy);
    const auto front = back ? PageOf(back->ThisNode()) : nullptr;
    // The page in front is the one with the current back button; without such a button nothing is
    // covered. A backdrop in it marks a sheet or question. For a hidden player PageOf gives none,
    // so a front page without backdrop covers it.
    return front && front != PageOf(page) && !front->GetBelow<engine::Backdrop>();
}

void PageAbove::StopIfCovered() {
    if (Covers(ThisNode()))
        stop_();
}
