// PhoneCamera: what the phone's camera sees, as it moves. A desktop has none: the picture that Device::Pretend() or the
// setting "phone_camera" names stands for it.
//
//   if (camera->Start()) preview->SetTexture(camera->Picture());
#pragma once

#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"

namespace engine {

class PhoneCamera final : public Object {
    DESCRIBED(PhoneCamera)
    ~PhoneCamera() override;

    bool Start(); // false when there is none
    void Stop();
    bool IsPlaying() const { return bool(picture_); }

    const Ref<Texture>& Picture() const { return picture_; } // none while it is stopped
    int Width() const { return seen_.Width(); }
    int Height() const { return seen_.Height(); }
    Image Middle() const; // the largest square, as it is now

private:
    Image seen_;
    Ref<Texture> picture_;
};

} // namespace engine
