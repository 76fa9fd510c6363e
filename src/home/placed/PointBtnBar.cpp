/*
 * Loads a button from a template, ties it to a node in the world and reports taps on it. Over is
 * the usual way in: it loads and scales the bar, hands icon and callback to PointInit and then
 * sets the height. IsOpen decides by distance and view whether the bar is offered.
 */
#include "home/placed/PointBtnBar.h"

#include "assets/bundles/ResourcesMgr.h"
#include "components/icons/ScreenIcon.h"
#include "engine/ui/Picture.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/UtilTool.h"

namespace Mox_HL {

DESCRIBE(PointBtnBar, FollowBar, FIELDS(iconimg), METHODS(OnClickPoint))

Ref<PointBtnBar> PointBtnBar::GetBar(const std::string& name) {
    auto node =
        brask::assetmanager::ResourcesMgr::LoadAndInst("UI/HL_UI/" + name, ScreenIcon::Layer());
    return node ? node->Get<PointBtnBar>() : nullptr;
}

Ref<PointBtnBar> PointBtnBar::Over(Node& thing, const char* part, float above,
                                   const std::string& icon, const Callback<bool>& callback) {
    auto bar = GetBar("PointBar");
    if (!bar)
        return {};
    auto place = thing.FindDeep(part);
    // A first child named "1.5" sets the scale to 1.5 on each axis. Without a child, or with a
    // size not above 0, the template keeps its own scale.
    if (float size =
            place && place->ChildCount() > 0 ? engine::ToFloat(place->Child(0)->Name()) : 0;
        size > 0)
        bar->ThisNode().SetLocalScale(Vector3::One * size);
    bar->PointInit(place ? place : Ref<Node>(&thing), icon, callback);
    // The part marks the spot itself, so the height counts only when the thing's own node is
    // followed.
    bar->SetFollow(place ? 0 : above);
    return bar;
}

bool PointBtnBar::IsOpen(const Node& thing) {
    constexpr float Reach = 3;
    auto avatar = OwnPlayer();
    if (!avatar)
        return false;
    // Height is left out: 2 across and 2 along make about 2.83, which is within reach on whatever
    // floor.
    Vector3 way = avatar->ThisNode().Position() - thing.Position();
    return Vector2(way.x, way.z).Length() < Reach &&
           UtilTool::IsInView(thing.Position(), CameraController::GetInstance()->GetCamera());
}

void PointBtnBar::PointInit(const Ref<Node>& follower, const std::string& iconname,
                            const Callback<bool>& callback) {
    clickhandle = callback;
    SetIcon(iconname);
    Init(follower);
}
void PointBtnBar::SetIcon(const std::string& iconname) {
    PictureLoader::Show(iconimg, iconname, DownType::Texture);
}
// The flip comes before the call, so the first tap sends true.
void PointBtnBar::OnClickPoint() { clickhandle(click = !click); }

} // namespace Mox_HL
