// PartyChooseItem: a party to walk into, on a card of the hall.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class RoomData;

class PartyChooseItem final : public Behaviour {
    DESCRIBED(PartyChooseItem)

    void SetData(const Shared<RoomData>& room);
    void PickOn(); // goes there

private:
    Shared<RoomData> roomData;
    // From the template; the large card has neither topic nor kind.
    Ref<engine::Picture> rawImage_sceneIcon;
    Ref<Node> image_hot, node_tag;
    Ref<engine::Label> txt_tag, txt_humanNum, txt_desc, txt_housetype, txt_name;
};
