/*
 * Keeps the scene's screens by guid and passes a chosen film on to the one it is meant for.
 * VideoBinderComponent::Enter fills CurrenSceneVideoInfo, PushVideoInfo looks the screen up there,
 * and Clear empties it with the scene.
 */
#include "components/screens/ScreenReceiveData.h"

#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "proto/clients.pb.h"
#include "scene/document/CustomSceneInfo.h"

DESCRIBE(ScreenReceiveData, AnimatorEditor::SingleClass<ScreenReceiveData>)

void ScreenReceiveData::GetCurrentVideos(const std::string&, const Shared<CustomSceneInfo>&,
                                         const Callback<>& com) {
    com();
}

void ScreenReceiveData::PushRoomVideoState(const std::string& guid, const std::string& url, bool,
                                           int lenth) {
    CurrenPlay[guid] = {url, lenth, false};
}

void ScreenReceiveData::PushVideoInfo(const Protos::PushRoomVideo& video) {
    // The guid may be unknown, or its element gone while the entry remains, hence the two checks
    // before the screen is looked for.
    const auto* element = CurrenSceneVideoInfo.Get(video.Guid);
    auto screen =
        element && *element ? (*element)->ThisNode().GetBelow<VideoBinderComponent>() : nullptr;
    if (!screen)
        return;
    auto film = Create<ScreenVideoSelect>();
    film->video_type = video.VideoType;
    film->video_url = video.VideoUrl;
    film->isaddLink = true;
    film->type = video.Type;
    // The film joins the list before it plays, as the screen finds the next film by the place of
    // the current one; a film outside the list would be followed by the first.
    screen->data->screenVideos.push_back(film);
    screen->VideoPlay(film);
}

void ScreenReceiveData::Clear() {
    CommonSceneVideoData.clear();
    CurrenSceneVideoInfo.clear();
}
