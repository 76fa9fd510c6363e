/*
 * Turns messages into opening and closing two pages, the report page and the sheet of a post. Both
 * are opened by the same steps: do nothing if one is showing, close a leftover, open a new one and
 * give it its subject. A move to a room closes both.
 */
#include "ugc/report/AccusationController.h"

#include "social/feed/MoreView.h"
#include "ugc/report/AccusationView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(Accusation, Record, FIELDS(user_id, post_id, reason))
DESCRIBE(AccusationController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// The reason stays empty here; AccusationView fills it in when the user chooses one.
Shared<Accusation> Accusation::Of(const std::string& user_id, const std::string& post_id) {
    auto accusation = Create<Accusation>();
    accusation->user_id = user_id;
    accusation->post_id = post_id;
    return accusation;
}

void AccusationController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::ON_OPEN_REPORT_OTHER, {this, &AccusationController::OnOpen});
    BindMsg(GameCustomEvent::ON_HIDE_REPORT_OTHER, {this, &AccusationController::OnCloseView});
    BindMsg(GameCustomEvent::ON_OPEN_MORE, {this, &AccusationController::OnOpenMore});
    BindMsg(GameCustomEvent::ON_CLOSE_MORE, {this, &AccusationController::OnCloseMore});
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, [this](const Any&) { // they go to a room
                                                  OnCloseView();
                                                  OnCloseMore();
                                              }});
}

void AccusationController::OnOpen(const Any& accusation) {
    if (view && view->IsShow()) // opened by a second finger
        return;
    UIManager::Close(view); // a hidden one about somebody else
    // Start runs only if Open succeeds, and gives the page its subject before the user can report
    // anything.
    if (UIManager::Open(view, EnumUIView::AccusationView))
        view->Start(accusation.As<Shared<Accusation>>());
}

void AccusationController::OnCloseView() { UIManager::Close(view); }

void AccusationController::OnOpenMore(const Any& accusation) {
    if (mView && mView->IsShow())
        return;
    UIManager::Close(mView);
    // The argument goes on as it came, not unpacked as in OnOpen, so its type is a matter between
    // the sender and MoreView.
    if (UIManager::Open(mView, EnumUIView::MoreView))
        mView->Start(accusation);
}

void AccusationController::OnCloseMore() { UIManager::Close(mView); }
