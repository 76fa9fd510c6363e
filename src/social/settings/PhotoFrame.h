// PhotoFrame: a square through which a part of a photo is seen. Fingers move and size the photo, which always fills
// the square, and the part can be cut out.
//
//   frame->Show(texture);
//   auto file = frame->Cut(512).ToJpeg();
#pragma once

#include "engine/image/Image.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine
class PaintFingerController;

class PhotoFrame final : public Behaviour {
    DESCRIBED(PhotoFrame)

    void Show(const Ref<engine::Texture>& photo); // in the size and place of the one before
    Ref<engine::Texture> Photo() const;
    void SetZoom(float zoom); // 0: its short side fits; 1: twice as large
    float Zoom() const { return zoom_; }
    void MoveBy(Vector2 way);
    void Centre();
    Listeners<float> zoomed; // by fingers

    engine::Image Cut(int side) const; // not larger than it is in the photo; empty without one

protected:
    void FirstRun() override;

private:
    void Place();
    float Side() const;   // of the square
    Vector2 Size() const; // of the photo, as it shows

    Ref<engine::Picture> picture;
    Ref<PaintFingerController> fingers;
    float zoom_ = 0;
    Vector2 place_; // of the photo's middle, from the square's
};
