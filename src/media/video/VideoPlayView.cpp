/*
 * Plays one film in a view that grows in and shrinks away, and leads from it to the studio.
 * StartPlay shows the film's start picture and asks for the download; the player begins when that
 * ends, provided the film is still wanted. playData holds the wanted film: a tap clears it, which
 * keeps a late download from playing and tells OnDestroy that the player was stopped already. The
 * view closes after shrinking, or at once on the way to the studio.
 */
#include "media/video/VideoPlayView.h"

#include "assets/download/DownLoadController.h"
#include "engine/controls/Button.h"
#include "engine/ui/Picture.h"
#include "media/VideoPlayData.h"
#include "media/studio/UIPTKCtr.h"
#include "media/video/VideoPlayerManager.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(VideoPlayView, brask::uikit::BaseView)
DESCRIBE(UICreateVideoController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UICreateVideoController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_VIDEO_VIEW, {this, &UICreateVideoController::OpenPlayVideoView});
}

void UICreateVideoController::OpenPlayVideoView(const Any& data) {
    // Data of another type counts as no film, and the view doesn't open.
    auto film = data.TryAs<Shared<VideoPlayData>>().value_or(nullptr);
    if (!film)
        return;
    UIManager::Open(view_, EnumUIView::VideoPlayView);
    if (view_)
        view_->StartPlay(film);
}

void VideoPlayView::OnCreate() {
    BaseView::OnCreate();
    auto texture = Frame()->Find("videoTexture");
    mVideoImage = texture->Get<engine::Picture>();
    texture->Get<engine::Button>()->clicked.Add({this, &VideoPlayView::VideoTextureClick});
    Frame()->Find("sameBtn")->Get<engine::Button>()->clicked.Add(
        {this, &VideoPlayView::ToAnimatorView});
}

void VideoPlayView::OnDestroy() {
    // This stops the player when the view goes without a tap on the film, as on the way to the
    // studio.
    if (playData)
        VideoPlayerManager::GetInstance()->Stop();
    BaseView::OnDestroy();
}

void VideoPlayView::StartPlay(const Shared<VideoPlayData>& data) {
    playData = data;
    mVideoImage->SetTexture(data->startTex);
    ShowVideoTexture(data->url);
}

void VideoPlayView::ShowVideoTexture(const std::string& url) {
    Log::Info("开始播放");
    VideoTextureTween(true);
    // A tap closes the view while the film still loads, which may take minutes.
    auto loading = Frame()->Find("Loading");
    loading->SetActive(true);
    auto play = [=, this, film = playData](bool isThere) {
        // `film` is what playData was when the download began. After a tap playData is null, and
        // after another StartPlay it is another film. Both end here, before the loading sign is
        // touched, which may belong to the newer film by then.
        if (playData != film)
            return;
        loading->SetActive(false);
        if (!isThere)
            return Toast("当前视频播放错误");
        auto goOn = [] {
            Log::Info("播放完成");
            VideoPlayerManager::GetInstance()->GoOn();
        };
        auto player = VideoPlayerManager::GetInstance();
        player->Play(mVideoImage, DownLoadController::FilmFile(url), {this, goOn}, false, 1);
        player->FitFilm();
    };
    DownLoadController::GetInstance()->AlbunVideoDown(url, {this, play}, DownType::Album);
}

void VideoPlayView::VideoTextureTween(bool in) {
    constexpr float seconds = 0.5f;
    // A tap may come while the view still grows. Without this, both tweens would set the scale at
    // once.
    videotextureTween.Kill();
    // Growing starts from nothing, while shrinking starts from whatever size has been reached, so
    // an early tap causes no jump.
    if (in)
        Frame()->SetLocalScale({});
    videotextureTween = engine::ScaleTo(Frame(), in ? Vector3(1, 1, 1) : Vector3(), seconds);
    if (!in)
        videotextureTween.OnComplete({this, &VideoPlayView::TweenCom});
}

void VideoPlayView::VideoTextureClick() {
    playData = nullptr; // a film that still loads doesn't begin any more
    VideoPlayerManager::GetInstance()->Stop();
    VideoTextureTween(false);
    Log::Info("停止播放");
}

void VideoPlayView::TweenCom() {
    mVideoImage->SetTexture(nullptr);
    UIManager::Inst()->CloseView(this);
}

void VideoPlayView::ToAnimatorView() {
    // After a tap the view can still be seen for half a second while it shrinks; the button does
    // nothing then.
    if (!playData)
        return;
    // Closing may destroy the view and playData with it, so a reference of its own keeps the film
    // for the message, which needs nothing else from the view.
    auto film = playData;
    TweenCom();
    ::SendMessage(GameCustomEvent::OPEN_PTK, UIPTKCtr::Opening{.show = film->showid,
                                                               .author = film->uid,
                                                               .entered = film->inAction,
                                                               .left = film->backAction});
}
