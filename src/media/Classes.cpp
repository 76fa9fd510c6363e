#include "media/Classes.h"

#include "config/tables/DataController.h"
#include "core/events/Watcher.h"
#include "media/PersonViewConfig.h"
#include "media/RecordSaveVideoView.h"
#include "media/SaveScenePhotoController.h"
#include "media/album/FilmScreen.h"
#include "media/album/PhotoVideoController.h"
#include "media/album/PhotoVideoProxy.h"
#include "media/album/UIPhotoVideo.h"
#include "media/album/UIPhotoVideoShow.h"

void RegisterMediaClasses() {
    engine::RegisterTypes<PhotoVideoController, PhotoVideoDataModel, PhotoVideoProxy,
                          PhotoVideoView, UIPhotoVideo, UIPhotoVideoList, UIPhotoVideoItem>();
    engine::RegisterTypes<PhotoVideoShowController, PhotoVideoShowDataModel, PhotoVideoShowProxy,
                          PhotoVideoShowView, UIPhotoVideoShow, FilmScreen>();
    engine::RegisterTypes<SaveScenePhotoController, SaveScenePhotoView, RecordSaveVideoView>();
    Watcher::On(DataController::TablesRead, {&PersonViewConfig::Init});
}
