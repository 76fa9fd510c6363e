// PhotoWallForm: the page on which a photo is fitted into a photo wall: larger, smaller, and moved by a finger.
#pragma once

#include "core/module/MoxForm.h"
#include "engine/image/Image.h"
#include "engine/input/PointerEvent.h"

namespace engine {
class Button;
class Picture;
class Texture;
} // namespace engine
namespace Mox_HL {
class PhotoWallObject;
}

class PhotoWallForm final : public MoxForm, public engine::PointerHandler {
    DESCRIBED(PhotoWallForm)
    using PhotoWallObject = Mox_HL::PhotoWallObject;

    static Ref<PhotoWallForm> Instance() { return *instance_; } // none while it is closed
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void SetBuild(const Ref<PhotoWallObject>& build, const engine::Image& photo);

    void OnClickFinishEditor();
    void OnClickClose();
    void OnDrag(const engine::PointerEvent& event) override;
    void OnScroll(const engine::PointerEvent& event) override;

protected:
    void OnAwake() override;
    void OnUpdate() override;
    void Destroyed() override;

private:
    void SetSize(float size); // 1: as high as the wall
    engine::Image Cut() const;

    static inline PerWorld<Ref<PhotoWallForm>> instance_;
    Ref<PhotoWallObject> mbuild;
    engine::Image photo_;
    Ref<engine::Texture> texture_;
    float cursize = 1;

    // From the template.
    Ref<Node> Frame;
    Ref<engine::Picture> RawImage;
    Ref<engine::Button> upscalepoint, downscalepoint, finishbtn;
};
