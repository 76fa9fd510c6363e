#include "media/album/PhotoVideoController.h"

#include "media/album/FilmScreen.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PhotoVideoDataModel, brask::uikit::BaseModel)
DESCRIBE(PhotoVideoController, brask::uikit::BaseController)
DESCRIBE(PhotoVideoView, brask::uikit::BaseView)
DESCRIBE(PhotoVideoShowDataModel, brask::uikit::BaseModel)
DESCRIBE(PhotoVideoShowController, brask::uikit::BaseController)
DESCRIBE(PhotoVideoShowView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void PhotoVideoController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::PhotoVideoDataModel).As<PhotoVideoDataModel>();
    BindMsg(GameCustomEvent::OPEN_PhotoVideo_VIEW, {this, &PhotoVideoController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PhotoVideo_VIEW, {this, &PhotoVideoController::OnCloseView});
}

void PhotoVideoController::SetPhotoVideoCall(const Chosen& chosen) { mPhotoVideoCall = chosen; }

void PhotoVideoController::PhotoVideoCallInvoke(
    int chatType, const List<Shared<JsonPhotoVideoDataList>>& chosen) {
    Chosen call = mPhotoVideoCall; // whoever hears it may open the album again
    OnCloseView();
    call(chatType, chosen);
}

void PhotoVideoController::OnOpenView() {
    if (!mView)
        mView =
            UIManager::Inst()->PushView(EnumUIView::PhotoVideoView).As<brask::uikit::BaseView>();
}

void PhotoVideoController::OnCloseView() {
    mPhotoVideoCall = {};
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

void PhotoVideoView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PhotoVideo/UIPhotoVideo";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

// -- One of them, large ----------------------------------------------------------------------------------------

void PhotoVideoShowDataModel::SetPhotoVideoShowType(int chatType,
                                                    const Shared<JsonPhotoVideoDataList>& item) {
    mPhotoVideoType = chatType;
    mJsonDataList = item;
}

void PhotoVideoShowController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::PhotoVideoShowDataModel).As<PhotoVideoShowDataModel>();
    BindMsg(GameCustomEvent::OPEN_PhotoVideoShow_VIEW,
            {this, &PhotoVideoShowController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW,
            {this, &PhotoVideoShowController::OnCloseView});
}

void PhotoVideoShowController::Show(int chatType, const Shared<JsonPhotoVideoDataList>& item) {
    mDataModel->SetPhotoVideoShowType(chatType, item);
    OnOpenView();
}

void PhotoVideoShowController::Repeat() {
    if (mView)
        mView->Frame()->Get<FilmScreen>()->Repeat();
}

void PhotoVideoShowController::OnOpenView() {
    if (!mView && mDataModel->mJsonDataList)
        mView = UIManager::Inst()
                    ->PushView(EnumUIView::PhotoVideoShowView)
                    .As<brask::uikit::BaseView>();
}

void PhotoVideoShowController::OnCloseView() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

void PhotoVideoShowView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PhotoVideo/UIPhotoVideoShow";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}
