/*
 * Turns five colliders above a music box into keys. Each frame PerFrame decides whether the keys
 * are open, turns them to the camera and casts a ray for each finger that has just come down; a
 * key that is hit becomes a call on the box. The box answers through its changed listeners, which
 * run Show, so the bar keeps no play state of its own. InitBuild has to come first, as the keys
 * stay closed without a box.
 */
#include "home/musicbox/MusicBoxBar3D.h"

#include "assets/bundles/ResourcesMgr.h"
#include "components/icons/ScreenIcon.h"
#include "editor/input/InputManger.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/placed/PointBtnBar.h"
#include "player/CameraInputTouch.h"

namespace Mox_HL {

DESCRIBE(MusicBoxBar3D, Behaviour,
         FIELDS(playcollider, leftcollider, rightcollider, audiocollider, listcollider, barpan))

static int KeyLayer() { return engine::Layers::Number("AIPlayer"); }

// Goes down the whole tree because the ray in RaClickCheck meets this layer only; a key left on
// another layer couldn't be pressed.
static void SetLayers(Node& node) {
    node.SetLayer(KeyLayer());
    for (Node* below : node.Children())
        SetLayers(*below);
}

Ref<MusicBoxBar3D> MusicBoxBar3D::GetBar(const std::string& name, const Ref<Node>& parent) {
    auto node = brask::assetmanager::ResourcesMgr::LoadAndInst("UI/HL_UI/" + name, parent);
    return node ? node->Get<MusicBoxBar3D>() : nullptr;
}

void MusicBoxBar3D::InitBuild(const Ref<MusicBoxObject>& build) {
    musicbox = build;
    barpan->SetActive(false);
    SetLayers(*barpan); // which the box's own camera leaves out
    musicbox->changed.Add({this, &MusicBoxBar3D::Show});
    // The listener hears later changes only, so the present state is drawn once here.
    Show();
}

void MusicBoxBar3D::Show() {
    // Each key needs two children in this order: its usual look, then the other one.
    auto look = [](const Ref<engine::Collider>& key, bool isOther) {
        key->ThisNode().Child(0)->SetActive(!isOther);
        key->ThisNode().Child(1)->SetActive(isOther);
    };
    look(playcollider, musicbox->isplaying());
    look(audiocollider, !musicbox->isaudio);
    listcollider->ThisNode().SetActive(musicbox->showeditor); // it would do nothing elsewhere
}

// In a room, and while it is built.
static bool IsWorldAt(Vector2 pixel) {
    return CameraInputTouch::IsWorldAt(pixel) || engine::Pointers::At(pixel)->Get<InputManger>();
}

// The keys show what they do at one side only.
void MusicBoxBar3D::FaceViewer() {
    auto camera = engine::Camera::Main();
    const Vector3 way = camera ? camera->ThisNode().Position() - ThisNode().Position() : Vector3();
    // Measured against this node, not barpan, so that turning barpan never changes the result.
    // With Forward (0, 0, 1) and the camera 3 behind, the product is -3 and the keys turn by 180.
    // Without a camera it is 0 and they stay.
    const bool isBehind = Vector3::Dot(way, ThisNode().Forward()) < 0;
    barpan->SetLocalAngles({0, isBehind ? 180.f : 0.f, 0});
}

void MusicBoxBar3D::PerFrame() {
    // Like all that lies over things, they are in no photo.
    bool open = musicbox && ScreenIcon::IsLayerShown() && PointBtnBar::IsOpen(musicbox->ThisNode());
    barpan->SetActive(open);
    if (!open)
        return;
    FaceViewer();
    for (const auto& finger : engine::Pointers::Down())
        if (finger.began && IsWorldAt(finger.position) && RaClickCheck(finger.position) &&
            finger.on)
            engine::Pointers::Forget(*finger.on); // it would choose what lies behind the key
}

// Presses the key as well as finding it, so one call is one tap. Keys of other boxes share the
// layer, hence the check that the hit lies under this bar.
bool MusicBoxBar3D::RaClickCheck(Vector2 checkpos) {
    constexpr float Far = 100;
    auto camera = engine::Camera::Main();
    auto hit = camera
                   ? engine::Physics::CastRay(camera->ScreenToRay(checkpos), Far, 1 << KeyLayer())
                   : std::nullopt;
    if (!hit || !hit->collider->ThisNode().IsUnder(*barpan))
        return false;
    OnClickBar(hit->collider);
    return true;
}

void MusicBoxBar3D::OnClickBar(const Ref<engine::Collider>& collider) {
    if (collider == playcollider)
        musicbox->isplaying() ? musicbox->Stop() : musicbox->Play(musicbox->playindex);
    else if (collider == leftcollider)
        musicbox->OnClickLeftPage();
    else if (collider == rightcollider)
        musicbox->OnClickRightPage();
    else if (collider == audiocollider)
        musicbox->OnClickAudio(musicbox->isaudio);
    else if (collider == listcollider)
        musicbox->OnClickList();
}

} // namespace Mox_HL
