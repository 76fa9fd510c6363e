// AssetUtility: where the assets of a kind have their places, and the colours that tables and servers write
// as "255,128,0,255".
// Not in use yet: GetConfigAsset, GetDataTableAsset, GetDictionaryAsset, GetFontAsset, GetSceneAsset, GetMusicAsset,
// GetSoundAsset, GetEntityAsset, GetMeshAsset, GetUIFormAsset, GetUISoundAsset, GetUISpriteAsset,
// GetUISpriteAssetFromResource.
#pragma once

namespace VantaClient {

class AssetUtility {
public:
    // -- Paths ---------------------------------------------------------------------------------------
    static std::string GetConfigAsset(const std::string& assetName, bool fromBytes);
    static std::string GetDataTableAsset(const std::string& assetName, bool fromBytes);
    static std::string GetDictionaryAsset(const std::string& assetName, bool fromBytes);
    static std::string GetFontAsset(const std::string& assetName);
    static std::string GetSceneAsset(const std::string& assetName);
    static std::string GetMusicAsset(const std::string& assetName);
    static std::string GetSoundAsset(const std::string& assetName);
    static std::string GetEntityAsset(const std::string& assetName);
    static std::string GetMeshAsset(const std::string& assetName);
    static std::string GetUIFormAsset(const std::string& assetName);
    static std::string GetUISoundAsset(const std::string& assetName);
    // With `addtype` the name gets its ending.
    static std::string GetUISpriteAsset(const std::string& assetName, bool addtype);
    static std::string GetUISpriteAssetFromResource(const std::string& assetName, bool addtype);

    // -- Colours: each part from 0 to 1 --------------------------------------------------------------
    // All 0, with a line in the log, when there aren't four (three) numbers.
    static Vector4 Str2Vector4(const std::string& from);
    static Vector3 Str2Vector3(const std::string& from);
};

} // namespace VantaClient
