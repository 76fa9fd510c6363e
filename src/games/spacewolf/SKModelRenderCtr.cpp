/*
 * Renders copies of one or two avatars into a texture that panels can show. SetRenderModel clears
 * whoever stood there, wakes or builds the camera, places the copies and tells the listeners of
 * changed. The panel that asked last owns the picture, and ClearModel obeys only that one. Camera
 * and texture are kept between uses and go only with a full Reset.
 */
#include "games/spacewolf/SKModelRenderCtr.h"

#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "games/spacewolf/SKUser.h"
#include "games/spacewolf/SKmessages.h"
#include "player/others/AvatarOf.h"
#include "scene/light/OwnLight.h"
#include "util/GameTool.h"

DESCRIBE(SKModelRenderCtr, CSingletion<SKModelRenderCtr>)

SKModelRenderCtr::SKModelRenderCtr() {
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKModelRenderCtr::Reset});
}

// Made on first demand, by a panel or by InitCamera, whichever comes first, so both share one
// texture.
const Ref<engine::RenderTexture>& SKModelRenderCtr::Picture() {
    if (!renderTexture)
        renderTexture = Create<engine::RenderTexture>(1536, 1024);
    return renderTexture;
}

void SKModelRenderCtr::InitCamera() {
    if (cameraobj)
        return cameraobj->SetActive(true);
    cameraobj = OwnLight::Build("Preview/ShipPortrait");
    DestroyNow(cameraobj->Find("Light")); // it would also shine on the ship
    const int layer = cameraobj->Layer();
    GameTool::SetLayer(layer, cameraobj);
    auto camera = cameraobj->GetBelow<engine::Camera>();
    // Camera and light work on a single layer, which Stand gives to the copies too. Layer 9, for
    // instance, makes the mask 512. A copy left on another layer wouldn't be in the picture.
    camera->layers = 1 << layer;
    camera->target = Picture();
    cameraobj->GetBelow<engine::Light>()->layers = 1 << layer;
}

Ref<Node> SKModelRenderCtr::Stand(const Shared<SKUser>& user, float aside, float angle,
                                  const std::string& aniname) {
    auto avatar = AvatarOf(user->UserId);
    auto model = avatar ? avatar->CopyModel() : nullptr;
    // Empty if the avatar is gone or gives no copy; SetRenderModel uses that to find who is
    // absent.
    if (!model)
        return {};
    model->SetActive(true);
    model->SetPosition({aside, 99.15f, 2.06f});
    model->SetAngles({0, angle, 0});
    GameTool::SetLayer(cameraobj->Layer(), model);
    auto animator = model->Get<engine::Animator>();
    if (animator && !aniname.empty()) {
        animator->Play(aniname);
        animator->speed = 0.5f;
    }
    return model;
}

void SKModelRenderCtr::SetRenderModel(const Behaviour* panel, const Shared<SKUser>& one,
                                      const Shared<SKUser>& other, const std::string& aniname) {
    // Passes the stored owner, so the old picture goes whichever panel showed it. Listeners then
    // hear changed twice: for the clearing and for the new picture.
    ClearModel(by_);
    by_ = panel;
    if (!one)
        return;
    InitCamera();
    isin = true;
    if (!other) { // in the middle
        aiobj1 = Stand(one, 0, -180, aniname);
    } else {
        aiobj1 = Stand(one, -0.64f, -191, aniname);
        aiobj2 = Stand(other, 0.53f, -162.94f, aniname);
    }
    // Filled only if nobody stands there, and then with the first of the two. One missing out of
    // two leaves it empty.
    absent_ = aiobj1 || aiobj2 ? "" : one->UserId;
    changed();
}

void SKModelRenderCtr::ClearModel(const Behaviour* panel) {
    // The panel is compared first, so a call from another panel leaves isin untouched and the
    // picture stays.
    if (panel != by_ || !std::exchange(isin, false))
        return;
    if (cameraobj)
        cameraobj->SetActive(false);
    Destroy(std::exchange(aiobj1, nullptr));
    Destroy(std::exchange(aiobj2, nullptr));
    absent_.clear();
    changed();
}

// Only on leaving: the results still show somebody while the next game is prepared.
void SKModelRenderCtr::Reset(bool isdestory) {
    if (!isdestory)
        return;
    // Before the camera goes, and with the stored owner, so it works for whichever panel is shown.
    // After this Picture makes a new texture, and who kept the old one has to ask again.
    ClearModel(by_);
    Destroy(std::exchange(cameraobj, nullptr));
    Destroy(std::exchange(renderTexture, nullptr));
}
