// VideoPlayView: plays the film of somebody's show over the page that has it, with a way to make one like it.
// UICreateVideoController opens it: SendMessage(GameCustomEvent::OPEN_VIDEO_VIEW, film).
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class VideoPlayData;
namespace engine {
class Picture;
}

class VideoPlayView final : public brask::uikit::BaseView {
    DESCRIBED(VideoPlayView)
    VideoPlayView()
        : BaseView({.mPrefabPath = "Create/VideoPlayView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnDestroy() override;
    void StartPlay(const Shared<VideoPlayData>& data);

private:
    void ShowVideoTexture(const std::string& url);
    void VideoTextureTween(bool in);
    void VideoTextureClick();
    void TweenCom();
    void ToAnimatorView();

    Ref<engine::Picture> mVideoImage;
    engine::Tween videotextureTween;
    Shared<VideoPlayData> playData;
};

class UICreateVideoController final : public brask::uikit::BaseController {
    DESCRIBED(UICreateVideoController)

    void Init() override;

private:
    void OpenPlayVideoView(const Any& data);

    Ref<VideoPlayView> view_;
};
