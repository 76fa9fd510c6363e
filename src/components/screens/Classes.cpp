/*
 * Registers the types of the screens with the engine, then sets up the video screen, which needs
 * more than a plain registration: a component made by class with a trigger, and a listener for the
 * films others choose.
 */
#include "components/Classes.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/screens/PauseIcon.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/VideoBinderSaveData.h"
#include "components/screens/panel/ChatVideoPlay.h"
#include "components/screens/panel/ScreenItemUI.h"
#include "components/screens/panel/VideoAppGirdScroll.h"
#include "components/screens/panel/VideoCategoryItem.h"
#include "components/screens/panel/WatchMovieHistoryScroolView.h"
#include "components/screens/panel/WatchMovieVideoCotroller.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "components/screens/panel/WatchMovieVideoScrollView.h"

using namespace ObjComponentConfig;

void ComponentClasses::Screens() {
    engine::RegisterTypes<PauseIcon, VideoBinderSaveData>();
    engine::RegisterTypes<WatchMovieVideoCotroller, WatchMovieVideoView, WatchMovieVideoMono,
                          WatchMovieVideoScrollView, WatchMovieVideoItem,
                          WatchMovieHistoryScroolView, WatchMovieHistoryItem, VideoCategoryItem>();
    engine::RegisterTypes<ChatVideoPlay, ChatSliderVideoRefresh, ScreenItemUI, VideoAppGirdScroll,
                          VideoDrItem>();
    // Ties the component to the element class VideoBinderSave, the same class by which
    // VideoBinderComponent later finds all screens of the scene.
    PAEditorComponentExtension::Make<VideoBinderComponent>(ComponentClass::VideoBinderSave,
                                                           {.type = TriggerType::Enter});
    // One listener serves all screens, as the static handler finds the right one by the guid in
    // the message.
    VideoBinderComponent::Share();
}
