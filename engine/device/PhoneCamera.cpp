/*
 * Stands a decoded picture file in for a camera: Start fills the pixels and the texture together,
 * Stop lets both go, and Middle cuts from the pixels.
 */
#include "engine/device/PhoneCamera.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"

#include <algorithm>

namespace engine {

DESCRIBE(PhoneCamera, Object)

PhoneCamera::~PhoneCamera() { Stop(); }

bool PhoneCamera::Start() {
    // A second Start keeps the running picture and doesn't read the file again.
    if (IsPlaying())
        return true;
    const auto& path = Device::Pretend().camera;
    if (!path || path->empty())
        return false;
    auto bytes = Files::Read(*path);
    // A failed read passes its error on, so the one check below covers reading and decoding.
    auto image = bytes ? Image::Decode(*bytes) : Failure(bytes.error());
    if (!image) {
        Log::Warning("the camera sees nothing: " + image.error());
        return false;
    }
    seen_ = std::move(*image);
    picture_ = MakeTexture(seen_);
    return true;
}

void PhoneCamera::Stop() {
    if (picture_)
        Destroy(std::exchange(picture_, nullptr));
    seen_ = {};
}

Image PhoneCamera::Middle() const {
    // 640 x 480 gives side 480, copied from column 80 and row 0.
    int side = std::min(Width(), Height());
    if (side == 0)
        return {};
    Image middle(side, side);
    for (int y = 0; y < side; ++y)
        std::copy_n(seen_.At((Width() - side) / 2, (Height() - side) / 2 + y), 4 * side,
                    middle.At(0, y));
    return middle;
}

} // namespace engine
