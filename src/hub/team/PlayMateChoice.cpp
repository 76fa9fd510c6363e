/*
 * Opens and closes one page for a derived controller, which names the page and its two messages
 * through Bind. A jump to a room closes it like the closing message.
 */
#include "hub/team/PlayMateChoice.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PlayMateChoice, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PlayMateChoice::Bind(EnumUIView page, Event opens, Event closes) {
    page_ = page;
    BindMsg(opens, {this, &PlayMateChoice::OnOpenView});
    BindMsg(closes, {this, &PlayMateChoice::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PlayMateChoice::OnCloseView});
}

void PlayMateChoice::OnOpenView() {
    // Lists are dropped before a new page reads them; a page already there keeps its own.
    if (!mView)
        Forget();
    if (UIManager::Open(mView, page_))
        mView->Frame()->FindDeep("Back")->Get<engine::Button>()->clicked.Add(
            {this, &PlayMateChoice::OnCloseView});
}
void PlayMateChoice::OnCloseView() { UIManager::Close(mView); }
