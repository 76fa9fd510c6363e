// VideoPlayData: a film for the page that plays it: SendMessage(GameCustomEvent::OPEN_VIDEO_VIEW, film).
#pragma once

namespace engine {
class Texture;
}

class VideoPlayData final : public Record {
    DESCRIBED(VideoPlayData)

    Ref<engine::Texture> startTex; // until it plays
    Text url;
    // When the user makes a show like it: into the animation maker, and back from it.
    Callback<> inAction, backAction;
    Text showid, uid; // the show and its author
};
