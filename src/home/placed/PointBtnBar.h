// PointBtnBar: a button on the screen over a placed thing, for who stands near it:
//
//   auto bar = Mox_HL::PointBtnBar::GetBar("PointBar");
//   bar->PointInit(board, "write.png", {this, &Board::OnWrite});
//   bar->SetFollow(0);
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
    static bool IsOpen(const Node& thing); // in sight, and the user stands near it

    // The callback gets true and false in turn.
    void PointInit(const Ref<Node>& follower, const std::string& iconname,
                   const Callback<bool>& callback);
    void SetIcon(const std::string& iconname);
    void OnClickPoint();
    void SetFollowPos(bool update) override;

protected:
    void PerFrame() override;

private:
    bool open = false, click = false;
    Callback<bool> clickhandle;
    Ref<engine::Picture> iconimg;
};

} // namespace Mox_HL
