/*
 * Tells the kind of a packed file by its extension, and reads lists of bundle versions. A list
 * comes out of a bundle in two steps: ADataCreator opens the bytes and asks for the main asset,
 * and ABundleHashList::Load turns YAML text into version entries. Failures give UNKNOW, an error
 * result or an empty Ref.
 */
#include "assets/bundles/PackedAssets.h"

#include "assets/cache/AssetBundle.h"
#include "assets/filesystem/FileUtils.h"
#include "engine/data/Yaml.h"
#include "engine/files/Bundle.h"

namespace brask {

DESCRIBE(ItemAssetData, Record,
         FIELDS(assetPath, assetBundleName, intLayerIndex, assetExtension, bundleType,
                strBundleType, intPackageIndex, mRootAssetPath, packageTypeName, packageFullName,
                startPos, size, md5, storageLocal))
DESCRIBE(ABundleHashList, Object, FIELDS(listBundleHash))

BundleType BundleTypeHelper::GetBundleType(const std::string& extension) {
    // Extensions are written small and with their dot, and the table is built once. ".PNG" is
    // found as Texture after ToLower, while "png" matches nothing, is logged and gives UNKNOW.
    static const std::vector<std::pair<BundleType, std::vector<std::string_view>>> kinds = {
        {BundleType::Shader, {".shader"}},
        {BundleType::Font, {".ttf"}},
        {BundleType::Texture,
         {".tga", ".png", ".jpg", ".tif", ".psd", ".exr", ".spriteatlas", ".rendertexture"}},
        {BundleType::Material, {".mat"}},
        {BundleType::Animation, {".anim"}},
        {BundleType::Controller, {".controller", ".overridecontroller", ".playable"}},
        {BundleType::FBX, {".fbx"}},
        {BundleType::Prefab, {".prefab"}},
        {BundleType::SceneFile, {".scene"}},
        {BundleType::Bytes, {".bytes"}},
        {BundleType::Assets, {".asset"}},
    };
    std::string wanted = engine::ToLower(extension);
    for (const auto& [kind, extensions] : kinds)
        if (std::ranges::find(extensions, wanted) != extensions.end())
            return kind;
    Log::Error("[Warnning]: invalidate extension:" + extension);
    return BundleType::UNKNOW;
}

// -- Lists of versions -------------------------------------------------------------------------------

std::string ABundleHashList::ToString() const {
    std::string text;
    for (const auto& bundle : listBundleHash)
        text += bundle->ToString();
    return text;
}

Result<Ref<Object>> ABundleHashList::Load(const std::string& name,
                                          const engine::ContentFile& file) {
    auto text = file.Read();
    // A read error is passed on as it is, so the check below covers both reading and parsing.
    auto yaml = text ? engine::Yaml::Parse(*text, name + ".yaml") : engine::Failure(text.error());
    if (!yaml)
        return engine::Failure(yaml.error());
    auto list = Create<ABundleHashList>();
    for (const auto& item : yaml->Items())
        if (auto bundle = engine::FromJson<AssetBundleVersionInfo>(item.ToJson()))
            list->listBundleHash.push_back(bundle);
    return list;
}

Ref<ABundleHashList> ADataCreator::SerializeAData(const std::string& file) {
    return SerializeADataFromMemory(
        filesystem::FileUtils::Instance()->getEncodeStringFromFile(file));
}

// Empty bytes never reach AssetBundle::Open; they give none, just like a bundle that can't be
// opened.
Ref<ABundleHashList> ADataCreator::SerializeADataFromMemory(const std::string& bytes) {
    auto bundle = bytes.empty() ? Ref<AssetBundle>() : AssetBundle::Open(bytes);
    if (!bundle)
        return {};
    auto list = bundle->Load<ABundleHashList>(bundle->Info().main);
    // The bundle is needed only while the list is read, so it is unloaded here, whether or not a
    // list came out. The main asset has to be loaded before that.
    bundle->Unload();
    return list;
}

} // namespace brask
