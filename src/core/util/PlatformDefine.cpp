#include "core/util/PlatformDefine.h"

#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"

namespace brask {

using engine::Files;

std::string PlatformDefine::platformDevice() {
    std::string system = engine::Device::System();
    return system == "android" || system == "ios" ? system : "standalonewindows64";
}

std::string PlatformDefine::requestVersionURL() {
    return Format("{0}/{1}/{2}/{3}", AppSettings::Get("version_server"), mPlatformName,
                  platformDevice(), mGVersionFileName);
}

std::string PlatformDefine::requestResURL() { return *requestBaseResURL + "/"; }

std::string PlatformDefine::downloadSavePath() {
    return engine::Replace(Files::DataFolder(), "\\", "/") + "/download/";
}

std::string PlatformDefine::defaultInnerResPath() { return Files::ContentFolder() + "/"; }

} // namespace brask
