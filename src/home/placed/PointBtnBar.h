// PointBtnBar: a button on the screen over a placed thing, for who stands near it:
//
//   auto bar = Mox_HL::PointBtnBar::Over(ThisNode(), "playbtn", 0, "write.png", {this, &Board::OnWrite});
//   ...
//   bar->Clear();
#pragma once

#include "editor/tools/FollowBar.h"

namespace engine {
class Picture;
}

namespace Mox_HL {

class PointBtnBar : public FollowBar {
    DESCRIBED(PointBtnBar)

    // Of a template in UI/HL_UI. None without it.
    static Ref<PointBtnBar> GetBar(const std::string& name);
    // Over that part of the thing, whose first child may have a size for a name. Without the part, so many pixels
    // above the thing's middle.
    static Ref<PointBtnBar> Over(Node& thing, const char* part, float above,
                                 const std::string& icon, const Callback<bool>& callback);
    static bool IsOpen(const Node& thing); // in sight, and the user stands near it

    // The callback gets true and false in turn.
    void PointInit(const Ref<Node>& follower, const std::string& iconname,
                   const Callback<bool>& callback);
    void SetIcon(const std::string& iconname);
    void OnClickPoint();

private:
    bool IsOffered() const override { return IsOpen(*mfollowtargt); }

    bool click = false;
    Callback<bool> clickhandle;
    Ref<engine::Picture> iconimg;
};

} // namespace Mox_HL
