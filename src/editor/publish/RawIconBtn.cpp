/*
 * Shows a decoded JPEG on a button and keeps its bytes alongside.
 */
#include "editor/publish/RawIconBtn.h"

#include "engine/controls/Button.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"

DESCRIBE(RawIconBtn, Behaviour, FIELDS(capture_icon, capture_btn))

void RawIconBtn::Created() {
    // Looks up `clickevent` at the click, so Init can change it later.
    capture_btn->clicked.Add({this, [this] { clickevent(this); }});
}

void RawIconBtn::Init(const Callback<Ref<RawIconBtn>>& clicked) {
    // Has to come first, since Clear drops the callback too.
    Clear();
    clickevent = clicked;
}

void RawIconBtn::GetData(const std::string& jpeg) {
    auto image = engine::Image::Decode(jpeg);
    // A file that can't be decoded leaves the former picture and bytes in place.
    if (!image)
        return Log::Error(image.error());
    auto before = std::exchange(texture_, engine::MakeTexture(*image, {.mipMaps = true}));
    capture_icon->SetTexture(texture_);
    Destroy(before);
    getbytes = jpeg;
}

void RawIconBtn::Clear() {
    clickevent = nullptr;
    getbytes.clear();
    // Clear also runs from Destroyed, when the picture may be gone.
    if (capture_icon)
        capture_icon->SetTexture({});
    Destroy(std::exchange(texture_, nullptr));
}
