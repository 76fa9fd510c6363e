/*
 * Does the bookkeeping of bundles: which are open, which assets are cached from them, which must
 * stay, and which need which. The manifest is loaded at the start and again on Restart, and the
 * dependency lists are read from it; without one, no bundle has known dependencies. LateFrame
 * drives the two schedules, the one for assets before the one for bundles. Lookups by file name
 * take the name as it is given, so it must be spelled like the key.
 */
#include "assets/bundles/GameResourceMgr.h"

#include "assets/bundles/AssetBundleManifest.h"
#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/uLoadAssetDefine.h"
#include "assets/filesystem/FileUtils.h"
#include "engine/AssetUse.h"

namespace brask::assetmanager {

DESCRIBE(GameResourceMgr, MonoSingleton<GameResourceMgr>)

constexpr const char* ManifestBundle = "Android"; // on every system

void GameResourceMgr::InitOnAwake() { LoadAssetBundleManifest(); }

void GameResourceMgr::LateFrame() {
    mScheduleAssetManager.Tick();
    mScheduleBundleManager.Tick();
}

// The schedules are reset first, so that no waiting task goes on with bundles that are being
// closed. The names given to AddMemRes stay.
void GameResourceMgr::Restart() {
    mScheduleAssetManager.Reset();
    mScheduleBundleManager.Reset();
    // The name is copied because RemoveCacheObject erases the entry that owns the key.
    while (!m_objectList.empty())
        RemoveCacheObject(std::string(m_objectList.begin()->first));
    for (const auto& [name, bundle] : std::exchange(m_assetBundleFileList, {}))
        bundle->Destroy();
    mListRootBundleFiles.clear();
    // The manifest's own bundle was closed with the others, so it has to be opened anew.
    LoadAssetBundleManifest();
}

Ref<Node> GameResourceMgr::TemplatesNode() {
    if (!mTemplates) {
        mTemplates = Create<Node>("Templates", &ThisNode());
        mTemplates->SetActive(false);
    }
    return mTemplates;
}

// -- Who needs whom ----------------------------------------------------------------------------------

bool GameResourceMgr::LoadAssetBundleManifest() {
    // Cleared first, so a failed load leaves no manifest rather than the old one.
    m_assetBundleManifest = nullptr;
    if (!filesystem::FileUtils::Instance()->isAssetbundleFileExist(ManifestBundle)) {
        Log::Info(std::string("ABMainfest isnot exist: ") + ManifestBundle);
        return false;
    }
    // The manifest's bundle is put on the list of those that stay before it is opened.
    AddMemRes(ManifestBundle);
    if (auto bundle = OpenFile(ManifestBundle))
        m_assetBundleManifest =
            bundle->LoadAsset(uLoadAssetDefine::MANIFEST_ASSET, &AssetBundleManifest::StaticType())
                .As<Ref<AssetBundleManifest>>();
    return m_assetBundleManifest != nullptr;
}

std::vector<std::string> GameResourceMgr::GetDirectDependencies(const std::string& fileName) const {
    return m_assetBundleManifest ? m_assetBundleManifest->GetDirectDependencies(fileName)
                                 : std::vector<std::string>();
}

std::vector<std::string> GameResourceMgr::GetDependencyList(const std::string& fileName) const {
    std::vector<std::string> list;
    AddNeeded(fileName, list);
    return list;
}

// Adds all direct needs before going deeper. If a needs b and c, and b needs c and d, the list
// becomes b, c, d. Only names that are new to the list are followed, which ends the recursion even
// when bundles need each other in a circle.
void GameResourceMgr::AddNeeded(const std::string& fileName, std::vector<std::string>& list) const {
    std::vector<std::string> added;
    for (const std::string& name : GetDirectDependencies(fileName))
        if (std::ranges::find(list, name) == list.end()) {
            list.push_back(name);
            added.push_back(name);
        }
    for (const std::string& name : added)
        AddNeeded(name, list);
}

// -- What is open ------------------------------------------------------------------------------------

Shared<GAssetBundle> GameResourceMgr::FindAssetBundle(const std::string& filename) const {
    const auto* bundle = m_assetBundleFileList.Get(filename);
    return bundle ? *bundle : nullptr;
}

bool GameResourceMgr::IsAssetbundleLoaded(const std::string& filename) const {
    return m_assetBundleFileList.contains(filename);
}

Ref<Object> GameResourceMgr::GetCacheObject(const std::string& filename,
                                            const std::string& assetName, const Type* type) const {
    const auto* assets = m_objectList.Get(filename);
    const auto* known = assets ? assets->Get(ParseAssetName(filename, assetName)) : nullptr;
    Ref<Object> asset = known ? Ref<Object>(*known) : nullptr;
    // Without a type any cached asset will do; one of another type counts as not known.
    return asset && type && !asset->GetType().Is(*type) ? nullptr : asset;
}

// The entry leaves m_objectList before the assets are let go, so nothing that happens meanwhile
// can find them in the cache.
void GameResourceMgr::RemoveCacheObject(const std::string& filename) {
    auto* known = m_objectList.Get(filename);
    auto assets = known ? std::move(*known) : Map<std::string, engine::Held<Object>>();
    m_objectList.erase(filename);
    for (const auto& [name, asset] : assets)
        engine::LetGoOf(asset);
}

// Compares the exact spelling, unlike IsMemRes: "UI" and "ui" are two entries, and RemoveMemRes
// takes out only the one spelled alike.
void GameResourceMgr::AddMemRes(const std::string& filename) {
    if (std::ranges::find(m_memResList, filename) == m_memResList.end())
        m_memResList.push_back(filename);
}

bool GameResourceMgr::IsMemRes(const std::string& filename) const {
    std::string name = engine::ToLower(filename);
    return std::ranges::any_of(m_memResList, [&](const std::string& prefix) {
        return name.starts_with(engine::ToLower(prefix));
    });
}

} // namespace brask::assetmanager
