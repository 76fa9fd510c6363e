// PhotoWallObject: a wall with a photo that the owner of the place chose. In one's own place a button over it asks for
// another one, which PhotoWallForm then fits in.
#pragma once

#include "building/BuildObject.h"

namespace engine {
class Camera;
class Image;
class Renderer;
class Texture;
} // namespace engine

namespace Mox_HL {

class PointBtnBar;

class PhotoWallObject final : public BuildObject {
    DESCRIBED(PhotoWallObject)

    void OnFirstInit() override;
    void OnHide(bool hide) override;
    void Adsorbent(const engine::PhysicsHit& hit) override { LeanOn(hit); }

    void ShowCamera(bool show);                           // a look at it from near by
    void SetTexture(const Ref<engine::Texture>& texture); // none: blank
    void SetPhoto(const Ref<engine::Texture>& texture);   // and the button goes below it
    // Uploads it and hangs it up; the callback hears whether that worked.
    void ReadyUpLoadTexture(const engine::Image& photo, const Callback<bool>& done);
    float Shape() const; // its width by its height

    bool sceneeditor = false;

protected:
    void Destroyed() override;

private:
    void OnInitScenePhoto();
    void OnSetHomePhotoWall(bool show);
    void OnClickBar(bool);
    void OnPicked(const std::string& path);

    Ref<PointBtnBar> btnbar;
    bool showsKey_ = true; // unless it is hidden itself
    Ref<engine::Renderer> maprender;
    Ref<engine::Camera> viewcamera;
};

} // namespace Mox_HL
