// SoulMatchUI: rings at a house full of people until somebody opens, the tries of the page are over, or the user
// stops. It always ends with a room or a notice.
#pragma once

#include "room/RoomDoors.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class Party_Rand;
class RoomData;
class UserInfoData;

class SoulMatchUI final : public Behaviour {
    DESCRIBED(SoulMatchUI)

    void CloseFun(); // stops looking

    void Created() override;

private:
    void SetRanPre(const Shared<Party_Rand>& record);
    void ShowNum(int tries);
    Routine IETimer();
    void EnterHouse();
    void FailFun();

    void Opens(const Shared<RoomData>& room);
    void Greet(const Shared<UserInfoData>& person);

    void SwingBell();
    Routine circleFun();

    // From the template.
    Ref<engine::Label> txt_time, Title, More;
    Ref<Node> aniObj, circle, LingdangImg; // rings, one of them, and the bell
    List<Ref<engine::Picture>> iconList;   // people who might open
    Ref<Node> Opened, Stop;

    bool isLinking = false;                              // a request is under way
    bool isCutOff_ = false;                              // the last one got no answer
    std::function<bool()> isStill_ = RoomDoors::Still(); // false once the user went elsewhere
};
