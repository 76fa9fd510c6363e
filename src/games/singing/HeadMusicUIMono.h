// HeadMusicUIMono: one of the heads of those who sing next: its tap opens their card. The first one sings. A free place
// opens the songs.
#pragma once

namespace engine {
class Picture;
}
namespace Protos {
struct PointSingData;
}

class HeadMusicUIMono final : public Behaviour {
    DESCRIBED(HeadMusicUIMono)

    void SetInfo(const Protos::PointSingData* song); // null: a free place

private:
    void OpenCard();
    void OpenSongs();

    std::string userId_;
    Ref<Node> Ima1, Ima2, ycz; // somebody; a free place; the mark of who sings
    Ref<engine::Picture> Icon;
};
