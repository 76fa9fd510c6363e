/*
 * Takes a photo through the device and shows image files on pictures. OpenLibery hands GetPhoto to
 * the device, and the path that comes back goes to the log. FileGetTex and DownloadTexture load a
 * file by its path; without a texture the old picture stays.
 */
#include "account/panels/GetAndroidPhoto.h"

#include "engine/device/Device.h"
#include "engine/ui/Picture.h"
#include "util/ConstantUtils.h"

DESCRIBE(GetAndroidPhoto, Behaviour, FIELDS(rawImage), METHODS(OpenLibery, GetPhoto, FileGetTex))

using engine::Device;

void GetAndroidPhoto::FirstRun() {
    Device::AskPermission("android.permission.READ_EXTERNAL_STORAGE");
    Device::AskPermission("android.permission.WRITE_EXTERNAL_STORAGE");
}

void GetAndroidPhoto::OpenLibery() { Device::TakePhoto({this, &GetAndroidPhoto::GetPhoto}); }

void GetAndroidPhoto::GetPhoto(const std::string& path) {
    Log::Info("android give path ==> " + path);
}

void GetAndroidPhoto::FileGetTex(const std::string& path) {
    if (auto texture = ConstantUtils::FileGetTexure(path))
        rawImage->SetTexture(texture);
}

// Both arguments are copies, since the routine goes on a frame later, when the caller's own may be
// gone.
Routine GetAndroidPhoto::DownloadTexture(std::string url, Ref<engine::Picture> target) {
    co_await NextFrame();
    if (auto texture = ConstantUtils::FileGetTexure(url))
        target->SetTexture(texture);
}
