// WatchMovieVideoCotroller: opens and closes the panel with which one operates a room's screen.
//
//   SendMessage(GameCustomEvent::WatchMovieVideoCotrollerOpen, Ref<VideoBinderComponent>(screen));
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class WatchMovieVideoMono;

// The popup that holds the panel; it passes the view's creation and end on to WatchMovieVideoMono.
class WatchMovieVideoView final : public brask::uikit::BaseView {
    DESCRIBED(WatchMovieVideoView)
    WatchMovieVideoView()
        : BaseView({.mPrefabPath = "WatchMovieVideo/WatchMovieVideo",
                    .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnDeactive() override;

    // Found in OnCreate, so it is null before that.
    Ref<WatchMovieVideoMono> WatchMovie;
};

class WatchMovieVideoCotroller final : public brask::uikit::BaseController {
    DESCRIBED(WatchMovieVideoCotroller)

    void Init() override;

private:
    // Ignores an empty payload; otherwise it expects a Ref to a VideoBinderComponent.
    void Open(const Any& screen);
    void Close();

    // Handed to both UIManager::Open and UIManager::Close.
    Ref<WatchMovieVideoView> watchMovieVideoView;
};
