/*
 * Builds asset paths from bare names and reads comma-separated colours into vectors. Most path
 * methods differ only in the folder and ending that they hand to Place. The two colour methods
 * share the template Read, which takes the number of parts and the name to log. No state is kept,
 * and no path is checked for existence.
 */
#include "assets/cache/AssetUtility.h"

#include "config/language/MultipleLanguageManager.h"

namespace VantaClient {

using MultipleLanguage::MultipleLanguageManager;

// -- Paths -------------------------------------------------------------------------------------------

static std::string Place(const char* folder, const std::string& name, const char* ending) {
    // Folder "Configs", name "shop" and ending ".txt" give "Assets/GameMain/Configs/shop.txt". The
    // name goes in unchanged, so it may contain folders but should not bring its own ending.
    return Format("Assets/GameMain/{0}/{1}{2}", folder, name, ending);
}

std::string AssetUtility::GetConfigAsset(const std::string& assetName, bool fromBytes) {
    return Place("Configs", assetName, fromBytes ? ".bytes" : ".txt");
}
std::string AssetUtility::GetDataTableAsset(const std::string& assetName, bool fromBytes) {
    return Place("DataTables", assetName, fromBytes ? ".bytes" : ".txt");
}
std::string AssetUtility::GetDictionaryAsset(const std::string& assetName, bool fromBytes) {
    // The current language is part of the path, so the result must be asked for again after the
    // language changes. The string is a local because Place takes a plain pointer, which has to
    // stay valid during the call.
    std::string folder =
        "Localization/" + MultipleLanguageManager::GetInstance()->LanguageType() + "/Dictionaries";
    return Place(folder.c_str(), assetName, fromBytes ? ".bytes" : ".xml");
}
std::string AssetUtility::GetFontAsset(const std::string& assetName) {
    return Place("Fonts", assetName, ".ttf");
}
std::string AssetUtility::GetSceneAsset(const std::string& assetName) {
    return Place("Scenes", assetName, ".yaml");
}
std::string AssetUtility::GetMusicAsset(const std::string& assetName) {
    return Place("Music", assetName, ".mp3");
}
std::string AssetUtility::GetSoundAsset(const std::string& assetName) {
    return Place("Sounds", assetName, ".wav");
}
std::string AssetUtility::GetEntityAsset(const std::string& assetName) {
    return Place("Entities", assetName, ".prefab");
}
std::string AssetUtility::GetMeshAsset(const std::string& assetName) {
    return Place("Meshes", assetName, ".prefab");
}
std::string AssetUtility::GetUIFormAsset(const std::string& assetName) {
    return Place("UI/UIForms", assetName, ".prefab");
}
std::string AssetUtility::GetUISoundAsset(const std::string& assetName) {
    return Place("UI/UISounds", assetName, ".wav");
}
std::string AssetUtility::GetUISpriteAsset(const std::string& assetName, bool addtype) {
    // Without addtype the name must already carry its ending, or the path has none.
    return Place("UI/UISprites", assetName, addtype ? ".png" : "");
}
std::string AssetUtility::GetUISpriteAssetFromResource(const std::string& assetName, bool addtype) {
    // This one has another root than the paths from Place.
    return "UIAssets/NoCompress/" + assetName + (addtype ? ".png" : "");
}

// -- Colours -----------------------------------------------------------------------------------------

template <std::size_t Count>
static std::array<float, Count> Read(const char* function, const std::string& from) {
    std::array<float, Count> parts{};
    auto texts = engine::Split(from, ",");
    // The count must fit exactly: "255,128,0" read as four parts gives all zeros, the fourth
    // included, rather than a filled-in value.
    if (texts.size() != Count) {
        Log::Info(Format("{0} :{1}  长度不对", function, from));
        return parts;
    }
    for (std::size_t i = 0; i < Count; ++i)
        parts[i] = engine::ToFloat(texts[i]) / 255;
    return parts;
}

Vector4 AssetUtility::Str2Vector4(const std::string& from) {
    auto [x, y, z, w] = Read<4>("Str2Vector4", from);
    return {x, y, z, w};
}

Vector3 AssetUtility::Str2Vector3(const std::string& from) {
    auto [x, y, z] = Read<3>("Str2Vector3", from);
    return {x, y, z};
}

} // namespace VantaClient
