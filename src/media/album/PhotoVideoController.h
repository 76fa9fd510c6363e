// PhotoVideoController: lets the user choose a photo or a film of their album on the server, and shows one large.
//
//   auto album = PhotoVideoController::GetInstance();
//   album->mDataModel->SetPhotoVideoType(PhotoVideoType::ChatPhotoAlbum);
//   album->SetPhotoVideoCall({this, &ChatInput::OnChosen});
//   SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
#pragma once

#include "media/album/JsonPhotoVideoData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

// The last one is for a bottle, which has room for a photo only.
ENUM(PhotoVideoType, PhotoAlbum, ChatPhotoAlbum, DriftBottleAlbum)

class PhotoVideoDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PhotoVideoDataModel)

    void SetPhotoVideoType(PhotoVideoType type) { mPhotoVideoType = type; }
    PhotoVideoType mPhotoVideoType = PhotoVideoType::PhotoAlbum;
};

class PhotoVideoController final : public brask::uikit::BaseController {
    DESCRIBED(PhotoVideoController)
    // Of what kind, a ChatType, and what was chosen.
    using Chosen = Callback<int, List<Shared<JsonPhotoVideoDataList>>>;

    static Ref<PhotoVideoController> GetInstance() { return instance; }

    void Init() override;
    void SetPhotoVideoCall(const Chosen& chosen); // for the next choice only
    // The choice was made: the page closes.
    void PhotoVideoCallInvoke(int chatType, const List<Shared<JsonPhotoVideoDataList>>& chosen);

    Ref<PhotoVideoDataModel> mDataModel;

private:
    void OnOpenView();
    void OnCloseView();

    static inline Ref<PhotoVideoController> instance;
    Ref<brask::uikit::BaseView> mView;
    Chosen mPhotoVideoCall;
};

class PhotoVideoView final : public brask::uikit::BaseView {
    DESCRIBED(PhotoVideoView)
    PhotoVideoView()
        : BaseView({.mPrefabPath = "PhotoVideo/UIPhotoVideo",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

// -- One photo or film of a message, over the whole screen -------------------------------------------------------

class PhotoVideoShowDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PhotoVideoShowDataModel)

    void SetPhotoVideoShowType(int chatType, const Shared<JsonPhotoVideoDataList>& item);
    int mPhotoVideoType = 0;
    Shared<JsonPhotoVideoDataList> mJsonDataList;
    bool playsAtOnce = false; // a film, without a tap
};

class PhotoVideoShowController final : public brask::uikit::BaseController {
    DESCRIBED(PhotoVideoShowController)

    static Ref<PhotoVideoShowController> GetInstance() { return instance; }

    void Init() override;
    void Show(int chatType, const Shared<JsonPhotoVideoDataList>& item);
    void Play(const Shared<JsonPhotoVideoDataList>& film); // opens it, and it begins at once
    void Repeat(); // the film that shows, until it is closed

    Ref<PhotoVideoShowDataModel> mDataModel; // for who opens it by its message

private:
    void OnOpenView();
    void OnCloseView();

    static inline Ref<PhotoVideoShowController> instance;
    Ref<brask::uikit::BaseView> mView;
};

class PhotoVideoShowView final : public brask::uikit::BaseView {
    DESCRIBED(PhotoVideoShowView)
    PhotoVideoShowView()
        : BaseView({.mPrefabPath = "PhotoVideo/UIPhotoVideoShow",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};
