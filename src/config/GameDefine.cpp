/*
 * Builds the client's folder paths from the engine's folders and names scenes by id. The paths end
 * with "/", so callers append a name directly.
 */
#include "config/GameDefine.h"

#include "engine/device/Device.h"
#include "engine/files/Files.h"

using engine::Device;
using engine::Files;

std::string GameDefine::SetDataPath() {
    // The name is in lower case: "World" gives a folder "world" below the data folder.
    return Files::DataFolder() + "/" + engine::ToLower(AppName) + "/";
}
std::string GameDefine::GetDataPath() { return "file://" + SetDataPath(); }
std::string GameDefine::GetStreamingAssetPath() {
    return AppContentPath() + (Device::System() == "ios" ? "absios/" : "abs/");
}
std::string GameDefine::AppContentPath() { return Files::ContentFolder() + "/"; }

std::string GameDefine::AppPlatformSign() { return Device::System(); }

const Map<int, std::string>& GameDefine::sceneNameById() {
    // Built at the first call and kept, so the returned reference stays valid.
    static const Map<int, std::string> names = {{1, SceneName::Indoor},
                                                {2, SceneName::Indoor_Clothing},
                                                {3, SceneName::Club},
                                                {4, SceneName::clothing_store},
                                                {5, SceneName::Japanese_Street}};
    return names;
}
