/*
 * Makes the classes for photos, films, recordings and the studio known to the engine, and ties
 * them to the rest of the program. The first half lists types by area. The second half hands over
 * functions: one for a change of language, several that tell which media page is open, and one for
 * the end of a visit. Nothing is opened here; those functions look up their pages when they are
 * called.
 */
#include "media/Classes.h"

#include "config/language/LanguageShown.h"
#include "core/world/Visit.h"
#include "games/singing/ReadKRCFile.h"
#include "media/OnlineVideoPlayer.h"
#include "media/PersonViewConfig.h"
#include "media/RecordSaveVideoView.h"
#include "media/SaveScenePhotoController.h"
#include "media/album/FilmScreen.h"
#include "media/album/PhotoVideoController.h"
#include "media/album/PhotoVideoProxy.h"
#include "media/album/UIPhotoVideo.h"
#include "media/album/UIPhotoVideoShow.h"
#include "media/photo/PhotoGraphController.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/photo/PhotoTagBar.h"
#include "media/publish/RelasePhotoController.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/publish/SelectPhoto.h"
#include "media/recording/RecordMusicBar.h"
#include "media/recording/RecordMusicView.h"
#include "media/recording/RecordVideoController.h"
#include "media/recording/RecordVideoForm.h"
#include "media/recording/RecordVideoMainForm.h"
#include "media/recording/recordvideotime.h"
#include "media/shows/DongTaiPTK.h"
#include "media/shows/PTKMgr.h"
#include "media/shows/UIDDTCtr.h"
#include "media/studio/PTKEnterView.h"
#include "media/studio/PTKViewScene.h"
#include "media/studio/PostVideo.h"
#include "media/studio/StudioPlaces.h"
#include "media/studio/StudioSong.h"
#include "media/studio/StudioTake.h"
#include "media/studio/UIPTKCtr.h"
#include "media/studio/UIPTKMusicCtr.h"
#include "media/studio/UIPostVideoControl.h"
#include "media/video/GuideVideoController.h"
#include "media/video/GuideVideoForm.h"
#include "media/video/VideoPlayView.h"
#include "social/CloseForRooms.h"

void RegisterMediaClasses() {
    // The lists are template arguments, so a class that is renamed or removed stops the build here
    // instead of failing at run time. Each name needs its declaration from one of the headers
    // above.
    engine::RegisterTypes<PhotoVideoController, PhotoVideoDataModel, PhotoVideoProxy,
                          PhotoVideoView, UIPhotoVideo, UIPhotoVideoList, UIPhotoVideoItem>();
    engine::RegisterTypes<PhotoVideoShowController, PhotoVideoShowDataModel, PhotoVideoShowProxy,
                          PhotoVideoShowView, UIPhotoVideoShow, FilmScreen>();
    engine::RegisterTypes<SaveScenePhotoController, SaveScenePhotoView, RecordSaveVideoView>();
    engine::RegisterTypes<PhotoGraphController, PhotoGraphForm, PhotoGraphItem, PhotoGraphView,
                          PhotoTagBar, RelasePhotoController, RelasePhotoForm, RelasePhotoView,
                          SelectPhoto>();
    engine::RegisterTypes<RecordVideoController, RecordVideoView, RecordVideoMainForm,
                          RecordVideoForm, RecordTouchMain, RecordMusicView, RecordMusicItem,
                          RecordMusicBar, RecordMusicEditor, recordvideotime>();
    engine::RegisterTypes<GuideVideoController, GuideVideoView, GuideVideoForm,
                          UICreateVideoController, VideoPlayView, OnlineVideoPlayer>();
    engine::RegisterTypes<AniCtr, Reduvavu_Ani, PTKController, PTKMgr, DongTaiPTK, UIDDTCtr,
                          UIDDTView>();
    // ReadKRCFile is listed with the studio although its header lies with the singing games.
    engine::RegisterTypes<PTKEnterView, PTKViewScene, ReadKRCFile, StudioMoves, StudioPlaces,
                          StudioSong, StudioTake, UIPKGEnterView, UIPTKCtr, UIPTKView>();
    engine::RegisterTypes<PTKMusicItem, PTKMusicView, UIPTKMusicCtr, UIPTKMusicView>();
    engine::RegisterTypes<PostVideo, UIPostVideoControl, UIPostVideoControl2, UIPostView,
                          UIPostView2>();
    // PersonViewConfig keys its lists by translated names, so they have to be built again when the
    // language changes.
    Watcher::On(LanguageShown, {&PersonViewConfig::OnLanguage});
    UIDDTCtr::Register();
    // The lambdas capture nothing and ask for the instance on each call. A pointer taken here
    // would miss pages that are made later.
    Whereabouts::Register([]() -> Ref<Whereabouts> {
        auto hall = UIDDTCtr::Instance();
        // The controller alone isn't enough: without a view the answer is null, as if there were
        // no hall.
        return hall && hall->View() ? hall : nullptr;
    });
    // The return type is written out so that whatever Open() returns is handed on as a
    // Ref<Whereabouts>, the same type for each of these lambdas.
    Whereabouts::Register([]() -> Ref<Whereabouts> { return PTKViewScene::Open(); });
    LeadsBack(&UIDDTCtr::LeadsBack);
    Whereabouts::Register([]() -> Ref<Whereabouts> { return RecordVideoForm::Touched(); });
    Whereabouts::Register([]() -> Ref<Whereabouts> { return RecordSaveVideoView::Instance(); });
    // Ties KeepFilm() to the end of a visit, at the stage Visit::Doing.
    Visit::Ends(Visit::Doing, &RecordSaveVideoView::KeepFilm);
    Whereabouts::Register(&PhotoGraphForm::Touched);
    Whereabouts::Register([]() -> Ref<Whereabouts> { return RelasePhotoForm::Instance(); });
    Whereabouts::Register(&UIPostView::Current);
}
