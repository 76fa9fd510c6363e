// MusicBoxBar: the keys of a music box as buttons on the screen, for boxes whose own are hard to reach.
#pragma once

#include "home/placed/PointBtnBar.h"

namespace engine {
class Icon;
}

namespace Mox_HL {

class MusicBoxObject;

class MusicBoxBar final : public PointBtnBar {
    DESCRIBED(MusicBoxBar)

    void OnClickPlay();
    void OnClickAudio();
    void OnClickList();
    void OnClickLeft();
    void OnClickRight();

protected:
    void OnInit(const Ref<Node>& follower) override;

private:
    void Show(); // what the box does now

    Ref<MusicBoxObject> musicbox;
    Ref<engine::Icon> playicon, audioicon;
    Ref<Node> listbtn;
};

} // namespace Mox_HL
