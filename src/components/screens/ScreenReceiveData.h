// ScreenReceiveData: the screens of the scene and what is known of them.
// Not in use yet: GetCurrentVideos, PushRoomVideoState.
#pragma once

#include "components/screens/ScreenVideoSelect.h"
#include "core/Singleton.h"

class CustomSceneInfo;
class SceneElement;
namespace Protos {
struct PushRoomVideo;
}

class ScreenReceiveData final : public AnimatorEditor::SingleClass<ScreenReceiveData> {
    DESCRIBED(ScreenReceiveData)
    using ScreenVideoSelect = AnimatorEditor::ScreenVideoSelect;

    struct RoomVideo {
        std::string url;
        int lenth = 0;
        bool statue = false;
    };

    // Each screen asks for its own films; whoever builds a scene goes on at once.
    void GetCurrentVideos(const std::string& roomid, const Shared<CustomSceneInfo>& info,
                          const Callback<>& com);
    void PushRoomVideoState(const std::string& guid, const std::string& url, bool pause, int lenth);
    void PushVideoInfo(const Protos::PushRoomVideo& video);
    void Clear(); // with the scene

    List<Shared<ScreenVideoSelect>> CommonSceneVideoData;
    std::string roomVideoList = "room/roomVideoList", roomVideoPlay = "room/roomVideoPlay";
    std::string CurrentRoomid;
    Map<std::string, Ref<SceneElement>> CurrenSceneVideoInfo; // by guid
    Map<std::string, RoomVideo> CurrenPlay;
};
