#include "media/album/PhotoVideoController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(JsonPhotoVideoDataList, Record, FIELDS(album_id, album_url, create_time, album_url_show))
DESCRIBE(PhotoVideoDataModel, brask::uikit::BaseModel)
DESCRIBE(PhotoVideoController, brask::uikit::BaseController)
DESCRIBE(PhotoVideoShowController, brask::uikit::BaseController)

void PhotoVideoController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = Create<PhotoVideoDataModel>();
}
void PhotoVideoController::SetPhotoVideoCall(const Chosen&) { NotYetBuilt(); }

void PhotoVideoShowController::Init() {
    BaseController::Init();
    instance = this;
}
void PhotoVideoShowController::Show(int, const Shared<JsonPhotoVideoDataList>&) {
    FeatureDoor::NotYetBuilt();
}
