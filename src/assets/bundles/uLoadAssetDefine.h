// uLoadAssetDefine: what the loaders of bundles agree on.
#pragma once

namespace brask::assetmanager {

struct uLoadAssetDefine {
    static constexpr bool LOG_LOAD_OPEN = false; // whether slow loads are logged
    static constexpr int LOG_LOAD_TIME = 100;    // from so many milliseconds on
    static constexpr int LOG_INSTANTIATE_TIME = 100;

    static constexpr std::string_view ASSETBUNDLE_EXT = ".ab"; // ends the names of bundle files
    static constexpr std::string_view ASSETPACK_EXT = ".png";
    static constexpr std::string_view ASSETBUNDLE_INFO_FILE = "AssetBundleInfo";
    static constexpr const char* MANIFEST_ASSET = "AssetBundleManifest"; // says who needs whom
};

} // namespace brask::assetmanager
