/*
 * Opens the comment page on a message and passes on the id that came with it. Both controllers
 * share Opens and differ in the message and the page.
 */
#include "social/posts/UIPinLunCtr.h"

#include "social/posts/PinLunPlane.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPinLunView, brask::uikit::BaseView)
DESCRIBE(UIPinLunView2, UIPinLunView)
DESCRIBE(UIPinLunCtr, brask::uikit::BaseController)
DESCRIBE(UIPinLunCtr2, UIPinLunCtr)

using brask::uikit::UIManager;

void UIPinLunCtr::Opens(GameCustomEvent message, EnumUIView view) {
    BaseController::Init();
    BindMsg(message, {this, [=, this](const Any& id) {
                          // The page has to open before the event goes out, because its panel
                          // starts listening to PinLunId only when it is created.
                          UIManager::Open(uIPinLunView, view);
                          Watcher::Dispatch(PinLunId, id.As<std::string>());
                      }});
    // Closes when the user goes elsewhere, also home after a lost link.
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW,
            {this, [this](const Any&) { UIManager::Close(uIPinLunView); }});
}

void UIPinLunView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Get<PinLunPlane>()->SetCloseFun(
        {this, [this] { UIManager::Inst()->CloseView(this); }});
}
