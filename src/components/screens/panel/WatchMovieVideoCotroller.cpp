/*
 * Opens and closes the panel on two messages and links the life of its view to the screen it
 * operates. Open first brings up the view and then passes the screen to
 * WatchMovieVideoMono::Enter; when the view is deactivated, Exit lets go of the screen again.
 */
#include "components/screens/panel/WatchMovieVideoCotroller.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(WatchMovieVideoView, brask::uikit::BaseView)
DESCRIBE(WatchMovieVideoCotroller, brask::uikit::BaseController)

using brask::uikit::UIManager;

void WatchMovieVideoCotroller::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::WatchMovieVideoCotrollerOpen, {this, &WatchMovieVideoCotroller::Open});
    BindMsg(GameCustomEvent::WatchMovieVideoCotrollerClose,
            {this, &WatchMovieVideoCotroller::Close});
}

void WatchMovieVideoCotroller::Open(const Any& screen) {
    if (!screen)
        return;
    UIManager::Open(watchMovieVideoView, EnumUIView::WatchMovieVideoView);
    // A payload of another type becomes null, with which Enter only lets go of the former screen.
    if (watchMovieVideoView)
        watchMovieVideoView->WatchMovie->Enter(
            screen.TryAs<Ref<VideoBinderComponent>>().value_or(nullptr));
}

void WatchMovieVideoCotroller::Close() { UIManager::Close(watchMovieVideoView); }

void WatchMovieVideoView::OnCreate() {
    BaseView::OnCreate();
    WatchMovie = Frame()->Get<WatchMovieVideoMono>();
}
void WatchMovieVideoView::OnDeactive() {
    // Runs before the base class, while the view still has its panel.
    if (WatchMovie)
        WatchMovie->Exit();
    BaseView::OnDeactive();
}
