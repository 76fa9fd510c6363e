// SingItem: a song that waits, and who will sing it. People can take their own out again, or have it sung next.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
namespace Protos {
struct PointSingData;
}

class SingItem final : public Behaviour {
    DESCRIBED(SingItem)

    void SetItemData(const Protos::PointSingData& song, int index);

private:
    void Stick();
    void Remove();

    int index_ = 0;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> SingName, Singer;
    Ref<Node> MusicIcon, StickButton, RemoveButton; // the mark of who sings
};
