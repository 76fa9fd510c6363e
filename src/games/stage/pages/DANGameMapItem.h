// DANGameMapItem: the door to one stage of a match, as they run past before each stage. The one that is played next grows
// and says what it is.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace DANGame {

class DANGameRoomData;

class DANGameMapItem final : public Behaviour {
    DESCRIBED(DANGameMapItem)

    void InitMap(const Shared<DANGameRoomData>& room);
    void ShowInfor(const Callback<>& action); // once it has grown and says it
    void Dim(bool on);

private:
    Ref<engine::Picture> icon; // from the template
    Ref<Node> dim, inforpan;
    Ref<engine::Label> gamename, gamedesctext, gametype;
    Shared<DANGameRoomData> mroomdata;
};

} // namespace DANGame
