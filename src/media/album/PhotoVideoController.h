// PhotoVideoController: lets the user choose a photo or a film of their album on the server, and shows one large.
//
//   auto album = PhotoVideoController::GetInstance();
//   album->mDataModel->SetPhotoVideoType(PhotoVideoType::ChatPhotoAlbum);
//   album->SetPhotoVideoCall({this, &ChatInput::OnChosen});
//   SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

ENUM(PhotoVideoType, PhotoAlbum, ChatPhotoAlbum, DriftBottleAlbum)

// Of the album.
class JsonPhotoVideoDataList final : public Record {
    DESCRIBED(JsonPhotoVideoDataList)

    Text album_id;
    Text album_url; // the photo or film itself
    Text create_time;
    Text album_url_show; // a small picture of it
};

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

    Ref<PhotoVideoDataModel> mDataModel;

private:
    static inline Ref<PhotoVideoController> instance;
};

// One photo or film of a message, over the whole screen.
class PhotoVideoShowController final : public brask::uikit::BaseController {
    DESCRIBED(PhotoVideoShowController)

    static Ref<PhotoVideoShowController> GetInstance() { return instance; }

    void Init() override;
    void Show(int chatType, const Shared<JsonPhotoVideoDataList>& item);

private:
    static inline Ref<PhotoVideoShowController> instance;
};
