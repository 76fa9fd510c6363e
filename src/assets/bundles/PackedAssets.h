// PackedAssets: what those who pack and list bundles say of them: what kind of thing is in there, where it
// lies, which versions there are.
// Not in use yet: GetBundleType, SerializeAData.
#pragma once

#include "assets/scenebundle/AssetBundleVersionInfo.h"

namespace engine {
struct ContentFile;
}

namespace brask {

ENUM(BundleType, UNKNOW, Bytes, Assets, Shader, Font, Texture, Material, Animation, Controller, FBX,
     Prefab, SceneFile);

struct BundleTypeHelper {
    static BundleType GetBundleType(const std::string& extension); // ".png" is a Texture
};

// Names of folders.
struct PackedTypeDefine {
    static constexpr const char* MODELS = "models";
    static constexpr const char* ARTS = "arts";
    static constexpr const char* PREFABSRES = "prefabs";
    static constexpr const char* SCENES = "scenes";
    static constexpr const char* SOUNDS = "sounds";
    static constexpr const char* LUA = "lua";
    static constexpr const char* CONFIG = "config";
    static constexpr const char* SHADERS = "shaders";
    static constexpr const char* UIASSETS = "assetsui";
    static constexpr const char* DEFAULT = "data";
};

enum class ItemAssetLocalType {
    CACHE_STREAMING_PACK = 1,
    CACHE_STORAGE_PACK = 2,
    CACHE_STORAGE_FS = 4
};

struct ItemAssetData final : Record {
    DESCRIBED(ItemAssetData)
    std::string assetPath, assetBundleName, assetExtension;
    int intLayerIndex = 1;
    BundleType bundleType = BundleType::UNKNOW;
    std::string strBundleType = "UNKNOW";
    int intPackageIndex = 0;
    List<std::string> mRootAssetPath;
    std::string packageTypeName, packageFullName;
    int startPos = 0, size = 0;
    std::string md5;
    ItemAssetLocalType storageLocal = ItemAssetLocalType::CACHE_STREAMING_PACK;
};

// A list of versions, as a file of "versions/" in a bundle.
struct ABundleHashList final : Object {
    DESCRIBED(ABundleHashList)
    List<Shared<AssetBundleVersionInfo>> listBundleHash;
    std::string ToString() const;

    static Result<Ref<Object>> Load(const std::string& name, const engine::ContentFile& file);
};

struct ADataCreator {
    // The list in a bundle, by the bundle's file name (see FileUtils) or its bytes. None when it can't be
    // read.
    static Ref<ABundleHashList> SerializeAData(const std::string& file);
    static Ref<ABundleHashList> SerializeADataFromMemory(const std::string& bytes);
};

} // namespace brask
